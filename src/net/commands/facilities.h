/*
 * Describes the requests for the Facility buildings and for the Palace rooms. Many timed actions
 * come as a family: a plain start, a variant ending in Magic that also carries needMagic, a skip
 * and a completion. The constants only pack arguments, so prices such as needMagic and the
 * assumedResource object must be worked out by the caller beforehand, and nothing here compares
 * them with the estimate commands. Ids are Text in some signatures and i64 in others, so check the
 * declared type before passing one on.
 */
#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct Facility {
  static constexpr Retryable<void(JsonObject assumedResource)> EstimateMagic{"Facility.estimate_magic"};
  static constexpr Retryable<void(i32 skipType, i32 restTime)> EstimateSkipMagic{
      "Facility.estimate_skip_magic"};
  static constexpr Retryable<void(Text buildingId, i32 purchaseType)> GetMagicPrice{
      "Facility.get_magic_price"};
  static constexpr Retryable<void(Text buildingId)> GetBuilding{"Facility.get_building"};
  static constexpr Retryable<void()> GetAllBuildings{"Facility.get_all_buildings"};
  static constexpr Once<void(Text buildingId, i32 level)> UpgradeBuilding{"Facility.upgrade_building"};
  // Besides needMagic this also takes assumedResource, which the plain UpgradeBuilding does not
  // have. In the other Magic variants needMagic is the only addition, always in last place.
  static constexpr Once<void(Text buildingId, i32 level, JsonObject assumedResource, i32 needMagic)>
      UpgradeBuildingMagic{"Facility.upgrade_building_magic"};
  static constexpr Once<void(Text buildingId)> CompleteUpgrade{"Facility.complete_upgrade"};
  // A target below 0 is none: the hero takes a free place.
  static RpcCommand Assign(Text buildingId, i64 cardSeqId, i64 targetCardSeqId) {
    JsonCollection args = JsonCollection::Of({buildingId, cardSeqId});
    // The third argument is left out rather than sent as a negative number. Assign("b", 7, -1)
    // packs ["b", 7], while a target of 0 counts as a real one and packs ["b", 7, 0].
    if (targetCardSeqId >= 0) args.AddObject(targetCardSeqId);
    // No retry flag is given, so RpcCommand's own default applies, unlike in the constants, which
    // state it.
    return {"Facility.assign", args};
  }
  static constexpr Once<void(Text buildingId, i64 cardSeqId)> Unassign{"Facility.unassign"};
  // May be resent, while Unassign for a single hero may not.
  static constexpr Retryable<void(Text buildingId)> UnassignAll{"Facility.unassign_all"};
  static constexpr Once<void(Text buildingId, i32 capacity)> ExpandAssign{"Facility.expand_assign"};
  // needMagic is an i32 here. A wider value is converted to i32 before packing, so anything above
  // 2147483647 no longer arrives as the intended amount.
  static constexpr Once<void(Text buildingId, i32 needMagic)> SkipWait{"Facility.skip_wait"};
  // The cards form one nested list after the building: StartGuard("b", {4, 5}) packs ["b", [4,
  // 5]].
  static constexpr Once<void(Text buildingId, std::vector<i64> cardSeqIds)> StartGuard{
      "Facility.start_guard"};
  static constexpr Once<void(Text buildingId, i32 needMagic)> SkipWaitGuard{"Facility.skip_wait_guard"};
  static constexpr Once<void(Text buildingId)> StopGuard{"Facility.stop_guard"};
  static constexpr Once<void(Text buildingId)> CompleteGuard{"Facility.complete_guard"};
  static constexpr Once<void(Text part)> GetProducts{"Facility.get_products"};
  static constexpr Retryable<void()> GetAllRecipes{"Facility.get_all_recipes"};
  static constexpr Retryable<void()> GetRunes{"Facility.get_runes"};
  static constexpr Retryable<void(i64 equipmentSeqId)> GetRunesResource{"Facility.get_runes_resource"};
  static constexpr Once<void(Text productId, JsonObject assumedResource)> Produce{"Facility.produce"};
  static constexpr Once<void(Text productId, JsonObject assumedResource, i32 needMagic)> ProduceMagic{
      "Facility.produce_magic"};
  // The sequence ids are Text here, although GetRunesResource takes equipmentSeqId as i64. An i64
  // variable does not convert to Text, so the caller has to format it first.
  static constexpr Once<void(Text equipmentSeqId, Text markSeqId, JsonObject assumedResource)> SetRune{
      "Facility.set_rune"};
  static constexpr Once<void(Text equipmentSeqId, Text markSeqId, JsonObject assumedResource, i32 needMagic)>
      SetRuneMagic{"Facility.set_rune_magic"};
  static constexpr Once<void(Text strategyId, Text commandId1, Text commandId2)> SetStrategy{
      "Facility.set_strategy"};
  static constexpr Retryable<void()> GetStrategies{"Facility.get_strategies"};
  static constexpr Once<void(Text strategyId)> AddStrategy{"Facility.add_strategy"};
  static constexpr Once<void(i32 cardCapacity)> ExpandCardCapacity{"Facility.expand_card_capacity"};
  static constexpr Once<void(i32 deckCapacity)> ExpandDeckCapacity{"Facility.expand_deck_capacity"};
  static constexpr Retryable<void()> GetAllPavilionRooms{"Facility.get_all_pavilion_rooms"};
  // Four i32 values in a row: level pair first, then the current soul, then its maximum. The
  // compiler accepts them in any order.
  static constexpr Retryable<void(i32 cardLevel, i32 bedLevel, i32 soul, i32 maxSoul)> EstimateTimeResource{
      "Facility.estimate_time_resource"};
  static constexpr Once<void(i32 roomNumber, i32 bedNumber)> AddBed{"Facility.add_bed"};
  static constexpr Once<void(i32 roomNumber, i32 bedNumber, i32 nextLevel)> UpgradeBed{
      "Facility.upgrade_bed"};
  // Both card ids are Text, unlike the i64 cardSeqId of Assign, and both have to be passed,
  // because the signature has no shorter form.
  static constexpr Once<void(i32 roomNumber, Text cardSeqId1, Text cardSeqId2, JsonObject assumedResource)>
      StartSoulRecovery{"Facility.start_soul_recovery"};
  static constexpr Once<void(i32 roomNumber, Text cardSeqId1, Text cardSeqId2, JsonObject assumedResource,
                             i32 needMagic)>
      StartSoulRecoveryMagic{"Facility.start_soul_recovery_magic"};
  static constexpr Once<void(i32 roomNumber)> CompleteSoulRecovery{"Facility.complete_soul_recovery"};
  static constexpr Once<void(i32 roomNumber, i32 needMagic)> SkipWaitSoulRecovery{
      "Facility.skip_wait_soul_recovery"};
  static constexpr Retryable<void()> GetSeedbeds{"Facility.get_seedbeds"};
  static constexpr Retryable<void()> GetSeeds{"Facility.get_seeds"};
  static constexpr Once<void(i32 seedbedNumber, Text seedId, JsonObject assumedResource)> StartPlant{
      "Facility.start_plant"};
  static constexpr Once<void(i32 seedbedNumber, Text seedId, JsonObject assumedResource, i32 needMagic)>
      StartPlantMagic{"Facility.start_plant_magic"};
  static constexpr Once<void(i32 seedbedNumber)> Harvest{"Facility.harvest"};
  static constexpr Once<void(i32 seedbedNumber, i32 needMagic)> AddSeedbed{"Facility.add_seedbed"};
  static constexpr Once<void(i32 seedbedNumber, i32 needMagic)> SkipWaitPlant{"Facility.skip_wait_plant"};
};

struct Palace {
  static constexpr Retryable<void()> GetMapSettings{"Palace.get_map_settings"};
  static constexpr Retryable<void(bool confirmed)> GetObjects{"Palace.get_objects"};
  // gridX, gridY and reversed convert into each other silently, so a misplaced flag ends up as
  // coordinate 0 or 1. MoveObject takes no room number, so its arguments start with the item.
  static constexpr Once<void(i32 roomNumber, Text itemId, i32 gridX, i32 gridY, bool reversed)> SetObject{
      "Palace.set_object"};
  static constexpr Once<void(Text itemId, i32 gridX, i32 gridY, bool reversed)> MoveObject{
      "Palace.move_object"};
  static constexpr Once<void(Text itemId)> UnsetObject{"Palace.unset_object"};
  static constexpr Retryable<void(i32 roomNumber)> UnsetAllObject{"Palace.unset_all_object"};
  static constexpr Once<void(i32 roomNumber)> OpenRoom{"Palace.open_room"};
  static constexpr Retryable<void()> GetRandomInfo{"Palace.get_random_info"};
  static constexpr Retryable<void(i64 targetUserId, i32 division)> GetTargetInfo{"Palace.get_target_info"};
  // The status is an i32, so a bool passed here is packed as the number 0 or 1.
  static constexpr Once<void(i32 publishing)> SetPublishingStatus{"Palace.set_publishing_status"};
  static constexpr Retryable<void()> GetAllTargetUsers{"Palace.get_all_target_users"};
  static constexpr Once<void(i64 favoriteUserId, i32 division)> AddFavoriteUser{"Palace.add_favorite_user"};
  // Needs the user id alone, while AddFavoriteUser also needs the division.
  static constexpr Once<void(i64 favoriteUserId)> DeleteFavoriteUser{"Palace.delete_favorite_user"};
  static constexpr Once<void(i64 targetUserId, i32 division)> AddLike{"Palace.add_like"};
};

}  // namespace Korvath::Commands
