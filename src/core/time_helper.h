#pragma once
#include <string>

#include "platform/system/clock.h"
#include "platform/text.h"

namespace Korvath {

// How long something still lasts, "01:05:09". Days are hours here.
inline std::string TimeText(std::int64_t seconds) {
  return platform::Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace Korvath

namespace Korvath::Helpers {

// In the device's time zone, written as in Japan.
inline std::string GetLocalTimeString(std::int64_t unixSeconds) {
  return platform::Clock::ToLocal(unixSeconds).Format("yyyy/MM/dd H:mm:ss");
}

}  // namespace Korvath::Helpers
