/*
 * Describes the BattleTower requests as typed, callable constants. Calling one packs its
 * arguments, in declared order, into an RpcCommand together with the quoted name and a retry flag.
 * Once sets that flag to false and Retryable to true, so swapping the alias changes whether the
 * request may be repeated. The constants hold no state about a run, so the caller must keep the
 * order of entering, rounds and finishing.
 */
#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct BattleTower {
  static constexpr Retryable<void()> GetInformation{"BattleTower.get_information"};
  static constexpr Retryable<void()> GetCrew{"BattleTower.get_crew"};
  static constexpr Retryable<void()> GetCrewsAll{"BattleTower.get_crews_all"};
  // The vector travels as one nested argument: SetCrew({11, 12}) packs [[11, 12]], and an empty
  // vector packs [[]], not an empty argument list.
  static constexpr Once<void(std::vector<i64> cardSeqIds)> SetCrew{"BattleTower.set_crew"};
  static constexpr Retryable<void()> GetRecommended{"BattleTower.get_recommended"};
  static constexpr Retryable<void()> GetDeck{"BattleTower.get_deck"};
  static constexpr Retryable<void(i64 strategyId)> SetStrategy{"BattleTower.set_strategy"};
  static constexpr Retryable<void(i32 slot)> SetLeader{"BattleTower.set_leader"};
  static constexpr Retryable<void(i32 slot, i64 cardSeqId)> SetSlot{"BattleTower.set_slot"};
  // Not marked for resending, although SetSlot and UnsetAll are.
  static constexpr Once<void(i32 slot, i64 cardSeqId)> UnsetSlot{"BattleTower.unset_slot"};
  static constexpr Retryable<void()> UnsetAll{"BattleTower.unset_all"};
  static constexpr Once<void(i64 battleTowerId)> Enter{"BattleTower.enter"};
  static constexpr Once<void()> Skip{"BattleTower.skip"};
  static constexpr Once<void()> Battle{"BattleTower.battle"};
  static constexpr Once<void()> StartRound{"BattleTower.start_round"};
  static constexpr Once<void()> EndRound{"BattleTower.end_round"};
  static constexpr Once<void()> Finish{"BattleTower.finish"};
  static constexpr Once<void()> GiveUp{"BattleTower.give_up"};
  static constexpr Retryable<void()> HasQuest{"BattleTower.has_quest"};
  static constexpr Once<void()> Restore{"BattleTower.restore"};
  static constexpr Retryable<void()> GetRanking{"BattleTower.get_ranking"};
  static constexpr Retryable<void(i32 mode)> SetAnonymous{"BattleTower.set_anonymous"};
  static constexpr Retryable<void(i64 userId)> GetRankersInfo{"BattleTower.get_rankers_info"};
  static constexpr Retryable<void()> GetAllLineup{"BattleTower.get_all_lineup"};
  static constexpr Retryable<void(i32 category)> GetLineup{"BattleTower.get_lineup"};
  // assumedResource is passed on as the caller built it; nothing here checks its shape.
  static constexpr Once<void(i32 shopId, i32 quantity, JsonObject assumedResource)> Buy{"BattleTower.buy"};
  static constexpr Once<void(JsonObject categories)> ResetNews{"BattleTower.reset_news"};
};

}  // namespace Korvath::Commands
