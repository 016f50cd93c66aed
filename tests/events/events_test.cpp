#include "contexts/events.h"

#include "contexts/home.h"
#include "net/commands/events.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/user_service.h"
#include "start/engine.h"
#include "support/client.h"

namespace Korvath {

namespace {

class EventsTest : public Client {
 protected:
  EventsTest() {
    LogIn();
    LoadBundles({"Icons", "Lwf", "Characters/chara_r_s"});
    const StepHandle init = Start(Engine::AppInit());
    WaitUntil([&] { return !init.IsRunning(); });
    StandIn("HomeView");
    StandIn("QuestView");
    Open("HomeView");
  }
};

// What the festival gives grows with the points; the list opens where the first open prize stands.
TEST_F(EventsTest, AFestivalShowsItsPrizes) {
  ViewService::Instance()->ChangeView("Event17061501MainPageView");
  Settle();
  Wait(1);
  TakePicture("event_main");
  EXPECT_EQ(Text("totalQuantity"), "620");
  EXPECT_EQ(Text("nextQuantity"), "380");
  EXPECT_EQ(Text("itemName"), "御統珠");
  Tap("rewardButton");
  Settle();
  EXPECT_EQ(Top(), "Event17061501PrizesTabPopup");
  TakePicture("event_prizes");
  EXPECT_TRUE(IsShown("eventPrizeFields[2].receivedObject"));
  Tap("tabs.tabs[2]");
  EXPECT_EQ(Text("eventPrizeFields[0].itemName"), "水底の主");
  EXPECT_FALSE(IsShown("eventPrizeFields[3]"));
  TakePicture("event_prizes_hard");
  Tap("closeButton");
  Settle();
  EXPECT_EQ(Top(), "Event17061501MainPageView");
  Tap("questButton");
  Settle();
  EXPECT_EQ(Top(), "QuestView");
}

// Who looks at the page when the festival ends is told, and so is who comes too late.
TEST_F(EventsTest, AFestivalEndsWhileItsPageIsOpen) {
  std::optional<JsonObject> festival;
  RpcService::Instance()->Call(
      Commands::Event17061501::GetEventData(),
      {RpcService::Instance().Get(), [&](const JsonObject& body) { festival = body; }});
  WaitUntil([&] { return festival.has_value(); });
  const platform::DateTime end = platform::Clock::Now() + (*festival)["quest_rest_time"].As<i64>();
  time.SetLocal(end - 60);
  const auto isOver = [&] {
    WaitUntil([&] { return Top() == "MessageBoxView"; });
    Settle();
    EXPECT_EQ(Text("messageText"), "この祭事は終了しました。");
    Wait(0.5);
    Tap("closeButton");
    WaitUntil([&] { return Top() == "HomeView"; });
  };
  ViewService::Instance()->ChangeView("Event17061501MainPageView");
  Settle();
  Wait(1);
  EXPECT_EQ(Text("limitBadge"), "あと1分");
  TakePicture("event_ends");
  Wait(30);
  EXPECT_EQ(Top(), "Event17061501MainPageView");
  isOver();
  EXPECT_GE(platform::Clock::Now(), end);
  Settle();
  ViewService::Instance()->ChangeView("Event17061501MainPageView");
  isOver();
}

// What was done in the town is presented once, and is the player's.
TEST_F(EventsTest, TheOpeningPresentsWhatWasDone) {
  const StepHandle asking =
      Start(RpcService::Instance()->CallWait({"CardBook.reset_new", JsonCollection::Of({10125002}), false}));
  WaitUntil([&] { return !asking.IsRunning(); });
  const i64 money = UserService::Instance()->resource->money;
  ViewService::Instance()->ChangeView("WelcomeMainPageView");
  WaitUntil([&] { return Top() == "WelcomePrizeReceivingView"; });
  Settle();
  Wait(0.5);
  TakePicture("welcome_prize");
  EXPECT_EQ(UserService::Instance()->resource->money, money + 2000);
  EXPECT_EQ(Text("description"), "図鑑で桜代の英傑を調べる");
  EXPECT_EQ(Text("prizeTitle"), "界貨 2000");
  Tap("completeButton");
  Settle();
  Wait(1.5);
  EXPECT_TRUE(IsShown("panels[8].achievementBackground"));
  EXPECT_FALSE(IsShown("panels[0].achievementBackground"));
  EXPECT_FALSE(IsShown("storyButton"));
  TakePicture("welcome_main");
  Tap("descriptionButton");
  Settle();
  TakePicture("welcome_description");
  Tap("closeButton");
  Settle();
  Tap("panels[0].button");
  Settle();
  EXPECT_EQ(Top(), "QuestView");
}

TEST_F(EventsTest, TheLastPanelEndsWithGifts) {
  server.SetAnswer("Event16111701.get_event_data", Json::Deserialize(R"({"body": {"now_panel_id": 4,
    "mission_datas": [{"mission_id": 401, "description": "最後の\\n任務", "progress": 1, "threshold": 1, "completed": true,
                       "received": true, "icon_id": "", "prize_category": "3", "disp_word": "×30"}],
    "prizes": [{"mission_id": 401}]}})")
                                                       .Dictionary());
  ViewService::Instance()->ChangeView("WelcomeMainPageView");
  WaitUntil([&] { return IsShown("completePrizeImage"); });
  Wait(1);
  TakePicture("welcome_done");
  for (const char* gift : {"ホタリのぬいぐるみ", "ユラノのぬいぐるみ"}) {
    WaitUntil([&] { return Top() == "WelcomeAllCompleteView" && Text("prizeTitle") == gift; });
    Settle();
    TakePicture("welcome_gift");
    Tap("completeButton");
  }
  WaitUntil([&] { return Top() == "WelcomeMainPageView"; });
  Settle();
  Wait(0.5);
  Tap("closeButton");
  Settle();
  EXPECT_EQ(Top(), "HomeView");
}

// A panel that the server does not follow up can still be left.
TEST_F(EventsTest, ADonePanelKeepsNobody) {
  server.SetAnswer("Event16111701.get_event_data", Json::Deserialize(R"({"body": {"now_panel_id": 2,
    "mission_datas": [{"mission_id": 201, "completed": true, "received": true, "prize_category": "3"}],
    "prizes": [{"mission_id": 201}]}})")
                                                       .Dictionary());
  ViewService::Instance()->ChangeView("WelcomeMainPageView");
  WaitUntil([&] { return IsShown("completePrizeImage"); });
  Wait(8);
  Tap("closeButton");
  Settle();
  EXPECT_EQ(Top(), "HomeView");
}

// Events that come round again keep their pages.
TEST_F(EventsTest, OtherEventsHaveTheirPages) {
  for (const char* page : {"Event17053101MainPageView", "Event17051102MainPageView"}) {
    ViewService::Instance()->ChangeView(page);
    Settle();
    Wait(1);
    EXPECT_FALSE(IsShown("completeText"));
    EXPECT_TRUE(IsShown("itemFrame"));
    TakePicture(std::string("event_") + page);
    Tap("rewardButton");
    Settle();
    EXPECT_TRUE(IsShown("eventPrizeFields[2]"));
    TakePicture(std::string("event_prizes_") + page);
    Tap("closeButton");
    Settle();
    EXPECT_EQ(Top(), page);
  }
  // One without prizes, or whose server says nothing.
  for (const char* body : {R"({"body": []})", R"({"body": false})"}) {
    server.SetAnswer("Event17051102.get_event_prizes", Json::Deserialize(body).Dictionary());
    Tap("rewardButton");
    Settle();
    EXPECT_FALSE(IsShown("eventPrizeFields[0]"));
    Tap("closeButton");
    Settle();
  }
  for (const char* page :
       {"Event17051802MainPageView", "Event17060801MainPageView", "Event17051102PrizesTabPopup"}) {
    ViewService::Instance()->ChangeView(page);
    Settle();
    EXPECT_EQ(Top(), page);
    TakePicture(std::string("event_") + page);
  }
  Tap("closeButton");
  Settle();
  EXPECT_EQ(Top(), "Event17060801MainPageView");
  ViewService::Instance()->ChangeView("Event17051102DescriptionView");
  Settle();
  EXPECT_FALSE(IsShown("pagerLeft"));
  TakePicture("event_description");
  Tap("pagerRight");
  Wait(0.5);
  EXPECT_TRUE(IsShown("pagerLeft"));
  EXPECT_FALSE(IsShown("pagerRight"));
}

// Each of the four ways ends when the letter is closed, and says so.
TEST_F(EventsTest, AHeroBringsAMessage) {
  const platform::Living owner;
  int closed = 0;
  for (const int manner : {1, 2, 3, 4}) {
    const auto context = std::make_shared<EventMessageBaseViewContext>();
    context->messageInfo = New<Models::EventMessageInfo>(
        Json::Deserialize(
            R"({"card_id": 10125002, "card_name": "灯火の剣士 ハヤテ", "message": "いつもありがとう。\nこれを受け取ってほしい。"})")
            .Dictionary());
    context->closeWindow = {&owner, [&] { ++closed; }};
    const std::string name = platform::Format("EventMessage{0}View", manner);
    ViewService::Instance()->AddView(name, context);
    WaitUntil([&] { return Top() == name; });
    Settle();
    Wait(manner == 4 ? 3 : 2.5);
    TakePicture("message_" + std::to_string(manner));
    Tap("closeButton");
    if (manner == 4) {
      EXPECT_EQ(closed, 3);  // the words have come to their end
      EXPECT_EQ(Text("messageText"), context->messageInfo->message);
      Tap("closeButton");
    }
    Settle();
    EXPECT_EQ(closed, manner);
    EXPECT_EQ(Top(), "HomeView");
  }
}

}  // namespace

}  // namespace Korvath
