#pragma once
#include "sandbox/world.h"

namespace sandbox {

// Whatever the player does may be what a mission asks for. Runs after each command that was answered.
void CountForMissions(Town& town, const std::string& command);

// "counts" names a command, or several. Their forms for premium currency, which begin alike, count too.
bool IsCounted(const JsonObject& mission, std::string_view command);

// The same for the missions of the town's opening.
void CountForWelcome(Town& town, const std::string& command);

// A festival's stage was won. Gives the prizes that its points have brought.
JsonCollection GainEventPoints(Town& town, const JsonDictionary& quest);

// Whether the player can take one more.
enum class Room { Enough, NoneForItems, NoneForHeroes };
Room RoomFor(const Town& town, const JsonObject& itemId, const JsonObject& cardId);

}  // namespace sandbox
