#include "roster/equipment_tooltip.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<EquipmentTooltip> tooltip;
const platform::Part<AllUnitTooltipAttributeIconSet> attributeSet;

}  // namespace

void EquipmentTooltip::Setup(const Models::Equipments& piece) {
  nameText->text = piece.equipmentName;
  const auto attack = AllUnitComponet::GetEquipmentsAttackAttribute(piece);
  const bool attacks = attack.type != AllUnitComponet::eAttributeType::TypeNone;
  attackRow->SetActive(attacks);
  Fill(attackGrid, attacks ? std::vector{attack} : std::vector<AllUnitComponet::AttributeData>());
  const auto defences = AllUnitComponet::GetEquipmentsDefenceAttribute(piece);
  defenceRow->SetActive(!defences.empty());
  Fill(defenceGrid, defences);
  runeGrid->DestroyChildren();
  runeGrid->SetActive(!piece.runeList->empty());
  noRuneText->SetActive(piece.runeList->empty());
  for (const auto& rune : piece.runeList) runeIcon.Create(runeGrid)->Setup(rune);
}

void EquipmentTooltip::Fill(const Ref<Object>& grid,
                            const std::vector<AllUnitComponet::AttributeData>& attributes) {
  grid->DestroyChildren();
  for (const auto& attribute : attributes) attributeSetPrefab.Create(grid)->Setup(attribute);
}

}  // namespace Korvath
