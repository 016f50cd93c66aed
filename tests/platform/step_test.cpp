#include "platform/step.h"

#include <gtest/gtest.h>

#include "platform/clock.h"
#include "platform/log.h"

namespace platform {
namespace {

class StepTest : public testing::Test {
 protected:
  StepTest() { Clock::Use(&time); }
  ~StepTest() override {
    Steps::StopEverything();
    Clock::Use(nullptr);
  }
  void Frame(double seconds = 1.0 / 30) {
    time.Advance(seconds);
    Clock::BeginFrame();
    Steps::Run();
    Steps::RunFrameEnd();
  }
  VirtualTime time;
};

Step CountFrames(int* count) {
  for (;;) {
    ++*count;
    co_await NextFrame();
  }
}

TEST_F(StepTest, RunsAtOnceToItsFirstWaitAndThenOnceAFrame) {
  int count = 0;
  const StepHandle handle = Start(CountFrames(&count));
  EXPECT_EQ(count, 1);
  Steps::Run();
  EXPECT_EQ(count, 1);
  Frame();
  Frame();
  EXPECT_EQ(count, 3);
  handle.Stop();
  Frame();
  EXPECT_EQ(count, 3);
}

}  // namespace
}  // namespace platform
