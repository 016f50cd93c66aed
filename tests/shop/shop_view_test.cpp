#include "contexts/shop.h"
#include "menus/sub_resource.h"
#include "platform/ui/button.h"
#include "platform/ui/drop_down.h"
#include "services/user_service.h"
#include "support/player_client.h"
#include "widgets/shop/goods.h"

namespace Korvath {

namespace {

class ShopViewTest : public PlayerClient {
 protected:
  void OpenShop(int tab) {
    const auto shop = std::make_shared<ShopViewContext>();
    shop->tabType = tab;
    Open(shop);
    Settle();
    Wait(0.3);
  }
  // Says yes, and thanks.
  void Buy(const std::string& price, const std::string& picture) {
    WaitUntil([&] { return Top() == "ShopBuyItemCheckPopUp"; });
    Settle();
    TakePicture(picture + "_check");
    EXPECT_EQ(Text("needMoneyText"), price);
    Tap("changeButton");
    WaitUntil([&] { return Top() == "ShopBuyItemCompletionPopUp"; });
    Settle();
    TakePicture(picture + "_bought");
    Tap("completionButton");
    WaitUntil([&] { return Top() == "ShopView"; });
    Wait(0.5);
  }
  const Models::UserResource& Own() const { return *UserService::Instance()->resource; }
};

// Of a first offer there is one, whatever its count says; only its own mark sells it out.
TEST_F(ShopViewTest, OffersTheFirstOnce) {
  server.spoil = [](JsonObject& answer) {
    for (const JsonObject& good : answer["body"]["2"].Collection())
      good.Dictionary().Set("can_purchase_count", good["icon_type"].As<i64>() == 1 ? 0 : 5);
  };
  OpenShop(2);
  EXPECT_TRUE(IsShown("scrollPager.itemPrefab[0].saleMark"));
  EXPECT_FALSE(IsShown("scrollPager.itemPrefab[0].soldOutObject"));
  EXPECT_TRUE(Get<ui::Button>("scrollPager.itemPrefab[0].changeButton")->IsInteractable());
}

TEST_F(ShopViewTest, SellsOfEveryShelf) {
  OpenShop(2);
  TakePicture("shop_items");
  const i64 coins = Own().battleCoin;
  Get<ui::DropDown>("scrollPager.itemPrefab[1].dropDown")->SetValue(2);
  Tap("scrollPager.itemPrefab[1].changeButton");
  Buy("120", "shop_item");
  EXPECT_EQ(Own().battleCoin, coins - 120);
  EXPECT_EQ(Text("subResource.battleCoinText"), std::to_string(coins - 120));

  Tap("tabRow.tabs[0]");
  Wait(0.3);
  TakePicture("shop_resources");
  const i64 rice = Own().resource1, beads = Own().magic;
  Tap("scrollPager.resourcePrefab[0].patterns[1].changeButton");
  WaitUntil([&] { return Top() == "ShopBuyItemCheckPopUp"; });
  EXPECT_EQ(Get<PriceIcon>("moneyIcon")->Image()->sprite, Get<PriceIcon>("moneyIcon")->GetTexture("1"))
      << "resources are paid in beads";
  Buy("25", "shop_resource");
  EXPECT_EQ(Own().resource1, rice + 1500);
  EXPECT_EQ(Own().magic, beads - 25);
  Tap("scrollPager.rightButton");
  Wait(0.6);
  TakePicture("shop_parcels");
  const i64 sake = Own().resource2, dogs = Own().resource4;
  Tap("scrollPager.resourcePrefab[4].patterns[0].changeButton");
  Buy("15", "shop_parcel");
  EXPECT_EQ(Own().resource2, sake + 200);
  EXPECT_EQ(Own().resource4, dogs + 200);

  Tap("tabRow.tabs[2]");
  Wait(0.3);
  TakePicture("shop_furniture");
  Tap("scrollPager.rightButton");
  Wait(0.6);
  Tap("scrollPager.itemPrefab[5].changeButton");
  Buy("80", "shop_furniture_bought");
  EXPECT_FALSE(Get<ui::Button>("scrollPager.itemPrefab[5].changeButton")->IsInteractable())
      << "it was the last";
  EXPECT_EQ(server.calls.back(), "ItemShop.get_lineup[3]");

  Tap("closeButton");
  WaitUntil([&] { return Top() != "ShopView"; });
  EXPECT_EQ(server.calls.back(), R"(ItemShop.reset_news[{"categories":[1,2,3]}])");
}

// The window opens under the pointer that has just pressed.
TEST_F(ShopViewTest, ADoubleClickBuysNothing) {
  OpenShop(2);
  const i64 before = std::ssize(server.calls);
  Tap("scrollPager.itemPrefab[1].changeButton");
  WaitUntil([&] { return Top() == "ShopBuyItemCheckPopUp"; });
  for (int click = 0; click < 10; ++click) TapAt(ui::Hand::MiddleOf(*Find("changeButton")));
  EXPECT_EQ(Top(), "ShopBuyItemCheckPopUp");
  Wait(0.6);
  EXPECT_EQ(std::ssize(server.calls), before);
  Tap("changeButton");
  WaitUntil([&] { return Top() == "ShopBuyItemCompletionPopUp"; });
}

// Beyond what 32 bits hold; and the server has the last word.
TEST_F(ShopViewTest, CountsTheLargestSums) {
  server.SetAnswer(
      "ItemShop.get_all_lineup",
      Json::Deserialize(R"({"body": {"2": [{"item_shop_id": 1, "name": "山", "category": 2, "type": 1,
                       "price_type": 2, "price_value": 2000000000, "can_purchase_count": 3, "quantities": [1]}]}})"));
  OpenShop(2);
  UserService::Instance()->resource->money = 4'000'000'000;
  const char* button = "scrollPager.itemPrefab[0].changeButton";
  for (const int count : {3, 1, 2}) {
    Get<ui::DropDown>("scrollPager.itemPrefab[0].dropDown")->SetValue(count - 1);
    EXPECT_EQ(Get<ui::Button>(button)->IsInteractable(), count < 3) << count;
  }
  Tap(button);
  WaitUntil([&] { return Top() == "ShopBuyItemCheckPopUp"; });
  Settle();
  EXPECT_EQ(Text("needMoneyText"), "4000000000");
  Tap("changeButton");
  WaitUntil([&] { return Top() == "ErrorPopupView"; });
  EXPECT_EQ(server.calls.back(), R"(ItemShop.buy[1,2,{"money":4000000000}])");
  EXPECT_EQ(Own().money, 4'000'000'000);
}

// What is gone may come back; and a visit to the bead shop leaves the player's choice.
TEST_F(ShopViewTest, FillsItsShelfAgain) {
  OpenShop(2);
  const char *choice = "scrollPager.itemPrefab[1].dropDown", *last = "scrollPager.itemPrefab[2]";
  Get<ui::DropDown>(choice)->SetValue(1);
  Get<SubResourcePlatform>("subResource")->onBuyMagicEvent();
  EXPECT_EQ(Get<ui::DropDown>(choice)->Value(), 1);

  server.SetAnswer("ItemShop.buy", Json::Deserialize(R"({"body": {}})"));
  const std::string good = R"({"item_shop_id": 7, "name": "山", "category": 2, "type": 1, "price_type": 3,
                               "price_value": 1, "can_purchase_count": 3, "quantities": [1]})";
  for (const int count : {2, 3}) {
    std::string goods = good;
    for (int each = 1; each < count; ++each) goods += "," + good;
    server.SetAnswer("ItemShop.get_lineup", Json::Deserialize(R"({"body": [)" + goods + "]}"));
    Tap("scrollPager.itemPrefab[1].changeButton");
    Buy(count == 2 ? "80" : "1", "shop_again");
    EXPECT_EQ(IsShown(last), count == 3);
  }
}

TEST_F(ShopViewTest, SpreadsOutTheChosenBackground) {
  OpenShop(4);
  EXPECT_FALSE(IsShown("operationField"));
  Tap("backgroundPager.backgroundPrefab[1].itemButton");
  Wait(0.5);
  TakePicture("shop_backgrounds");
  Tap("changeButton");
  Buy("150", "shop_background");
  EXPECT_FALSE(IsShown("operationField"));
  EXPECT_TRUE(IsShown("backgroundPager.backgroundPrefab[1].soldOutObject"));
  Tap("backgroundPager.backgroundPrefab[2].itemButton");
  EXPECT_FALSE(Get<ui::Button>("changeButton")->IsInteractable()) << "300 coins";
  Tap("backgroundPager.backgroundPrefab[2].itemButton");
  EXPECT_FALSE(IsShown("operationField"));
}

}  // namespace

}  // namespace Korvath
