#pragma once
#include "sandbox/town.h"

namespace sandbox {

// A festival's stage was won. Gives the prizes that its points have brought.
JsonCollection GainEventPoints(Town& town, const JsonDictionary& quest);

// What the player does may be what a mission of the town's opening asks for.
void CountForWelcome(Town& town, const std::string& command);

}  // namespace sandbox
