#include "widgets/shown/rest_time_viewer.h"

#include "support/client.h"

namespace Korvath {
namespace {

constexpr platform::Color kYellow{1, 0.92156863f, 0.015686275f, 1}, kWhite{1, 1, 1, 1};

class RestTimeViewerTest : public Client {
 protected:
  void Start(double seconds, const std::string& title = "") {
    viewer.Setup(title, "終了", seconds, {&viewer, [this] { ++ended; }});
  }
  RestTimeViewer& viewer = Object::Make("rest", &ViewService::Instance()->object).Add<RestTimeViewer>();
  ui::Text& text = *viewer.object.GetBelow<ui::Text>();
  int ended = 0;
};

TEST_F(RestTimeViewerTest, CountsDownAndCallsBackOnce) {
  Start(3);
  for (const char* shown : {" 00:00:02", " 00:00:01"}) {
    Wait(1);
    EXPECT_EQ(text.text, shown);
    EXPECT_EQ(text.color, kWhite);
  }
  Wait(1);
  EXPECT_EQ(text.text, "終了");
  EXPECT_EQ(text.color, kYellow);
  Wait(3);
  EXPECT_EQ(ended, 1);

  Start(90062, "残り");
  Wait(1);
  EXPECT_EQ(text.text, "残り 25:01:01");
  Start(0);
  EXPECT_EQ(text.text, "終了");
  EXPECT_EQ(text.color, kWhite);
  Wait(3);
  EXPECT_EQ(ended, 1) << "there was nothing to wait for";
}

TEST_F(RestTimeViewerTest, KeepsTimeThroughPausesAndChangesOfTheDate) {
  Start(8 * 3600);
  for (int i = 0; i < 3600; ++i) NextFrame(1.07);  // a slow device
  EXPECT_EQ(text.text, " 06:55:48");
  time.SetLocal(platform::DateTime(2030, 1, 1));
  Wait(1);
  EXPECT_EQ(text.text, " 06:55:47");
  viewer.object.SetActive(false);
  Wait(60);
  viewer.object.SetActive(true);
  NextFrame();
  EXPECT_EQ(text.text, " 06:54:47");

  viewer.UpdateRestTime(0);
  viewer.UpdateRestTime(10);
  Wait(1);
  EXPECT_EQ(text.text, " 00:00:09");
  viewer.StopRestTime();
  EXPECT_EQ(text.text, "");
  viewer.SetText("-- : -- : --", false);
  viewer.StopRestTime();
  Wait(20);
  EXPECT_EQ(text.text, "-- : -- : --");
  EXPECT_EQ(ended, 0);
}

}  // namespace
}  // namespace Korvath
