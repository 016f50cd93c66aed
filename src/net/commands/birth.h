/*
 * Builds the Gacha requests: fixed argument lists are Command constants, while those that need
 * logic are functions returning the same RpcCommand.
 */
#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct Gacha {
  static constexpr Once<void(i64 cardId1, i64 cardId2, i64 effectType, i64 magic)> DrawGeneration_1{
      "Gacha.draw_generation_1"};
  // Takes cardSeqIds where DrawGeneration_1 takes cardIds; both are i64, so the compiler cannot
  // catch a mix-up.
  static constexpr Once<void(i64 cardSeqId1, i64 cardSeqId2, i64 effectType, i64 magic)> DrawGeneration_2{
      "Gacha.draw_generation_2"};
  static constexpr Retryable<void()> GetGeneration_1{"Gacha.get_generation_1"};
  // Without an item (0) there is no argument.
  static RpcCommand GetNeedMagic(i64 itemId) {
    // Item 7 packs [7]; the trailing true is the flag that Retryable would set.
    return {"Gacha.get_need_magic", itemId == 0 ? JsonCollection::Of({}) : JsonCollection::Of({itemId}),
            true};
  }
  static RpcCommand GetDischargeList();  // for the player who is logged in
  static constexpr Retryable<void()> GetPosters{"Gacha.get_posters"};
  static constexpr Retryable<void()> GetSelectData{"Gacha.get_select_data"};
};

}  // namespace Korvath::Commands
