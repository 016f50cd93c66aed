#pragma once
#include <optional>

#include "platform/geometry.h"

namespace Korvath {

// Where the guide wants to be pressed next, for those who play by themselves: roads and tests. Nothing while
// there is no guide, or while it waits for the game.
std::optional<platform::Vec2> WhereTheGuidePoints();

}  // namespace Korvath
