/*
 * Works out a hero's elemental attributes and writes numbers into texts with the colour that fits
 * them. The element tables give each attribute its number, and that number later picks the icon
 * name, so table order ties the parts together. The checks on equipment and skills tell callers
 * which sources count, and the two icon sets at the end show an attribute as a picture with its
 * number.
 */
#include "widgets/heroes/parameters.h"

#include "records/card.h"
#include "records/equipments.h"
#include "records/skill.h"

namespace Korvath {

namespace {

// The limit on both sides, from -50 to 50.
constexpr i64 kMostShown = 50;
constexpr platform::Color kYellow{1, 0.92156863f, 0.01568628f, 1};

// Position plus one is the attribute type, so this order must match kDefense and the names in
// GetAttributeIconName.
constexpr std::array kAttack = {&Models::Elements::attackFire,  &Models::Elements::attackWater,
                                &Models::Elements::attackWind,  &Models::Elements::attackThunder,
                                &Models::Elements::attackEarth, &Models::Elements::attackHoly,
                                &Models::Elements::attackDark};
constexpr std::array kDefense = {&Models::Elements::defenseFire,  &Models::Elements::defenseWater,
                                 &Models::Elements::defenseWind,  &Models::Elements::defenseThunder,
                                 &Models::Elements::defenseEarth, &Models::Elements::defenseHoly,
                                 &Models::Elements::defenseDark};

using Attribute = AllUnitComponet::AttributeData;

// Position 0 becomes type 1, which is "fire", because 0 is left for no attribute.
Attribute AttributeAt(std::size_t position, i64 value) {
  return {static_cast<AllUnitComponet::eAttributeType>(position + 1), value};
}

// True if at least one piece sits in a slot from first to last, both included; false for an empty
// list.
bool Wears(const Models::Card& card, i64 first, i64 last) {
  return std::ranges::any_of(card.equipmentList, [&](const Shared<Models::Equipments>& piece) {
    return piece->partSlot >= first && piece->partSlot <= last;
  });
}

void Write(const Ref<ui::Text>& text, std::string words, const platform::Color& color) {
  text->text = std::move(words);
  text->color = color;
}

}  // namespace

// The unsigned cast turns a negative type into a huge number, so one comparison catches both ends.
// The views point at string literals and stay valid after the local table is gone.
std::string_view AllUnitComponet::GetAttributeIconName(eAttributeType type) {
  constexpr std::string_view names[] = {"", "fire", "water", "wind", "thunder", "earth", "holy", "dark"};
  const auto number = static_cast<std::uint32_t>(type);
  return number < std::size(names) ? names[number] : "";
}

bool AllUnitComponet::CheckEquipmentsWeapon(const Models::Card& card) {
  return Wears(card, Models::Equipments::Constants::PartSlotWeapon,
               Models::Equipments::Constants::PartSlotWeapon);
}

// Counts every slot number from armour to the second accessory, so it relies on those constants
// being consecutive and on the weapon lying outside them.
bool AllUnitComponet::CheckEquipmentsOther(const Models::Card& card) {
  return Wears(card, Models::Equipments::Constants::PartSlotArmor,
               Models::Equipments::Constants::PartSlotAccessory2);
}

// A skill counts only if it is equipped and has a passive part.
bool AllUnitComponet::CheckPassiveSkill(const Models::Card& card) {
  return std::ranges::any_of(card.skillList, [](const Shared<Models::Skill>& skill) {
    return skill->equipStatus == 1 && skill->passive;
  });
}

// Takes the first element above 0 in table order, not the strongest: fire 3 with holy 10 gives
// fire 3. Without one it returns a default attribute.
Attribute AllUnitComponet::AttackOf(const Models::Elements& elements) {
  for (std::size_t at = 0; at < kAttack.size(); ++at) {
    if (const i64 value = elements.*kAttack[at]; value > 0) return AttributeAt(at, value);
  }
  return {};
}

Attribute AllUnitComponet::GetCardAttackAttribute(const Models::Card& card) {
  return AttackOf(card);
}

Attribute AllUnitComponet::GetEquipmentsAttackAttribute(const Models::Equipments& piece) {
  return AttackOf(piece);
}

// A skill without a passive part has no attack attribute, and the test keeps the null pointer from
// being followed.
Attribute AllUnitComponet::GetSkillAttackAttribute(const Models::Skill& skill) {
  return skill.passive ? AttackOf(*skill.passive) : Attribute();
}

// Unlike the attack, this collects every element above 0, in table order; zero and negative values
// are left out.
std::vector<Attribute> AllUnitComponet::GetEquipmentsDefenceAttribute(const Models::Equipments& piece) {
  std::vector<Attribute> attributes;
  for (std::size_t at = 0; at < kDefense.size(); ++at) {
    if (const i64 value = piece.*kDefense[at]; value > 0) attributes.push_back(AttributeAt(at, value));
  }
  return attributes;
}

void AllUnitComponet::SetParamText(const Ref<ui::Text>& text, i64, i64 changed) {
  Write(text, std::to_string(changed), {1, 1, 1, 1});
}

// Shows the new value, coloured by how it compares with the old: 12 after 10 gets the up colour, 8
// the down colour, 10 white.
void AllUnitComponet::SetChangeParamText(const Ref<ui::Text>& text, i64 base, i64 changed) {
  const platform::Color same{1, 1, 1, 1};
  Write(text, std::to_string(changed),
        changed > base   ? getUpValueColor()
        : changed < base ? getDownValueColor()
                         : same);
}

// Shows the difference alone: 10 to 12 gives "(+2)", 10 to 7 gives "(-3)". The plus is added by
// hand, while the minus comes with the number. No change clears the text and leaves its colour.
void AllUnitComponet::SetChangeParamBaseText(const Ref<ui::Text>& text, i64 base, i64 changed) {
  if (changed == base) {
    text->text.clear();
  } else if (changed > base) {
    Write(text, "(+" + std::to_string(changed - base) + ")", getUpValueColor());
  } else {
    Write(text, "(" + std::to_string(changed - base) + ")", getDownValueColor());
  }
}

// Yellow marks a value that was cut and is tested before the sign: 70 shows "50" in yellow, 50
// shows "50" in the up colour, and -70 shows "-50" in yellow.
void AllUnitComponet::SetPlusMinusParameText(const Ref<ui::Text>& text, i64 value) {
  const i64 shown = std::clamp(value, -kMostShown, kMostShown);
  const platform::Color color = shown != value ? kYellow
                                : value > 0    ? getUpValueColor()
                                : value < 0    ? getDownValueColor()
                                               : platform::Color{1, 1, 1, 1};
  Write(text, std::to_string(shown), color);
}

// Only 0 is blank; negative sums are shown with their minus.
void AllUnitComponet::SetTextNumOrBlank(const Ref<ui::Text>& text, i64 value) {
  text->text = value == 0 ? "" : std::to_string(value);
}

// Without a weapon or an attribute the number reads "--" and the base is hidden.
void AllUnitAttributeIconSet::Setup(const Attribute& data, bool hasWeapon) {
  const bool isThere = hasWeapon && data.type != AllUnitComponet::eAttributeType::TypeNone;
  iconBase->SetActive(isThere);
  numText->text = isThere ? std::to_string(data.num) : "--";
  // Runs before the early return and before a new icon is made, so an icon from the last call
  // neither stays nor piles up.
  iconBase->DestroyChildren();
  if (!isThere) return;
  if (const Ref<AttributeIcon> icon = attributeIconPrefab.Create(iconBase.Get()))
    icon->ChangeTexture(AllUnitComponet::GetAttributeIconName(data.type));
}

// Has no case for a missing attribute: the number is written even when it is 0.
void AllUnitTooltipAttributeIconSet::Setup(const Attribute& data) {
  numText->text = std::to_string(data.num);
  attributeIcon->ChangeTexture(AllUnitComponet::GetAttributeIconName(data.type));
}

}  // namespace Korvath
