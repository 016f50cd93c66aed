/*
 * Drives three gesture widgets with simulated hands: one that reports flicks, one that repeats a
 * call while it is held, and one that zooms. They share a single view, which the fixture lays out
 * and opens before each test. Time matters throughout, since the number and length of the frames
 * decide whether a drag is fast enough and how often a hold calls.
 */
#include <gmock/gmock.h>

#include "core/config_service.h"
#include "platform/objects/layout.h"
#include "support/client.h"
#include "widgets/lists/flick_handler.h"
#include "widgets/pointer/long_pointer_down.h"
#include "widgets/shown/zoom_image.h"

namespace Korvath {
namespace {

using platform::Vec2;
using testing::ElementsAre;

class Touched : public ViewBase {
 public:
  Ref<FlickHandler> flicks = scene["flicks"];
  Ref<ObservableLongPointerDownTrigger> holds = scene["holds"];
  Ref<ZoomImage> map = scene["map"];
};

class GesturesTest : public Client {
 protected:
  GesturesTest() {
    platform::Layouts::Set("Touched", R"({
      "flicks": {"at": [0, 150], "size": [600, 200], "color": "gold", "with": {"Image": {}}},
      "holds": {"at": [-200, -100], "size": [100, 100], "color": "gold", "with": {"Image": {}}},
      "map": {"at": [200, -100], "size": [200, 100], "color": "gold"}
    })");
    StandIn<Touched>("TouchedView");
    Open("TouchedView");
    view = ViewService::GetView<Touched>();
  }
  // The platform setting sits in a shared instance and would otherwise stay on the browser for
  // later tests.
  ~GesturesTest() override { ConfigService::Instance().General.OSPlatform = Configs::General::kAndroid; }
  Ref<Touched> view;
};

TEST_F(GesturesTest, AShortFastDragIsAFlick) {
  std::string heard;
  view->flicks->SetLister({&*view, [&](const FlickHandler::Param& flick) {
                             const float angle = FlickHandler::GestureAngle;
                             if (FlickHandler::isLeft(flick, angle)) heard += 'L';
                             if (FlickHandler::isRight(flick, angle)) heard += 'R';
                             if (FlickHandler::isUp(flick, angle)) heard += 'U';
                             if (FlickHandler::isDown(flick, angle)) heard += 'D';
                             heard += ' ';
                           }});
  // Passing null must not drop the lister set above, as the drags below are still heard.
  view->flicks->SetLister(nullptr);
  const Vec2 middle = ui::Hand::MiddleOf(*Find("flicks"));
  // Returns one letter for each direction that matched and a space for each flick, so " " is a
  // flick without a direction and "" is no flick at all.
  const auto drag = [&](Vec2 way, int frames = 3) {
    heard.clear();
    hand.Drag(middle, middle + way, frames);
    Wait(1);
    return heard;
  };
  EXPECT_EQ(drag({-80, 10}), "L ");
  EXPECT_EQ(drag({80, -10}), "R ");
  EXPECT_EQ(drag({5, 80}), "U ");
  EXPECT_EQ(drag({5, -80}), "D ");
  // Exactly diagonal: it counts as a flick, but falls in none of the four directions.
  EXPECT_EQ(drag({80, 80}), " ");
  EXPECT_EQ(drag({40, 0}), "") << "too short";
  EXPECT_EQ(drag({-80, 0}, 20), "") << "too slow";
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  EXPECT_EQ(drag({-80, 0}), "");
}

TEST_F(GesturesTest, HoldingCallsFasterAndFaster) {
  std::vector<double> calls;
  view->holds->IntervalSecond = ObservableLongPointerDownTrigger::LongPressSecond;
  const double start = time.Seconds();
  view->holds->OnLongPointerDownAsObservable().Add(&*view, [&] { calls.push_back(time.Seconds() - start); });
  const auto hold = [&](double seconds) {
    calls.clear();
    hand.Press(*Find("holds"));
    // Short frames of 0.01 seconds keep the measured times within the tolerance of 0.02 below.
    for (double end = time.Seconds() + seconds; time.Seconds() < end;) NextFrame(0.01);
    hand.Release();
    NextFrame(0.01);
    return calls.size();
  };
  hold(1.3);
  // Each gap is 0.8 times the one before: 0.5, 0.4, 0.32. Together they make 1.22 seconds, so four
  // calls fit into 1.3, the first coming as the button goes down. A fifth would need another
  // 0.256.
  ASSERT_EQ(calls.size(), 4u);
  EXPECT_NEAR(calls[1] - calls[0], 0.5, 0.02);
  EXPECT_NEAR(calls[2] - calls[1], 0.4, 0.02);
  EXPECT_NEAR(calls[3] - calls[2], 0.32, 0.02);
  view->holds->RepeatPress = false;
  // One call for the press itself and one when it becomes a long press; then no more, however long
  // it lasts.
  EXPECT_EQ(hold(3), 2u);
  view->holds->FirstPress = false;
  // Without the call on pressing, 0.4 seconds end before the first interval of 0.5 is over.
  EXPECT_EQ(hold(0.4), 0u);

  view->holds->RepeatPress = true;
  hand.Press(*Find("holds"));
  NextFrame();
  // The hand is still down here; hiding the widget has to end the hold, and showing it again must
  // not resume it.
  view->holds->object.SetActive(false);
  view->holds->object.SetActive(true);
  calls.clear();
  Wait(2);
  EXPECT_TRUE(calls.empty()) << "it went on counting after it had been hidden";
}

TEST_F(GesturesTest, TwoFingersOrTheWheelZoom) {
  const Vec2 middle = ui::Hand::MiddleOf(*Find("map"));
  const auto scale = [&] { return view->map->Image()->object.Scale().x; };
  hand.Wheel(middle, 1);
  NextFrame();
  EXPECT_FLOAT_EQ(scale(), 1.06f);
  // A frame without the wheel must not apply the last turn again.
  NextFrame();
  EXPECT_FLOAT_EQ(scale(), 1.06f);

  ui::Hand other(ui::Hand::With::Finger, 1);
  hand.Press(middle);
  other.Press(middle + Vec2{40, 0});
  NextFrame();
  // The fingers go from 40 apart to 340 apart, 150 on one side and 190 on the other.
  hand.MoveTo(middle + Vec2{-150, 0});
  other.MoveTo(middle + Vec2{190, 0});
  NextFrame();
  EXPECT_FLOAT_EQ(scale(), 1.01f);
  hand.Release();
  other.Release();
  NextFrame();
  StandIn("HomeView");
  Open("HomeView");
  // Multi-touch must not stay on once another view has been opened.
  EXPECT_FALSE(ui::Pointer::IsMultiTouch());
}

}  // namespace
}  // namespace Korvath
