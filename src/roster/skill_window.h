/*
 * Splits the skill tab into a window, its list icons and a detail panel. An icon knows only its
 * own skill and reports presses and hovering through events; the window listens, keeps the
 * selection and talks to the server. The panel is told what to show and never calls back. Widgets
 * are bound by name when a component is constructed, so the strings have to match the scene.
 */
#pragma once
#include "contexts/roster.h"
#include "net/rpc_command.h"
#include "platform/ui/scroll_rect.h"
#include "widgets/heroes/parameters.h"
#include "widgets/heroes/small_card_icon.h"
#include "widgets/skills/skill_icons.h"

namespace Korvath {

// A skill of the hero, in the list from which it is set.
class AllUnitSkillSetIcon : public Component {
 public:
  Event<> eventClick;
  Event<bool> eventMouse;  // whether the pointer is over it

  void Setup(const Shared<Models::Skill>& skill);
  const Shared<Models::Skill>& GetSkillInfo() const { return skillInfo; }
  void SetSelect(bool selected);
  // The frame itself is the state; no separate flag exists, which is why OnCreated hides it.
  bool IsSelect() const { return selectFrame->IsActive(); }

  void OnCreated() override;

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<Object> equipmentsFrame = scene["equipmentsFrame"];
  Ref<Object> inactiveFrame = scene["inactiveFrame"];
  Ref<AllUnitSkillIcon> icon = scene["icon"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<Object> inheritIcon = scene["inheritIcon"];
  Ref<Object> selectFrame = scene["selectFrame"];
  Ref<MouseOverArea> mouseArea = scene["mouseArea"];
  // Filled by Setup; the window reads it on each press and hover.
  Shared<Models::Skill> skillInfo;
};

// The hero beside the list: what he has set, and what another passive skill would make of his attributes.
class AllUnitSkillCharDetailPanel : public Component {
 public:
  void Setup(const Shared<Models::Card>& card);
  // This and SetPassiveSkill work on the card of the last Setup and need one to have run.
  void SetPassiveDefault();
  void SetPassiveSkill(const Shared<Models::Skill>& before, const Shared<Models::Skill>& after);

  void OnCreated() override;

 private:
  struct SetSkill : SceneRecord {
    Ref<AllUnitSkillIcon> icon = scene["icon"];
    Ref<ui::Text> nameText = scene["nameText"];
    Ref<ui::Text> levelText = scene["levelText"];
    Ref<MouseOverArea> area = scene["area"];
  };

  Ref<AllUnitSmallCardIcon> cardIcon = scene["cardIcon"];
  Ref<ui::Text> levelText = scene["levelText"];
  std::vector<SetSkill> skills = scene["skills"];  // active, passive
  // Same order as skills, null where nothing is set. The loops run over skills, so the scene may
  // supply two records at most.
  std::array<Shared<Models::Skill>, 2> set;
  Ref<AttributeIcon> attackIcon = scene["attackIcon"];
  Ref<ui::Text> attributeAttackText = scene["attributeAttackText"];
  Ref<ui::Text> changeAttributeAttackText = scene["changeAttributeAttackText"];
  // Fire, water, wind, thunder, earth, holy, dark.
  std::array<Ref<ui::Text>, 7> defenceTexts = scene["defenceTexts"];
  std::array<Ref<ui::Text>, 7> changeDefenceTexts = scene["changeDefenceTexts"];
  Ref<SkillTooltip> tooltip = scene["tooltip"];
  Shared<Models::Card> cardInfo;
};

// Which skills the hero fights with.
class AllUnitSkillWindow : public Component {
 public:
  void Initialized(std::shared_ptr<AllUnitChangeViewContext> context);

  void OnCreated() override;

 private:
  void Setup();
  void CreateIcon();
  void SetSkillIcon(const Shared<Models::Skill>& skill);
  void OnClickCard(const Ref<AllUnitSkillSetIcon>& icon);
  void ShowTooltip(const AllUnitSkillSetIcon& icon);
  Step Change(RpcCommand command);

  Ref<AllUnitSkillCharDetailPanel> charDetailPanel = scene["charDetailPanel"];
  Ref<ui::ScrollRect> skillList = scene["skillList"];
  Template<AllUnitSkillSetIcon> skillPrefab = scene["skillPrefab"];
  Ref<Object> noSkills = scene["noSkills"];
  Ref<ui::Button> changeButton = scene["changeButton"];
  Ref<SkillTooltip> tooltip = scene["tooltip"];

  // Shared with its other holders, so a card replaced by Change is replaced for them too.
  std::shared_ptr<AllUnitChangeViewContext> context;
  std::vector<Ref<AllUnitSkillSetIcon>> setIconList;
  // Null after each Setup, until an unset skill is pressed.
  Ref<AllUnitSkillSetIcon> selected;
  // The passive skill now set, which a preview subtracts; null if there is none.
  Shared<Models::Skill> equipmentPassive;
  // Covers setting and unsetting alike, so one running change blocks both.
  StepHandle changing;
};

}  // namespace Korvath
