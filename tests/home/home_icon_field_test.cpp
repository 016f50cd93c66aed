#include "home/home_icon_field.h"

#include "home/home_client.h"

namespace Korvath {
namespace {

class HomeIconFieldTest : public HomeClient {
 protected:
  std::size_t Count() const {
    return Get<HomeIconField>("homeIconField")->object.AllBelow<HomeIconImage>().size();
  }
};

TEST_F(HomeIconFieldTest, ShowsTheServersIconsInTheirPlaces) {
  SetStatus(
      R"({"icons": [{"disp_id": 1}, {"img_hash": "banner/icon_linkage.png", "view_name": "MessageBoxView", "popup": true},
                          {}, {}, {}, {}]})");
  GoHome();
  EXPECT_EQ(Count(), 3u) << "one for each place";
  EXPECT_EQ(Get<ui::Image>("iconImage")->sprite->Texture()->Width(), 160);
  Tap("iconParents[0]");
  Settle();
  EXPECT_EQ(Top(), "MessageBoxView");
  Tap("closeButton");

  SetStatus(R"({"icons": [{}]})");
  const StepHandle init = Start(Engine::AppInit());
  WaitUntil([&] { return !init.IsRunning(); });
  ViewService::GetView<HomeViewBase>()->OnMagicCloseClick();
  ViewService::GetView<HomeViewBase>()->OnMagicCloseClick();
  Wait(0.5);
  EXPECT_EQ(Count(), 1u) << "none of the old ones";
}

}  // namespace
}  // namespace Korvath
