/*
 * Models one step of an event's prize ladder. The prize's kind decides which one of the four
 * detail records is built, and that record reads its fields from the same JSON object as the prize
 * itself. A prize can carry the following one, which lets the remaining points be computed without
 * the whole ladder.
 */
#pragma once
#include "core/model.h"
#include "platform/base.h"

namespace Korvath::Models {

// What an event gives at a number of points.
struct EventPointPrize : Model {
  struct Constants {
    // These values select the detail record below; with another prizeType all four stay unset and
    // GetName returns an empty string.
    static constexpr i32 PrizeTypeItem = 1, PrizeTypeRecipe = 2, PrizeTypeCard = 3, PrizeTypeQuest = 4;
  };
  enum class TabCategory : i32 { Easy = 1, Normal = 2, Hard = 3 };

  struct Item : Model {
    using Model::Model;
    i64 itemId = in.I64("item_id");
    std::string itemName = in.Str("item_name");
    i64 itemIconId = in.I64("item_icon_id");
  };

  struct Recipe : Model {
    using Model::Model;
    i64 recipeId = in.I64("recipe_id");
    std::string recipeName = in.Str("recipe_name");
    i64 recipeIconId = in.I64("recipe_icon_id");
  };

  // Inside EventPointPrize this name hides the namespace's own Card, and it holds just the few
  // fields that a prize needs.
  struct Card : Model {
    using Model::Model;
    i64 cardId = in.I64("card_id");
    std::string cardName = in.Str("card_name");
    i64 rarity = in.I64("rarity");
    i32 colorType = in.I32("color_type");
  };

  struct Quest : Model {
    using Model::Model;
    i64 questId = in.I64("quest_id");
    std::string questName = in.Str("quest_name");
    i64 questType = in.I64("quest_type");
    i64 partId = in.I64("part_id");
    i64 chapterId = in.I64("chapter_id");
    i64 stageId = in.I64("stage_id");
  };

  explicit EventPointPrize(const JsonDictionary& from = {});
  std::string GetQuantityString() const;
  std::string GetName() const;
  std::string GetCompleteName() const;
  i64 GetNextQuantity() const;  // the points still needed for the next prize
  std::string GetNextQuantityString() const;
  std::string GetNowQuantityString() const;
  std::string_view GetResourceKey() const;  // of an item that is a resource; else empty

  i64 eventItemId = in.I64("event_item_id");
  i64 prizeId = in.I64("prize_id");
  i64 totalPoint = in.I64("total_point");
  // Must stay declared above item, recipe, card and quest: members are initialized in declaration
  // order, and those four test this value.
  i32 prizeType = in.I32("prize_type");
  // How many of the prize are given, whereas nowQuantity counts points and is compared with
  // totalPoint.
  i64 quantity = in.I64("quantity");
  bool received = in.IsOneInt("received");
  i64 nowQuantity = in.I64("now_quantity");
  // The type nests in itself, so a chain is read as deep as the JSON goes. Null at the last prize,
  // which GetNextQuantity checks for.
  Shared<EventPointPrize> nextEventPointPrize = in.Rec<EventPointPrize>("next_prize", When::Object);
  bool isPickUp = in.IsOneInt("pickup_flg");
  // Easy is the fallback category.
  TabCategory tabCategory = in.Enum("tab_category", TabCategory::Easy);
  Shared<Item> item = in.Self<Item>(prizeType == Constants::PrizeTypeItem);
  Shared<Recipe> recipe = in.Self<Recipe>(prizeType == Constants::PrizeTypeRecipe);
  Shared<Card> card = in.Self<Card>(prizeType == Constants::PrizeTypeCard);
  Shared<Quest> quest = in.Self<Quest>(prizeType == Constants::PrizeTypeQuest);
};

}  // namespace Korvath::Models
