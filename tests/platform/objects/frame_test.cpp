#include "platform/objects/frame.h"

#include <gtest/gtest.h>

#include "platform/log.h"
#include "platform/objects/timer.h"
#include "platform/objects/tween.h"
#include "platform/system/app.h"
#include "platform/system/clock.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/hand.h"

namespace platform {
namespace {

// Fails, or takes its own screen away, in the place that the test names.
class Troublemaker : public ui::Graphic {
 public:
  Ref<ui::Button> button = scene["button"];
  Ref<Object> nothing;
  std::string place;
  std::function<void()> trouble;
  int frames = 0;

  void OnStarted() override {
    button->OnPress(this, [this] { In("press"); });
    StartStep(Work());
    After(this, 0.05f, [this] { In("timer"); });
    tween::LocalX(object, 5, 0.05f).Then(this, [this] { In("tween"); });
    In("start");
  }
  void OnFixedUpdate() override { In("fixed update"); }
  void OnUpdate() override {
    ++frames;
    In("update");
  }
  void OnLateUpdate() override { In("late update"); }
  void Draw(Painter&, const Rect&) override { In("drawing"); }

 private:
  Step Work() {
    co_await NextFrame();
    In("step");
    co_await FrameEnd();
    In("frame end");
  }
  void In(const char* here) {
    if (place == here) {
      place.clear();
      trouble();
      object.name += " went on";
    }
  }
};

class FrameBorders : public testing::TestWithParam<const char*> {
 protected:
  FrameBorders() {
    Clock::Use(&time_);
    log::Written().Add(&listener_, [this](const log::Entry& entry) {
      if (entry.type == LogType::Exception) exceptions_.push_back(entry.text);
    });
    screen_ = &Object::Make("screen");
    screen_->Add<ui::Canvas>();
    it_ = &Object::Make("it", screen_.Get()).Add<Troublemaker>();
    it_->place = GetParam();
  }
  ~FrameBorders() override {
    if (screen_) screen_->Destroy();
    Run(1);
    EXPECT_EQ(Object::Count(), 0u);
    EXPECT_EQ(Steps::Count(), 0u);
    Clock::Use(nullptr);
  }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) {
      time_.Advance(1.0 / 30);
      app_.RunFrame();
    }
  }
  void TapAndRun() {
    Run(2);
    if (it_) hand_.Tap(it_->button->object);
    Run(6);
  }

  VirtualTime time_;
  App app_{{.display = false}};
  ui::Hand hand_;
  Living listener_;
  std::vector<std::string> exceptions_;
  Ref<Object> screen_;
  Ref<Troublemaker> it_;
};

TEST_P(FrameBorders, AFailureEndsInALogLineAndTheFrameGoesOn) {
  it_->trouble = [this] { it_->nothing->SetActive(false); };
  TapAndRun();
  ASSERT_EQ(exceptions_.size(), 1u);
  EXPECT_NE(exceptions_[0].find("missing reference to platform::Object"), std::string::npos);
  EXPECT_GE(it_->frames, 8);
}

TEST_P(FrameBorders, AScreenMayDestroyItselfAndFinishItsHandler) {
  std::string name;
  it_->trouble = [&] {
    screen_->Destroy();
    name = it_->button->object.name;
  };
  TapAndRun();
  EXPECT_FALSE(it_);
  EXPECT_EQ(name, "button");
  EXPECT_TRUE(exceptions_.empty());
}

TEST_P(FrameBorders, AnybodyMayStopEveryStepThereIs) {
  it_->trouble = [] { Steps::StopEverything(); };
  TapAndRun();
  EXPECT_EQ(it_->object.name, "it went on");
  EXPECT_EQ(Steps::Count(), 0u);
  EXPECT_TRUE(exceptions_.empty());
}

INSTANTIATE_TEST_SUITE_P(Everywhere, FrameBorders,
                         testing::Values("start", "fixed update", "press", "update", "tween", "timer", "step",
                                         "late update", "drawing", "frame end"),
                         [](const auto& place) {
                           std::string name = place.param;
                           std::erase(name, ' ');
                           return name;
                         });

}  // namespace
}  // namespace platform
