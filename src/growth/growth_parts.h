#pragma once
#include "contexts/growth.h"
#include "growth/skill_bars.h"
#include "records/card_growth.h"
#include "widgets/buttons/tooltip_button.h"
#include "widgets/figures/ui_character.h"
#include "widgets/figures/uv_animation_tester.h"
#include "widgets/growth/growth_widgets.h"

namespace Korvath {

// An item that growing costs: its picture, how many are needed, how many there are. Its name comes up under
// the pointer.
class NeedItemSet : public MouseOverArea {
 public:
  void Setup(i64 iconId, const std::string& name, i64 needed, i64 held);

  void OnCreated() override;

 private:
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> needQuantityText = scene["needQuantityText"];
  Ref<ui::Text> quantityText = scene["quantityText"];
  Ref<ui::Text> itemTooltip = scene["itemTooltip"];
};

// The seven abilities as they are, as they will be, and what that changes.
class CharAbility : public Component {
 public:
  // Without a change he stays as he is.
  void Setup(const Models::Card& now, const Shared<Models::Card>& later,
             const Shared<Models::ParameterDiff>& diff);

 private:
  std::array<Ref<ui::Text>, 7> before = scene["before"];
  std::array<Ref<ui::Text>, 7> after = scene["after"];
  std::array<Ref<ui::Text>, 7> change = scene["change"];
};

// Who has grown: the name, the numbers and by how much each has changed, and the skills.
class GrownHeroPanel : public Component {
 public:
  void Setup(const Models::Card& card, const Shared<Models::ParameterDiff>& diff, i64 levels = 0);
  const Ref<SkillPages>& Skills() const { return skills; }

 private:
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> diffLevelText = scene["diffLevelText"];
  std::array<Ref<ui::Text>, 7> values = scene["values"];  // as the abilities are listed
  std::array<Ref<ui::Text>, 7> change = scene["change"];
  Ref<SkillPages> skills = scene["skills"];
};

// A hero who has grown, on his stage, large and as he stands in battle. The way leads back to his own screen.
class GrowthResult : public ViewBase {
 protected:
  void Show(const GrownContext& context, const Shared<Models::ParameterDiff>& diff,
            const List<Models::Skill>& skills);

  Ref<GrownHeroPanel> panel = scene["panel"];

 private:
  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<Object> uvAnimatorContainer = scene["uvAnimatorContainer"];
  Template<Development::HeroFigure> uvAnimatorTemplate = scene["uvAnimatorTemplate"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

}  // namespace Korvath
