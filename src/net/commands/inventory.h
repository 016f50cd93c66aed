/*
 * Describes the ItemBox requests. The list commands share one bool argument and are Retryable;
 * selling and using items are not declared so.
 */
#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct ItemBox {
  static constexpr Retryable<void(bool confirmed)> GetMaterialItemsAll{"ItemBox.get_material_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetSupplyItemsAll{"ItemBox.get_supply_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetFurnitureItemsAll{"ItemBox.get_furniture_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetBoosterItemsAll{"ItemBox.get_booster_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetGachaGeneration_1ItemsAll{
      "ItemBox.get_gacha_generation_1_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetGachaGeneration_2ItemsAll{
      "ItemBox.get_gacha_generation_2_items_all"};
  // One quantity accompanies the whole list: Sale({3, 4}, 2) packs [[3, 4], 2].
  static constexpr Once<void(std::vector<i32> itemIds, i32 quantity)> Sale{"ItemBox.sale"};
  static RpcCommand Use(i32 itemId, i32 quantity) {
    return {"ItemBox.use", JsonCollection::Of({itemId, quantity})};
  }
  // Shares its request name with the other overload. The text goes between the two numbers, so
  // quantity moves from second to third place.
  static RpcCommand Use(i32 itemId, const Text& text, i32 quantity) {
    return {"ItemBox.use", JsonCollection::Of({itemId, text, quantity})};
  }
};

}  // namespace Korvath::Commands
