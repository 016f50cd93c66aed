#pragma once
#include <string>
#include <vector>

#include "platform/drawing/picture.h"

namespace Korvath::Development {

// Looks at the topmost screen as eyes and fingers do, and names what a player would stumble over, one line a
// fault: "MissionView closeButton: badge lies over it". Turns the pages of its lists once around. With a
// picture of the screen as it is drawn now, also which words can hardly be read.
std::vector<std::string> FaultsInSight(const platform::PicturePtr& drawn = nullptr);

}  // namespace Korvath::Development
