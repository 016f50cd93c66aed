#pragma once
#include <cstdlib>

#include "platform/system/clock.h"

namespace test {

// For what stands still only while neither a day nor the castle's week turns.
inline platform::DateTime Friday() {
  return {2016, 4, 1, 12};
}

// When tests begin: on that Friday, or when KORVATH_DAY says ("2016-02-29 23:50").
inline platform::DateTime FirstDay() {
  const char* chosen = std::getenv("KORVATH_DAY");
  return chosen ? platform::DateTime::Read(chosen).value() : Friday();
}

// For a fixture whose town begins on that day: as a base it is there before any member.
struct StandingClock {
  StandingClock() { platform::Clock::Use(&time); }
  ~StandingClock() { platform::Clock::Use(nullptr); }
  platform::VirtualTime time{FirstDay()};
};

}  // namespace test
