#include "roster/card_info_panel.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "records/card.h"
#include "records/master_service.h"
#include "widgets/pointer/tooltip_shower.h"

namespace Korvath {

namespace {

const platform::Part<CardInfoPanel> part;

}  // namespace

void CardInfoPanel::OnCreated() {
  const auto change = [this](const Ref<ui::Button>& button, ViewState tab) {
    button->OnPress(this, [this, tab] { ClickChangeEvent(tab); });
  };
  change(skillButton, ViewState::Skill);
  change(equimentsButton, ViewState::Equipment);
  change(runeButton, ViewState::Rune);
  autoEquipButton->OnPress(this, [this] { ClickAutoEquipmentButtonEvent(); });
  unEquipAllButton->OnPress(this, [this] { ClickUnEquipAllButtonEvent(); });
  leftButton->OnPress(this, [this] { Turn(page - 1); });
  rightButton->OnPress(this, [this] { Turn(page + 1); });
  menuToggles->onChange.Add(this, [this](int tab) { Turn(tab); });
  flickHandler->SetTurn({this, [this](int pages) { Turn(page + pages); }});
  specialSkillEventMouse->SetOnPointEnterDelegate({this, [this] { specialSkillTooltip->SetActive(true); }});
  specialSkillEventMouse->SetOnPointExitDelegate({this, [this] { specialSkillTooltip->SetActive(false); }});
  specialSkillTooltip->SetActive(false);
  HideTooltips();
  Turn(Gear);
}

void CardInfoPanel::Turn(int to) {
  page = (to + std::ssize(pages)) % std::ssize(pages);
  for (int each = 0; each < std::ssize(pages); ++each) pages[each]->SetActive(each == page);
  menuToggles->Choose(page);
  TurnEvent();
}

void CardInfoPanel::Setup(const Shared<Models::Card>& card) {
  AllUnitInfoTabView::Setup(card);
  HideTooltips();
  SetEquipmentsIcon();
  SetSkillIcon();
  SetRunesIcon();
  attackIconBase->Setup(AllUnitComponet::GetCardAttackAttribute(*card),
                        AllUnitComponet::CheckEquipmentsWeapon(*card));
  ShowDefences();
  ShowSpecialSkill();
  const auto isFull = [](i64 value, i64 max) { return max > 0 && value == max; };
  jobIconVey->SetActive(isFull(card->law, card->maxLaw) || isFull(card->chaos, card->maxChaos));
  unEquipAllButton->SetInteractable(static_cast<bool>(card->equipmentList));
}

void CardInfoPanel::SetEquipmentsIcon() {
  for (const Ref<Object>& place : equipmentsIconBase) place->DestroyChildren();
  for (const auto& piece : cardInfo->equipmentList) {
    if (piece->partSlot < 0 || piece->partSlot >= std::ssize(equipmentsIconBase)) continue;
    const auto icon = equipmentsIconPrefab.Create(equipmentsIconBase[piece->partSlot]);
    icon->Setup(piece);
    icon->SetEventClick({this, [this](const auto&) { ClickChangeEvent(ViewState::Equipment); }});
    icon->SetEventMouseOver({this, [this](const Ref<AllUnitEquipmentsIcon>& over) {
                               tooltipEquipments->Setup(*over->GetEquipmentsInfo());
                               ShowTooltipOver(tooltipEquipments->object, over->object);
                             }});
    icon->SetEventMouseOut({this, [this] { HideTooltips(); }});
  }
}

void CardInfoPanel::SetSkillIcon() {
  for (const SkillInfo& info : skillInfos) {
    info.IconBase->DestroyChildren();
    info.Name->text.clear();
    info.Level->text.clear();
  }
  for (const auto& skill : cardInfo->skillList) {
    if (skill->equipStatus != 1 || (!skill->active && !skill->passive)) continue;
    const SkillInfo& info = skillInfos[skill->active ? 0 : 1];
    info.IconBase->DestroyChildren();  // the last one that is set
    const auto icon = skillIconPrefab.Create(info.IconBase);
    icon->Setup(skill);
    icon->SetEventClick({this, [this] { ClickChangeEvent(ViewState::Skill); }});
    icon->SetEventMouseOver({this, [this](const Ref<AllUnitSkillIcon>& over) {
                               tooltipSkill->Setup(over->GetSkillInfo());
                               ShowTooltipOver(tooltipSkill->object, over->object);
                             }});
    icon->SetEventMouseOut({this, [this] { HideTooltips(); }});
    info.Name->text = skill->Name();
    info.Level->text = platform::Format("Lv {0}", skill->level);
  }
}

void CardInfoPanel::SetRunesIcon() {
  for (const Ref<Object>& place : runePlaces) place->DestroyChildren();
  std::size_t at = 0;
  for (const auto& rune : cardInfo->runesList) {
    const auto icon = ownRunePrefab.Create(runePlaces[std::min(at++, runePlaces.size() - 1)]);
    icon->Setup(rune);
    icon->SetEventClick({this, [this] { ClickChangeEvent(ViewState::Rune); }});
    icon->SetEventMouseOver({this, [this](const Ref<AllUnitRuneIcon>& over) {
                               tooltipRune->Setup(*over->GetRuneInfo());
                               ShowTooltipOver(tooltipRune->object, over->object);
                             }});
    icon->SetEventMouseOut({this, [this] { HideTooltips(); }});
  }
}

void CardInfoPanel::ShowDefences() {
  const Models::Card& hero = *cardInfo;
  const i64 defences[] = {hero.defenseFire,  hero.defenseWater, hero.defenseWind, hero.defenseThunder,
                          hero.defenseEarth, hero.defenseHoly,  hero.defenseDark};
  const bool isArmoured = AllUnitComponet::CheckEquipmentsOther(hero);
  for (std::size_t at = 0; at < defenceTexts.size(); ++at)
    defenceTexts[at]->text = std::to_string(isArmoured ? defences[at] : 0);
}

void CardInfoPanel::ShowSpecialSkill() {
  const auto& skills = MasterService::Instance()->Get<Queries::SpecialSkills>().rows;
  const auto skill = std::ranges::find_if(
      skills, [&](const auto& each) { return each->specialSkillId == cardInfo->specialSkillId; });
  const bool isBorn = cardInfo->generation == 2 || cardInfo->generation == 3;
  specialSkillEventMouse->object.SetActive(isBorn && skill != skills.end());
  if (skill == skills.end()) return;
  specialSkillName->text = (*skill)->specialSkillName;
  specialSkillPoint->text = platform::Format("{0}pt", (*skill)->specialSkillPoint);
}

void CardInfoPanel::HideTooltips() {
  tooltipEquipments->object.SetActive(false);
  tooltipSkill->object.SetActive(false);
  tooltipRune->object.SetActive(false);
}

}  // namespace Korvath
