#pragma once
#include <cstdint>
#include <stdexcept>

namespace platform {

// The game's one source of chance. It starts differently each time unless it is seeded.
class Random {
 public:
  static void Seed(std::uint64_t seed);
  static std::uint64_t Bits();

  // From `low` up to, but not including, `high`; `low` when there is nothing between them.
  static int Range(int low, int high);
  // Both ends can come up.
  static float Range(float low, float high);
  // 0 to 1, both included.
  static float Value() { return Range(0.0f, 1.0f); }

  template <class List>
  static auto& OneOf(List& list) {
    if (list.empty()) throw std::out_of_range("one of an empty list");
    return list[static_cast<std::size_t>(Range(0, static_cast<int>(list.size())))];
  }
};

}  // namespace platform
