#pragma once
#include <map>

#include "core/model.h"

namespace Korvath::Models {

// One sortie, as the talk scenes and battles hand it to one another.
struct QuestShared {
  QuestShared() = default;
  // From the answer to a sortie. The scenario, if any, names how the battle looks and sounds.
  QuestShared(const JsonDictionary& raw, bool skip, i32 selectDeckIndex,
              const JsonObject& battleScenario = {});
  // From the answer that brings an unfinished quest back.
  explicit QuestShared(const JsonDictionary& raw);

  bool IsBattleTower() const { return battleTowerId > 0; }
  // By slot: not 0 while the hero there may still use the special skill.
  const JsonDictionary& SpecialSkills() const { return specialSkills; }
  void SetSpecialSkills(const JsonDictionary& skills);

  JsonDictionary Raw;  // the last answer about the quest
  std::string QuestTitle;
  i32 QuestType = 0;
  i32 SelectDeckIndex = 0;
  i64 battleTowerId = 0;
  i64 TowerNumber = 0;
  std::string SpecialEffectDescription;
  JsonCollection questTarget = JsonCollection::Of({});
  JsonCollection rankPrize = JsonCollection::Of({});
  std::map<i32, i32> Boxes = {{1, 0}, {2, 0}, {3, 0}, {4, 0}};  // how many were gained, by rarity

  // The talk script, and where it goes on after a battle.
  JsonCollection Commands;
  JsonCollection BeforeSelectionCommands;
  JsonCollection AfterSelectionCommands;
  i32 ScriptsProcessingPosition = 0;
  bool Skip = false;  // the story is left out
  bool IsTalkOnly = false;

  std::string BackgroundName;
  std::string BgmName;
  i32 BattleGroup = 0;  // the number of the battle within the quest
  i32 Viality = 0;      // carried from battle to battle
  bool IsBattle = false;
  bool IsLose = false;
  bool HasNext = false;

  bool IsChecker = false;
  bool IsDemo = false;  // the battle of the prologue
  bool IsDemoCollection = false;
  i32 DemoCount = 0;

 private:
  void Read(const JsonDictionary& quest, const JsonObject& battleScenario);

  JsonDictionary specialSkills;
};

}  // namespace Korvath::Models
