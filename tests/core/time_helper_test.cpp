#include "core/time_helper.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

namespace Korvath::Helpers {
namespace {

TEST(TimeHelper, WritesServerTimesInTheDevicesTimeZone) {
  setenv("TZ", "JST-9", 1);
  tzset();
  EXPECT_EQ(GetLocalTimeString(0), "1970/01/01 9:00:00");
  EXPECT_EQ(GetLocalTimeString(2'200'000'000), "2039/09/19 8:06:40");
  unsetenv("TZ");
  tzset();
}

}  // namespace
}  // namespace Korvath::Helpers
