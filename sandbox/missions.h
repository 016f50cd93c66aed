#pragma once
#include "sandbox/town.h"

namespace sandbox {

// Whatever the player does may be what a mission asks for. Runs after each command that has succeeded.
void CountForMissions(Town& town, const std::string& command);

// "counts" names a command, or several. Their forms for premium currency, which begin alike, count too.
bool IsCounted(const JsonObject& mission, std::string_view command);

}  // namespace sandbox
