#include "battle/battle_client.h"
#include "contexts/shop.h"
#include "platform/ui/button.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

class EventShopTest : public Battle::BattleClient {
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

}  // namespace

}  // namespace Korvath
