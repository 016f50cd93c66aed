#pragma once
#include <array>
#include <string_view>

namespace Korvath {

// The faces of a hero's pictures.
enum class FacePattern : int {
  Base = 0,
  Joy,
  Anger,
  Sorrow,
  Lose,
  Normal,
  Close,
  Half,
  Special1,
  Special2,
  Special3,
  Special4,
  Special5,
  Special6,
};

// Their files are named so, in the order of the values.
inline constexpr std::array<std::string_view, 14> FacePatternNames = {
    "base", "joy",      "anger",    "sorrow",   "lose",     "normal",   "close",
    "half", "special1", "special2", "special3", "special4", "special5", "special6",
};

}  // namespace Korvath
