/*
 * Checks in which frame, in which order and how often timers, delays, tweens and coroutine steps
 * end. Each test starts work for an owner, advances the frames with RunFrame or FramesUntil, and
 * compares the lines that the callbacks from Write left in the fixture. The expected counts rest
 * on thirty frames to a second.
 */
#include "platform/objects/timer.h"

#include <gmock/gmock.h>

#include "platform/frames.h"
#include "platform/objects/component.h"
#include "platform/objects/tween.h"

namespace platform {
namespace {

using testing::ElementsAre;

class TimerTest : public FrameTest {
 protected:
  std::function<void()> Write(std::string line) {
    return [this, line] { lines.push_back(line); };
  }
  Living owner;
  std::vector<std::string> lines;
};

TEST_F(TimerTest, CallsOnceWhenItsTimeHasComeButNotBeforeTheNextFrame) {
  const struct {
    float seconds;
    int frames;
  } cases[] = {{0, 1}, {0.001f, 1}, {0.0333f, 1}, {0.05f, 2}, {1, 30}};
  for (const auto& [seconds, frames] : cases) {
    lines.clear();
    RunFrame();
    const Timer timer = After(&owner, seconds, Write("once"));
    // This runs the timers again in the frame of creation, where even a timer of zero seconds has
    // to wait. The 0.05 s case then ends in its second frame, since one frame covers only 0.0333
    // s.
    Timers::Run();
    EXPECT_EQ(FramesUntil([&] { return !timer.IsRunning(); }), frames) << seconds;
    RunFrame();
    EXPECT_EQ(lines.size(), 1u);
  }
}

TEST_F(TimerTest, RestartedFromItsOwnCallbackItCallsOnceAFrame) {
  int calls = 0;
  std::function<void()> rain = [&] {
    ++calls;
    After(&owner, 0.001f, rain);
  };
  rain();
  for (int i = 0; i < 5; ++i) RunFrame();
  EXPECT_EQ(calls, 6);
}

TEST_F(TimerTest, ANewDelayOfAnObjectReplacesThePendingOne) {
  Living other;
  Delay(&owner, 0.1f, Write("replaced"));
  Delay(&other, 0.1f, Write("of another"));
  After(&owner, 0.1f, Write("timer"));
  Delay(&owner, 0, Write("next frame"));
  RunFrame();
  EXPECT_THAT(lines, ElementsAre("next frame"));
  Delay(&owner, 0.05f, Write("cancelled"));
  // Without a callback, Delay only drops the pending one, which would otherwise have run within
  // the five frames below.
  Delay(&owner, 0);
  Timer stopped = After(&owner, 0.05f, Write("stopped"));
  stopped.Stop();
  for (int i = 0; i < 5; ++i) RunFrame();
  EXPECT_THAT(lines, ElementsAre("next frame", "of another", "timer"));
}

TEST_F(TimerTest, EndsWithItsOwnerAndWithAnException) {
  auto screen = std::make_unique<Living>();
  After(&owner, 0, [] { throw std::runtime_error("torn"); });
  After(screen.get(), 0, Write("frame"));
  After(screen.get(), 0.05f, Write("too late"));
  // The callback shares ownership of its own timer's handle, so the count of zero below also
  // covers a timer that refers to itself.
  const auto itself = std::make_shared<Timer>();
  *itself = After(screen.get(), 1, [itself] {});
  RunFrame();
  screen.reset();
  for (int i = 0; i < 5; ++i) RunFrame();
  EXPECT_THAT(lines, ElementsAre("frame"));
  EXPECT_EQ(logged.size(), 1u);
  EXPECT_EQ(Timers::Count(), 0u);
}

TEST_F(TimerTest, ATweenATimerAndAStepOfOneLengthEndInThisOrderInOneFrame) {
  for (const float seconds : {0.0f, 0.1f, 0.2f, 1 / 3.0f, 0.9667f}) {
    lines.clear();
    // The lambda captures nothing, because it is gone before the coroutine resumes; parameters are
    // copied into the coroutine's frame and stay valid.
    Start([](std::function<void()> write, float seconds) -> Step {
      co_await Seconds(seconds);
      write();
    }(Write("step"), seconds));
    After(&owner, seconds, Write("timer"));
    tween::Value(&owner, 0, 1, seconds, [](float) {}).Then(&owner, Write("tween"));
    FramesUntil([&] { return !lines.empty(); });
    EXPECT_THAT(lines, ElementsAre("tween", "timer", "step")) << seconds;
  }
}

}  // namespace
}  // namespace platform
