#include <filesystem>

#include "assets/asset_bundle_service.h"
#include "core/config_service.h"
#include "platform/objects/layout.h"
#include "platform/outside/host_page.h"
#include "platform/system/device.h"
#include "platform/system/disk_cache.h"
#include "services/error_service.h"
#include "services/guest_service.h"
#include "services/save_data_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "start/engine.h"
#include "support/client.h"
#include "support/full_disk.h"

namespace Korvath {
namespace {

// The whole way from the first frame on.
class StartTest : public Client {
 protected:
  StartTest() {
    StandIn("HomeView");
    StandIn("PrologueView");
    Engine::IsFirst = true;
    platform::Layouts::Set("Engine", "{}");
  }
  void Boot() {
    Engine::Restart(false);
    NextFrame();
  }
  void Quit() { Engine::IsFirst = true; }  // the next start is the program's first
  void WaitFor(const std::string& screen) {
    WaitUntil([&] { return Top() == screen; });
    Settle();
  }
  // From the warning to the title's buttons.
  void GoToTitle() {
    WaitFor("WarningView");
    Tap("background");
    if (IsShown("voiceButton")) Tap("voiceButton");
    WaitFor("TitleView");
    WaitUntil([&] { return IsShown("cacheClearButton"); });
    EXPECT_EQ(Get<ui::Image>("blackImage")->color.a, 0) << "the title can be seen";
  }
  void PlayAsANewPlayer() {
    Boot();
    GoToTitle();
    Tap("startButton");
    WaitFor("GuestNameView");
    Tap("codeField");
    hand.Type("灯火");
    Wait(0.1);
    Tap("submitButton");
    WaitFor("GuestRestoreView");
    Tap("agreeToggle");
    Wait(0.1);
    Tap("startButton");
    WaitFor("LoadingFirstView");
  }
  // One that has forgotten every fault, and every player.
  void UseNewServer() {
    platform::Transport::Use<sandbox::LocalTransport>(
        sandbox::GameServer::Folders{.answers = SANDBOX_ANSWERS, .bundles = BUNDLES});
  }
  std::size_t CountCalls(std::string_view command) const {
    return std::ranges::count_if(server.calls,
                                 [&](const std::string& call) { return call.starts_with(command); });
  }
  Configs::General& general = ConfigService::Instance().General;
};

TEST_F(StartTest, ANewPlayerChoosesANameAndIsTheSamePlayerEverAfter) {
  PlayAsANewPlayer();
  EXPECT_EQ(UserService::Instance()->status->commonName(), "灯火");
  const std::string player = UserService::Instance()->userId;
  WaitUntil([&] { return Text("parsendText") == "100%"; });
  WaitFor("PrologueView");

  Quit();
  Boot();
  GoToTitle();
  Tap("startButton");
  WaitFor("LoadingFirstView");
  EXPECT_EQ(UserService::Instance()->userId, player);
  EXPECT_EQ(CountCalls("User.set_guest_name"), 1u);

  UseNewServer();  // takes the player in again
  Quit();
  Boot();
  GoToTitle();
  Tap("startButton");
  WaitFor("GuestNameView");
}

TEST_F(StartTest, AfterAnErrorThePlayerIsBackInTheGameAtOnce) {
  PlayAsANewPlayer();
  ErrorService::ShowError(ErrorCode::Default);
  WaitFor("ErrorPopupView");
  TapAt({10, 10});
  WaitFor("LoadingFirstView");
  EXPECT_EQ(ViewService::Instance()->PreviousView(), "LoadingShortView");
}

// --- Whatever is wrong, the player reads a message, and a tap leads on as soon as it is right again.

struct Fault {
  const char* name;
  std::function<void(sandbox::GameServer&)> arrange;
  std::string message;
};

auto Answer(const char* path, const char* json) {
  return [=](sandbox::GameServer& server) { server.SetAnswer(path, Json::Deserialize(json)); };
}

const Fault faults[] = {
    {"NoServer", [](sandbox::GameServer& server) { server.isDown = true; }, "E03001"},
    {"NoAnswer", [](sandbox::GameServer& server) { server.delay = 1000; }, "E03001"},
    {"NoVersion", Answer("version/check", "[]"), "E03001"},
    {"NoIndex",
     [](sandbox::GameServer& server) {
       for (const char* name : {"index_1_1_14", "index"}) {
         server.SetAnswer(std::string("bundle/android/") + name, JsonDictionary::Of({}));
       }
     },
     "E04001"},
    {"NoWordOfMaintenance", Answer("maintenance", "null"), "E03001"},
    {"NoAccount", Answer("guest/create", R"({"result": "NG", "error_code": 1})"), "E03001"},
    {"AnAccountWithoutIds", Answer("guest/create", R"({"result": "OK", "body": {}})"), "E03001"},
};

class StartFaultTest : public StartTest, public testing::WithParamInterface<Fault> {};

TEST_P(StartFaultTest, EndsInAMessageAndAWayOn) {
  GetParam().arrange(server);
  Boot();
  WaitUntil([&] { return !Screens().empty(); });
  Settle();
  if (Top() == "WarningView") {
    Tap("background");
    Tap("voiceButton");
  }
  WaitFor("ErrorPopupView");
  EXPECT_NE(Text("textUI").find(GetParam().message), std::string::npos) << Text("textUI");
  EXPECT_FALSE(GuestService::Instance()->Exists());

  UseNewServer();
  TapAt({10, 10});
  WaitFor("GuestNameView");
}

INSTANTIATE_TEST_SUITE_P(All, StartFaultTest, testing::ValuesIn(faults),
                         [](const auto& test) { return std::string(test.param.name); });

TEST_F(StartTest, AnAccountThatCannotBeReadIsKeptUntilThePlayerGivesItUp) {
  GuestService& guest = *GuestService::Instance();
  guest.Save({"g1", "token", "code"});
  const std::string keys = data / "protected";
  const auto goToQuestion = [&] {
    WaitFor("WarningView");
    Tap("background");
    Tap("voiceButton");
    WaitFor("QuestionView");
  };
  std::filesystem::rename(keys, keys + " away");
  Boot();
  goToQuestion();
  TakePicture("unreadable_account");
  Tap("cancelButton");
  WaitFor("LossQuestionView");
  Tap("cancelButton");  // rather not
  Wait(0.2);
  WaitFor("QuestionView");
  std::filesystem::remove_all(keys);
  std::filesystem::rename(keys + " away", keys);
  Tap("okButton");
  WaitFor("TitleView");
  EXPECT_EQ(GuestService::Instance()->GuestId(), "g1");

  std::filesystem::remove_all(keys);
  Quit();
  Boot();
  goToQuestion();
  for (const char* button : {"cancelButton", "okButton"}) {
    Tap(button);
    Wait(0.2);
    Settle();
  }
  WaitFor("TitleView");
  EXPECT_NE(GuestService::Instance()->GuestId(), "g1");
}

TEST_F(StartTest, AFullDiskIsNamedAndThePlayerWaitsForRoom) {
  for (const bool isNew : {true, false}) {
    {
      const test::FullDisk full;
      Boot();
      WaitFor("WarningView");
      Tap("background");
      if (isNew) Tap("voiceButton");
      WaitFor("MessageBoxView");
      EXPECT_EQ(Text("messageText"), GuestService::NoRoom);
      Tap("closeButton");
      Wait(0.2);
      WaitFor("MessageBoxView");
    }
    Tap("closeButton");
    WaitFor("TitleView");
    Quit();
  }
}

TEST_F(StartTest, ARefusedLoginLeadsBackToTheTitle) {
  Boot();
  GoToTitle();
  server.SetAnswer("guest/login", JsonDictionary::Of({{"result", "NG"}, {"error_code", -1}}));
  Tap("startButton");
  WaitFor("ErrorPopupView");
  EXPECT_NE(Text("textUI").find("E05001"), std::string::npos);
  TapAt({10, 10});
  WaitFor("TitleView");  // there the player can link the account anew
}

TEST_F(StartTest, WhoGivesNoNameStandsBeforeTheTitle) {
  Boot();
  GoToTitle();
  for (int press = 0; press < 2; ++press) {
    Tap("startButton");
    WaitFor("GuestNameView");
    Tap("closeButton");
    Wait(0.1);
    EXPECT_EQ(Top(), "TitleView");
  }
  EXPECT_EQ(CountCalls("General.app_init"), 1u);

  ErrorService::ShowError(ErrorCode::Default);
  WaitFor("ErrorPopupView");
  TapAt({10, 10});
  WaitFor("GuestNameView");
  Tap("closeButton");
  WaitFor("TitleView");
}

TEST_F(StartTest, AnAccountCanBeLinkedBeforeTheFirstLogin) {
  Boot();
  GoToTitle();
  Tap("dataLinkButton");
  WaitFor("GuestLinkageView");
}

TEST_F(StartTest, ClearingTheCacheDownloadsEverythingAnew) {
  Boot();
  GoToTitle();
  EXPECT_GT(AssetBundleService::Downloads().Size(), 0u);
  Tap("cacheClearButton");
  WaitFor("CacheConfirmationPopup");
  TakePicture("cache");
  Tap("cancelButton");
  Wait(0.1);
  EXPECT_EQ(AssetBundleService::Downloads().Size(), 0u);
  WaitFor("WarningView");
}

TEST_F(StartTest, AMaintenanceIsShownUntilItIsOver) {
  general.OSPlatform = Configs::General::kAndroid;
  server.SetMaintenance(Json::Deserialize(
      R"({"title": "定期メンテナンス", "message": "新しい討伐が加わります。", "begin_at": 1459483200, "end_at": 1459494000})"));
  Boot();
  WaitFor("MaintenanceView");
  TakePicture("maintenance");
  EXPECT_EQ(Text("titleText"), "定期メンテナンス");
  EXPECT_NE(Text("schedule").find(" 〜 "), std::string::npos);

  server.SetMaintenance(Json::Deserialize(R"({"title": "", "message": ""})"));
  Tap("frame");
  Wait(0.2);
  EXPECT_EQ(Text("titleText"), "定期メンテナンス");
  EXPECT_NE(Text("schedule").find("終了時間は未定です。"), std::string::npos);

  server.isDown = true;
  Tap("frame");
  Wait(0.2);
  EXPECT_EQ(Top(), "MaintenanceView");

  server.isDown = false;
  server.SetMaintenance({});
  Tap("frame");
  WaitFor("MaintenanceEndView");
  WaitFor("WarningView");
}

TEST_F(StartTest, AClientThatIsTooOldLeadsToTheStore) {
  general.GooglePlayReviewUrl = "market://details?id=korvath";
  server.SetAnswer("version/check", JsonDictionary::Of({{"result", "NG"}}));
  ConfigService::Instance().SetupUri("", "", "", "");  // which its answer would have told
  Boot();
  WaitFor("VersionUpView");
  TakePicture("version");
  platform::device::RecordAddresses(true);
  TapAt({10, 10});
  const std::vector<std::string> once = {"market://details?id=korvath"};
  EXPECT_EQ(platform::device::RecordedAddresses(), once);
  platform::device::NothingOpened()();
  WaitFor("MessageBoxView");
  Tap("closeButton");
  WaitFor("VersionUpView");
  EXPECT_EQ(platform::device::RecordedAddresses(), once);
  platform::device::RecordAddresses(false);
  EXPECT_EQ(Top(), "VersionUpView");
}

TEST_F(StartTest, InABrowserThePageLogsIn) {
  general.OSPlatform = Configs::General::kBrowser;
  auto& page = platform::HostPage::Use<platform::HostPage>();
  const auto session = server.LogIn();
  page.answers["login"].text = Json::Serialize(
      JsonObject(JsonDictionary::Of({{"user_id", session.userId}, {"session_id", session.sessionId}})));
  Boot();
  WaitFor("TitleView");  // without a warning
  WaitUntil([&] { return IsShown("cacheClearButton"); });
  EXPECT_FALSE(IsShown("dataLinkButton"));
  Tap("startButton");
  WaitFor("LoadingView");  // without a name
  platform::HostPage::UseUsual();
}

TEST_F(StartTest, SilentHeroesStaySilent) {
  Boot();
  WaitFor("WarningView");
  WaitUntil([&] { return IsShown("noVoiceButton"); });
  Tap("noVoiceButton");
  WaitFor("TitleView");
  Boot();
  WaitFor("LoadingShortView");
  EXPECT_EQ(SaveDataService::Instance()->GetValue(SaveDataKeys::VoiceVolume).ToString(), "0");
}

TEST_F(StartTest, TheFirstWaitsAreSeen) {
  server.delay = 5;
  Boot();
  const auto isSeen = [] { return static_cast<bool>(platform::FindAnywhere<LoadingLogo>()); };
  Wait(2);
  EXPECT_TRUE(isSeen()) << "while the version is checked";
  server.delay = 0;
  WaitFor("WarningView");
  EXPECT_FALSE(isSeen());
  server.delay = 5;
  const StepHandle check = Start([]() -> Step { co_await Engine::GetMaintenance(); }());
  Wait(2);
  EXPECT_TRUE(check.IsRunning() && isSeen()) << "while a maintenance is asked for";
}

// Fades of half a second close and open each screen, and the warning stands for three.
TEST_F(StartTest, NothingButFadesAndTheWarningHoldsUpTheTitle) {
  Boot();
  GoToTitle();
  Quit();
  const double begun = time.Seconds();
  Boot();
  WaitUntil([&] { return Top() == "TitleView"; });
  const double warning = 0.5 + 7, loading = 0.5 + 0.5, title = 0.5;
  EXPECT_LT(time.Seconds() - begun, warning + loading + title + 0.5);
}

}  // namespace
}  // namespace Korvath
