/*
 * Reads one item of the player's box, with its texts, its amounts and whether it can be used.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// One item that the player owns.
struct ItemBox : Model {
  explicit ItemBox(const JsonDictionary& from = {});
  i64 itemId = in.I64("item_id");
  i64 imageId = in.I64("image_id");
  // Text with "0" as its fallback, while imageId is a number; the two cannot be compared directly.
  std::string iconId = in.Str("icon_id", "0");
  i64 maxQuantity = in.I64("max_quantity");
  i64 quantity = in.I64("quantity");
  bool multipleUse = in.Flag("multiple_use");
  i64 usableType = in.I64("usable_type");
  i64 category = in.I64("category");
  i64 subCategory = in.I64("sub_category");
  std::string itemName = in.Str("item_name");
  std::string description = in.Str("description");
  std::string useText = in.Str("use_text");
  i64 price = in.I64("price");
  std::string getAt = in.Str("get_at");
  // The key "new" is a keyword in C++, so the field needs another name.
  bool newFlg = in.Flag("new");
  std::string effectType = in.Str("effect_type");
  bool canUse = in.Flag("can_use");
  // Text as it was sent, like getAt.
  std::string expireDate = in.Str("expire_date");
  i32 stackCount = in.I32("stack_count");
};

}  // namespace Korvath::Models
