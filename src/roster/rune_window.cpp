/*
 * Fills the rune tab from the selected card and links each effect to the runes behind it.
 * Initialized rebuilds the hero's own rune set, the four equipment sets and the effect rows. A
 * press on a row goes through eventClick to Select, which hands one shrinking list of rune ids
 * from set to set, so that each set lights what it can and leaves the rest to the next.
 */
#include "roster/rune_window.h"

#include "platform/objects/object_builder.h"
#include "records/card.h"
#include "widgets/pointer/tooltip_shower.h"

namespace Korvath {

namespace {

const platform::Part<AllunitRuneEquipmentsSet> runeSet;
const platform::Part<AllUnitRuneEffectsSet> effectRow;
const platform::Part<AllUnitRuneWindow> window;

}  // namespace

// --- Runes.

void AllunitRuneEquipmentsSet::Setup(const Shared<Models::Equipments>& piece,
                                     const List<Models::Rune>& runes) {
  // The icons are about to be destroyed, so a tooltip left open for one of them could miss the
  // mouse-out that hides it.
  tooltipRune->object.SetActive(false);
  for (const Ref<Object>& place : runeIconBase) place->DestroyChildren();
  iconList.clear();
  if (equipmentsIcon) {
    equipmentsIcon->object.SetActive(static_cast<bool>(piece));
    if (piece) equipmentsIcon->Setup(piece);
  }
  // The shorter list decides: six runes on four places show four icons, and two runes leave two
  // places empty.
  for (std::size_t at = 0; at < std::min(runes.size(), runeIconBase.size()); ++at) {
    const Ref<AllUnitRuneIcon> icon = runeIconPrefab.Create(runeIconBase[at]);
    icon->Setup(runes[at]);
    icon->SetEventMouseOver({this, [this](const Ref<AllUnitRuneIcon>& over) {
                               tooltipRune->Setup(*over->GetRuneInfo());
                               ShowTooltipOver(tooltipRune->object, over->object);
                             }});
    icon->SetEventMouseOut({this, [this] { tooltipRune->object.SetActive(false); }});
    iconList.push_back(icon);
  }
}

void AllunitRuneEquipmentsSet::NoActiveSelectIcon() {
  for (const Ref<AllUnitRuneIcon>& icon : iconList) icon->SetActiveFrame(false);
}

void AllunitRuneEquipmentsSet::SetActiveSelectIcon(std::vector<i64>& runeIds) {
  // An icon that is already lit counts as taken, so repeated ids light separate icons. With ids 7,
  // 7 and a single icon of rune 7, the first id lights it and the second stays in the list.
  std::erase_if(runeIds, [&](i64 id) {
    const auto icon = std::ranges::find_if(iconList, [&](const Ref<AllUnitRuneIcon>& each) {
      return each->GetRuneInfo()->runeId == std::to_string(id) && !each->CheckActiveFrame();
    });
    if (icon == iconList.end()) return false;
    (*icon)->SetActiveFrame(true);
    return true;
  });
}

// --- An effect.

void AllUnitRuneEffectsSet::OnCreated() {
  selectFrame->SetActive(false);
  button->OnPress(this, [this] { eventClick(); });
}

void AllUnitRuneEffectsSet::Setup(const Models::RuneEffects& effect, bool special) {
  nameText->text = effect.handName;
  effectText->text = effect.effectName;
  specialSign->SetActive(special);
  runeIdList = {effect.runeId1,  effect.runeId2,  effect.runeId3,  effect.runeId4, effect.runeId5,
                effect.runeId6,  effect.runeId7,  effect.runeId8,  effect.runeId9, effect.runeId10,
                effect.runeId11, effect.runeId12, effect.runeId13, effect.runeId14};
  // Unused id fields hold 0 and are dropped, while repeats stay: 12, 0, 12 becomes 12, 12 and asks
  // for two icons.
  std::erase(runeIdList, 0);
}

// --- The tab.

void AllUnitRuneWindow::Initialized(std::shared_ptr<AllUnitChangeViewContext> context) {
  const Models::Card& hero = *context->selectCard;
  cardIcon->Setup(hero);
  levelText->text = std::to_string(hero.level);
  cardRune->Setup(nullptr, hero.runesList);
  for (std::size_t slot = 0; slot < sets.size(); ++slot) {
    // The index in sets is the partSlot it shows, 0 to 3. A slot without a piece gets null for
    // both arguments.
    const auto piece = std::ranges::find_if(
        hero.equipmentList, [&](const auto& worn) { return worn->partSlot == static_cast<i64>(slot); });
    const bool isWorn = piece != hero.equipmentList.end();
    sets[slot]->Setup(isWorn ? *piece : nullptr, isWorn ? (*piece)->runeList : nullptr);
  }
  effects->content->DestroyChildren();
  effectList.clear();
  selected = nullptr;
  for (const auto& effect : hero.runeEffctsList) AddEffect(*effect, false);
  for (const auto& effect : hero.runeSpecialEffctsList) AddEffect(*effect, true);
  noEffects->SetActive(effectList.empty());
}

void AllUnitRuneWindow::AddEffect(const Models::RuneEffects& effect, bool special) {
  const Ref<AllUnitRuneEffectsSet> row = runeEffectPrefab.Create(effects->content);
  row->Setup(effect, special);
  row->eventClick.Add(this, [this, row] { Select(row); });
  effectList.push_back(row);
}

void AllUnitRuneWindow::Select(const Ref<AllUnitRuneEffectsSet>& effect) {
  if (selected == effect) return;
  selected = effect;
  for (const auto& each : effectList) each->SetFrameActive(each == effect);
  // The hero's own set stands first and so takes its ids before the equipment does.
  std::vector<Ref<AllunitRuneEquipmentsSet>> rows = {cardRune};
  rows.insert(rows.end(), sets.begin(), sets.end());
  std::vector<i64> runeIds = effect->RuneIds();
  // Old frames must go first, or SetActiveSelectIcon would pass over icons still lit for the
  // previous effect.
  for (const auto& row : rows) row->NoActiveSelectIcon();
  for (const auto& row : rows) row->SetActiveSelectIcon(runeIds);
}

}  // namespace Korvath
