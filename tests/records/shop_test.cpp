#include "records/shop.h"

#include <gtest/gtest.h>

#include "platform/text.h"
#include "support/quiet.h"

namespace Korvath::Models {
namespace {

JsonDictionary Read(std::string_view text) {
  return Json::Deserialize(text).Dictionary();
}

TEST(Shop, HasItsOwnPriceFirstAndThenThoseAdded) {
  const Quiet quiet;
  Shop shop(Read(R"({"item_shop_id": 1, "goods_id": 2, "description": "a", "price_value": 3,
      "quantities": [4, 40], "price_type": 5, "type": 6})"));
  shop.AddType(Read(R"({"item_shop_id": 11, "goods_id": 12, "description": "b", "price_value": 13,
      "quantities": ["14"], "price_type": 15, "type": 16})"));
  shop.AddType(Read("{}"));
  std::string prices;
  for (const auto& price : shop.prices) {
    prices += platform::Format("{0} {1} {2} {3} {4} {5} {6}|", price->itemShopId, price->goodsId,
                               price->description, price->priceValue, price->quantity, price->priceType,
                               price->type);
  }
  EXPECT_EQ(prices, "1 2 a 3 4 5 6|11 12 b 13 14 15 16|0 0  0 0 0 0|");
  EXPECT_EQ(shop.itemShopId, "1");
  EXPECT_EQ(shop.quantity, 4);
}

TEST(Shop, SellsTheFirstOfItsQuantities) {
  const Quiet quiet;
  const struct {
    const char* text;
    i32 quantity;
  } cases[] = {{R"({"quantities": [5, 10]})", 5},
               {R"({"quantities": [4294967297]})", 0},
               {R"({"quantities": []})", 0},
               {R"({"quantities": 5})", 0},
               {"{}", 0}};
  for (const auto& each : cases) {
    const Shop shop(Read(each.text));
    EXPECT_EQ(shop.quantity, each.quantity) << each.text;
    EXPECT_EQ(shop.prices[0]->quantity, each.quantity) << each.text;
  }
}

}  // namespace
}  // namespace Korvath::Models
