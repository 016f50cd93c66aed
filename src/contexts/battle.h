#pragma once
#include "core/model.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct QuestShared;
struct Unit;
}  // namespace Models

struct BattleViewContext : Opens<"BattleView"> {
  explicit BattleViewContext(Shared<Models::QuestShared> shared = nullptr, Callback<void()> onAdd = {})
      : shared(std::move(shared)), onAdd(std::move(onAdd)) {}
  Shared<Models::QuestShared> shared;
  Callback<void()> onAdd;  // for whoever plays scripts of its own
};

// Something that costs beads, with a way to buy more.
struct BattleOfferContext : ViewContext {
  int Need = 0;
  Callback<void()> OnDecide, OnCancel, OnBuy;
};
struct BattleContinueViewContext : Opens<"BattleContinueView", BattleOfferContext> {};
struct BattleRecoveryVitalViewContext : Opens<"BattleRecoveryVitalView", BattleOfferContext> {};

struct BattleGiveupViewContext : Opens<"BattleGiveupView"> {
  Korvath::Shared<Models::QuestShared> Shared;
  Callback<void()> OnDecide, OnCancel;
};

// The player looks at the battle while it waits. One of the three is called when the window is gone.
struct BattleCouncilContext : ViewContext {
  int Vital = 0;
  JsonDictionary SpecialSkills;  // by slot
  Callback<void(i64)> OnInvoke;  // the skill of the hero in this slot
  Callback<void()> OnRecovery, OnCancel;
};
struct BattleSituationViewContext : Opens<"BattleSituationView", BattleCouncilContext> {
  enum class ToggleType : int { SpecialSkill, BattleSituation, QuestTarget };
  ToggleType openingToggleType = ToggleType::SpecialSkill;
};
struct BattleSpecialSkillViewContext : Opens<"BattleSpecialSkillView", BattleCouncilContext> {};

struct BattleSituationConditionDetailViewContext : Opens<"BattleSituationConditionDetailView"> {
  Shared<Models::Unit> unit;
};
struct BattleSituationAttributeInfoViewContext : Opens<"BattleSituationAttributeInfoView"> {};

}  // namespace Korvath
