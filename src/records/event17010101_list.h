/*
 * Carries the sale list and the age group that comes with it, filled from JSON on construction.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// The lucky bags on sale.
struct Event17010101List : Model {
  struct Constants {
    // Values to compare ageType with; 0 means that no group is set.
    static constexpr i64 AgeTypeNone = 0, AgeTypeBelow = 1, AgeTypeAbove = 2;
  };

  struct Lineup : Model {
    using Model::Model;
    // This id, skuId and product_id are three separate keys, so one cannot stand in for another.
    std::string magicShopId = in.Str("magic_shop_id");
    i64 quantity = in.I64("quantity");
    i64 price = in.I64("price");
    std::string name = in.Str("name");
    std::string description = in.Str("description");
    std::string dravikImageUrl = in.Str("dravik_image_url");  // for the publisher's own page
    std::string skuId = in.Str("sku_id");
    i64 buyLimit = in.I64("buy_limit");
    // An integer rather than a bool, so it holds whatever number was sent.
    i64 soldOutFlg = in.I64("sold_out_flg");
    std::string product_id = in.Str("product_id");  // in the store
  };

  explicit Event17010101List(const JsonDictionary& from = {});
  i64 ageType = in.I64("age_type");
  List<Lineup> lineupList = in.Recs<Lineup>("lineup", Missing::AlwaysEmpty);
};

}  // namespace Korvath::Models
