/*
 * Draws whole numbers and fractions from one shared 64-bit Mersenne Twister, which is seeded by
 * the system on first use.
 */
#include "platform/random.h"

#include <random>

namespace platform {

namespace {

std::mt19937_64& Source() {
  static std::mt19937_64 source(std::random_device{}());
  return source;
}

}  // namespace

void Random::Seed(std::uint64_t seed) {
  Source().seed(seed);
}

std::uint64_t Random::Bits() {
  return Source()();
}

// The standard distributions give different numbers on different libraries; these do not.
int Random::Range(int low, int high) {
  if (high <= low) return low;
  const std::uint64_t count = static_cast<std::uint64_t>(std::int64_t{high} - low);
  // The upper 32 bits scale the count: from 1 to 7 the count is 6, and a draw of 2^31 gives 1 + 3
  // = 4.
  return static_cast<int>(low + static_cast<std::int64_t>((Bits() >> 32) * count >> 32));
}

float Random::Range(float low, float high) {
  constexpr std::uint64_t kLast = (1 << 24) - 1;
  // Dividing 24 bits by their highest value lets the part reach exactly 1.
  const double part = static_cast<double>(Bits() >> 40) / kLast;
  return static_cast<float>(low + (static_cast<double>(high) - low) * part);
}

}  // namespace platform
