#pragma once
#include "core/model.h"
#include "platform/base.h"

namespace Korvath {

namespace Models {
struct CardBoxAll;
}  // namespace Models

// All of the player's heroes, as the server knows them now.
StepOf<Shared<Models::CardBoxAll>> AskHeroes();

}  // namespace Korvath
