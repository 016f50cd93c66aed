#include <gmock/gmock.h>

#include "core/config_service.h"
#include "platform/outside/attribution.h"
#include "platform/outside/mailbox.h"
#include "platform/outside/notifications.h"
#include "platform/outside/publisher_sdk.h"
#include "platform/system/files.h"
#include "services/external_caller.h"
#include "services/kpi_service.h"
#include "services/local_notification_service.h"
#include "services/save_data_service.h"
#include "services/vexo_control_service.h"
#include "services/vexo_presenters.h"
#include "support/client.h"

namespace Korvath {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class LocalNotificationTest : public Client {
 protected:
  using Notify = LocalNotificationService;
  // Stands in the destructor because that also runs when an assertion ends the test early.
  ~LocalNotificationTest() override { platform::Notifications::UseUsual(); }
  platform::Notifications& device = platform::Notifications::Use<platform::Notifications>();
};

// Each case turns one switch off and then sends every id. An id must be silent exactly when the
// case lists it, so a switch that silences too much fails as well. Id 30 has no switch of its own
// here: only SpNotificationAll stops it.
TEST_F(LocalNotificationTest, ComesWhenThePlayerWantsIt) {
  struct Case {
    std::string_view off;  // the switch
    std::vector<std::int64_t> silenced;
  };
  const Case cases[] = {
      {SaveDataKeys::SpNotificationAll, {0, 11, 14, 21, 30, 41, 51, 60}},
      {SaveDataKeys::SpNotificationRuby, {0}},
      {SaveDataKeys::SpNotificationExpedition, {11, 14}},
      {SaveDataKeys::SpNotificationOniwaban, {21}},
      {SaveDataKeys::SpNotificationPavilion, {41}},
      {SaveDataKeys::SpNotificationGarden, {51}},
      {SaveDataKeys::SpNotificationStorage, {60}},
  };
  for (const auto& [off, silenced] : cases) {
    // Without the reset the switches would add up: the first case turns off all, and every later
    // one would be silent for that reason.
    SaveDataService::Instance()->Reset();
    SaveDataService::Instance()->SetValue(off, 0);
    for (const std::int64_t id : {0, 11, 14, 21, 30, 41, 51, 60}) {
      device.calls.clear();
      Notify::SetLocalNotification(id, "done", 5);
      EXPECT_EQ(device.calls.empty(), testing::Value(silenced, testing::Contains(id))) << off << " " << id;
    }
  }
}

// A delay of 2^40 seconds is cut to 2147483647, the largest 32-bit number. Ids -1 and 61 lie just
// outside the range and leave no call behind. Cancelling does not heed the switches: with Oniwaban
// turned off, 21 and 22 are still cancelled.
TEST_F(LocalNotificationTest, GroupsAreCancelledOneByOneAndIdsStayInRange) {
  Notify::SetLocalNotification(Notify::Ruby, "done", std::int64_t{1} << 40);
  for (const std::int64_t id : {-1, 61}) Notify::SetLocalNotification(id, "done", 5);
  Notify::ClearLocalNotification(Notify::Gacha);
  SaveDataService::Instance()->SetValue(SaveDataKeys::SpNotificationOniwaban, 0);
  Notify::ClearLocalNotification(Notify::OniwabanAll);
  EXPECT_THAT(device.calls, ElementsAre("SendAfter(0, Korvath, done, 2147483647)", "Cancel(30)", "Cancel(21)",
                                        "Cancel(22)"));
  device.calls.clear();
  // In a browser build neither sending nor cancelling reaches the device.
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  Notify::SetLocalNotification(Notify::Ruby, "done", 5);
  Notify::ClearLocalNotification(Notify::GardenAll);
  EXPECT_THAT(device.calls, IsEmpty());
}

class ExternalCallerTest : public Client {
 protected:
  ~ExternalCallerTest() override { platform::HostPage::UseUsual(); }
  platform::HostPage& page = platform::HostPage::Use<platform::HostPage>();
  ExternalCaller& caller = *ExternalCaller::Instance();
};

// The first round gives "7", "ok" and "end". In the second the payment's answer is no JSON, yet
// its listeners are called, with an object whose status reads as empty. The second login adds
// nothing to `heard`, because its listener was added with Once.
TEST_F(ExternalCallerTest, AsksThePageAndHandsItsAnswersOn) {
  std::vector<std::string> heard;
  caller.LoginEvent.Once(&caller,
                         [&](const JsonObject& answer) { heard.push_back(answer["user_id"].ToString()); });
  caller.PaymentEvent.Add(&caller,
                          [&](const JsonObject& answer) { heard.push_back(answer["status"].ToString()); });
  caller.EndMovieEvent.Add(&caller, [&] { heard.push_back("end"); });
  struct {
    std::string skuId = "sku", description = "ten stones", name = "stones", dravikImageUrl = "http://image";
    int price = 120;
  } product;
  page.answers["login"].text = R"({"user_id":"7"})";
  caller.CallLogin();
  caller.CallPayment(product);
  caller.CallPlayMovie();
  NextFrame();
  page.answers["startPayment"].text = "no JSON";
  caller.CallPayment(product);
  caller.CallLogin();
  NextFrame();
  EXPECT_THAT(heard, ElementsAre("7", "ok", "end", ""));
  // Index 1 is the first payment, since the login was asked before it. The order is sku, price, a
  // 1 that the product does not contain, description, name, image.
  EXPECT_EQ(page.calls[1], "startPayment(sku, 120, 1, ten stones, stones, http://image)");
}

TEST_F(ExternalCallerTest, VolumesOfThePageBecomeSettings) {
  // The cases build on each other, so their order matters. The first sets 0.25 through a key that
  // ends in a space. The same key without the space does not count, so 0.75 is not taken over, and
  // an empty answer or a list leaves the 0.25 alone too.
  const std::pair<const char*, float> cases[] = {
      {R"({"VoiceVolume ":0.25})", 0.25f}, {R"({"VoiceVolume":0.75})", 0.25f}, {"", 0.25f}, {"[1]", 0.25f}};
  for (const auto& [answer, volume] : cases) {
    page.answers["getVolume"].text = answer;
    caller.GetVolume();
    NextFrame();
    EXPECT_EQ(SaveDataService::Instance()->GetValue(SaveDataKeys::VoiceVolume).As<float>(), volume) << answer;
    // The answers do not name this volume, so it must stay at 0.5.
    EXPECT_EQ(SaveDataService::Instance()->GetValue(SaveDataKeys::BgmVolume).As<float>(), 0.5f);
  }
}

// ElementsAre also fixes the order: the id is fetched first, since both later questions carry it,
// and the app id and sandbox flag are set before either is asked. The conversion's answer is no
// JSON, which must not keep the offer wall from being enabled.
TEST_F(Client, ThePublishersSdkIsToldWhoPlaysBeforeItIsAskedForOffers) {
  auto& sdk = platform::PublisherSdk::Use<platform::PublisherSdk>();
  sdk.answers["GetAdvertisingId"] = "ad-1";
  sdk.answers["WallConversion"] = "no JSON";
  sdk.answers["CheckOfferWall"] = R"({"result":"OK"})";
  VexoControlService& control = *VexoControlService::Instance();
  control.GetAdvertisingId();
  Wait(1);
  EXPECT_THAT(sdk.calls, ElementsAre("GetAdvertisingId()", "SetAppId(go_sunderwick)", "SetIsSandbox(true)",
                                     "WallConversion(ad-1)", "CheckOfferWall(ad-1)"));
  EXPECT_TRUE(control.IsEnableOfferWall());
  platform::PublisherSdk::UseUsual();  // there is none on this device
  control.GetAdvertisingId();
  Wait(1);
  EXPECT_FALSE(control.IsEnableOfferWall());
}

TEST_F(Client, BannersFollowEachOtherAndHideWhileThereIsNone) {
  const test::TemporaryFolder content;
  const std::string picture = platform::Picture::Make(1, 1, {255, 0, 0, 255})->EncodePng();
  ASSERT_TRUE(platform::files::Replace(content / "img/banner.png", picture));
  platform::Transport::Use<sandbox::LocalTransport>(sandbox::GameServer::Folders{.content = content.Path()});
  auto& sdk = platform::PublisherSdk::Use<platform::PublisherSdk>();
  Object& corner = Object::Make("corner");
  corner.Add<Dravik::Games::Vexo::VexoBannerPresenter>();
  Object& contents = *corner.Child("contents");

  struct Case {
    const char* answer;
    bool shown;
    int seconds;  // until it asks again
  };
  // The show time counts only for a banner that could be shown. The missing picture names 60
  // seconds and is still followed by a new question after 10, as are an answer without a time and
  // one that cannot be read.
  const Case cases[] = {
      {R"({"banner_url":"http://game/img/banner.png","click_api_url":"c","redirect_url":"r"})", true, 10},
      {R"({"banner_url":"http://game/img/missing.png","banner_show_time":60})", false, 10},
      {R"({"banner_url":"http://game/img/banner.png","banner_show_time":60})", true, 60},
      {R"({"banner_url":"http://game/img/banner.png","banner_show_time":5})", true, 5},
      {"no JSON", false, 10},
  };
  for (const auto& [answer, shown, seconds] : cases) {
    sdk.answers["GetBannerInfo"] = answer;
    // Waits for the question that fetches this case's answer, then forgets it. One second before
    // the time is up there must be no new question, so with 60 seconds the check comes at 59.
    WaitUntil([&] { return !sdk.calls.empty(); });
    sdk.calls.clear();
    Wait(seconds - 1);
    EXPECT_EQ(contents.IsActive(), shown) << answer;
    EXPECT_THAT(sdk.calls, IsEmpty()) << answer;
  }
  // The last answer was unreadable, so the banner shown last is that of the fourth case. It names
  // no addresses, hence two empty arguments; "c" and "r" of the first banner must not have
  // survived.
  corner.Child("bannerButton")->Get<ui::Button>()->pressed();
  EXPECT_THAT(sdk.calls, ElementsAre("OpenBanner(, )")) << "the one that was shown last";
  corner.Child("closeButton")->Get<ui::Button>()->pressed();
  sdk.calls.clear();
  // Far longer than the 10 seconds after which the last case would ask again, so closing has ended
  // the questions.
  Wait(30);
  EXPECT_THAT(sdk.calls, IsEmpty());
  platform::PublisherSdk::UseUsual();
}

// Every answer gets a presenter of its own, as the button must start out disabled and change only
// once the answer is there. Upper and lower case count alike; an empty result counts as a refusal.
TEST_F(Client, TheOfferWallOpensOnceThereAreOffers) {
  auto& sdk = platform::PublisherSdk::Use<platform::PublisherSdk>();
  for (const auto& [answer, usable] : {std::pair{"OK", true}, {"ok", true}, {"NG", false}, {"", false}}) {
    sdk.answers["CheckOfferWall"] = std::string(R"({"result":")") + answer + "\"}";
    Object& corner = Object::Make("offers");
    corner.Add<Dravik::Games::Vexo::VexoOfferWallPresenter>();
    ui::Button& button = *corner.Child("button")->Get<ui::Button>();
    EXPECT_FALSE(button.IsInteractable());
    Wait(0.1);
    EXPECT_EQ(button.IsInteractable(), usable) << answer;
    corner.Destroy();
  }
  platform::PublisherSdk::UseUsual();
}

// Enable() comes once, ahead of both reports. The price goes out as it stands, together with its
// currency code, without conversion.
TEST(KPIService, ReportsPurchasesInThePlayersCurrency) {
  auto& sdk = platform::Attribution::Use<platform::Attribution>();
  KPIService service;
  service.SendEvent(KPIService::EventId::BuySuccess);
  service.PayMoney({.localizedPrice = 1.99, .isoCurrencyCode = "EUR"});
  EXPECT_THAT(sdk.calls, ElementsAre("Enable()", "Track(w2cnle)", "TrackRevenue(h7tzpa, 1.99, EUR)"));
  platform::Attribution::UseUsual();
}

}  // namespace
}  // namespace Korvath
