#include "platform/objects/step.h"

#include <gmock/gmock.h>

#include "platform/frames.h"

namespace platform {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

using Lines = std::vector<std::string>;

class StepTest : public FrameTest {
 protected:
  Lines lines;
};

// An object whose memory may outlast its life, as a scene object's does until the frame ends.
struct Screen : Living {
  explicit Screen(Lines* lines) : lines(lines) {}
  using Living::EndLife;

  Step Write(std::string text, int times = 1) {
    for (int i = 0; i < times; ++i) {
      const Guard guard([this, text] { lines->push_back("released " + text); });
      lines->push_back(text);
      co_await NextFrame();
    }
    lines->push_back("end of " + text);
  }
  Step WaitForGood(std::string text) {
    const Guard guard([this, text] { lines->push_back("released " + text); });
    co_await Until([] { return false; });
    lines->push_back("never");
  }

  Lines* lines;
};

Step Tick(int* count) {
  for (;; ++*count) co_await NextFrame();
}

TEST_F(StepTest, RunsAtOnceToItsFirstWaitAndThenOnceAFrame) {
  Screen screen(&lines);
  const StepHandle handle = Start(screen.Write("a", 2));
  EXPECT_THAT(lines, ElementsAre("a"));
  Steps::Run();  // started within this frame
  EXPECT_THAT(lines, ElementsAre("a"));
  RunFrame();
  EXPECT_THAT(lines, ElementsAre("a", "released a", "a"));
  EXPECT_TRUE(handle.IsRunning());
  RunFrame();
  EXPECT_FALSE(handle.IsRunning());
  EXPECT_EQ(lines.back(), "end of a");
  EXPECT_EQ(Steps::Count(), 0u);
}

TEST_F(StepTest, WaitsTakeAsManyFramesAsTheyShould) {
  const struct {
    const char* what;
    std::function<detail::Pause()> wait;
    float scale;
    int frames;
  } cases[] = {
      {"next frame", NextFrame, 1, 1},
      {"one frame, rounded down", [] { return Seconds(0.0333f); }, 1, 1},
      {"less than a frame", [] { return Seconds(0.0001f); }, 1, 1},
      {"nothing", [] { return Seconds(0); }, 1, 1},
      {"less than nothing", [] { return Seconds(-1); }, 1, 1},
      {"no number", [] { return Seconds(NAN); }, 1, 1},
      {"a frame and a half", [] { return Seconds(0.05f); }, 1, 2},
      {"a second", [] { return Seconds(1); }, 1, 30},
      {"a second at double speed", [] { return Seconds(1); }, 2, 15},
      {"a real second at double speed", [] { return RealSeconds(1); }, 2, 30},
      {"a real second while the game stands still", [] { return RealSeconds(1); }, 0, 30},
      {"a second while the game stands still", [] { return Seconds(1); }, 0, -1},
  };
  for (const auto& [what, wait, scale, frames] : cases) {
    RunFrame();
    Clock::SetTimeScale(scale);
    const StepHandle handle =
        Start([](std::function<detail::Pause()> wait) -> Step { co_await wait(); }(wait));
    EXPECT_EQ(FramesUntil([&] { return !handle.IsRunning(); }), frames) << what;
    handle.Stop();
  }
}

TEST_F(StepTest, AConditionIsTestedAtOnceOrFromTheNextFrameOn) {
  int tests = 0;
  const auto holds = [&tests] { return ++tests == 3; };
  const StepHandle atOnce = Start([](std::function<bool()> holds) -> Step { co_await Until(holds); }(holds));
  EXPECT_EQ(tests, 1);
  RunFrame();
  EXPECT_TRUE(atOnce.IsRunning());
  RunFrame();
  EXPECT_FALSE(atOnce.IsRunning());

  tests = 2;
  const StepHandle later =
      Start([](std::function<bool()> holds) -> Step { co_await UntilLater(holds); }(holds));
  EXPECT_EQ(tests, 2);
  RunFrame();
  EXPECT_FALSE(later.IsRunning());
}

TEST_F(StepTest, FrameEndComesAfterDrawingAndOnceAFrame) {
  Start([](Lines* lines) -> Step {
    for (;;) {
      co_await FrameEnd();
      lines->push_back("captured");
    }
  }(&lines));
  for (int i = 0; i < 2; ++i) {
    Clock::BeginFrame();
    Steps::Run();
    lines.push_back("drawn");
    Steps::RunFrameEnd();
  }
  EXPECT_THAT(lines, ElementsAre("drawn", "captured", "drawn", "captured"));
}

StepOf<int> Sum(int from, int to) {
  if (from > to) throw std::invalid_argument("nothing to add");
  int sum = 0;
  for (int i = from; i <= to; ++i) {
    sum += i;
    if (i % 2 == 0) co_await NextFrame();
  }
  co_return sum;
}

TEST_F(StepTest, ANestedStepGivesItsResultOrItsExceptionToTheOneThatWaits) {
  Start([](Lines* lines) -> Step {
    lines->push_back(std::to_string(co_await Sum(1, 4)));
    try {
      co_await Sum(4, 1);
    } catch (const std::invalid_argument& failure) {
      lines->push_back(failure.what());
    }
    try {
      co_await Until([]() -> bool { throw std::runtime_error("torn condition"); });
    } catch (const std::runtime_error& failure) {
      lines->push_back(failure.what());
    }
    try {
      co_await UntilLater([]() -> bool { throw std::runtime_error("torn later"); });
    } catch (const std::runtime_error& failure) {
      lines->push_back(failure.what());
    }
  }(&lines));
  RunFrame();
  EXPECT_THAT(lines, ElementsAre());
  RunFrame();
  RunFrame();
  EXPECT_THAT(lines, ElementsAre("10", "nothing to add", "torn condition", "torn later"));
  EXPECT_TRUE(logged.empty());
}

TEST_F(StepTest, ManyNestedStepsThatNeverWaitNeedNoStack) {
  const StepHandle handle = Start([]() -> Step {
    for (int i = 0; i < 100'000; ++i) co_await []() -> Step { co_return; }();
  }());
  EXPECT_FALSE(handle.IsRunning());
}

Step WaitFor(StepHandle handle, Lines* lines, std::string name) {
  co_await handle;
  lines->push_back(name);
}

TEST_F(StepTest, AnyNumberCanWaitForAHandleAndGoOnInTheFrameInWhichItsStepEnds) {
  StepHandle late;
  Start([](StepHandle* late, Lines* lines) -> Step {  // stands before the one it waits for
    co_await Until([late] { return late->IsRunning(); });
    co_await *late;
    lines->push_back("before");
  }(&late, &lines));
  RunFrame();
  late = Start([]() -> Step { co_await Seconds(0.1f); }());
  Start(WaitFor(late, &lines, "after"));
  RunFrame();
  RunFrame();
  EXPECT_THAT(lines, ElementsAre());
  RunFrame();
  EXPECT_THAT(lines, ElementsAre("before", "after"));
  Start(WaitFor(late, &lines, "ended long ago"));
  Start(WaitFor({}, &lines, "never was"));
  EXPECT_EQ(lines.size(), 4u);
}

TEST_F(StepTest, WhoWaitsForAStoppedOrFailedStepGoesOnUnlessStoppedTogetherWithIt) {
  int ticks = 0;
  const StepHandle stopped = Start(Tick(&ticks));
  const StepHandle failed = Start([]() -> Step {
    co_await NextFrame();
    throw std::runtime_error("lost answer");
  }());
  Start(WaitFor(stopped, &lines, "stopped"));
  Start(WaitFor(failed, &lines, "failed"));
  stopped.Stop();
  RunFrame();
  RunFrame();
  EXPECT_THAT(logged, ElementsAre(HasSubstr("lost answer")));
  EXPECT_THAT(lines, ElementsAre("stopped", "failed"));
  EXPECT_EQ(Steps::Count(), 0u);

  Start(WaitFor(Start(Tick(&ticks)), &lines, "stopped with it"));
  Steps::StopEverything();
  EXPECT_EQ(lines.size(), 2u);
  EXPECT_EQ(Steps::Count(), 0u);
}

TEST_F(StepTest, EndsWithItsObjectWhileTheMemoryOfThatStillStands) {
  auto screen = std::make_unique<Screen>(&lines);
  Living host;
  Start(screen->WaitForGood("member"));
  Start(&host, screen->WaitForGood("member run by another"));
  screen->EndLife();
  EXPECT_THAT(lines, ElementsAre());
  Steps::EndOrphans();
  EXPECT_THAT(lines, ElementsAre("released member", "released member run by another"));
  Start(screen->WaitForGood("started on what is gone"));
  EXPECT_EQ(lines.size(), 2u);
  EXPECT_EQ(Steps::Count(), 0u);
}

TEST_F(StepTest, IsNotResumedWhenAnEarlierStepOfTheFrameDestroyedItsObject) {
  auto screen = std::make_unique<Screen>(&lines);
  Start([](std::unique_ptr<Screen>* screen) -> Step {
    co_await NextFrame();
    screen->reset();
  }(&screen));
  int ticks = 0;
  Start(screen.get(), Tick(&ticks));
  RunFrame();
  EXPECT_EQ(ticks, 0);
  EXPECT_EQ(Steps::Count(), 0u);
}

TEST_F(StepTest, ANestedStepWhoseObjectIsGoneEndsAndTheOneThatWaitsGoesOn) {
  Screen screen(&lines), badge(&lines), picture(&lines);
  Start([](Ref<Screen> screen, Ref<Screen> badge, Ref<Screen> picture) -> Step {
    co_await [](Screen& badge, Ref<Screen> picture) -> Step {
      co_await picture->WaitForGood("picture");
      badge.lines->push_back("never");
    }(*badge, picture);
    co_await screen->Write("screen");
  }(&screen, &badge, &picture));
  badge.EndLife();
  Steps::EndOrphans();
  EXPECT_THAT(lines, ElementsAre("released picture"));
  RunFrame();
  EXPECT_THAT(lines, ElementsAre("released picture", "screen"));
  Steps::StopEverything();
}

TEST_F(StepTest, MayStopItselfAndAllOthersAndRunsOnToItsNextWait) {
  const struct {
    const char* what;
    std::function<void(Screen&, const StepHandle&)> stop;
    bool stopsOthers;
  } cases[] = {
      {"by its handle", [](Screen&, const StepHandle& own) { own.Stop(); }, false},
      {"all of its object", [](Screen& screen, const StepHandle&) { Steps::StopAll(&screen); }, false},
      {"every step there is", [](Screen&, const StepHandle&) { Steps::StopEverything(); }, true},
      {"with its object", [](Screen& screen, const StepHandle&) { screen.EndLife(); }, false},
  };
  for (const auto& [what, stop, stopsOthers] : cases) {
    for (const bool nested : {false, true}) {
      SCOPED_TRACE(what + std::string(nested ? ", nested" : ""));
      lines.clear();
      Screen screen(&lines), other(&lines);
      Start(other.WaitForGood("other"));
      StepHandle own;
      const std::function<void()> stopNow = [&] { stop(screen, own); };
      const auto stops = [](Screen& screen, std::function<void()> stopNow) -> Step {
        const Guard guard([lines = screen.lines] { lines->push_back("released"); });
        co_await NextFrame();
        stopNow();
        screen.lines->push_back("ran on");
        co_await Until([] { return true; });
        screen.lines->push_back("never");
      };
      const auto outer = [](Screen& screen, decltype(stops) stops, std::function<void()> stopNow) -> Step {
        co_await stops(screen, stopNow);
        screen.lines->push_back("never");
      };
      own = Start(nested ? outer(screen, stops, stopNow) : stops(screen, stopNow));
      RunFrame();
      RunFrame();
      EXPECT_FALSE(own.IsRunning());
      EXPECT_EQ(Steps::Count(), stopsOthers ? 0u : 1u);
      EXPECT_EQ(lines, stopsOthers ? Lines({"released other", "ran on", "released"})
                                   : Lines({"ran on", "released"}));
      Steps::StopEverything();
    }
  }
}

TEST_F(StepTest, AStoppedStepThatEndsWithoutAnotherWaitDoesNotResumeTheOneThatNestsIt) {
  Start([](Lines* lines) -> Step {
    co_await [](Lines* lines) -> Step {
      co_await NextFrame();
      Steps::StopEverything();
      lines->push_back("ran to its end");
    }(lines);
    lines->push_back("never");
  }(&lines));
  RunFrame();
  RunFrame();
  EXPECT_THAT(lines, ElementsAre("ran to its end"));
  EXPECT_EQ(Steps::Count(), 0u);
}

TEST_F(StepTest, AConditionMayStopTheStepThatTestsIt) {
  Start([](Lines* lines) -> Step {
    const Guard guard([lines] { lines->push_back("released"); });
    co_await UntilLater([lines] {
      Steps::StopEverything();
      lines->push_back("tested");
      return true;
    });
    lines->push_back("never");
  }(&lines));
  RunFrame();
  EXPECT_THAT(lines, ElementsAre("tested", "released"));
}

TEST_F(StepTest, WhatAStoppedStepGivesBackMayStartAndStopOthers) {
  Screen screen(&lines);
  const StepHandle second = Start(screen.WaitForGood("second"));
  const StepHandle first = Start([](Screen& screen, StepHandle second) -> Step {
    const Guard guard([&screen, second] {
      second.Stop();
      Steps::StopAll(&screen);
      Start(screen.Write("started"));
    });
    co_await Until([] { return false; });
  }(screen, second));
  first.Stop();
  EXPECT_THAT(lines, ElementsAre("released second", "started"));
  EXPECT_EQ(Steps::Count(), 1u);
  Steps::StopEverything();
  EXPECT_EQ(Steps::Count(), 0u);
}

TEST_F(StepTest, AnExceptionEndsItsStepAloneAndIsReported) {
  int ticks = 0;
  Start([](Lines* lines) -> Step {
    const Guard guard([lines] { lines->push_back("released"); });
    co_await NextFrame();
    co_await Sum(2, 1);
  }(&lines));
  Start(Tick(&ticks));
  RunFrame();
  EXPECT_THAT(logged, ElementsAre(HasSubstr("nothing to add")));
  EXPECT_THAT(lines, ElementsAre("released"));
  EXPECT_EQ(ticks, 1);
  EXPECT_EQ(Steps::Count(), 1u);
}

// What would be gone when the step goes on does not compile.
static_assert(detail::kAllLast<>);
static_assert(detail::kAllLast<Screen&, int, std::string, const char*, Ref<Screen>, std::shared_ptr<Lines>>);
static_assert(detail::kAllLast<const Screen&>);
static_assert(!detail::kAllLast<std::string&>);
static_assert(!detail::kAllLast<Screen&, const std::string&>);
static_assert(!detail::kAllLast<Screen&, Screen&>);
static_assert(!detail::kAllLast<Screen&, std::string&&>);
static_assert(!detail::kAllLast<Screen&, Screen*>);
static_assert(!detail::kAllLast<Screen&, std::string_view>);
static_assert(!detail::kAllLast<std::span<const int>>);
static_assert(!detail::kAllLast<std::initializer_list<int>>);

}  // namespace
}  // namespace platform
