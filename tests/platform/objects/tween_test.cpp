/*
 * Checks how tweens move properties of objects and widgets, when their completions run, and the
 * shapes of the ease curves. The fixture makes one object, and Run advances it in steps of 0.1 s,
 * so a tween of 0.2 s is half way after one frame and over after two. Completions write lines, and
 * their presence and order show which tweens reached their end. A tween that is replaced, killed
 * or torn by an exception leaves no line.
 */
#include "platform/objects/tween.h"

#include <gmock/gmock.h>

#include "platform/frames.h"
#include "platform/objects/component.h"
#include "platform/random.h"
#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"

namespace platform {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

struct Patch : ui::Graphic {
  void Draw(Painter&, const Rect&) override {}
};

class TweenTest : public FrameTest {
 protected:
  // The object is held only by reference, so the fixture has to destroy it and free it, or it
  // would remain for the next test.
  ~TweenTest() override {
    object.Destroy();
    Object::FreeDestroyed();
  }
  void Run(int frames) {
    for (int i = 0; i < frames; ++i) RunFrame(0.1);
  }
  std::function<void()> Write(std::string line) {
    return [this, line] { lines.push_back(line); };
  }
  Object& object = Object::Make("panel");
  std::vector<std::string> lines;
};

TEST_F(TweenTest, RunsFromThePresentOrAGivenValueToTheEnd) {
  object.SetLocalPosition({10, 5, 3});
  // After one of four frames x is 10 + (20 - 10) / 4 = 12.5. From(0) makes y ignore its present 5,
  // so half of the way to 100 is 50. After three frames x is still short of its end and nothing is
  // written.
  tween::LocalX(object, 20, 0.4f).Then(&object, Write("x"));
  tween::LocalY(object, 100, 0.2f).From(0);
  Run(1);
  EXPECT_THAT(object.LocalPosition().x, FloatNear(12.5f, 1e-4f));
  EXPECT_THAT(object.LocalPosition().y, FloatNear(50, 1e-4f));
  Run(2);
  EXPECT_THAT(lines, ElementsAre());
  Run(1);
  EXPECT_EQ(object.LocalPosition(), Vec3(20, 100, 3));
  EXPECT_THAT(lines, ElementsAre("x"));
  EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, ChangesEachPropertyOfAnObjectAndItsWidget) {
  auto& patch = object.Add<Patch>();
  tween::LocalPosition(object, {1, 2, 3}, 0);
  tween::Scale(object, {2, 2, 4}, 0);
  tween::Rotation(object, {0, 0, 90}, 0);
  tween::Color(patch, {1, 0, 0, 1}, 0);
  // On an object the alpha goes to a CanvasGroup, which this test does not add itself; on a
  // graphic, as further down, it goes into the colour.
  tween::Alpha(object, 0.5f, 0);
  Run(1);
  EXPECT_EQ(object.LocalPosition(), Vec3(1, 2, 3));
  EXPECT_EQ(object.Scale(), Vec3(2, 2, 4));
  EXPECT_EQ(object.Rotation(), Vec3(0, 0, 90));
  EXPECT_EQ(patch.color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(object.Get<ui::CanvasGroup>()->alpha, 0.5f);
  tween::LocalZ(object, 7, 0);
  tween::ScaleXY(object, 1, 0);
  tween::Alpha(patch, -1, 0);  // runs past the end, as some screens have it
  Run(1);
  EXPECT_EQ(object.LocalPosition().z, 7);
  EXPECT_EQ(object.Scale(), Vec3(1, 1, 4));
  EXPECT_EQ(patch.color.a, -1);
}

TEST_F(TweenTest, TakesItsStartValueWhenTheDelayIsOver) {
  tween::LocalX(object, 100, 0.2f).Delay(0.2f);
  Run(1);
  // The object moves while the delay still runs. The tween reads its start only after 0.2 s and so
  // begins at 50, which gives 50 + (100 - 50) / 2 = 75 a frame later. A start taken at the call
  // would have been 0.
  object.SetLocalPosition({50, 0});
  Run(1);
  EXPECT_EQ(object.LocalPosition().x, 50);
  Run(1);
  EXPECT_THAT(object.LocalPosition().x, FloatNear(75, 1e-3f));
  Run(1);
  EXPECT_EQ(object.LocalPosition().x, 100);
}

TEST_F(TweenTest, ASecondTweenOfTheSamePropertyTakesThePlaceOfTheFirst) {
  object.SetLocalPosition({10, 0});
  Object& other = Object::Make("other", &object);
  // The next tween replaces this one before any update, so x starts from 10 and not from 20. A
  // tween counts as the same only if both object and property match: LocalX of the child and
  // LocalY of the parent go on beside it.
  const Tween first = tween::LocalX(object, 20, 0).Then(&object, Write("never"));
  tween::LocalX(object, 30, 0.2f).Then(&object, Write("second"));
  tween::LocalX(other, 5, 0).Then(&object, Write("other"));
  tween::LocalY(object, 5, 0).Then(&object, Write("y"));
  EXPECT_FALSE(first.IsRunning());
  Run(1);
  EXPECT_EQ(object.LocalPosition().x, 20);  // half way from 10 to 30
  Run(1);
  EXPECT_THAT(lines, ElementsAre("other", "y", "second"));
  EXPECT_FALSE(first.IsComplete());
}

TEST_F(TweenTest, ZeroSecondsEndAtTheNextUpdateAndNotInsideTheCall) {
  RunFrame();
  const Tween tween = tween::LocalX(object, 20, 0);
  Tweens::Run();  // of the frame in which it was made
  EXPECT_TRUE(tween.IsRunning());
  EXPECT_EQ(object.LocalPosition().x, 0);
  RunFrame();
  EXPECT_TRUE(tween.IsComplete());
}

TEST_F(TweenTest, SkippingSetsTheEndAndRunsTheCompletionOnce) {
  // The handle is declared first because the completion captures it by reference and must find the
  // assigned tween. Inside the completion the tween already counts as complete, so the nested Skip
  // does nothing and cannot call the completion again.
  Tween tween;
  tween = tween::LocalX(object, 20, 5).Delay(1).Then(&object, [&] {
    lines.push_back(tween.IsComplete() ? "complete" : "running");
    tween.Skip();
  });
  tween.Skip();
  EXPECT_EQ(object.LocalPosition().x, 20);
  tween.Skip();
  Run(1);
  EXPECT_THAT(lines, ElementsAre("complete"));
}

TEST_F(TweenTest, EndsWithoutItsCompletionWhenItIsKilledOrItsObjectGoes) {
  auto& patch = object.Add<Patch>();
  Object& child = Object::Make("child", &object);
  Tween killed = tween::LocalX(object, 20, 0.2f).Then(&listener, Write("killed"));
  tween::LocalX(child, 20, 0.2f).Then(&listener, Write("gone"));
  Run(1);
  killed.Kill();
  child.Destroy();
  Run(2);
  // Killing leaves the property where the last step put it: 10, half way from 0 to 20.
  EXPECT_EQ(object.LocalPosition().x, 10);
  tween::LocalX(object, 0, 0).Then(&listener, Write("all"));
  tween::Alpha(patch, 0, 0).Then(&listener, Write("all of the components"));
  // KillAll also ends the tweens of the object's components, such as the alpha of the patch. Both
  // tweens last zero seconds and would have completed in the next frame.
  Tweens::KillAll(object);
  Run(1);
  EXPECT_THAT(lines, ElementsAre());
  EXPECT_EQ(Tweens::Count(), 0u);
}

TEST_F(TweenTest, ACompletionMayDestroyItsObjectAndStartOthers) {
  Object& child = Object::Make("child", &object);
  tween::LocalX(child, 20, 0).Then(&child, [&] {
    lines.push_back("first");
    // Destroying the child also ends its LocalY tween, though that one is due in this very frame.
    // The tween started below belongs to the parent and is not finished until the next frame.
    child.Destroy();
    tween::LocalX(object, 1, 0).Then(&object, Write("second"));
  });
  tween::LocalY(child, 20, 0).Then(&child, Write("never"));
  Run(1);
  EXPECT_THAT(lines, ElementsAre("first"));
  Run(1);
  EXPECT_THAT(lines, ElementsAre("first", "second"));
}

TEST_F(TweenTest, AValueIsHandedOnUpToItsLastAndAFailingStepEndsOnlyItsTween) {
  std::vector<float> values;
  tween::Value(&object, 1, 0, 0.2f, [&](float value) { values.push_back(value); });
  const Tween torn = tween::Value(&listener, 0, 1, 0.2f, [](float) { throw std::runtime_error("torn"); });
  Run(3);
  // The last value is exactly 0, and the third frame hands on nothing more. The tween that throws
  // is logged once and is then neither running nor complete, while the other carries on.
  EXPECT_THAT(values, ElementsAre(FloatNear(0.5f, 1e-4f), 0));
  EXPECT_EQ(logged.size(), 1u);
  EXPECT_FALSE(torn.IsRunning() || torn.IsComplete());
}

TEST_F(TweenTest, AShakeStaysWithinItsAmplitudeAndEndsWhereItBegan) {
  // A fixed seed gives the same shake in every run, so the check that it moved at all cannot fail
  // by chance.
  Random::Seed(1);
  object.SetLocalPosition({100, 50, 2});
  tween::Shake(object, {4, 0, 1}, 1);
  bool moved = false;
  for (int i = 0; i < 5; ++i) {
    Run(1);
    const Vec3 away = object.LocalPosition() - Vec3{100, 50, 2};
    EXPECT_TRUE(std::abs(away.x) <= 4 && away.y == 0 && std::abs(away.z) <= 1);
    moved = moved || away.x != 0;
  }
  EXPECT_TRUE(moved);
  tween::Shake(object, {1, 1, 0}, 0.3f);  // replaces the first in the middle of its way
  // The second shake starts while the object is displaced, yet it must end at the place from
  // before the first. Otherwise each interrupted shake would leave the object a little further
  // away.
  Run(3);
  EXPECT_EQ(object.LocalPosition(), Vec3(100, 50, 2));
}

TEST(Ease, CurvesStartAtZeroEndAtOneAndKeepTheirShape) {
  const struct {
    const char* name;
    Ease ease;
    // The value at 0.25 tells the curves apart where the middle would not, since the in-out curves
    // listed here all pass through 0.5 there. Cubic in gives 0.25^3 = 0.0156 and cubic out 1 -
    // 0.75^3 = 0.5781. BackIn first swings below zero, and with an overshoot of 0 it equals cubic
    // in.
    float quarter;
  } cases[] = {
      {"linear", ease::Linear, 0.25f},
      {"sine in", ease::SineIn, 0.0761f},
      {"sine out", ease::SineOut, 0.3827f},
      {"sine in-out", ease::SineInOut, 0.1464f},
      {"cubic in", ease::CubicIn, 0.0156f},
      {"cubic out", ease::CubicOut, 0.5781f},
      {"cubic in-out", ease::CubicInOut, 0.0625f},
      {"quintic out", ease::QuinticOut, 0.7627f},
      {"exponential in", ease::ExponentialIn, 0.0055f},
      {"exponential out", ease::ExponentialOut, 0.8232f},
      {"exponential in-out", ease::ExponentialInOut, 0.0156f},
      {"circular in", ease::CircularIn, 0.0318f},
      {"circular out", ease::CircularOut, 0.6614f},
      {"circular in-out", ease::CircularInOut, 0.0670f},
      {"back in", ease::BackIn(), -0.0641f},
      {"back in without overshoot", ease::BackIn(0), 0.0156f},
  };
  for (const auto& [name, ease, quarter] : cases) {
    // The tolerance is tight enough to demand exact ends of the exponential curves: a plain
    // 2^(10(t - 1)) would give about 0.001 at zero.
    EXPECT_NEAR(ease(0), 0, 1e-6) << name;
    EXPECT_NEAR(ease(0.25f), quarter, 1e-4) << name;
    EXPECT_NEAR(ease(1), 1, 1e-6) << name;
  }
}

}  // namespace
}  // namespace platform
