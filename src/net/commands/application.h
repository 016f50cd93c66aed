#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct General {
  static constexpr Retryable<void()> AppInit{"General.app_init"};
  static constexpr Retryable<void()> Top{"General.top"};
  static constexpr Retryable<void()> GetMaintenanceNotification{"General.get_maintenance_notification"};
};

// While a tutorial runs, screens send these in place of the commands of Gacha and Facility: the answers are
// scripted.
struct Tutorial {
  // The client type is "sp" on smartphones and "pc" in a browser.
  static constexpr Retryable<void(i32 tutorialId, Text clientType)> Enter{"Tutorial.enter"};
  static constexpr Once<void(i32 tutorialId)> Complete{"Tutorial.complete"};
  static constexpr Retryable<void(i32 stageId)> SetFirstTutorialProgress{
      "Tutorial.set_first_tutorial_progress"};
  static constexpr Once<void()> QuestBetFullRecovery{"Tutorial.quest_bet_full_recovery"};
  static constexpr Once<void(i64 cardId1, i64 cardId2)> DrawTutorial_1{"Tutorial.draw_tutorial_1"};
  static constexpr Retryable<void(i64 cardId1, i64 cardId2)> DrawTutorial_2{"Tutorial.draw_tutorial_2"};
  static constexpr Once<void()> DecideTutorial_2{"Tutorial.decide_tutorial_2"};
  static constexpr Retryable<void()> GetDischargeList{"Tutorial.get_discharge_list"};
  // Without an item (0) there is no argument.
  static RpcCommand GetNeedMagic(i64 itemId) {
    return {"Tutorial.get_need_magic", itemId == 0 ? JsonCollection::Of({}) : JsonCollection::Of({itemId}),
            true};
  }
  static constexpr Retryable<void(i32 cardLevel, i32 bedLevel, i32 soul, i32 maxSoul)> EstimateTimeResource{
      "Tutorial.estimate_time_resource"};
  static constexpr Once<void(i32 roomNumber, Text cardSeqId1, Text cardSeqId2, JsonObject assumedResource)>
      StartSoulRecovery{"Tutorial.start_soul_recovery"};
  static constexpr Once<void(i32 roomNumber, i32 needMagic)> SkipWaitSoulRecovery{
      "Tutorial.skip_wait_soul_recovery"};
  static constexpr Retryable<void()> GetSeeds{"Tutorial.get_seeds"};
  static constexpr Once<void(i32 seedbedNumber, Text seedId, JsonObject assumedResource)> StartPlant{
      "Tutorial.start_plant"};
  static constexpr Once<void(i32 seedbedNumber, i32 needMagic)> SkipWaitPlant{"Tutorial.skip_wait_plant"};
  static constexpr Once<void(i32 seedbedNumber)> Harvest{"Tutorial.harvest"};
  static constexpr Retryable<void()> GetAllRecipes{"Tutorial.get_all_recipes"};
  static constexpr Once<void(Text productId)> Produce{"Tutorial.produce"};
};

}  // namespace Korvath::Commands
