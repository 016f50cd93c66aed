/*
 * Completes stage records once the member initialisers have read the row. The QuestStage
 * constructor counts achieved targets and orders the rank prizes, and DeriveRank depends on both.
 */
#include "records/quest_stage.h"

#include "platform/text.h"

namespace Korvath::Models {

QuestStage::Drop::Drop(const JsonDictionary& from) : Model(from) {
  // An item id wins if the row has both keys. With neither, id and name stay empty.
  if (from.ContainsKey("item_id")) {
    itemId = in.Str("item_id", "0");
    itemName = in.Str("item_name");
  } else if (from.ContainsKey("recipe_id")) {
    treasureType = Constants::TypeTreasureRecipe;
    itemId = in.Str("recipe_id", "0");
    itemName = in.Str("recipe_name");
    iconId = in.Str("recipe_icon_id", "0");
    acquired = in.I32("acquired");
  }
}

bool QuestStage::Target::IsAchieved() const {
  // Text that is no number counts as 0, so as not achieved.
  return platform::ToInteger<i32>(targetClear).value_or(0) > 0;
}

QuestStage::QuestStage(const JsonDictionary& from) : Model(from) {
  clearCount = std::count_if(targets.begin(), targets.end(), [](const auto& t) { return t->IsAchieved(); });
  std::stable_sort(rankPrize.begin(), rankPrize.end(),
                   [](const auto& a, const auto& b) { return a->rankId > b->rankId; });
}

void QuestStage::DeriveRank() {
  if (isNew) return;
  if (scenarioFlg) {
    rank = 2;
    return;
  }
  // Stops at the first rank out of reach. With points 1, 3 and 6 and 4 targets achieved, rank
  // becomes 1; with none achieved it stays -1.
  for (std::size_t i = 0; i < rankPrize.size() && rankPrize[i]->point <= clearCount; ++i) rank = i;
}

LoreStage::LoreStage(const JsonDictionary& from) : QuestStage(from) {
  // Whatever the row says of these, it is not meant for a hero's quest.
  partId = 0;
  needBattleSkipBet = 0;
  needDeckLv = 0;
  battleSkipFlag = false;
  challengeConditions = nullptr;
  isDisable = false;
  battleFlg = false;
  type = 0;
  openLimitCount = 0;
  specialEffects = List<SpecialEffect>::Of();
  DeriveRank();
  // Must follow DeriveRank, which still needs the real count.
  if (isNew || scenarioFlg) clearCount = 0;
}

}  // namespace Korvath::Models
