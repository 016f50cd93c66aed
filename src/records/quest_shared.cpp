/*
 * Builds the state of a sortie from one of two answers. The constructor for a fresh sortie takes
 * the deck and the skip flag from its caller and reads the quest from the top of the answer. The
 * one that resumes a quest finds the quest under "base" and the battle's progress around it. Both
 * leave the fields they share to Read.
 */
#include "records/quest_shared.h"

namespace Korvath::Models {

QuestShared::QuestShared(const JsonDictionary& raw, bool skip, i32 selectDeckIndex,
                         const JsonObject& battleScenario)
    : SelectDeckIndex(selectDeckIndex), Commands(raw.At("commands").Collection()), Skip(skip) {
  Read(raw, battleScenario);
}

QuestShared::QuestShared(const JsonDictionary& raw)
    : BattleGroup(raw.At("battle_count").As<i32>()),
      IsBattle(raw.At("is_battle").As<bool>()),
      IsLose(raw.At("lose").As<bool>()) {
  const JsonDictionary base = raw.At("base").Dictionary();
  Read(base, raw.GetObject("battle_scenario"));
  const Reader in(base);
  QuestTitle = in.Str("quest_name");
  Commands = in.Object("commands").Collection();
  battleTowerId = in.Conv<i64>("battle_tower_id");
  Skip = in.Flag("skip");
  if (const JsonObject won = raw.GetObject("boxes"); won.IsCollection()) {
    // Each element is a rarity, so {1, 1, 3} counts two boxes of rarity 1 and one of 3, while 2
    // and 4 stay at 0.
    for (const JsonObject& rarity : won.Collection()) ++Boxes[rarity.As<i32>()];
  }
}

void QuestShared::Read(const JsonDictionary& quest, const JsonObject& battleScenario) {
  Raw = quest;
  const Reader in(quest);
  TowerNumber = in.Conv<i32>("tower_number");
  SpecialEffectDescription = in.Str("special_effect_description", "なし");
  // Anything but a collection leaves the empty one from the member initialiser in place.
  if (in.Object("target").IsCollection()) questTarget = in.Object("target").Collection();
  if (in.Object("rank_prize").IsCollection()) rankPrize = in.Object("rank_prize").Collection();
  BackgroundName = battleScenario["args"][1].ToString();
  BgmName = battleScenario["args"][2].ToString();
}

void QuestShared::SetSpecialSkills(const JsonDictionary& skills) {
  // Old skills are dropped first, so a call with nothing leaves nothing, not an empty dictionary.
  specialSkills = nullptr;
  if (skills.IsNothing()) return;
  specialSkills = JsonDictionary::Of({});
  for (const auto& [key, value] : skills) {
    std::string slot(key);
    // Slots are stored without underscores: "slot_1" becomes "slot1", and lookups must use that
    // form.
    std::erase(slot, '_');
    specialSkills.AddObject(slot, value);
  }
}

}  // namespace Korvath::Models
