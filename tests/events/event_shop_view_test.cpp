#include "contexts/shop.h"
#include "contexts/tower.h"
#include "platform/ui/button.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class EventShopTest : public PlayerClient {
 protected:
  void See(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.4);
  }
};

TEST_F(EventShopTest, TakesWhatTheEventBrings) {
  StandIn("HomeView");
  Open(std::make_shared<EventComonShopViewContext>());
  Wait(0.5);
  TakePicture("event_shop");
  const std::string own = Text("havingPointText");
  EXPECT_EQ(own, "620");
  Tap("scrollPager.itemPrefab[0].changeButton");
  See("EventCommonShopBuyItemCheckPopUp");
  TakePicture("event_shop_check");
  EXPECT_EQ(Text("good.itemCountText"), "300 × 1個");
  Tap("changeButton");
  See("ShopBuyItemCompletionPopUp");
  Tap("completionButton");
  See("EventComonShopView");
  EXPECT_EQ(Text("havingPointText"), "320");
  EXPECT_EQ(Text("scrollPager.itemPrefab[0].stockText"), "残り 4");
  Tap("closeButton");
  See("HomeView");
  EXPECT_EQ(server.calls.back(), R"(Event16122801.reset_news[{"categories":[2]}])");

  // The stall closes, and the player is still looking at it.
  Open(std::make_shared<EventComonShopViewContext>());
  time.Advance(15 * 86400.0);
  Tap("scrollPager.itemPrefab[0].changeButton");
  See("EventCommonShopBuyItemCheckPopUp");
  Tap("changeButton");
  See("MessageBoxView");
  Tap("closeButton");
  See("HomeView");
  EXPECT_EQ(UserService::Instance()->status->GetEventPointQuentity("11050008"), 0) << "told no more";
}

TEST_F(EventShopTest, SaysWhereAHeroWaitsForRoom) {
  constexpr i64 kAmulets = 2000;
  server.onBegin = [](sandbox::Town& town) {
    town.state.GetObject("tower").Dictionary().Set("amulets_count", kAmulets);
  };
  server.Restart("");  // the town begins anew
  const auto shop = std::make_shared<BattleTowerShopViewContext>();
  shop->tabType = 2;
  shop->amuletsCount = kAmulets;
  Open(shop);
  Wait(0.5);
  for (int page = 1; page < 5; ++page) Tap("scrollPager.rightButton");
  Wait(0.5);
  Tap("scrollPager.itemPrefab[16].changeButton");
  See("BattleTowerShopBuyItemCheckPopUp");
  Tap("changeButton");
  See("ShopBuyItemCompletionPopUp");
  TakePicture("hero_bought");
  EXPECT_EQ(Text("good.itemNameText"), "白銀の槍 シロガネ");
  EXPECT_EQ(Text("warningText"), "英傑所持枠が一杯の場合、英傑は瓦版へ送られます");
  EXPECT_TRUE(IsShown("warningText"));
}

}  // namespace

}  // namespace Korvath
