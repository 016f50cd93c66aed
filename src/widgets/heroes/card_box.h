#pragma once
#include "platform/objects/step.h"
#include "records/card_box_all.h"

namespace Korvath {

// All of the player's heroes, as the server knows them now.
StepOf<Shared<Models::CardBoxAll>> AskHeroes();

}  // namespace Korvath
