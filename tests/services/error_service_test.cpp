/*
 * Checks what happens once something has gone wrong: the popup that replaces all screens, the
 * restart that follows a tap, the wording for each code and platform, and the reports. These are
 * gathered in a file, read back here with LogReport::Read, and leave it when SendLogReport has
 * brought them to the server. The fixture opens BusyView first, so that there is running work for
 * an error to stop.
 */
#include "services/error_service.h"

#include "core/config_service.h"
#include "net/http_requester.h"
#include "net/log_report.h"
#include "platform/log.h"
#include "platform/objects/scenes.h"
#include "platform/outside/host_page.h"
#include "platform/system/files.h"
#include "platform/system/http.h"
#include "services/rpc_service.h"
#include "start/engine.h"
#include "support/client.h"
#include "support/standing_clock.h"

namespace Korvath {
namespace {

// Works on in steps, and may fail in frame after frame.
class BusyView : public ViewBase {
 public:
  // Both are static because the view is opened by its name, and a test sets or reads them without
  // holding the view.
  inline static int failures = 0;
  inline static bool workDone = false;
  Step OnViewDidLoad(ViewLoadEvent) override {
    StartStep(Work());
    co_return;
  }
  void OnUpdate() override {
    // The first half keeps the count from falling below zero. With 10 set, ten updates throw and
    // the eleventh passes.
    if (failures > 0 && failures--) throw std::runtime_error("broken once more");
  }

 private:
  Step Work() {
    // Longer than a test needs to raise its error. If the step went on behind the popup, waiting 4
    // seconds would let workDone become true.
    co_await Seconds(3);
    workDone = true;
  }
};
const platform::Screen<BusyView> busy("BusyView");

class ErrorServiceTest : public Client {
 protected:
  ErrorServiceTest() {
    Engine::IsFirst = true;
    BusyView::workDone = false;
    Open("BusyView");
  }
  Configs::General& general = ConfigService::Instance().General;
};

// The Ref turns false when its engine is gone, which shows that the tap built a new one and did
// not just close the popup. The number of listeners on the log must be the same afterwards, or
// each restart would leave one more behind.
TEST_F(ErrorServiceTest, AnErrorTakesThePlaceOfEverythingAndATapStartsAnew) {
  const Ref<Engine> engine = Engine::Instance();
  const std::size_t hooks = platform::log::Written().Count();

  ErrorService::ShowError(ErrorCode::TimeOut, "no answer came");
  // What else goes wrong, or wants to open, changes nothing.
  ErrorService::ShowError(500, "and another");
  ViewService::Instance()->ChangeView("BusyView");
  Wait(4);
  EXPECT_EQ(Screens(), std::vector<std::string>{"ErrorPopupView"});
  EXPECT_EQ(Text("textUI"), "通信がタイムアウトしました。（A01002）\nゲームを再起動して下さい。");
  EXPECT_FALSE(BusyView::workDone);
  EXPECT_EQ(ViewService::Instance()->CurrentView(), "BusyView");
  TakePicture("error");

  TapAt({10, 10});
  EXPECT_FALSE(engine);
  EXPECT_TRUE(Engine::Instance());
  EXPECT_FALSE(Engine::IsFirst);
  EXPECT_EQ(Screens(), std::vector<std::string>{});
  EXPECT_EQ(platform::log::Written().Count(), hooks);
  EXPECT_FALSE(ErrorService::IsShowingError());
}

// Both connections are held until the test ends, and the view throws in ten updates. The popup has
// to come up without waiting for either to stop.
TEST_F(ErrorServiceTest, ItShowsWithoutIndexConnectionsOrAnEndOfFailures) {
  const ConnectionService::Connection first = ConnectionService::Instance()->Retain();
  const ConnectionService::Connection second = ConnectionService::Instance()->Retain();
  BusyView::failures = 10;
  ExpectError("broken once more");  // once is enough
  Wait(2);
  EXPECT_EQ(Top(), "ErrorPopupView");
  EXPECT_EQ(Text("textUI"), "通信エラーが発生しました。（E03001）\nゲームを再起動します。");
}

// With answers delayed by a second, only some of the five calls have left after one frame. The
// others are queued, and in the ten seconds after the error none of them may go out.
TEST_F(ErrorServiceTest, WhatStillWaitsForAConnectionIsNotSent) {
  LogIn();
  server.delay = 1;
  for (int i = 0; i < 5; ++i) RpcService::Instance()->Call(RpcCommand{"Shop.buy", JsonCollection::Of({i})});
  NextFrame();
  const std::size_t sent = server.calls.size();
  EXPECT_LT(sent, 5u);
  ErrorService::ShowError(500, "stop");
  Wait(10);
  EXPECT_EQ(server.calls.size(), sent);
}

TEST_F(ErrorServiceTest, OnlyErrorsInTheLogOpenIt) {
  platform::log::Warning("not so bad");
  EXPECT_FALSE(ErrorService::IsShowingError());
  ExpectError("bad");
  platform::log::Error("bad");
  EXPECT_TRUE(ErrorService::IsShowingError());
  // An error that comes from the log is reported as three lines: the message, the stack trace,
  // which is empty here, and the kind of entry.
  EXPECT_EQ(LogReport::Read().At(0)["err_msg"].ToString(), "condition: bad\nstackTrace: \nlogType: Error");
}

// The platform decides only how the version message ends: 11 is told to update the app, 17 to
// clear the browser's cache. A code such as 404 is not shown itself but as the one in brackets,
// E01001.
TEST_F(ErrorServiceTest, TheMessageFollowsTheCodeAndTheBuild) {
  const std::string old = "クライアントのバージョンが最新バージョンではありません。\n";
  const struct {
    std::int64_t platform;
    std::int32_t code;
    std::string message;
  } cases[] = {
      {11, 404, "通信エラーが発生しました。（E01001）\nゲームを再起動します。"},
      {11, ErrorCode::FailedVersion, old + "アプリをバージョンアップしゲームを再起動して下さい。"},
      {17, 1002, old + "キャッシュクリアしてブラウザを再起動してからログインをお願いします。"},
      {17, ErrorCode::FailedLogin, "ログインエラーが発生しました。（E05001）\n再度ログインをお願いします。"},
      {11, 1003, "通信エラーが発生しました。（E03001）\nゲームを再起動します。"},
  };
  for (const auto& [platform, code, message] : cases) {
    general.OSPlatform = platform;
    EXPECT_EQ(ErrorService::GetErrorMessage(code), message);
  }
}

TEST_F(ErrorServiceTest, DevelopersReadTheDetail) {
  general.IsDevelopment = true;
  ErrorService::ShowError(500, "what really happened");
  Settle();
  EXPECT_EQ(Text("textUI"), "what really happened");
}

// Three reports are made and two are stored, as the repeated one is not kept twice. Code 1003 is
// stored as -1. The user agent is itself JSON within a string, so it is read in a second step.
TEST_F(ErrorServiceTest, ReportsAreKeptUntilAllHaveArrived) {
  ConfigService::Instance().SetupUri("http://sandbox", "", "", "");
  ErrorService::SendReport(500, "first");
  ErrorService::SendReport(500, "first");
  ErrorService::SendReport(1003, "second");
  const JsonCollection stored = LogReport::Read();
  ASSERT_EQ(stored.Count(), 2u);
  EXPECT_EQ(stored.At(1)["display"].ToString(), "BusyView");
  EXPECT_EQ(stored.At(1)["err_code"].ToString(), "-1");
  EXPECT_EQ(stored.At(1)["create_at"].ToString(), test::FirstDay().Format("yyyy-MM-dd HH:mm:ss"));
  EXPECT_EQ(Json::Deserialize(stored.At(1)["user_agent"].ToString())["device_type"].ToString(), "desktop");

  // `arrived` counts all reports since the test began, not those of this upload.
  const auto upload = [&](std::size_t arrived) {
    ErrorService::SendLogReport("g1", "token");
    WaitUntil([&] { return server.reports.size() == arrived; });
  };
  // The first report arrives, then the server goes down before the second. Both stay stored, so
  // the next upload sends the first again: that makes 2, and the second makes 3. "third" was
  // written meanwhile and must be all that is left; it arrives as number 4, and the file goes.
  upload(1);
  server.isDown = true;
  Wait(1);
  EXPECT_EQ(LogReport::Read().Count(), 2u);

  // One comes while the others leave.
  server.isDown = false;
  upload(2);
  ErrorService::SendReport(500, "third");
  Wait(1);
  EXPECT_EQ(server.reports.size(), 3u);
  ASSERT_EQ(LogReport::Read().Count(), 1u);
  upload(4);
  Wait(1);
  EXPECT_FALSE(platform::files::Exists(LogReport::FilePath()));
  // Reading the body and writing it again must give the same text, so what arrives is one plain
  // JSON object.
  EXPECT_EQ(server.reports.back(), Json::Serialize(JsonObject(Json::Deserialize(server.reports.back()))));
  EXPECT_EQ(Json::Deserialize(server.reports.back())["err_msg"].ToString(), "third");
}

// Hears reports, and refuses what is too long.
class PickyServer : public platform::Transport {
 public:
  // Answers at once, which leaves Pump nothing to do. The body is read without asking whether
  // there is one, so only requests that carry a body may come here.
  std::unique_ptr<platform::Transfer> Start(platform::TransferRequest request) override {
    auto transfer = std::make_unique<platform::Transfer>();
    const bool isLong = request.body->size() > 5000;
    if (!isLong) heard.push_back(*request.body);
    transfer->Answer(isLong ? 413 : 200, "");
    return transfer;
  }
  void Pump(double) override {}
  std::vector<std::string> heard;
};

TEST_F(ErrorServiceTest, AReportThatTheServerRefusesHoldsUpNoOther) {
  const auto& picky = platform::Transport::Use<PickyServer>();
  for (int i = 0; i < 25; ++i) ErrorService::SendReport(500, "report " + std::to_string(i));
  EXPECT_EQ(LogReport::Read().Count(), 20u) << "the last ones";
  // Starts from an empty log again, or the twenty reports above would be heard too.
  platform::files::Delete(LogReport::FilePath());
  // With 6000 characters this one is over the limit of 5000 and gets a 413. It is dropped all the
  // same: the second arrives, and no file remains. Its space is a plus because the body is
  // form-encoded.
  ErrorService::SendReport(500, std::string(6000, 'y'));
  ErrorService::SendReport(500, "the second");
  ErrorService::SendLogReport("g1", "token");
  Wait(1);
  ASSERT_EQ(picky.heard.size(), 1u);
  EXPECT_NE(picky.heard[0].find("the+second"), std::string::npos);
  EXPECT_FALSE(platform::files::Exists(LogReport::FilePath()));
}

TEST_F(ErrorServiceTest, ADamagedLogKeepsNoErrorFromShowing) {
  // Cannot be parsed. The old content is given up, and the log then holds just the new report.
  ASSERT_TRUE(platform::files::Replace(LogReport::FilePath(), "[{]"));
  ErrorService::ShowError(500, "after the damage");
  Settle();
  EXPECT_EQ(Top(), "ErrorPopupView");
  EXPECT_EQ(LogReport::Read().Count(), 1u);
}

// A browser build hands the report straight to the page and writes no file.
TEST_F(ErrorServiceTest, ABrowserBuildReportsToItsPage) {
  general.OSPlatform = Configs::General::kBrowser;
  const auto& page = platform::HostPage::Use<platform::HostPage>();
  ErrorService::SendReport(500, "in the browser");
  EXPECT_EQ(page.calls, std::vector<std::string>{
                            R"(sendReport({"display":"BusyView","err_code":"500","err_msg":"in the browser",)"
                            R"("client_version":""}))"});
  EXPECT_FALSE(platform::files::Exists(LogReport::FilePath()));
  platform::HostPage::UseUsual();
}

}  // namespace
}  // namespace Korvath
