#include "roster/equipment_window.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "records/card.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/pointer/tooltip_shower.h"

namespace Korvath {

namespace {

using Slots = Models::Equipments::Constants;

constexpr const char* kChangeSound = Sounds::kChangeEquipment;

const platform::Part<AllUnitEquipmentsListIcon> listIcon;
const platform::Part<AllUnitEquipmentSelect> select;
const platform::Part<AllUnitEquipmentsCharDetailPanel> panel;
const platform::Part<AllUnitEquipmentWindow> window;

using Values = std::array<i64, 7>;

Values Abilities(const Models::Card& hero) {
  return {hero.maxHp, hero.attack, hero.defense, hero.evasion, hero.mattack, hero.mdefense, hero.critical};
}

Values Defences(const Models::Card& hero) {
  return {hero.defenseFire,  hero.defenseWater, hero.defenseWind, hero.defenseThunder,
          hero.defenseEarth, hero.defenseHoly,  hero.defenseDark};
}

}  // namespace

// --- A candidate.

void AllUnitEquipmentsListIcon::OnCreated() {
  for (const auto& frame : {selfFrame, otherFrame, noSelectFrame, selectFrame}) frame->SetActive(false);
  iconButton->OnPress(this, [this] { eventClick(); });
}

void AllUnitEquipmentsListIcon::Setup(const Shared<Models::Equipments>& piece, i64 wearer) {
  equipmentsInfo = piece;
  iconImage->sprite =
      AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetEquipmentIconPath(piece->iconId));
  levelIcon->Setup(piece);
  newIcon->SetActive(piece->newFlg);
  selfFrame->SetActive(piece->cardSeqId != 0 && piece->cardSeqId == wearer);
  otherFrame->SetActive(piece->cardSeqId != 0 && piece->cardSeqId != wearer);
}

void AllUnitEquipmentsListIcon::SetActiveNoSelectFrame() {
  noSelectFrame->SetActive(true);
  iconButton->SetInteractable(false);
}

// --- The candidates.

void AllUnitEquipmentSelect::OnCreated() {
  tooltip->object.SetActive(false);
  parts->onChange.Add(this, [this](int slot) { eventPartChange(slot); });
  sortFilterButton->RestoreEquipment(SaveDataKeys::SelectFilterSortCardAllUnitEquipment,
                                     {this, [this] { CreateIcons(); }},
                                     SortFilterView::EquipmentShowFilterType::NotJob);
}

void AllUnitEquipmentSelect::Setup(const List<Models::Equipments>& list, const Shared<Models::Card>& card,
                                   i64 slot) {
  equipmentsList = list;
  cardInfo = card;
  selectPart = slot;
  clicked = nullptr;
  parts->Choose(static_cast<int>(slot));
  CreateIcons();
}

void AllUnitEquipmentSelect::CreateIcons() {
  if (!cardInfo) return;
  tooltip->object.SetActive(false);  // whoever it speaks of goes now
  clickIcon = nullptr;
  scrollPager->AllChildDestroy();
  const List<Models::Equipments> sorted = sortFilterButton->Arrange(equipmentsList);
  emptyText->SetActive(sorted.empty());
  for (const auto& piece : sorted) {
    const Ref<AllUnitEquipmentsListIcon> icon = iconPrefab.Create();
    icon->Setup(piece, cardInfo->cardSeqId);
    if (IsWornAlready(*piece)) icon->SetActiveNoSelectFrame();
    if (piece == clicked) {
      clickIcon = icon;
      icon->SetActiveSelectFrame(true);
    }
    icon->eventClick.Add(this, [this, icon] { Click(icon); });
    icon->eventTooltipMouse.Add(this, [this, icon](bool isOver) {
      tooltip->object.SetActive(false);
      if (!isOver) return;
      tooltip->Setup(*icon->GetEquipmentsInfo());
      ShowTooltipOver(tooltip->object, icon->object);
    });
    scrollPager->SetChild(icon->object);
  }
  scrollPager->FillPage(emptyIconPrefab);
  scrollPager->SetForcePageOne();
}

// A hero wears no two accessories of one kind.
bool AllUnitEquipmentSelect::IsWornAlready(const Models::Equipments& piece) const {
  const i64 other = selectPart == Slots::PartSlotAccessory1   ? Slots::PartSlotAccessory2
                    : selectPart == Slots::PartSlotAccessory2 ? Slots::PartSlotAccessory1
                                                              : -1;
  return piece.partType == Slots::PartTypeAccessory &&
         std::ranges::any_of(cardInfo->equipmentList, [&](const auto& worn) {
           return worn->partSlot == other && worn->equipmentType == piece.equipmentType;
         });
}

void AllUnitEquipmentSelect::Click(const Ref<AllUnitEquipmentsListIcon>& icon) {
  if (clickIcon == icon) return;
  if (clickIcon) clickIcon->SetActiveSelectFrame(false);
  clickIcon = icon;
  clicked = icon->GetEquipmentsInfo();
  icon->SetActiveSelectFrame(true);
  eventIconClick(icon->GetEquipmentsInfo());
}

// --- The hero.

void AllUnitEquipmentsCharDetailPanel::OnCreated() {
  removeButton->OnPress(this, [this] {
    if (equipmentsInfo) eventRemoveButtonClick(equipmentsInfo);
  });
  for (std::size_t slot = 0; slot < slots.size(); ++slot)
    slots[slot]->OnPress(this, [this, slot] { eventIconClick(static_cast<i64>(slot)); });
  pagerLeftButton->OnPress(this, [this] { Turn(currentFrameNum - 1); });
  pagerRightButton->OnPress(this, [this] { Turn(currentFrameNum + 1); });
  flick->SetLister({this, [this](const FlickHandler::Param& way) {
                      if (FlickHandler::isLeft(way, FlickHandler::GestureAngle)) Turn(currentFrameNum + 1);
                      if (FlickHandler::isRight(way, FlickHandler::GestureAngle)) Turn(currentFrameNum - 1);
                    }});
  tooltipRune->object.SetActive(false);
  Turn(0);
}

void AllUnitEquipmentsCharDetailPanel::Turn(int page) {
  constexpr const char* titles[] = {"能力", "属性", "刻印"};
  currentFrameNum = (page + std::ssize(frameList)) % std::ssize(frameList);
  for (int each = 0; each < std::ssize(frameList); ++each)
    frameList[each]->SetActive(each == currentFrameNum);
  pageTitle->text = titles[currentFrameNum];
}

void AllUnitEquipmentsCharDetailPanel::Setup(const Shared<Models::Card>& card,
                                             const Shared<Models::Equipments>& worn, i64 slot) {
  cardInfo = card;
  equipmentsInfo = worn;
  levelText->text = std::to_string(card->level);
  removeButton->SetInteractable(static_cast<bool>(worn));
  SetIcons(slot);
  FillRunes(runeIconBase, worn ? worn->runeList : nullptr);
  SetNoEquipments();
}

void AllUnitEquipmentsCharDetailPanel::SetIcons(i64 slot) {
  for (std::size_t at = 0; at < slots.size(); ++at) {
    slots[at]->object.DestroyChildren();
    slotFrames[at]->SetActive(static_cast<i64>(at) == slot);
  }
  for (const auto& piece : cardInfo->equipmentList) {
    if (piece->partSlot < 0 || piece->partSlot >= std::ssize(slots)) continue;
    const Ref<AllUnitEquipmentsIcon> icon = iconPrefab.Create(&slots[piece->partSlot]->object);
    icon->Setup(piece);
    icon->SetEventClick({this, [this, slot](const Shared<Models::Equipments>& pressed) {
                           if (pressed->partSlot != slot) eventIconClick(pressed->partSlot);
                         }});
  }
}

void AllUnitEquipmentsCharDetailPanel::SetNoEquipments() {
  const Models::Card& hero = *cardInfo;
  constexpr std::array kPercent = {false, false, false, true, false, false, true};
  const Values abilities = Abilities(hero),
               defences = AllUnitComponet::CheckEquipmentsOther(hero) ? Defences(hero) : Values{};
  for (std::size_t at = 0; at < abilities.size(); ++at) {
    abilityTexts[at]->text = std::to_string(abilities[at]) + (kPercent[at] ? "%" : "");
    changeAbilityTexts[at]->text.clear();
    defenceTexts[at]->text = std::to_string(defences[at]);
    changeDefenceTexts[at]->text.clear();
  }
  attackIconBase->Setup(AllUnitComponet::GetCardAttackAttribute(hero),
                        AllUnitComponet::CheckEquipmentsWeapon(hero));
  changeAttackIconBase->Setup({}, false);
  FillRunes(changeRuneIconBase, nullptr);
}

void AllUnitEquipmentsCharDetailPanel::SetEquipments(const Models::Equipments& candidate) {
  SetNoEquipments();
  if (const auto& changed = candidate.simulateCard) {
    const Values now = Abilities(*cardInfo), then = Abilities(*changed), defences = Defences(*cardInfo),
                 changedDefences = Defences(*changed);
    for (std::size_t at = 0; at < now.size(); ++at) {
      AllUnitComponet::SetChangeParamBaseText(changeAbilityTexts[at], now[at], then[at]);
      AllUnitComponet::SetChangeParamText(changeDefenceTexts[at], defences[at], changedDefences[at]);
    }
  }
  changeAttackIconBase->Setup(AllUnitComponet::GetEquipmentsAttackAttribute(candidate), true);
  FillRunes(changeRuneIconBase, candidate.runeList);
}

void AllUnitEquipmentsCharDetailPanel::FillRunes(const std::array<Ref<Object>, 3>& places,
                                                 const List<Models::Rune>& runes) {
  tooltipRune->object.SetActive(false);
  for (const Ref<Object>& place : places) place->DestroyChildren();
  for (std::size_t at = 0; at < std::min(places.size(), runes.size()); ++at) {
    const Ref<AllUnitRuneIcon> icon = runeIconPrefab.Create(places[at]);
    icon->Setup(runes[at]);
    icon->SetEventMouseOver({this, [this](const Ref<AllUnitRuneIcon>& over) {
                               tooltipRune->Setup(*over->GetRuneInfo());
                               ShowTooltipOver(tooltipRune->object, over->object);
                             }});
    icon->SetEventMouseOut({this, [this] { tooltipRune->object.SetActive(false); }});
  }
}

// --- The tab.

void AllUnitEquipmentWindow::OnCreated() {
  changeButton->OnPress(this, [this] { OnClickChange(); });
  charDetailPanel->eventRemoveButtonClick.Add(this, [this](const Shared<Models::Equipments>& piece) {
    Send(Commands::CardBox::Unequip(context->selectCard->cardSeqId, piece->equipmentSeqId));
  });
  charDetailPanel->eventIconClick.Add(this, [this](i64 slot) { ChangePart(slot); });
  slectPanel->eventPartChange.Add(this, [this](i64 slot) { ChangePart(slot); });
  slectPanel->eventIconClick.Add(this, [this](const Shared<Models::Equipments>& piece) { Choose(piece); });
}

Step AllUnitEquipmentWindow::Initialized(std::shared_ptr<AllUnitChangeViewContext> changed) {
  context = std::move(changed);
  part = Slots::PartSlotWeapon;
  co_await LoadList();
}

Step AllUnitEquipmentWindow::LoadList() {
  const i64 slot = part, hero = context->selectCard->cardSeqId;
  const List<Models::Equipments> list = List<Models::Equipments>::Of();
  for (const JsonObject& row : co_await AskList(
           Commands::EquipmentBox::GetAvailableEquipmentsAtPartSlot(hero, static_cast<i32>(slot)),
           "一覧の取得に失敗しました")) {
    list->push_back(New<Models::Equipments>(row.Dictionary()));
  }
  if (slot != part) co_return;  // the player is elsewhere by now
  equipmentsList = list;
  Refresh();
}

void AllUnitEquipmentWindow::Refresh() {
  const Shared<Models::Card>& hero = context->selectCard;
  const auto worn = std::ranges::find_if(equipmentsList, [&](const Shared<Models::Equipments>& piece) {
    return piece->cardSeqId != 0 && piece->cardSeqId == hero->cardSeqId && piece->partSlot == part;
  });
  equipmentsInfo = worn == equipmentsList.end() ? nullptr : *worn;
  selectEquipmentsInfo = nullptr;
  changeButton->SetInteractable(false);
  charDetailPanel->Setup(hero, equipmentsInfo, part);
  slectPanel->Setup(equipmentsList, hero, part);
  uvAnimatorContainer->DestroyChildren();
  uvAnimatorPrefab.Create(uvAnimatorContainer)->player->Play(hero, true, "idle", 0, 30);
}

void AllUnitEquipmentWindow::ChangePart(i64 to) {
  if (to == part || changing.IsRunning()) return;
  part = to;
  selectEquipmentsInfo = nullptr;
  changeButton->SetInteractable(false);
  changing = StartStep(LoadList());
}

void AllUnitEquipmentWindow::Choose(const Shared<Models::Equipments>& piece) {
  const bool isWorn = std::ranges::any_of(context->selectCard->equipmentList, [&](const auto& worn) {
    return worn->equipmentSeqId == piece->equipmentSeqId;
  });
  if (isWorn) {
    Send(Commands::CardBox::Unequip(context->selectCard->cardSeqId, piece->equipmentSeqId));
    return;
  }
  selectEquipmentsInfo = piece;
  changeButton->SetInteractable(true);
  charDetailPanel->SetEquipments(*piece);
}

void AllUnitEquipmentWindow::OnClickChange() {
  if (!selectEquipmentsInfo) return;
  SoundService::Instance()->PlaySe(kChangeSound);
  const auto equip = [this] {
    Send(
        Commands::CardBox::Equip(context->selectCard->cardSeqId, selectEquipmentsInfo->equipmentSeqId, part));
  };
  if (!selectEquipmentsInfo->card) {
    equip();
    return;
  }
  const auto swap = std::make_shared<AllUnitChangeEquipmentViewContext>();
  swap->cardInfo = context->selectCard;
  swap->equipmentsInfo = equipmentsInfo;
  swap->otherEquipmentsInfo = selectEquipmentsInfo;
  swap->otherCardInfo = selectEquipmentsInfo->card;
  for (const Shared<Models::Card>& hero : context->cardAll) {
    if (hero->cardSeqId == selectEquipmentsInfo->card->cardSeqId) swap->otherCardInfo = hero;
  }
  swap->closeWindow = {this, equip};
  ViewService::Instance()->AddView(swap);
}

void AllUnitEquipmentWindow::Send(RpcCommand command) {
  if (!changing.IsRunning()) changing = StartStep(Change(std::move(command)));
}

Step AllUnitEquipmentWindow::Change(RpcCommand command) {
  const List<Models::Card> heroes = List<Models::Card>::Of();
  for (const JsonObject& row : co_await AskList(std::move(command), "装備の設定に失敗しました")) {
    heroes->push_back(New<Models::Card>(row.Dictionary()));
    if (heroes->back()->cardSeqId == context->selectCard->cardSeqId) context->selectCard = heroes->back();
  }
  context->cardAll = heroes;
  co_await LoadList();
}

}  // namespace Korvath
