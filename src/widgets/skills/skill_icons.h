#pragma once
#include "widgets/equipment/equipment_icons.h"

namespace Korvath {

// The picture of a skill, active or passive.
class AllUnitSkillIcon : public GearIcon {
 public:
  void Setup(const Shared<Models::Skill>& skill);
  const Shared<Models::Skill>& GetSkillInfo() const { return skillInfo; }
  void SetGrayScale();  // for good
  void SetEventClick(Callback<void()> callback) { eventClick = std::move(callback); }
  void SetEventMouseOver(Callback<void(Ref<AllUnitSkillIcon>)> callback) {
    eventMouseOver = std::move(callback);
  }

  void OnPointerEnter(ui::PointerEvent&) override { eventMouseOver(this); }

 private:
  bool HasClick() const override { return static_cast<bool>(eventClick); }
  void Click() override { eventClick(); }

  Shared<Models::Skill> skillInfo;
  Callback<void()> eventClick;
  Callback<void(Ref<AllUnitSkillIcon>)> eventMouseOver;
};

// What the tables call the kinds of a battle skill; empty where they do not know it.
struct ActiveSkillNames {
  explicit ActiveSkillNames(const Models::Skill::Active& active);
  std::string condition, range, distanceAttack;
};

// "Lv.30+親愛度50+陰転身で解放"; some tell nothing of the class-up.
std::string ReleaseCondition(const Models::Skill& skill, bool namesClassUp = true);

// What a skill does and, where it is still locked, what unlocks it.
class SkillTooltip : public Component {
 public:
  void Setup(const Shared<Models::Skill>& skill);  // nothing: blank

 protected:
  Ref<ui::Text> skillDescriptionText = scene["skillDescriptionText"];
  Ref<ui::Text> releaseText = scene["releaseText"];

 private:
  void SetActive(const Models::Skill::Active& active);
  void SetPassive(const Models::Skill::Passive& passive);

  Ref<ui::Text> skillNameText = scene["skillNameText"];
  Ref<ui::Text> skillLevelText = scene["skillLevelText"];
  Ref<ui::Text> conditionText = scene["conditionText"];
  Ref<ui::Text> rangeText = scene["rangeText"];
  Ref<ui::Text> distanceAttackTypeText = scene["distanceAttackTypeText"];
};

}  // namespace Korvath
