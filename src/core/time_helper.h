#pragma once
#include <string>

#include "platform/clock.h"

namespace Korvath::Helpers {

// In the device's time zone, written as in Japan.
inline std::string GetLocalTimeString(std::int64_t unixSeconds) {
  return platform::Clock::ToLocal(unixSeconds).Format("yyyy/MM/dd H:mm:ss");
}

}  // namespace Korvath::Helpers
