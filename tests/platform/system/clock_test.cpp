#include "platform/system/clock.h"

#include "platform/frames.h"
#include "platform/random.h"

namespace platform {
namespace {

using ClockTest = FrameTest;

TEST_F(ClockTest, GameTimeFollowsTheScaleAndRealTimeDoesNot) {
  RunFrame(0.1);
  for (const float scale : {2.0f, 1.0f, 0.0f}) {
    Clock::SetTimeScale(scale);
    EXPECT_EQ(Clock::TimeScale(), scale);
    RunFrame(0.1);
    EXPECT_FLOAT_EQ(Clock::FrameTime(), 0.1f * scale);
    EXPECT_FLOAT_EQ(Clock::UnscaledFrameTime(), 0.1f);
  }
  time.Advance(0.05);
  EXPECT_DOUBLE_EQ(Clock::Time(), 0.4);
  EXPECT_DOUBLE_EQ(Clock::UnscaledTime(), 0.4);
  EXPECT_DOUBLE_EQ(Clock::RealTime(), 0.45);
  EXPECT_EQ(Clock::FrameCount(), 4u);
}

TEST_F(ClockTest, SmoothFrameTimeTakesTheEdgeOffOneLongFrame) {
  for (int i = 0; i < 10; ++i) RunFrame(0.1);
  EXPECT_FLOAT_EQ(Clock::SmoothFrameTime(), 0.1f);
  RunFrame(0.6);
  EXPECT_GT(Clock::SmoothFrameTime(), 0.1f);
  EXPECT_LT(Clock::SmoothFrameTime(), 0.3f);
}

TEST_F(ClockTest, TheWallClockRunsAlongAndMayBeSetBack) {
  time.SetLocal({2016, 12, 31, 23, 59, 59});
  const std::int64_t before = Clock::UnixSeconds();
  time.Advance(1);
  EXPECT_EQ(Clock::Now(), DateTime(2017, 1, 1));
  EXPECT_EQ(Clock::UnixSeconds(), before + 1);
  time.SetLocal({2016, 1, 1});
  EXPECT_LT(Clock::Now(), DateTime(2016, 1, 2));
}

TEST(Clock, ReadsTheMachine) {
  EXPECT_GT(Clock::UnixSeconds(), 1'700'000'000);
  EXPECT_LE(std::abs((Clock::Now() - DateTime(1970, 1, 1)) - Clock::UnixSeconds()), 15 * 60 * 60);
  const double before = Clock::RealTime();
  while (Clock::RealTime() == before) {
  }
  EXPECT_GT(Clock::RealTime(), before);
}

TEST(DateTime, ReadsWhatServersWriteAndNothingElse) {
  const DateTime noon(2016, 2, 29, 12, 5);
  const struct {
    const char* text;
    std::optional<DateTime> expected;
  } cases[] = {
      {"2016-02-29 12:05", noon},
      {"2016/02/29 12:05:00", noon},
      {"2016-02-29T12:05:07", noon + 7},
      {"0000-00-00 00:00:00", {}},
      {"2015-02-29 12:05", {}},
      {"2016-02-29 24:00", {}},
      {"2016-02-29 12:05:", {}},
      {"2016-02-29 12:05:07Z", {}},
      {"2016-2-29 12:05", {}},
      {"2016--2-29 12:05", {}},
      {"2016-02-29", DateTime(2016, 2, 29)},
      {"", {}},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(DateTime::Read(text), expected) << text;
}

TEST(DateTime, MovesAndShowsItsParts) {
  const DateTime date = DateTime(2016, 3, 1, 0, 4, 5) - 60 * 60;
  EXPECT_EQ(date, DateTime(2016, 2, 29, 23, 4, 5));
  EXPECT_EQ(date.Weekday(), 1);
  EXPECT_EQ(date.Format("M/d"), "2/29");
  EXPECT_EQ(date.Format("MM/dd HH：mm"), "02/29 23：04");
  EXPECT_EQ(date.Format("yyyy-MM-dd HH:mm:ss (yy)"), "2016-02-29 23:04:05 (16)");
  EXPECT_EQ(DateTime(1969, 12, 31, 23).Format("yyyy-MM-dd HH"), "1969-12-31 23");
}

TEST(Random, StaysWithinItsBoundsAndRepeatsItself) {
  std::vector<int> first, again;
  for (std::vector<int>* drawn : {&first, &again}) {
    Random::Seed(7);
    for (int i = 0; i < 1000; ++i) drawn->push_back(Random::Range(-2, 3));
  }
  EXPECT_EQ(first, again);
  EXPECT_EQ(std::set<int>(first.begin(), first.end()), (std::set<int>{-2, -1, 0, 1, 2}));
  EXPECT_EQ(Random::Range(4, 4), 4);
  for (int i = 0; i < 1000; ++i) {
    const float value = Random::Range(-0.5f, 0.25f);
    EXPECT_TRUE(value >= -0.5f && value <= 0.25f);
  }
  std::vector<std::string> none;
  EXPECT_THROW(Random::OneOf(none), std::out_of_range);
}

}  // namespace
}  // namespace platform
