/*
 * Holds what the shops sell: products, beads and the weekly prizes for buying beads. A product is
 * constructed from one line-up entry, which also becomes its first price; AddType then adds
 * further entries for the same product. The other records are filled by their member initialisers
 * alone.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// One product of a shop, with all its prices.
struct Shop : Model {
  struct Constants {
    // TypeCategoryUnit lies above TypeCategoryMax, so a check against the maximum leaves units
    // out.
    static constexpr i32 TypeCategoryResource = 1, TypeCategoryItem = 2, TypeCategoryFurniture = 3,
                         TypeCategoryBackGround = 4, TypeCategoryMax = 5, TypeCategoryUnit = 6;
    static constexpr i32 TypeIconNon = 0, TypeIconFirst = 1, TypeIconLimit = 2;
    // The values 4 to 6 are used twice, for event items and for foods. The number alone does not
    // tell which is meant; the code that uses it must know what kind of shop it deals with.
    static constexpr i32 TypePriceMagic = 1, TypePriceMoney = 2, TypePriceBattleCoin = 3,
                         TypePriceEventItem1 = 4, TypePriceEventItem2 = 5, TypePriceEventItem3 = 6,
                         TypePriceVegetable = 4, TypePriceMeat = 5, TypePriceFish = 6, TypePriceRice = 7,
                         TypePriceLapisLazuli = 8, TypePriceMax = 9;
  };

  // Each price keeps its own shop id, goods id and amount, since entries for one product may
  // differ in all of these.
  struct Price : Model {
    using Model::Model;
    std::string itemShopId = in.Str("item_shop_id", "0");
    std::string goodsId = in.Str("goods_id", "0");
    std::string description = in.Str("description");
    i32 priceValue = in.I32("price_value");
    // This calls the private helper of Shop, which a nested type may do.
    i32 quantity = Quantity(in);
    i32 priceType = in.I32("price_type");
    i32 type = in.I32("type");
  };

  explicit Shop(const JsonDictionary& from = {});
  // Adds the price of another line-up entry, which sells the same product.
  void AddType(const JsonDictionary& from);

  std::string itemShopId = in.Str("item_shop_id", "0");
  std::string iconId = in.Str("icon_id", "0");
  i32 category = in.I32("category");
  i32 type = in.I32("type");
  i32 priority = in.I32("priority");
  std::string name = in.Str("name");
  std::string description = in.Str("description");
  std::string goodsId = in.Str("goods_id", "0");
  // The fallback of -1 keeps a missing limit apart from a limit of 0.
  i32 buyLimit = in.I32("buy_limit", -1);
  // This price, like the shop id, goods id and amount beside it, is that of the first entry.
  // AddType does not change them, so go through `prices` to see every offer.
  i32 priceValue = in.I32("price_value");
  i32 priceType = in.I32("price_type");
  bool saleMark = in.Flag("sale_mark");
  i32 usingAutomatic = in.I32("using_automatic");
  i32 quantity = Quantity(in);
  i32 iconType = in.I32("icon_type");
  i32 boughtCount = in.I32("bought_count");
  i32 canPurchaseCount = in.I32("can_purchase_count");
  bool soldOutFlg = in.Flag("sold_out_flg");
  bool newFlg = in.Flag("new");
  // Not set by an initialiser: the constructor creates it only for a row that is there, so check
  // it before use on a default product.
  List<Price> prices;  // its own price first
  i64 cardId = in.I64("card_id");
  i64 rarity = in.I64("rarity");
  i32 colorType = in.I32("color_type");

 private:
  static i32 Quantity(const Reader& in);
};

// An amount of beads that is sold for money.
struct Magic : Model {
  explicit Magic(const JsonDictionary& from = {});
  std::string magicShopId = in.Str("magic_shop_id", "0");
  i32 available = in.I32("available", 1);
  i32 dispPriority = in.I32("disp_priority");
  i32 quantity = in.I32("quantity");
  i32 newQuantity = in.I32("new_quantity");
  i32 price = in.I32("price");
  std::string name = in.Str("name", "0");
  std::string description = in.Str("description", "0");
  std::string iconId = in.Str("icon_id", "0");
  // Read from the key "discount", not from one that matches the field.
  std::string saleType = in.Str("discount", "0");
  std::string dravikImageUrl = in.Str("dravik_image_url", "0");  // for the publisher's own page
  std::string gameImageUrl = in.Str("game_image_url", "0");
  bool bargain = in.Flag("bargain");
  std::string skuId = in.Str("sku_id", "0");
  i32 iconType = in.I32("icon_type");
  std::string product_id = in.Str("product_id", "0");  // in the store
};

// What a purchase of beads brings this week.
struct MagicWeekPrize : Model {
  struct Prize : Model {
    using Model::Model;
    i64 prizeId = in.I64("prize_id");
    i32 prizeType = in.I32("prize_type");
    i64 itemId = in.I64("item_id");
    std::string itemName = in.Str("item_name");
    i64 itemIconId = in.I64("item_icon_id");
    i64 cardId = in.I64("card_id");
    std::string cardName = in.Str("card_name");
    i32 quantity = in.I32("quantity");
  };

  explicit MagicWeekPrize(const JsonDictionary& from = {});
  // The fallback of -1 tells a missing time from one that has run down to 0.
  i64 buyPrizeRestTime = in.I64("buy_prize_rest_time", -1);
  List<Prize> prizes = in.Recs<Prize>("prizes", Missing::AlwaysEmpty);
};

}  // namespace Korvath::Models
