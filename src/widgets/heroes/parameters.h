#pragma once
#include "core/model.h"
#include "platform/ui/text.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

namespace Models {
struct Card;
struct Elements;
struct Equipments;
struct Skill;
}  // namespace Models

// What the hero screens compute and write alike: attributes, and numbers with the colour of their change.
struct AllUnitComponet {
  enum class eAttributeType : i32 {
    TypeNone,
    TypeFire,
    TypeWater,
    TypeWind,
    TypeThunder,
    TypeEarth,
    TypeHoly,
    TypeDark
  };
  enum class eEquimentsPartSlot : i32 {
    TypeNone = -1,
    TypeWeapon,
    TypeArmor,
    TypeAccesorry1,
    TypeAccesorry2
  };
  struct AttributeData {
    eAttributeType type = eAttributeType::TypeNone;
    i64 num = 0;
  };

  static std::string_view GetAttributeIconName(eAttributeType type);
  static bool CheckEquipmentsWeapon(const Models::Card& card);
  static bool CheckEquipmentsOther(const Models::Card& card);
  static bool CheckPassiveSkill(const Models::Card& card);  // one that is set

  // The first element above 0; a skill may have no passive part.
  static AttributeData GetCardAttackAttribute(const Models::Card& card);
  static AttributeData GetEquipmentsAttackAttribute(const Models::Equipments& piece);
  static AttributeData GetSkillAttackAttribute(const Models::Skill& skill);
  static std::vector<AttributeData> GetEquipmentsDefenceAttribute(const Models::Equipments& piece);

  static void SetParamText(const Ref<ui::Text>& text, i64 base, i64 changed);        // white
  static void SetChangeParamText(const Ref<ui::Text>& text, i64 base, i64 changed);  // "120" in its colour
  static void SetChangeParamBaseText(const Ref<ui::Text>& text, i64 base, i64 changed);  // "(+20)"
  static void SetPlusMinusParameText(const Ref<ui::Text>& text, i64 value);  // at most 50 either way
  static void SetTextNumOrBlank(const Ref<ui::Text>& text, i64 value);

  static platform::Color getUpValueColor() { return {0x8c / 255.0f, 0x8c / 255.0f, 1, 1}; }
  static platform::Color getDownValueColor() { return {0xee / 255.0f, 0, 0, 1}; }

 private:
  static AttributeData AttackOf(const Models::Elements& elements);
};

// An attack attribute with its mark; "--" without a weapon.
class AllUnitAttributeIconSet : public Component {
 public:
  void Setup(const AllUnitComponet::AttributeData& data, bool hasWeapon);

 private:
  Ref<ui::Text> numText = scene["numText"];
  Ref<Object> iconBase = scene["iconBase"];
  Template<AttributeIcon> attributeIconPrefab = scene["attributeIconPrefab"];
};

class AllUnitTooltipAttributeIconSet : public Component {
 public:
  void Setup(const AllUnitComponet::AttributeData& data);

 private:
  Ref<ui::Text> numText = scene["numText"];
  Ref<AttributeIcon> attributeIcon = scene["attributeIcon"];
};

}  // namespace Korvath
