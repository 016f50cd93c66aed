#include "battle/battle_client.h"
#include "contexts/shop.h"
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
  Get<ui::DropDown>("scrollPager.scrollRect.content.itemPrefab[1].dropDown")->SetValue(2);
}

}  // namespace

}  // namespace Korvath
