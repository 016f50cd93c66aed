#pragma once
#include "contexts/battle.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "widgets/heroes/marks.h"

namespace Korvath::Battle {

// One hero's special skill, or why it cannot be used now.
class SpecialSkillCardIcon : public Component {
 public:
  // Whether it can be used.
  bool Initialize(const Shared<Models::Unit>& unit, int vitality, const JsonDictionary& specialSkills,
                  Callback<void(i64)> onPress);

 private:
  void Activate(bool usable);

  Ref<ui::Button> button = scene.Neighbour();
  Ref<ui::Image> cardImage = scene["cardImage"];
  Ref<ui::Image> textImage = scene["textImage"];
  Ref<SquadIcon> squadIcon = scene["squadIcon"];
  Ref<ui::Text> descriptionText = scene["descriptionText"];
  Ref<ui::Text> valueText = scene["valueText"];
  Ref<Object> shortageText = scene["shortageText"];
  Ref<Object> disableText = scene["disableText"];
  Ref<Object> usedText = scene["usedText"];
  Ref<JobIconManager> jobIcon = scene["jobIcon"];
};

// The special skills of all heroes of the player, and the way to new power.
class SpecialSkillList : public Component {
 public:
  void Initialize(const BattleCouncilContext& context, const Callback<void(i64)>& onInvoke,
                  Callback<void()> onRecovery);

 private:
  Ref<Object> layout = scene["layout"];
  Ref<ui::Button> recoveryButton = scene["recoveryButton"];
  Template<SpecialSkillCardIcon> cardPrefab = scene["cardPrefab"];
};

}  // namespace Korvath::Battle
