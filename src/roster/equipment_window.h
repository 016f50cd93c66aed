#pragma once
#include "contexts/roster.h"
#include "net/rpc_command.h"
#include "roster/equipment_tooltip.h"
#include "widgets/buttons/buttons.h"
#include "widgets/figures/uv_animation_tester.h"
#include "widgets/heroes/parameters.h"
#include "widgets/lists/flick_handler.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/pointer/hover.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

// A piece that the hero may wear.
class AllUnitEquipmentsListIcon : public Component, public HoverHandler {
 public:
  Event<> eventClick;
  Event<bool> eventTooltipMouse;  // whether the pointer is over it

  void Setup(const Shared<Models::Equipments>& piece, i64 wearer);
  const Shared<Models::Equipments>& GetEquipmentsInfo() const { return equipmentsInfo; }
  void SetActiveSelectFrame(bool active) { selectFrame->SetActive(active); }
  void SetActiveNoSelectFrame();  // the hero wears one of its kind already

  void OnCreated() override;
  void OnHover(bool isOver) override { eventTooltipMouse(isOver); }

 private:
  Ref<ui::Button> iconButton = scene["iconButton"];
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<EquipmentIcon> levelIcon = scene["levelIcon"];
  Ref<Object> newIcon = scene["newIcon"];
  Ref<Object> selfFrame = scene["selfFrame"];
  Ref<Object> otherFrame = scene["otherFrame"];
  Ref<Object> noSelectFrame = scene["noSelectFrame"];
  Ref<Object> selectFrame = scene["selectFrame"];
  Shared<Models::Equipments> equipmentsInfo;
};

// The equipment that there is for one of the hero's four places.
class AllUnitEquipmentSelect : public Component {
 public:
  Event<i64> eventPartChange;
  Event<Shared<Models::Equipments>> eventIconClick;

  void Setup(const List<Models::Equipments>& list, const Shared<Models::Card>& card, i64 slot);

  void OnCreated() override;

 private:
  void CreateIcons();
  bool IsWornAlready(const Models::Equipments& piece) const;
  void Click(const Ref<AllUnitEquipmentsListIcon>& icon);

  Ref<TabRow> parts = scene["parts"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<AllUnitEquipmentsListIcon> iconPrefab = scene["iconPrefab"];
  Template<Object> emptyIconPrefab = scene["emptyIconPrefab"];
  Ref<Object> emptyText = scene["emptyText"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<EquipmentTooltip> tooltip = scene["tooltip"];

  List<Models::Equipments> equipmentsList;
  Shared<Models::Card> cardInfo;
  i64 selectPart = -1;
  Ref<AllUnitEquipmentsListIcon> clickIcon;
  Shared<Models::Equipments> clicked;  // stays chosen when the list is sorted anew
};

// What the hero wears, and what a candidate would change.
class AllUnitEquipmentsCharDetailPanel : public Component {
 public:
  Event<Shared<Models::Equipments>> eventRemoveButtonClick;
  Event<i64> eventIconClick;  // another place

  void Setup(const Shared<Models::Card>& card, const Shared<Models::Equipments>& worn, i64 slot);
  void SetEquipments(const Models::Equipments& candidate);
  void SetNoEquipments();

  void OnCreated() override;

 private:
  void SetIcons(i64 slot);
  void FillRunes(const std::array<Ref<Object>, 3>& places, const List<Models::Rune>& runes);
  void Turn(int page);

  Ref<ui::Text> levelText = scene["levelText"];
  std::array<Ref<ui::Button>, 4> slots = scene["slots"];
  std::array<Ref<Object>, 4> slotFrames = scene["slotFrames"];
  Template<AllUnitEquipmentsIcon> iconPrefab = scene["iconPrefab"];
  Ref<ui::Button> removeButton = scene["removeButton"];
  Ref<ui::Text> pageTitle = scene["pageTitle"];
  Ref<ui::Button> pagerLeftButton = scene["pagerLeftButton"];
  Ref<ui::Button> pagerRightButton = scene["pagerRightButton"];
  Ref<FlickHandler> flick = scene["flick"];
  std::array<Ref<Object>, 3> frameList = scene["frameList"];  // abilities, attributes, runes
  std::array<Ref<ui::Text>, 7> abilityTexts = scene["abilityTexts"];
  std::array<Ref<ui::Text>, 7> changeAbilityTexts = scene["changeAbilityTexts"];
  Ref<AllUnitAttributeIconSet> attackIconBase = scene["attackIconBase"];
  Ref<AllUnitAttributeIconSet> changeAttackIconBase = scene["changeAttackIconBase"];
  std::array<Ref<ui::Text>, 7> defenceTexts = scene["defenceTexts"];
  std::array<Ref<ui::Text>, 7> changeDefenceTexts = scene["changeDefenceTexts"];
  std::array<Ref<Object>, 3> runeIconBase = scene["runeIconBase"];
  std::array<Ref<Object>, 3> changeRuneIconBase = scene["changeRuneIconBase"];
  Template<AllUnitRuneIcon> runeIconPrefab = scene["runeIconPrefab"];
  Ref<AllUnitRuneTooltip> tooltipRune = scene["tooltipRune"];

  Shared<Models::Card> cardInfo;
  Shared<Models::Equipments> equipmentsInfo;
  int currentFrameNum = 0;
};

// What the hero wears. The server decides what fits.
class AllUnitEquipmentWindow : public Component {
 public:
  Step Initialized(std::shared_ptr<AllUnitChangeViewContext> context);

  void OnCreated() override;

 private:
  Step LoadList();
  void Refresh();
  void ChangePart(i64 to);
  void Choose(const Shared<Models::Equipments>& piece);
  void OnClickChange();
  void Send(RpcCommand command);
  Step Change(RpcCommand command);

  Ref<Object> uvAnimatorContainer = scene["uvAnimatorContainer"];
  Template<Development::HeroFigure> uvAnimatorPrefab = scene["uvAnimatorPrefab"];
  Ref<AllUnitEquipmentsCharDetailPanel> charDetailPanel = scene["charDetailPanel"];
  Ref<AllUnitEquipmentSelect> slectPanel = scene["slectPanel"];
  Ref<ui::Button> changeButton = scene["changeButton"];

  std::shared_ptr<AllUnitChangeViewContext> context;
  List<Models::Equipments> equipmentsList;
  Shared<Models::Equipments> equipmentsInfo, selectEquipmentsInfo;
  i64 part = 0;
  StepHandle changing;
};

}  // namespace Korvath
