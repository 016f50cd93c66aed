#include "home/home_start_pop_ups.h"

#include "contexts/home.h"
#include "contexts/login_bonus.h"
#include "contexts/quest.h"
#include "contexts/tower.h"
#include "core/config_service.h"
#include "home/home_client.h"
#include "platform/outside/web_view.h"
#include "services/purchase_service.h"

namespace Korvath {
namespace {

std::string shown;  // the popups, in their order

// Notes that it was there and closes.
template <class Context, Callback<void()> Context::*closed>
class PopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<Context>();
    shown += object.name + " ";
    if constexpr (std::is_same_v<Context, HomeEventPopUpContext>) shown += context->title + " ";
    return {};
  }
  void OnViewDidAdd(ViewLoadEvent) override {
    After(this, 0.5f, [this] {
      RemoveSelf();
      ((*context).*closed)();
    });
  }

 private:
  std::shared_ptr<Context> context;
};

class HomeStartPopUpsTest : public HomeClient {
 protected:
  HomeStartPopUpsTest() {
    shown.clear();
    StandIn<PopUp<HomePosterViewContext, &HomePosterViewContext::onCloseEvent>>("HomePosterView");
    StandIn<PopUp<LoginBonusContinueViewContext, &LoginBonusContinueViewContext::onCloseEvent>>(
        "LoginBonusContinueView");
    StandIn<PopUp<LoginBonusSpecialEventViewContext, &LoginBonusSpecialEventViewContext::onCloseEvent>>(
        "Event17053101LoginBonusView");
    StandIn<PopUp<LoginBonusViewContext, &LoginBonusViewContext::onCloseEvent>>("LoginBonusView");
    StandIn<PopUp<LoginBonusBeginnerViewContext, &LoginBonusBeginnerViewContext::onCloseEvent>>(
        "LoginBonusBeginnerView");
    StandIn<PopUp<HomeEventPopUpContext, &HomeEventPopUpContext::onCloseEvent>>("HomeEventPopUp");
    StandIn<PopUp<HomeConfirmationPopUpContext, &HomeConfirmationPopUpContext::OnCloseEvent>>(
        "HomeConfirmationPopUp");
    StandIn<PopUp<NotClearInformationPopUpContext, &NotClearInformationPopUpContext::onCloseEvent>>(
        "NotClearInformationPopUp");
    StandIn<PopUp<NotClearBattleTowerPopUpContext, &NotClearBattleTowerPopUpContext::onCloseEvent>>(
        "NotClearBattleTowerPopUp");
  }
  std::string Arrive() {
    shown.clear();
    GoHome();
    Wait(10);
    EXPECT_EQ(Top(), "HomeView");
    return shown;
  }
};

TEST_F(HomeStartPopUpsTest, ComeInTheirOrderEachAfterTheLastHasClosed) {
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  LogIn();
  SetStatus(R"({"unread_login_bonus": true,
                "event_popup": [{"index": 2, "title": "second"}, {"index": 1, "title": "first"}]})");
  Answer("Home.get", R"({"poster": [{}], "love_bonus": [], "has_quest": true, "has_battle_tower": true})");
  Answer("LoginBonus.get_unread_info", R"({"month_bonus": [{}], "special_bonus": [{}], "event_id": "17053101",
                                           "regular_bonus": [{}], "beginners_bonus": [{}]})");
  EXPECT_EQ(Arrive(),
            "HomePosterView LoginBonusContinueView Event17053101LoginBonusView LoginBonusView "
            "LoginBonusBeginnerView HomeEventPopUp first HomeEventPopUp second HomeConfirmationPopUp "
            "NotClearInformationPopUp ");
}

TEST_F(HomeStartPopUpsTest, OnlyWhatThereIsIsShown) {
  EXPECT_EQ(Arrive(), "");
  Answer("Home.get", R"({"has_battle_tower": true})");
  EXPECT_EQ(Arrive(), "NotClearBattleTowerPopUp ");
  SetStatus(R"({"unread_login_bonus": true})");
  EXPECT_EQ(Arrive(),
            "LoginBonusContinueView Event17053101LoginBonusView LoginBonusView NotClearBattleTowerPopUp ");
  // The server may speak of an event that this client does not know.
  Answer("LoginBonus.get_unread_info",
         R"({"month_bonus": [], "special_bonus": [{}], "event_id": "99", "beginners_bonus": [{}]})");
  EXPECT_EQ(Arrive(), "LoginBonusBeginnerView NotClearBattleTowerPopUp ");
}

// Somebody has closed the game in the midst of it. The squad's lesson waits for the squad.
TEST_F(HomeStartPopUpsTest, ALessonThatWasCutOffFollowsThem) {
  SetStatus(R"({"tutorial_ids": [{"tutorial_id": 3}, {"tutorial_id": 9}]})");
  Answer("Home.get", R"({"has_quest": true})");
  Open(std::make_shared<HomeViewContext>());
  WaitUntil([&] { return Top() == "NotClearInformationPopUp"; });
  EXPECT_EQ(Calls("Tutorial.enter"), 0);
  Wait(3);
  EXPECT_EQ(Calls("Tutorial.enter"), 1);
  EXPECT_EQ(Calls("Tutorial.enter[9,"), 1);
}

TEST_F(HomeStartPopUpsTest, OnAPhoneThePostersAreAWebPage) {
  auto& pages = platform::WebViews::Use<platform::WebViewsStandIn>();
  Answer("Home.get", R"({"poster": [{}], "has_quest": true})");
  GoHome();
  Wait(1);
  EXPECT_EQ(pages.calls.at(1), "Load(http://sandbox/android/information)");
  EXPECT_EQ(shown, "");
  Tap("webViewWindowPrefab.closeButton");
  Wait(2);
  EXPECT_EQ(shown, "NotClearInformationPopUp ");
  platform::WebViews::UseUsual();
}

// It has no window for a page, which would open in the browser.
TEST_F(HomeStartPopUpsTest, OnADesktopThePostersHangInTheGame) {
  platform::WebViews::Use<platform::BrowserWebViews>();
  Answer("Home.get", R"({"poster": [{}]})");
  EXPECT_EQ(Arrive(), "HomePosterView ");
  platform::WebViews::UseUsual();
}

TEST_F(HomeStartPopUpsTest, TheStoreIsPreparedOnce) {
  GoHome();
  Wait(1);
  EXPECT_TRUE(PurchaseService::Instance()->IsInitialized());
  const int asked = Calls("MagicShop.list");
  EXPECT_EQ(asked, 1);
  GoHome();
  Wait(1);
  EXPECT_EQ(Calls("MagicShop.list"), asked);
}

}  // namespace
}  // namespace Korvath
