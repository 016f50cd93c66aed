#include "battle/battle_client.h"
#include "contexts/shop.h"
#include "platform/ui/drop_down.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

class ShopViewTest : public Battle::BattleClient {
 protected:
  void OpenShop(int tab) {
    const auto shop = std::make_shared<ShopViewContext>();
    shop->tabType = tab;
    Open(shop);
    Settle();
    Wait(0.3);
  }
  const Models::UserResource& Own() const { return *UserService::Instance()->resource; }
};

TEST_F(ShopViewTest, SellsOfEveryShelf) {
  OpenShop(2);
  TakePicture("shop_items");
  const i64 coins = Own().battleCoin;
  Get<ui::DropDown>("scrollPager.itemPrefab[1].dropDown")->SetValue(2);
  Tap("scrollPager.itemPrefab[1].changeButton");
  WaitUntil([&] { return Top() == "ShopBuyItemCheckPopUp"; });
  Settle();
  TakePicture("shop_check");
  EXPECT_EQ(Text("needMoneyText"), "120");
  Tap("changeButton");
  WaitUntil([&] { return Top() == "ShopBuyItemCompletionPopUp"; });
  Settle();
  TakePicture("shop_bought");
  EXPECT_EQ(Own().battleCoin, coins - 120);
  Tap("completionButton");
  Settle();
  Tap("tabRow.tabs[0]");
  Wait(0.3);
  TakePicture("shop_resources");
  Tap("tabRow.tabs[2]");
  Wait(0.3);
  TakePicture("shop_furniture");
  Tap("tabRow.tabs[3]");
  Wait(0.3);
  Tap("backgroundPager.backgroundPrefab[0].itemButton");
  Wait(0.5);
  TakePicture("shop_backgrounds");
}

}  // namespace

}  // namespace Korvath
