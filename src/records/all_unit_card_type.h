#pragma once

namespace Korvath {

// The tabs of the hero list.
enum class AllUnitCardType : int { All = 0, Card = 1, Crow = 2 };

}  // namespace Korvath
