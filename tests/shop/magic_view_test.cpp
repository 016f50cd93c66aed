#include "contexts/shop.h"
#include "core/config_service.h"
#include "net/commands/account.h"
#include "net/commands/shop.h"
#include "platform/outside/host_page.h"
#include "platform/ui/button.h"
#include "services/purchase_service.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class MagicViewTest : public PlayerClient {
 protected:
  MagicViewTest() { LoadBundles({"Lwf"}); }
  // As the home screen does.
  void BeginStore() {
    const JsonDictionary shop = Call(Commands::MagicShop::List_googleplay()).Dictionary();
    PurchaseService::Instance()->Begin(Reader(shop).Recs<Models::Magic>("lineup", Missing::AlwaysEmpty),
                                       List<Models::Event17010101List::Lineup>::Of());
    Wait(0.2);
  }
  void Arrive(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.3);
  }
  static i64 Beads() { return UserService::Instance()->resource->magic; }
};

// Who is under age is asked once how old they are, and every time for the consent.
TEST_F(MagicViewTest, SellsNothingToTheYoungWithoutConsent) {
  BeginStore();
  Open("MagicView");
  Wait(0.5);
  const i64 before = Beads();
  const char* sixty = "magicObject.magicTemplate[2].changeButton";
  Tap(sixty);
  Arrive("AgeCheckView");
  Tap("belowButton");
  Arrive("ConsentCheckView");
  TakePicture("magic_consent");
  Tap("noButton");
  Arrive("MagicView");
  EXPECT_EQ(Beads(), before);
  Open("MagicView");
  Wait(0.5);
  Tap(sixty);
  Arrive("ConsentCheckView");
  Tap("yesButton");
  Arrive("MagicCompPopUp");
  EXPECT_EQ(Beads(), before + 60);
}

TEST_F(MagicViewTest, LetsThePageAroundABrowserTakeTheMoney) {
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  LogIn();
  auto& page = platform::HostPage::Use<platform::HostPage>();
  Call(Commands::Age::Set(2));
  Open("MagicView");
  Wait(0.5);
  const char* sixty = "magicObject.magicTemplate[2].changeButton";
  EXPECT_EQ(Get<ui::Button>(sixty)->text, "120ポイント");
  TakePicture("magic_browser");
  const i64 before = Beads();
  const std::string paid = page.answers["startPayment"].text;
  page.answers["startPayment"].text = R"({"status":"cancel","payment_id":"7"})";
  Tap(sixty);
  Wait(0.5);
  EXPECT_EQ(Top(), "MagicView");
  EXPECT_EQ(server.calls.back(), R"(MagicShop.cancel["7"])");
  page.answers["startPayment"].text = paid;
  Tap(sixty);
  Arrive("MagicCompPopUp");
  EXPECT_EQ(Beads(), before + 60);
  Tap("compButton");
  Arrive("MagicBuyPrivilegePopUp");
  TakePicture("magic_received");
  platform::HostPage::UseUsual();
}

TEST_F(MagicViewTest, ShowsAHeroAmongThePrizesOfTheWeek) {
  const auto context = std::make_shared<MagicBuyPrivilegePopUpContext>();
  context->magicWeekPrize = New<Models::MagicWeekPrize>(
      Json::Deserialize(R"({"prizes": [{"prize_type": 2, "card_id": 10125002, "card_name": "ハヤテ",
                                        "quantity": 1}]})")
          .Dictionary());
  Open(context);
  EXPECT_EQ(Text("parentObject.fieldTemplate[0].nameText"), "ハヤテ");
  EXPECT_TRUE(Get<ui::Image>("parentObject.fieldTemplate[0].itemImage")->sprite);
  TakePicture("magic_hero_prize");
}

TEST_F(MagicViewTest, SellsBeadsAndTheFirstOfferOnce) {
  BeginStore();
  Open("MagicView");
  Wait(1);
  TakePicture("magic");
  const i64 before = Beads();
  Tap("magicObject.magicTemplate[0].changeButton");
  Arrive("AgeCheckView");
  Tap("aboveButton");
  Arrive("MagicCompPopUp");
  TakePicture("magic_bought");
  EXPECT_EQ(Beads(), before + 1080);
  Tap("compButton");
  Arrive("MagicBuyPrivilegePopUp");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "MagicView"; });
  Wait(0.5);
  EXPECT_EQ(Get<ui::Button>("magicObject.magicTemplate[0].changeButton")->text, "¥1840")
      << "the first offer is gone";
  for (const char* window : {"prizeButton", "detailButton", "kessaiButton", "torihikiButton"}) {
    Tap(window);
    WaitUntil([&] { return Top() != "MagicView"; });
    Settle();
    TakePicture(std::string("magic_") + window);
    Tap("closeButton");
    WaitUntil([&] { return Top() == "MagicView"; });
    Wait(0.3);
  }
}

TEST_F(MagicViewTest, CountsDownToTheNextWeek) {
  struct Case {
    i64 rest;
    double wait;
    const char* shown;  // days, or the digits
  };
  constexpr Case cases[] = {{-1, 0, ""},        {172'801, 0, "3日"},   {172'800, 0, "2日"},
                            {86'401, 0, "2日"}, {86'400, 0, "240000"}, {3'725, 0, "010205"},
                            {1, 5, "3日"}};
  BeginStore();
  for (const Case& count : cases) {
    SCOPED_TRACE(count.rest);
    server.SetAnswer(
        "MagicShop.list_googleplay",
        JsonDictionary::Of({{"body", JsonDictionary::Of({{"buy_prize_rest_time", count.rest},
                                                         {"buy_next_prize_rest_time", 259'200}})}}));
    Open("MagicView");
    Wait(count.wait);
    std::string shown = IsShown("dayCountText") ? Text("dayCountText") : "";
    for (int digit = 0; digit < 6 && IsShown("hourObject"); ++digit)
      shown += Text("digits[" + std::to_string(digit) + "]");
    EXPECT_EQ(shown, count.shown);
  }
}

// Neither a store that fails nor one that was never asked keeps the shop shut.
TEST_F(MagicViewTest, OpensWithoutAStore) {
  Open("MagicView");
  Arrive("MagicCompPopUpIPA");
  TakePicture("magic_no_store");
  Tap("compButton");
  WaitUntil([&] { return Top() == "MagicView"; });
  Wait(0.3);
  EXPECT_TRUE(IsShown("emptyText"));
  BeginStore();
  Open("MagicView");
  EXPECT_FALSE(IsShown("emptyText"));
}

}  // namespace

}  // namespace Korvath
