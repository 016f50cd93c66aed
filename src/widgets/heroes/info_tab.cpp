/*
 * Fills the two panels on a hero from one card record, and each Setup call rewrites what the
 * previous hero left. The short tab writes texts, marks and gauges, then picks by card type which
 * blocks stay visible before it fills the trust, tribe and rune parts. The detail panel adds up
 * runes, equipment and passive skills into fixed arrays whose index is also the index of the text
 * that shows the sum. Number order in those arrays therefore has to match the order of the text
 * lists.
 */
#include "widgets/heroes/info_tab.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "records/card.h"
#include "widgets/heroes/parameters.h"

namespace Korvath {

namespace {

constexpr platform::Color kRed{1, 0, 0, 1}, kYellow{1, 235 / 255.0f, 4 / 255.0f, 1}, kWhite{1, 1, 1, 1};
constexpr float kTired = 26;  // per cent of the soul

const platform::Part<AllUnitInfoTabView> tab;
const platform::Part<AllUnitInfoDetailPanel> detail;

// Skips a text that the scene does not have, so one Setup serves layouts with fewer numbers.
void Write(const Ref<ui::Text>& text, i64 value, std::string_view unit = {}) {
  if (text) text->text = std::to_string(value) + std::string(unit);
}

// Red at exactly 0, yellow below 26 per cent, white from there on: 0 of 100 is red, 25 of 100
// yellow, 30 of 100 white. The test for a maximum of 0 stands before the division and gives
// yellow.
platform::Color SoulColor(i64 soul, i64 maxSoul) {
  if (soul == 0) return kRed;
  return maxSoul == 0 || static_cast<float>(soul) / static_cast<float>(maxSoul) * 100 < kTired ? kYellow
                                                                                               : kWhite;
}

}  // namespace

// The card must not be null, as it is dereferenced at once. It is stored first because
// SetRunesIcon reads the member, not the argument.
void AllUnitInfoTabView::Setup(const Shared<Models::Card>& card) {
  cardInfo = card;
  const Models::Card& hero = *card;
  nameText->text = hero.cardName;
  Write(levelText, hero.level);
  veryIcon->SetActive(hero.isLvMax);
  mainIcon->SetActive(hero.mainCard);
  Write(expText, hero.exp);
  soulText->text = platform::Format("{0}/{1}", hero.soul, hero.maxSoul);
  soulText->color = SoulColor(hero.soul, hero.maxSoul);
  Write(maxHpText, hero.maxHp);
  Write(attackText, hero.attack);
  Write(mattackText, hero.mattack);
  Write(defenceText, hero.defense);
  Write(mdefenceText, hero.mdefense);
  Write(criticalText, hero.critical, "%");
  Write(evasionText, hero.evasion, "%");
  jobIconBase->Show(hero);
  // Hidden first, since only a hero in a formation reaches ChangeTexture, which shows the mark
  // again if the number has a picture. A deckIndex of 0 gives the key "1".
  squadIcon->object.SetActive(false);
  if (hero.location == Models::Card::Constants::LocationTypeFormation)
    squadIcon->ChangeTexture(hero.deckIndex + 1);
  leaderIcon->SetActive(hero.leader);
  // Both numbers count from the start of the current level: with startExp 100, exp 150 and nextExp
  // 300 the gauge gets 50 of 200, a quarter.
  expGuage->SetExpInfo(hero.exp - hero.startExp, hero.nextExp - hero.startExp);

  const bool isCrow = hero.cardType == Models::Card::Constants::CardTypeSynthesis;
  // Only generations 2 and 3 get the tribe marks with parents; a hero of another generation gets
  // noParentsText instead.
  const bool isBorn = hero.generation == 2 || hero.generation == 3;
  if (numbers) numbers->SetActive(!isCrow);
  if (crowNote) crowNote->SetActive(isCrow);
  trustGuage->object.SetActive(!isCrow);
  tribeSetIcon->object.SetActive(!isCrow && isBorn);
  if (noParentsText) noParentsText->SetActive(!isCrow && !isBorn);
  if (runeBase) runeBase->SetActive(!isCrow);
  // Visibility is settled by now. What follows only fills parts that this card type does not show.
  if (isCrow) return;
  trustGuage->SetTrustInfo(hero.trustLevel, hero.trustExp - hero.startTrustExp,
                           hero.nextTrustExp - hero.startTrustExp);
  if (isBorn) {
    tribeSetIcon->SetTribeInfo(std::to_string(hero.tribe), std::to_string(hero.parentTribe1),
                               std::to_string(hero.parentTribe2), std::to_string(hero.generation));
  }
  SetRunesIcon();
}

// The first rune goes under runeIconBase1, the others under runeIconBase2, so three runes split
// into one and two. Old icons are destroyed first, or each Setup would add to those of the hero
// before.
void AllUnitInfoTabView::SetRunesIcon() {
  if (!runeIconBase1 || !runeIconBase2) return;
  runeIconBase1->DestroyChildren();
  runeIconBase2->DestroyChildren();
  bool isFirst = true;
  for (const Shared<Models::Rune>& rune : cardInfo->runesList) {
    const Ref<AllUnitRuneIcon> icon =
        runeIconPrefab.Create(std::exchange(isFirst, false) ? runeIconBase1 : runeIconBase2);
    if (icon) icon->Setup(rune);
  }
}

void AllUnitInfoDetailPanel::Setup(const Shared<Models::Card>& card) {
  ShowAbilities(*card);
  ShowAttributes(*card);
}

// Each first text shows the hero's own value plus the runes, the second the runes' share alone.
// With str 40 and runes giving 3 and 2, they read 45 and 5.
void AllUnitInfoDetailPanel::ShowAbilities(const Models::Card& card) {
  // Slots run maxHp, str, inte, vit, pie, agi, luk. The lists gains and own keep the same order,
  // and a change to one has to be made in the others.
  std::array<i64, 7> runes{};
  const auto add = [&](const Models::RuneEffects& effect) {
    const i64 gains[] = {effect.maxHp, effect.str, effect.inte, effect.vit,
                         effect.pie,   effect.agi, effect.luk};
    for (std::size_t at = 0; at < runes.size(); ++at) runes[at] += gains[at];
  };
  for (const auto& effect : card.runeEffctsList) add(*effect);
  for (const auto& effect : card.runeSpecialEffctsList) add(*effect);
  // Without baseParameter a default Base stands in, so the runes are still shown.
  const Models::Base none, &base = card.baseParameter ? *card.baseParameter : none;
  const i64 own[] = {base.maxHp, base.str, base.inte, base.vit, base.pie, base.agi, base.luk};
  for (std::size_t at = 0; at < runes.size(); ++at) {
    baseTexts[at]->text = std::to_string(own[at] + runes[at]);
    AllUnitComponet::SetTextNumOrBlank(runeTexts[at], runes[at]);
  }
}

void AllUnitInfoDetailPanel::ShowAttributes(const Models::Card& card) {
  using Sums = std::array<i64, 8>;
  // The attack type is settled once from the card itself, and every source below is then summed
  // for that one element. A weapon's fire attack does not count while the card's type is water.
  const AllUnitComponet::AttributeData attack = AllUnitComponet::GetCardAttackAttribute(card);
  const auto add = [&](Sums& sums, const Models::Elements& from) {
    // Indexed by the attribute type, whose numbers start at 1 for fire. The leading 0 makes type 0
    // add nothing.
    const i64 attacks[] = {0,
                           from.attackFire,
                           from.attackWater,
                           from.attackWind,
                           from.attackThunder,
                           from.attackEarth,
                           from.attackHoly,
                           from.attackDark};
    const i64 defences[] = {from.defenseFire,  from.defenseWater, from.defenseWind, from.defenseThunder,
                            from.defenseEarth, from.defenseHoly,  from.defenseDark};
    // Slot 0 holds the attack and slots 1 to 7 the defences, hence the shift by one below.
    sums[0] += attacks[static_cast<std::size_t>(attack.type)];
    for (std::size_t at = 0; at < std::size(defences); ++at) sums[at + 1] += defences[at];
  };
  Sums equipment{}, support{}, runes{};
  for (const auto& piece : card.equipmentList) add(equipment, *piece);
  for (const auto& skill : card.skillList) {
    // The same condition as in CheckPassiveSkill, so hasPassive is true when at least one skill
    // was added here.
    if (skill->equipStatus == 1 && skill->passive) add(support, *skill->passive);
  }
  for (const auto& effect : card.runeEffctsList) add(runes, *effect);
  for (const auto& effect : card.runeSpecialEffctsList) add(runes, *effect);

  const bool hasWeapon = AllUnitComponet::CheckEquipmentsWeapon(card),
             hasOther = AllUnitComponet::CheckEquipmentsOther(card),
             hasPassive = AllUnitComponet::CheckPassiveSkill(card);
  for (std::size_t at = 0; at < equipment.size(); ++at) {
    // The attack needs a piece in the weapon slot, the defences one in the other slots. Otherwise
    // 0 is passed, which blanks the text.
    AllUnitComponet::SetTextNumOrBlank(equipmentTexts[at],
                                       (at == 0 ? hasWeapon : hasOther) ? equipment[at] : 0);
    AllUnitComponet::SetTextNumOrBlank(supportTexts[at], hasPassive ? support[at] : 0);
    AllUnitComponet::SetTextNumOrBlank(runeAttributeTexts[at], runes[at]);
  }
  attackIcon->object.SetActive(hasWeapon && attack.type != AllUnitComponet::eAttributeType::TypeNone);
  attackIcon->ChangeTexture(AllUnitComponet::GetAttributeIconName(attack.type));
}

}  // namespace Korvath
