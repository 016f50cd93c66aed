/*
 * Holds one mission as plain values, each read from its own JSON key while the object is built.
 * The base is constructed before the fields, so the inherited reader `in` is ready for their
 * initializers. No initializer uses another field.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// A task with its rewards.
struct Mission : Model {
  explicit Mission(const JsonDictionary& from = {});
  i64 missionId = in.I64("mission_id");
  std::string description = in.Str("description");
  i64 missionType = in.I64("mission_type");
  i64 categoryType = in.I64("category_type");
  // Read as a number, unlike the flags below, and separate from the date, which stays unparsed
  // text.
  i64 hasExpireDate = in.I64("has_expire_date");
  std::string expireDate = in.Str("expire_date");
  bool attained = in.Flag("attained");
  bool confirmed = in.Flag("confirmed");
  i64 resource1 = in.I64("resource_1");
  i64 resource2 = in.I64("resource_2");
  i64 resource3 = in.I64("resource_3");
  i64 resource4 = in.I64("resource_4");
  i64 money = in.I64("money");
  i64 magic = in.I64("magic");
  i64 battleCoin = in.I64("battle_coin");
  // Two item slots lie side by side as numbered keys, not as a list; a third would need fields of
  // its own.
  i64 itemId1 = in.I64("item_id_1");
  std::string itemName1 = in.Str("item_name_1");
  i64 itemIconId1 = in.I64("item_icon_id_1");
  i64 itemQuantity1 = in.I64("item_quantity_1");
  i64 itemId2 = in.I64("item_id_2");
  std::string itemName2 = in.Str("item_name_2");
  i64 itemIconId2 = in.I64("item_icon_id_2");
  i64 itemQuantity2 = in.I64("item_quantity_2");
  i64 keepCount = in.I64("keep_count");  // of `needCount`
  i64 needCount = in.I64("need_count");
  bool itemLimit = in.Flag("item_limit");
  bool cardLimit = in.Flag("card_limit");
  i64 cardId = in.I64("card_id");
  std::string cardName = in.Str("card_name");
  i64 cardQuantity = in.I64("card_quantity");
  i64 rarity = in.I64("rarity");
  i32 colorType = in.I32("color_type");
};

}  // namespace Korvath::Models
