/*
 * Reads the player's record: counters, progress in the quests, the collection by job and the
 * heroes that did the most. The parts are held by value and not behind pointers, so a reader of
 * the record needs no null checks. Part makes that possible by handing each of them a dictionary
 * in any case.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// What the player has done so far.
struct HistoryData : Model {
  struct QuestProgress : Model {
    using Model::Model;
    i32 partId = in.I32("part_id");
    i32 chapterId = in.I32("chapter_id");
    i32 stageId = in.I32("stage_id");
  };

  struct QuestTargetCount : Model {
    using Model::Model;
    i32 rank1Count = in.I32("rank_1_count");
    i32 rank2Count = in.I32("rank_2_count");
    i32 rank3Count = in.I32("rank_3_count");
  };

  struct CollectionData : Model {
    using Model::Model;
    i32 collectCount = in.I32("collect_count");
    i32 totalCount = in.I32("total_count");
  };

  // By the job that a hero is born with.
  struct CollectCardCounts : Model {
    using Model::Model;
    // `in` is the reader of "collect_card_counts" here, so "101" is looked up inside that object.
    // Part is private to HistoryData, but a nested type may call it.
    CollectionData swordsman{Part(in, "101")};
    CollectionData demon{Part(in, "102")};
    CollectionData samurai{Part(in, "103")};
    CollectionData heaven{Part(in, "104")};
    CollectionData musician{Part(in, "105")};
    CollectionData shaman{Part(in, "106")};
    CollectionData star{Part(in, "107")};
    CollectionData shinobi{Part(in, "108")};
    // Taken from the server's own "total" and not added up from the jobs above.
    CollectionData allChara{Part(in, "total")};
  };

  struct CardQuestCount : Model {
    using Model::Model;
    // Text, with "0" for no hero. A missing name is "0" as well, so test for that before showing
    // it.
    std::string cardId = in.Str("card_id", "0");
    i32 questCount = in.I32("quest_count");
    std::string cardName = in.Str("card_name", "0");
  };

  explicit HistoryData(const JsonDictionary& from = {});
  // The fallback is a placeholder of thirteen kana, not an empty name.
  std::string nickname = in.Str("nickname", "あいうえおかきくけこさしす");
  i32 level = in.I32("level");
  std::string createAt = in.Str("create_at");
  // The key says "date" where the field says "data"; the value is read from "date_diff".
  i32 dataDiff = in.I32("date_diff");
  i32 questCount = in.I32("quest_count");
  i32 expeditionFinishCount = in.I32("expedition_finish_count");
  i32 recipeCount = in.I32("recipe_count");
  i32 cardQuestOpenedCount = in.I32("card_quest_opened_count");
  i32 couplingQuestOpenedCount = in.I32("coupling_quest_opened_count");
  i32 monsterAllKillCount = in.I32("monster_all_kill_count");
  std::string mainCardName = in.Str("main_card_name");
  i32 battleTowerHighNumber = in.I32("battle_tower_high_number");
  i32 battleTowerTotalNumber = in.I32("battle_tower_total_number");
  QuestProgress questProgress{Part(in, "quest_progress")};
  QuestTargetCount questTargetCount{Part(in, "quest_target_count")};
  CollectCardCounts collectCardCounts{Part(in, "collect_card_counts")};
  // The heroes that did the most.
  CardQuestCount cardQuestCount{Part(in, "card_quest_count")};
  // The same shape as the one above, but under another key, so questCount belongs to a different
  // tally.
  CardQuestCount cardLeaderQuestCount{Part(in, "card_leader_quest_count")};
  CardQuestCount cardMonsterKillCount{Part(in, "card_monster_kill_count")};

 private:
  // A missing part counts as an empty one, so that it has its defaults.
  static JsonDictionary Part(const Reader& in, std::string_view key);
};

}  // namespace Korvath::Models
