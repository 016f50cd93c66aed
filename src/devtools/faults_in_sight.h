#pragma once
#include <string>
#include <vector>

namespace Korvath::Development {

// Looks at the topmost screen as eyes and fingers do, and names what a player would stumble over, one line a
// fault: "MissionView closeButton: badge lies over it". Turns the pages of its lists once around.
std::vector<std::string> FaultsInSight();

}  // namespace Korvath::Development
