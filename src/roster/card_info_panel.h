#pragma once
#include "contexts/roster.h"
#include "roster/equipment_tooltip.h"
#include "widgets/buttons/buttons.h"
#include "widgets/heroes/info_tab.h"
#include "widgets/lists/flick_handler.h"
#include "widgets/skills/skill_icons.h"

namespace Korvath {

// A hero on three pages that follow one another in a ring: gear, figure and abilities. Level, soul and trust
// are always seen.
class CardInfoPanel : public AllUnitInfoTabView {
 public:
  using ViewState = AllUnitChangeViewContext::ViewState;

  Event<ViewState> ClickChangeEvent;  // gear or skills are to be changed
  Event<> ClickAutoEquipmentButtonEvent, ClickUnEquipAllButtonEvent;
  Event<> TurnEvent;

  void Setup(const Shared<Models::Card>& card);
  void NoShowSoul() { soul->SetActive(false); }
  bool ShowsFigure() const { return page == Figure; }

  void OnCreated() override;

 private:
  enum Page : int { Gear, Figure, Abilities };
  struct SkillInfo : SceneRecord {
    Ref<Object> IconBase = scene["IconBase"];
    Ref<ui::Text> Name = scene["Name"];
    Ref<ui::Text> Level = scene["Level"];
  };

  void Turn(int to);
  void SetEquipmentsIcon();
  void SetSkillIcon();
  void SetRunesIcon();
  void ShowDefences();
  void ShowSpecialSkill();
  void HideTooltips();

  std::array<Ref<Object>, 3> pages = scene["pages"];
  Ref<TabRow> menuToggles = scene["menuToggles"];
  Ref<ui::Button> leftButton = scene["leftButton"];
  Ref<ui::Button> rightButton = scene["rightButton"];
  Ref<FlickHandler> flickHandler = scene["flickHandler"];
  Ref<Object> soul = scene["soul"];

  Ref<ui::Button> skillButton = scene["skillButton"];
  Ref<ui::Button> equimentsButton = scene["equimentsButton"];
  Ref<ui::Button> runeButton = scene["runeButton"];
  Ref<ui::Button> autoEquipButton = scene["autoEquipButton"];
  Ref<ui::Button> unEquipAllButton = scene["unEquipAllButton"];
  std::array<Ref<Object>, 4> equipmentsIconBase = scene["equipmentsIconBase"];
  Template<AllUnitEquipmentsIcon> equipmentsIconPrefab = scene["equipmentsIconPrefab"];
  std::vector<SkillInfo> skillInfos = scene["skillInfos"];  // active, passive
  Template<AllUnitSkillIcon> skillIconPrefab = scene["skillIconPrefab"];
  std::array<Ref<Object>, 2> runePlaces = scene["runePlaces"];
  Template<AllUnitRuneIcon> ownRunePrefab = scene["ownRunePrefab"];

  Ref<AllUnitAttributeIconSet> attackIconBase = scene["attackIconBase"];
  std::array<Ref<ui::Text>, 7> defenceTexts = scene["defenceTexts"];
  Ref<MouseOverArea> specialSkillEventMouse = scene["specialSkillEventMouse"];
  Ref<Object> specialSkillTooltip = scene["specialSkillTooltip"];
  Ref<ui::Text> specialSkillName = scene["specialSkillName"];
  Ref<ui::Text> specialSkillPoint = scene["specialSkillPoint"];
  Ref<Object> jobIconVey = scene["jobIconVey"];  // light around a job that has come to its end

  Ref<EquipmentTooltip> tooltipEquipments = scene["tooltipEquipments"];
  Ref<SkillTooltip> tooltipSkill = scene["tooltipSkill"];
  Ref<AllUnitRuneTooltip> tooltipRune = scene["tooltipRune"];

  int page = Gear;
};

}  // namespace Korvath
