/*
 * Checks a home button that animates when pointed at and that a layout can turn into a plain
 * picture. Each test registers a layout under the name of a small view class, opens that view
 * through OpenWith and then works on the button it took from there. The mouse, taps and
 * onClickEvent drive the button, while the movie's frame number and the sprite show how it
 * answered.
 */
#include "widgets/buttons/home_button_sub.h"

#include "platform/system/content.h"
#include "support/client.h"

namespace Korvath {
namespace {

class Feature : public ViewBase {
 public:
  Ref<HomeButtonSub> back = scene["back"];
};

class HomeButtonSubTest : public Client {
 protected:
  void OpenWith(const char* layout) {
    platform::Layouts::Set("Feature", layout);
    StandIn<Feature>("FeatureView");
    LoadBundles({"Lwf"});
    Open("FeatureView");
    back = ViewService::GetView<Feature>()->back;
  }
  ~HomeButtonSubTest() override { platform::Layouts::Forget(); }
  // Leads the mouse over the button, or away from it.
  void Point(bool over) {
    ui::Hand mouse(ui::Hand::With::Mouse);
    mouse.MoveTo(over ? ui::Hand::MiddleOf(back->HomeButton()->object) : platform::Vec2{900, 40});
    NextFrame();
  }
  Ref<HomeButtonSub> back;
};

TEST_F(HomeButtonSubTest, TellsTheScreenAndShowsWhenItIsPointedAt) {
  OpenWith(R"({"back": {"at": [-440, 230]}})");
  std::string told;
  // Both handlers share one owner, and both must run, in the order they were added.
  back->onClickEvent.Add(&*back, [&] { told += "first "; });
  back->onClickEvent.Add(&*back, [&] { told += "second "; });
  // The mouse is already over the button when Setup runs, which must not start the movie. Only
  // leaving and coming back does.
  Point(true);
  back->Setup();
  const Ref<Movie> movie = back->HomeButtonLwf()->CurrentMovie;
  EXPECT_EQ(movie->CurrentFrame(), 1) << "it was not there yet";
  TakePicture("home_button");
  Point(false);
  Point(true);
  Wait(0.3);
  EXPECT_GT(movie->CurrentFrame(), 2);
  Point(false);
  EXPECT_EQ(movie->CurrentFrame(), 1);
  Tap("homeButton");
  EXPECT_EQ(told, "first second ");
}

TEST_F(HomeButtonSubTest, ALayoutMayGiveItThePhonesPicture) {
  // Of the three sprites the test expects the last, home/town, for the type "facility".
  OpenWith(R"({"back": {"spButtonType": "facility",
                        "spHomeButtonPrefab": {"absent": false, "Sprites": ["home/menu", "home/menu", "home/town"]}}})");
  back->Setup();
  EXPECT_FALSE(back->HomeButtonLwf()->object.IsShown());
  EXPECT_EQ(Get<ui::Image>("spHomeButtonPrefab")->sprite, platform::Content::Sprite("home/town"));
  bool isTold = false;
  back->onClickEvent.Add(&*back, [&] { isTold = true; });
  TakePicture("home_button_phone");
  Tap("homeButton");
  EXPECT_TRUE(isTold);
}

}  // namespace
}  // namespace Korvath
