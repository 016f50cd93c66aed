/*
 * Declares the short view of a hero and the breakdown of its numbers, both filled by a single
 * Setup call with a card. The tab keeps the card, because its rune icons are built from the stored
 * one, while the detail panel passes it on and keeps nothing. Parts looked up with scene.Optional
 * may be absent from a layout, and the code tests them before use.
 */
#pragma once
#include "widgets/equipment/equipment_icons.h"
#include "widgets/heroes/card_icon.h"

namespace Korvath {

// A hero in short.
class AllUnitInfoTabView : public Component {
 public:
  // Needs a card that is not null. It may be called again for another hero.
  void Setup(const Shared<Models::Card>& card);

 protected:
  // Set at the start of Setup; empty until then.
  Shared<Models::Card> cardInfo;

 private:
  // Reads cardInfo, so it must run after that is set.
  void SetRunesIcon();

  Ref<Object> numbers = scene.Optional("numbers");    // which only a hero has
  Ref<Object> crowNote = scene.Optional("crowNote");  // in their place
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> expText = scene["expText"];
  Ref<ui::Text> soulText = scene["soulText"];
  // The seven numbers from here on are left out silently where the layout has no text for them.
  Ref<ui::Text> maxHpText = scene.Optional("maxHpText");
  Ref<ui::Text> attackText = scene.Optional("attackText");
  Ref<ui::Text> mattackText = scene.Optional("mattackText");
  Ref<ui::Text> defenceText = scene.Optional("defenceText");
  Ref<ui::Text> mdefenceText = scene.Optional("mdefenceText");
  Ref<ui::Text> criticalText = scene.Optional("criticalText");
  Ref<ui::Text> evasionText = scene.Optional("evasionText");
  Ref<Object> veryIcon = scene["veryIcon"];
  Ref<Object> mainIcon = scene["mainIcon"];
  Ref<SquadIcon> squadIcon = scene["squadIcon"];
  Ref<Object> leaderIcon = scene["leaderIcon"];
  Ref<JobMark> jobIconBase = scene["jobIconBase"];
  Ref<ExpGuage> expGuage = scene["expGuage"];
  Ref<TribeSetIcon> tribeSetIcon = scene["tribeSetIcon"];
  Ref<Object> noParentsText = scene.Optional("noParentsText");
  Ref<TrustGuage> trustGuage = scene["trustGuage"];
  // Rune icons are made only if both bases exist; with one missing, neither is touched.
  Ref<Object> runeIconBase1 = scene.Optional("runeIconBase1");
  Ref<Object> runeIconBase2 = scene.Optional("runeIconBase2");
  Ref<Object> runeBase = scene.Optional("runeBase");
  Template<AllUnitRuneIcon> runeIconPrefab = scene["runeIconPrefab"];
};

// The breakdown of a hero's numbers: the seven abilities, and the attributes by where they come from.
class AllUnitInfoDetailPanel : public Component {
 public:
  // Needs a card that is not null, and recomputes all sums from it.
  void Setup(const Shared<Models::Card>& card);

 private:
  void ShowAbilities(const Models::Card& card);
  void ShowAttributes(const Models::Card& card);

  // Abilities: hit points, str, inte, vit, dex, agi, luk. Attributes: attack, then the seven defences.
  std::vector<Ref<ui::Text>> baseTexts = scene.List<Ref<ui::Text>>("baseTexts", 7);
  // The runes' share, already contained in baseTexts; blank where it is 0.
  std::vector<Ref<ui::Text>> runeTexts = scene.List<Ref<ui::Text>>("runeTexts", 7);
  // This list and the next two are filled in one loop over eight slots, so their lengths have to
  // stay equal.
  std::vector<Ref<ui::Text>> equipmentTexts = scene.List<Ref<ui::Text>>("equipmentTexts", 8);
  std::vector<Ref<ui::Text>> supportTexts = scene.List<Ref<ui::Text>>("supportTexts", 8);
  std::vector<Ref<ui::Text>> runeAttributeTexts = scene.List<Ref<ui::Text>>("runeAttributeTexts", 8);
  // Shown only with a weapon worn and an attack attribute on the card.
  Ref<AttributeIcon> attackIcon = scene["attackIcon"];
};

}  // namespace Korvath
