#include "contexts/events.h"
#include "core/config_service.h"
#include "home/home_client.h"
#include "menus/header.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/system/content.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"

namespace Korvath {
namespace {

class HomeViewTest : public HomeClient {
 protected:
  // What the player can use now.
  std::string Shown() const {
    std::string shown;
    if (IsShown("informationButton")) shown += "reports ";
    if (IsShown("heartInfoButton")) shown += "heart ";
    if (IsShown("kaakunObject")) shown += "navigator ";
    return shown;
  }
};

TEST_F(HomeViewTest, ShowsWhatThePlayerComesHomeTo) {
  GoHome();
  TakePicture("home");
  EXPECT_EQ(Shown(), "reports navigator ");
  EXPECT_EQ(Text("kaakunText"), "任務を3つ達成しました。報酬を受け取れます。");
  EXPECT_EQ(Text("missionBadgeObject"), "3");
  EXPECT_EQ(Text("mainBoxBadgeObject"), "4");
  EXPECT_FALSE(IsShown("userIdText"));
  EXPECT_EQ(Get<ui::Image>("backGroundImage")->sprite->Texture()->Width(), 1024);
}

TEST_F(HomeViewTest, ForgetsAReportWhoseMissionsWereTaken) {
  const auto see = [this](const char* screen) {
    WaitUntil([&] { return Top() == screen; });
    Wait(0.5);
  };
  GoHome();
  const std::string before = Text("kaakunText");
  Tap("homeSpButtons.missionButton");
  see("MissionView");
  Tap("receiveAllButton");
  see("QuestionView");
  Tap("okButton");
  see("MissionReceivingAllView");
  Tap("closeButton");
  see("MissionView");
  Tap("closeButton");
  see("HomeView");
  EXPECT_NE(Text("kaakunText"), before);
  EXPECT_FALSE(IsShown("homeSpButtons.missionButtonEffect")) << "there is nothing left to fetch";
}

// What the first weeks have besides fireflies.
TEST_F(HomeViewTest, LaterFestivalsAreFoundFromHere) {
  constexpr double kDay = 86400;
  time.Advance(12 * kDay);
  GoHome();
  TakePicture("home_beginnings");
  Tap("homeIconField.iconParents[2]");
  WaitUntil([&] { return Top() == "Event17051102PrizesTabPopup"; });
  Wait(0.5);
  TakePicture("home_beads");
  Tap("closeButton");
  time.Advance(23 * kDay);
  GoHome();
  EXPECT_TRUE(IsShown("eventPointsManager.potEventPoint"));
  EXPECT_TRUE(std::ranges::any_of(UserService::Instance()->status->eventBanners, [](const auto& banner) {
    return banner->destinationType == 2 && banner->action.starts_with("http");
  })) << "one leads outside";
  TakePicture("home_pot");
  Open("QuestView");
  Wait(1);
  Tap("windowParent.menuWindow.tabs[2]");
  Wait(1);
  TakePicture("quest_pot");
}

TEST_F(HomeViewTest, TheHeroSpeaksUnlessToldNotTo) {
  GoHome();
  for (const bool speaks : {true, false}) {
    SaveDataService::Instance()->SetValue(SaveDataKeys::EnableHomeVoice, speaks ? 1 : 0);
    SoundService::Instance()->StopVoice(SoundService::VOICE_01);
    Tap("homeChara.charaButton");
    EXPECT_EQ(SoundService::Instance()->IsFinishPlayingSoundEffect(SoundService::VOICE_01), !speaks);
  }
}

TEST_F(HomeViewTest, AnAnnouncedMaintenanceIsSeen) {
  GoHome();
  EXPECT_FALSE(IsShown("header.maintenance"));
  const std::int64_t begin = Clock::UnixSeconds() + 9000;
  server.SetMaintenance(JsonDictionary::Of({{"begin_at", begin}}));
  GoHome();  // hears of it
  GoHome();
  TakePicture("home_maintenance");
  EXPECT_EQ(Text("header.maintenance"), Clock::ToLocal(begin).Format("HH:mm") + "からメンテナンス");
}

TEST_F(HomeViewTest, ABrowserHasNoPhonesButtons) {
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  LogIn();
  GoHome();
  TakePicture("home_browser");
  EXPECT_FALSE(IsShown("homeSpButtons"));
  Tap("homeButton");
  Wait(0.4);
  EXPECT_GT(Find("uioffRoot")->Position().x, platform::kPictureSize.x / 2) << "nobody turns a computer";
}

TEST_F(HomeViewTest, ReportsHeartsAndTheNavigatorFollowTheAnswer) {
  struct Case {
    const char* report;
    bool isGuided;
    std::string shown, refreshed;  // at first, and after something over the screen has closed
  };
  const Case cases[] = {
      {R"({"report_list": [{"message": "a"}], "change_mark_id": 1})", true, "reports ", "reports "},
      {R"({"report_list": [{"message": "a"}], "change_mark_id": 2})", true, "heart ", "reports heart "},
      {R"({"report_list": [], "navi": {"message": "b"}})", true, "navigator ", "navigator "},
      {R"({"navi": {"message": "b"}})", false, "", ""},
      {"3", true, "", ""},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.report);
    SaveDataService::Instance()->SetValue(SaveDataKeys::EnableNavigation, one.isGuided ? 1 : 0);
    Answer("Home.get", platform::Format(R"({"report": {0}})", one.report).c_str());
    Answer("Report.get_reports", one.report[0] == '{' ? one.report : "{}");
    GoHome();
    EXPECT_EQ(Shown(), one.shown);
    EXPECT_EQ(Calls("Home.get[" + std::string(one.isGuided ? "false" : "true")) > 0, true);
    Get<Header>("header")->closeWindowEvent();
    Settle();
    Wait(0.5);
    EXPECT_EQ(Shown(), one.refreshed);
  }
}

TEST_F(HomeViewTest, TheLargeButtonsCountWhatTheHeaderCounts) {
  GoHome();
  SetStatus(R"({"mail_box": {"count": 120, "received_count": 3}})");
  Get<Header>("header")->closeWindowEvent();
  Wait(0.5);
  EXPECT_EQ(Text("mainBoxBadgeObject"), "99+");
}

// Tells its opener at once that it has closed.
class Message : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    event.GetContext<EventMessageBaseViewContext>()->closeWindow();
    RemoveSelf();
    return {};
  }
};

TEST_F(HomeViewTest, TheHerosMessageBringsAPrizeAndMakesRoomForReports) {
  for (const char day : {'1', '2', '3', '4'})  // each day brings another one
    StandIn<Message>(std::string("EventMessage") + day + "View");
  StandIn("EventMessagePrizeView");
  Answer("Home.get", R"({"report": {"report_list": [{"message": "a"}], "change_mark_id": 2}})");
  GoHome();
  TakePicture("home_heart");
  Tap("heartInfoButton");
  WaitUntil([&] { return Top() == "EventMessagePrizeView"; });
  ViewService::Instance()->RemoveView(ViewService::GetView<ViewBase>("EventMessagePrizeView"));
  EXPECT_EQ(Shown(), "reports ");
}

TEST_F(HomeViewTest, EachControlLeadsToItsScreen) {
  const std::pair<const char*, const char*> controls[] = {
      {"questButton", "QuestSelectView"},  {"formationButton", "FormationView"},
      {"allUnitButton", "AllUnitView"},    {"collectionButton", "CollectionView"},
      {"gachaButton", "GachaView"},        {"facilityButton", "FacilityView"},
      {"castleButton", "BattleTowerView"}, {"menuButton", "SuperMenuView"},
      {"missionButton", "MissionView"},    {"shopButton", "ShopView"},
      {"mailBoxButton", "MailBox2View"},   {"informationButton", "HomeInformationPopUp"},
      {"kaakunButton", "MissionView"},
  };
  for (const auto& [control, screen] : controls) StandIn(screen);
  for (const auto& [control, screen] : controls) {
    SCOPED_TRACE(control);
    GoHome();
    Tap(control);
    Settle();
    EXPECT_EQ(Top(), screen);
  }
}

TEST_F(HomeViewTest, TheCastleOpensInTime) {
  SetStatus(R"({"is_battle_tower_opened": false})");
  GoHome();
  EXPECT_FALSE(IsReady("castleButton"));
  hand.Press(*Find("castleButton"));
  Wait(0.2);
  TakePicture("castle_asleep");  // no sign lies over the words, and they do not fade with the castle
  EXPECT_EQ(Text("eventBadgeBase.tooltipText"), "1部2章12話突破で開放");
  EXPECT_TRUE(IsShown("eventBadgeBase.tooltipText"));
  hand.Release();
  Tap("helpButton");
  NextFrame();
  TakePicture("home_help");
  EXPECT_EQ(Text("helpBattleTowerText"), "1部2章12話突破で開放");
  Tap("helpImageButton");
  EXPECT_FALSE(IsShown("helpObject"));
}

TEST_F(HomeViewTest, ThePlayerIsAskedForAReviewAfterANewHero) {
  AppReviewService::Instance().Reserve(AppReviewType::GetCard);
  GoHome();
  EXPECT_EQ(Top(), "AppReviewView");
}

TEST_F(HomeViewTest, TheControlsSlideAwayAndComeBack) {
  GoHome();
  const platform::Vec2 place = Find("menuAnimator")->Position();
  Tap("homeButton");
  Tap("questButton");
  Wait(0.4);
  EXPECT_EQ(Find("menuAnimator")->Position().x, place.x + 500);
  EXPECT_EQ(Top(), "HomeView") << "nothing can be pressed from the first moment on";
  TakePicture("home_away");

  const platform::Vec2 beside{300, 560};
  Tap("rotateButton");
  NextFrame();
  TakePicture("home_upright");
  EXPECT_EQ(Find("homeChara")->Rotation().z, 90);
  TapAt(beside);
  EXPECT_EQ(Find("homeChara")->Rotation().z, 0);
  Tap("fulldispButton");
  NextFrame();
  EXPECT_FALSE(IsShown("fulldispButton"));
  TapAt(beside);
  TapAt(ui::Hand::MiddleOf(*Find("informationButton")));  // nothing invisible is left there
  Wait(0.4);
  EXPECT_EQ(Find("menuAnimator")->Position(), place);
  TapAt(beside);
  Wait(0.4);
  EXPECT_EQ(Find("menuAnimator")->Position(), place) << "the background only brings them back";

  // Also from a picture that is still turned.
  Tap("homeButton");
  Wait(0.4);
  Tap("rotateButton");
  Tap("homeButton");
  Wait(0.4);
  EXPECT_EQ(Find("homeChara")->Rotation().z, 0);
  EXPECT_EQ(Find("menuAnimator")->Position(), place);

  // A slide that is under way cannot be turned.
  Tap("homeButton");
  Wait(0.4);
  Tap("homeButton");
  Tap("rotateButton");
  Wait(0.4);
  EXPECT_EQ(Find("homeChara")->Rotation().z, 0);
}

class FirstLesson : public TutorialWindow {
 public:
  void StartTutorial(std::int64_t) override {}
};
const platform::Part<FirstLesson> firstLesson;

TEST_F(HomeViewTest, OnlyTheTutorialSpeaksToANewPlayer) {
  platform::Layouts::Set("ModalService", R"({"tutorialPrefab": {"type": "FirstLesson"}})");
  platform::Scenes::Restart("Game");
  LogIn();
  SetStatus(R"({"tutorial_ids": [{"tutorial_id": 1}], "unread_login_bonus": true})");
  const StepHandle init = Start(Engine::AppInit());
  WaitUntil([&] { return !init.IsRunning(); });
  GoHome();
  EXPECT_EQ(Shown(), "");
  EXPECT_EQ(Calls("Home.get") + Calls("LoginBonus.get_unread_info"), 0);
  Tap("homeButton");
  Wait(0.4);
  EXPECT_TRUE(IsShown("rotateButton")) << "the controls slide without a report";
  platform::Layouts::Forget();
}

// --- What may go wrong.

TEST_F(HomeViewTest, MissingPartsLeaveTheirPlacesEmpty) {
  for (const char* body : {"{}", R"({"report": null, "poster": null, "love_bonus": 7, "has_quest": "no"})",
                           R"({"report": {"report_list": 5, "navi": []}})"}) {
    SCOPED_TRACE(body);
    Answer("Home.get", body);
    GoHome();
    EXPECT_EQ(Top(), "HomeView");
    Tap("homeButton");
    Wait(0.4);
    Get<Header>("header")->closeOptionEvent();
    Settle();
    EXPECT_EQ(Top(), "HomeView");
  }
}

TEST_F(HomeViewTest, AnAnswerOfTheWrongKindIsAnError) {
  ConfigService::Instance().General.IsDevelopment = true;
  Answer("Home.get", "false");
  Open("HomeView");
  EXPECT_EQ(Top(), "ErrorPopupView");
  EXPECT_EQ(Text("textUI"), "本殿情報の取得に失敗しました");
  ConfigService::Instance().General.IsDevelopment = false;
}

TEST_F(HomeViewTest, AServerThatGoesAwayEndsInAMessage) {
  GoHome();
  server.isDown = true;
  Get<Header>("header")->closeWindowEvent();
  WaitUntil([&] { return Top() == "ErrorPopupView"; });
}

TEST_F(HomeViewTest, SlowAnswersOnlyTakeLonger) {
  server.delay = 4;
  GoHome();
  EXPECT_EQ(Shown(), "reports navigator ");
}

// The game's server answers, the one with the pictures never does.
class NoPictures : public sandbox::LocalTransport {
 public:
  using LocalTransport::LocalTransport;
  std::unique_ptr<platform::Transfer> Start(platform::TransferRequest request) override {
    const bool isPicture = request.address.find("/img/") != request.address.npos;
    return isPicture ? std::make_unique<platform::Transfer>() : LocalTransport::Start(std::move(request));
  }
};

class NoPicturesTest : public Client {
 protected:
  NoPictures& transport = platform::Transport::Use<NoPictures>(
      sandbox::GameServer::Folders{.answers = SANDBOX_ANSWERS, .bundles = BUNDLES});
};

TEST_F(NoPicturesTest, PicturesThatNeverComeKeepNobodyOut) {
  LogIn(transport.server, "http://sandbox");
  LoadBundles({});
  const StepHandle init = Start(Engine::AppInit());
  WaitUntil([&] { return !init.IsRunning(); });
  StandIn("FirstView");
  for (int visit = 0; visit < 4; ++visit) {
    SCOPED_TRACE(visit);
    const double asked = time.Seconds();
    Open("HomeView");
    EXPECT_LT(time.Seconds() - asked, 6);
    Open("FirstView");
  }
}

}  // namespace
}  // namespace Korvath
