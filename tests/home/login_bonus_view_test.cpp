#include "contexts/login_bonus.h"
#include "home/home_client.h"
#include "net/commands/home.h"
#include "platform/outside/web_view.h"
#include "services/rpc_service.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

class LoginBonusViewTest : public HomeClient {
 protected:
  LoginBonusViewTest() { LoadBundles({"Icons", "Characters/chara_r_s", "Characters/chara_r_m"}); }
  void WaitFor(const std::string& screen) {
    WaitUntil([&] { return Top() == screen; });
    Wait(0.5);
  }
  i64 Magic() const { return UserService::Instance()->resource->magic; }
};

// The second visit brings all bonuses of the day, once.
TEST_F(LoginBonusViewTest, GreetsOnceADay) {
  StepHandle init = Start(Engine::AppInit());
  WaitUntil([&] { return !init.IsRunning(); });
  // Read after AppInit has ended and before the home screen opens, so the 20 expected at the end
  // covers just what the bonus screens brought.
  const i64 magic = Magic();
  Open(std::make_shared<HomeViewContext>());
  Wait(1);
  Tap("webViewWindowPrefab.closeButton");  // the day's poster
  WaitFor("LoginBonusContinueView");
  // The button is not ready when the screen arrives, hence the 3.3 seconds before it is tapped.
  EXPECT_FALSE(IsReady("closeButton"));
  Wait(3.3);
  TakePicture("bonus_month");
  Tap("closeButton");
  WaitFor("Event17053101LoginBonusView");
  Wait(0.5);
  TakePicture("bonus_event");
  EXPECT_EQ(Text("nameText"), "宵桜の星見 シズク");
  for (int touch = 0; touch < 3; ++touch) Tap("nextButton");
  WaitFor("LoginBonusView");
  TakePicture("bonus_day");
  EXPECT_GE(std::stoi(Text("totalCountText")), 126) << "the town is no new one";
  auto& pages = platform::WebViews::Use<platform::WebViewsStandIn>();
  Tap("infoButton");
  Wait(0.1);
  EXPECT_EQ(pages.calls.at(1), "Load(http://sandbox/android/information)");
  Tap("webViewWindowPrefab.closeButton");
  Wait(2);
  platform::WebViews::UseUsual();
  Tap("nextButton");
  WaitFor("LoginBonusGetPopUp");
  TakePicture("bonus_gift");
  Tap("closeButton");
  WaitFor("LoginBonusView");
  TakePicture("bonus_next");
  EXPECT_NE(Text("balloonText").find("次回の入界報奨"), std::string::npos);
  Tap("nextButton");
  WaitFor("HomeView");
  EXPECT_EQ(Magic(), magic + 20);
  EXPECT_FALSE(UserService::Instance()->status->isUnreadLoginBonus);
}

TEST_F(LoginBonusViewTest, TheSecondDayBringsTheTalkOfTheTown) {
  for (int day = 0; day < 2; ++day) {
    NextFrame(24 * 3600);
    // The lambda is a coroutine, and its closure is gone when this statement ends. It captures
    // nothing, so nothing dangles when it resumes in a later frame.
    StepHandle greeting = Start([]() -> Step { co_await Ask(Commands::LoginBonus::GetUnreadInfo()); }());
    WaitUntil([&] { return !greeting.IsRunning(); });
  }
  Open(std::make_shared<HomeViewContext>());
  WaitFor("HomeEventPopUp");
  Wait(0.5);
  TakePicture("talk_of_the_town");
  // Looked at while the pop-up is still open, because the list is expected to be empty once it has
  // been closed.
  const auto& talk = UserService::Instance()->status->eventPopupList->front()->cardList;
  EXPECT_TRUE(std::ranges::any_of(talk, [](const auto& hero) { return hero->cardName == "サクラコ"; }))
      << "heroes of others";
  Tap("closeButton");
  WaitFor("HomeView");
  EXPECT_TRUE(UserService::Instance()->status->eventPopupList->empty());
}

TEST_F(LoginBonusViewTest, ACampaignGoesOnCountingItsDays) {
  const auto context = std::make_shared<LoginBonusContinueViewContext>();
  // The records begin at index_no 8, so the icon at place 1 must say day 9: the label follows
  // index_no, not the place in the list.
  context->loginBonusInfo = New<Models::LoginBonus>(Json::Deserialize(R"({"month_bonus": [
    {"index_no": 8, "state": 1, "item_1": {"item_name": "虹灯明", "icon_id": "50010005"}}, {"index_no": 9, "magic": 50}]})")
                                                        .Dictionary());
  StandIn("HomeView");
  Open("HomeView");
  Add(context);
  Wait(1);
  TakePicture("bonus_second_week");
  EXPECT_EQ(Text("loginBonusContinueIcons[1].day"), "9日目");
  EXPECT_EQ(Text("centerItemName"), "虹灯明");
}

TEST_F(LoginBonusViewTest, AHeroWelcomesTheNew) {
  const auto context = std::make_shared<LoginBonusBeginnerViewContext>();
  context->beginnersBonusList = Reader(Json::Deserialize(R"({"days": [
    {"state": 2, "magic": 50}, {"state": 1, "money": 3000, "image_id": 10625002, "character_name": "灯守りの巫女 シオン",
     "message_1": "ご入界、二日目ですね！", "message_2": "明日もお待ちしています。"}, {"magic": 100}]})")
                                           .Dictionary())
                                    .Recs<Models::LoginBonus::BeginnersBonus>("days");
  bool isClosed = false;
  const platform::Living owner;
  // The callback holds the flag by reference, so it must not run after the test body has ended.
  context->onCloseEvent = {&owner, [&] { isClosed = true; }};
  StandIn("HomeView");
  Open("HomeView");
  Add(context);
  Wait(1);
  TakePicture("bonus_new");
  Tap("nextButton");
  Tap("nextButton");
  EXPECT_EQ(Text("talkText"), "明日もお待ちしています。");
  Tap("nextButton");
  WaitFor("HomeView");
  EXPECT_TRUE(isClosed);
}

}  // namespace

}  // namespace Korvath
