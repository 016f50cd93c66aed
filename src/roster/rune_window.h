#pragma once
#include "contexts/roster.h"
#include "platform/ui/scroll_rect.h"
#include "widgets/equipment/equipment_icons.h"
#include "widgets/heroes/small_card_icon.h"

namespace Korvath {

// The runes of the hero, or of a piece with its picture.
class AllunitRuneEquipmentsSet : public Component {
 public:
  void Setup(const Shared<Models::Equipments>& piece, const List<Models::Rune>& runes);
  void NoActiveSelectIcon();
  // Lights a rune for each id and takes that id off the list.
  void SetActiveSelectIcon(std::vector<i64>& runeIds);

  void OnCreated() override { tooltipRune->object.SetActive(false); }

 private:
  Ref<AllUnitEquipmentsIcon> equipmentsIcon = scene.Optional("equipmentsIcon");
  std::vector<Ref<Object>> runeIconBase = scene["runeIconBase"];
  Template<AllUnitRuneIcon> runeIconPrefab = scene["runeIconPrefab"];
  Ref<AllUnitRuneTooltip> tooltipRune = scene["tooltipRune"];
  std::vector<Ref<AllUnitRuneIcon>> iconList;
};

// What a set of runes does.
class AllUnitRuneEffectsSet : public Component {
 public:
  Event<> eventClick;

  void Setup(const Models::RuneEffects& effect, bool special);
  void SetFrameActive(bool active) { selectFrame->SetActive(active); }
  const std::vector<i64>& RuneIds() const { return runeIdList; }

  void OnCreated() override;

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> effectText = scene["effectText"];
  Ref<Object> specialSign = scene["specialSign"];
  Ref<Object> selectFrame = scene["selectFrame"];
  std::vector<i64> runeIdList;
};

// All runes on the hero, and what they do together.
class AllUnitRuneWindow : public Component {
 public:
  void Initialized(std::shared_ptr<AllUnitChangeViewContext> context);

 private:
  void AddEffect(const Models::RuneEffects& effect, bool special);
  void Select(const Ref<AllUnitRuneEffectsSet>& effect);

  Ref<AllUnitSmallCardIcon> cardIcon = scene["cardIcon"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<AllunitRuneEquipmentsSet> cardRune = scene["cardRune"];
  std::array<Ref<AllunitRuneEquipmentsSet>, 4> sets = scene["sets"];
  Ref<ui::ScrollRect> effects = scene["effects"];
  Template<AllUnitRuneEffectsSet> runeEffectPrefab = scene["runeEffectPrefab"];
  Ref<Object> noEffects = scene["noEffects"];

  std::vector<Ref<AllUnitRuneEffectsSet>> effectList;
  Ref<AllUnitRuneEffectsSet> selected;
};

}  // namespace Korvath
