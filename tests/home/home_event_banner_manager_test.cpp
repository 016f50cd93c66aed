#include "home/home_event_banner_manager.h"

#include <gmock/gmock.h>

#include "contexts/home.h"
#include "core/config_service.h"
#include "home/home_client.h"
#include "platform/outside/host_page.h"
#include "platform/outside/offer_wall.h"
#include "platform/system/device.h"
#include "services/guest_service.h"

namespace Korvath {
namespace {

constexpr float kWidth = 236;

class BannerTest : public HomeClient {
 protected:
  BannerTest() { user["external_service_status"].Dictionary().Set("orvane_pass", false); }  // its own banner
  // So many event banners, and the one that is always there.
  void GoHomeWith(int count, const std::string& members = "") {
    std::string banners;
    for (int i = 0; i < count; ++i) banners += (i ? "," : "") + ("{\"clickable\": true" + members + "}");
    SetStatus(("{\"event_banners\": [" + banners + "]}").c_str());
    GoHome();
    manager = Get<HomeEventBannerManager>("eventBannerManager");
  }
  // The places of all banners, in the order of their making, counted in widths.
  std::string Places() const {
    std::map<int, float> places;
    for (const Ref<Object>& banner : Find("scrollContent")->Children()) {
      places[banner->GetBelow<EventBanner>()->GetIndex()] = banner->LocalPosition().x / kWidth;
    }
    std::string text;
    for (const auto& [index, place] : places) text += platform::Format("{0} ", std::round(place * 100) / 100);
    return text;
  }
  void Flick(float way) {
    const platform::Vec2 middle = ui::Hand::MiddleOf(*Find("flick"));
    hand.Drag(middle, middle + platform::Vec2{way, 0}, 2);
    Wait(0.1);
  }
  void Pick(int index) {
    manager->OnClickSelectButton(index);
    NextFrame();
  }
  Ref<HomeEventBannerManager> manager;
};

TEST_F(BannerTest, TurnsByItself) {
  GoHomeWith(2);
  EXPECT_EQ(Places(), "0 1 2 ");
  EXPECT_FALSE(Find("selectButtonGrid")->ChildAt(0).Get<ui::Button>()->Reacts()) << "that of the one on show";
  Wait(5.3);
  EXPECT_EQ(Places(), "2 0 1 ");
  EXPECT_TRUE(Find("selectButtonGrid")->ChildAt(0).Get<ui::Button>()->Reacts());
  Wait(6.5 * 2);
  EXPECT_EQ(Places(), "0 1 2 ");
}

TEST_F(BannerTest, ATapGoesToItsBannerInTenFrames) {
  GoHomeWith(3);
  Pick(3);
  EXPECT_EQ(Places(), "-0.3 0.7 1.7 2.7 ");
  for (int i = 0; i < 9; ++i) NextFrame();
  EXPECT_EQ(Places(), "1 2 3 0 ");
  Pick(2);
  EXPECT_EQ(Places(), "1.1 2.1 -0.9 0.1 ") << "it comes in from the left";
  Pick(0);
  Wait(0.3);
  EXPECT_EQ(Places(), "2 3 0 1 ") << "nothing can be chosen on the way";
  Wait(5);
  EXPECT_EQ(Places(), "2 3 0 1 ") << "the wait begins anew";
}

TEST_F(BannerTest, AFlickGoesTheWayOfTheFingerPastTheEndsToo) {
  GoHomeWith(3);
  Flick(120);
  EXPECT_EQ(Places().substr(0, 1), "0") << "to the last one, which comes from the left";
  Wait(0.4);
  EXPECT_EQ(Places(), "1 2 3 0 ");
  Flick(-120);
  Wait(0.4);
  EXPECT_EQ(Places(), "0 1 2 3 ");
}

TEST_F(BannerTest, ALoneBannerStays) {
  GoHomeWith(0);
  EXPECT_FALSE(IsShown("selectButtonGrid"));
  Flick(-120);
  Wait(10);
  EXPECT_EQ(Places(), "0 ");
}

TEST_F(BannerTest, LeadsWhereTheServerSays) {
  StandIn("QuestView");
  StandIn("FirstView");
  StandIn("HomeLinkPopUp");
  platform::device::RecordAddresses(true);
  const auto tap = [&](const std::string& members) {
    GoHomeWith(1, members);
    Tap("scrollContent");
    Settle();
    return Top();
  };
  EXPECT_EQ(tap(R"(, "destination_type": 1, "view_name": "QuestView")"), "QuestView");
  EXPECT_EQ(tap(R"(, "destination_type": 1, "view_name": "FirstView", "popup": true)"), "FirstView");
  EXPECT_EQ(Screens().size(), 2u);
  EXPECT_EQ(tap(R"(, "destination_type": 2, "action": "https://example.com/a'b")"), "HomeView");
  EXPECT_EQ(tap(R"(, "destination_type": 2, "action": "file:///etc/passwd")"), "HomeView");
  EXPECT_EQ(platform::device::RecordedAddresses(), std::vector<std::string>{"https://example.com/a'b"});
  auto& pages = platform::WebViews::Use<platform::WebViewsStandIn>();
  tap(R"(, "destination_type": 3, "action": "/guide/")");
  EXPECT_EQ(pages.calls.at(1), "Load(http://sandbox/android/guide)");
  EXPECT_EQ(tap(R"(, "destination_type": 9)"), "HomeView");
  const Ref<Object> picture = Find("scrollContent")->ChildAt(0).Find("image");
  EXPECT_EQ(picture->Get<ui::Image>()->material->additive.r, 0) << "no longer lit by the finger";
  Flick(-120);
  Wait(0.4);
  Tap("scrollContent");
  Settle();
  EXPECT_EQ(Top(), "HomeLinkPopUp");
  platform::device::RecordAddresses(false);
  platform::WebViews::UseUsual();
}

TEST_F(BannerTest, TheLastOneOpensTheOfferWallForThisPlayer) {
  auto& wall = platform::OfferWall::Use<platform::OfferWall>();
  GuestService::Instance()->Save({"g 7", "token", "code"});
  Open("TitleView");  // connects
  Wait(1);
  user["external_service_status"].Dictionary().Set("orvane_pass", true);
  GoHomeWith(0);
  EXPECT_EQ(Places(), "0 1 ");
  Flick(-120);
  Wait(0.4);
  Tap("scrollContent");
  EXPECT_THAT(wall.calls, testing::Contains("Open(g 7)"));
  platform::OfferWall::UseUsual();
}

}  // namespace
}  // namespace Korvath
