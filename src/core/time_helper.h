#pragma once
#include <algorithm>
#include <cmath>
#include <limits>
#include <string>

#include "platform/system/clock.h"
#include "platform/text.h"

namespace Korvath {

// How long something still lasts, "01:05:09". Days are hours here.
inline std::string TimeText(std::int64_t seconds) {
  return platform::Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// How long something still takes. The device's date plays no part in it.
class Countdown {
 public:
  Countdown() = default;
  explicit Countdown(std::int64_t seconds)
      : end_(platform::Clock::RealTime() + static_cast<double>(std::min(seconds, kLongest))) {}
  std::int64_t Rest() const {
    return static_cast<std::int64_t>(std::ceil(std::max(0.0, end_ - platform::Clock::RealTime())));
  }
  // Who shows the rest waits for so long, or a second is seen twice, or never.
  float UntilNext() const {
    const double rest = end_ - platform::Clock::RealTime();
    return rest > 0 ? static_cast<float>(rest - std::ceil(rest) + 1) : 1;
  }

 private:
  // Beyond it a rest fits no whole number any more.
  static constexpr std::int64_t kLongest = std::numeric_limits<std::int32_t>::max();
  double end_ = 0;
};

}  // namespace Korvath

namespace Korvath::Helpers {

// In the device's time zone, written as in Japan.
inline std::string GetLocalTimeString(std::int64_t unixSeconds) {
  return platform::Clock::ToLocal(unixSeconds).Format("yyyy/MM/dd H:mm:ss");
}

}  // namespace Korvath::Helpers
