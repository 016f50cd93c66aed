#pragma once
#include "widgets/equipment/equipment_icons.h"
#include "widgets/heroes/parameters.h"

namespace Korvath {

// A piece of equipment in short: its attack, its defences and its runes, as far as it has them.
class EquipmentTooltip : public Component {
 public:
  void Setup(const Models::Equipments& piece);

 private:
  void Fill(const Ref<Object>& grid, const std::vector<AllUnitComponet::AttributeData>& attributes);

  Ref<ui::Text> nameText = scene["nameText"];
  Ref<Object> attackRow = scene["attackRow"];
  Ref<Object> attackGrid = scene["attackGrid"];
  Ref<Object> defenceRow = scene["defenceRow"];
  Ref<Object> defenceGrid = scene["defenceGrid"];
  Template<AllUnitTooltipAttributeIconSet> attributeSetPrefab = scene["attributeSetPrefab"];
  Ref<Object> runeGrid = scene["runeGrid"];
  Template<AllUnitRuneIcon> runeIcon = scene["runeIcon"];
  Ref<Object> noRuneText = scene["noRuneText"];
};

}  // namespace Korvath
