#include "assets/sprite_sheet_service.h"
#include "contexts/hero_parts.h"
#include "net/commands/heroes.h"
#include "records/card_box_all.h"
#include "roster/equipment_window.h"
#include "services/save_data_service.h"
#include "support/player_client.h"
#include "widgets/sort/list_choice_view.h"
#include "widgets/sort/sort_filter_view.h"

namespace Korvath {

namespace {

class RosterTest : public PlayerClient {
 protected:
  RosterTest() {
    for (const char* view : {"HomeView", "SynthesisView", "CardSaleCheckView"}) StandIn(view);
  }
  // As the hero list opens it.
  std::shared_ptr<AllUnitInfoViewContext> Detail(i64 cardSeqId) {
    const auto box = New<Models::CardBoxAll>(Call(Commands::CardBox::GetAll()).Dictionary());
    for (const auto& hero : box->cards) {
      if (hero->cardSeqId == cardSeqId)
        return AllUnitInfoViewContext::InList(box, hero, AllUnitCardType::All);
    }
    return nullptr;
  }
};

TEST_F(RosterTest, ListLeadsToAHeroAndBack) {
  Open("AllUnitView");
  Wait(1);
  TakePicture("roster_list");
  Tap("cardIconPrefab[0].button");
  Tap("detailButton");
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
  Wait(1);
  TakePicture("roster_detail");
  Tap("cardInfo.rightButton");
  Wait(1);
  TakePicture("roster_detail_figure");
  Tap("cardInfo.rightButton");
  Wait(0.2);
  TakePicture("roster_detail_ability");
  Tap("closeListButton");
  WaitUntil([&] { return Top() == "AllUnitView"; });
}

TEST_F(RosterTest, AnAwakeningThatSleepsSaysWhy) {
  using Constants = Models::Card::Constants;
  const std::pair<i32, std::string> cases[] = {
      {Constants::RarityUpStatusCanUp, ""},
      {Constants::RarityUpStatusNoRelease, "これ以上の覚醒はできません"},
      {Constants::RarityUpStatusNoUp, "陰陽転身後に開放"}};
  for (const auto& [status, why] : cases) {
    const auto detail = Detail(1001);
    detail->selectCard->canRarityUp = status;
    Open(detail);
    ui::Hand mouse(ui::Hand::With::Mouse);
    mouse.MoveTo(ui::Hand::MiddleOf(*Find("rarityUpButton")));
    Wait(0.2);
    EXPECT_EQ(IsShown("rarityUpButton.tooltipText"), !why.empty());
    EXPECT_EQ(Text("rarityUpButton.tooltipText"), why);
    if (!why.empty()) TakePicture("roster_asleep");
  }
}

TEST_F(RosterTest, WhoFindsNothingBetterToWearSaysSo) {
  Call(Commands::CardBox::AutoEquip(1001));
  Open(Detail(1001));
  Tap("cardInfo.autoEquipButton");
  WaitUntil([&] { return Top() == "MessageBoxView"; });
  TakePicture("roster_nothing_better");
  Settle();
  Tap("closeButton");
  Tap("cardInfo.unEquipAllButton");
  Wait(0.4);
  Tap("cardInfo.autoEquipButton");
  Wait(0.4);
  EXPECT_EQ(Top(), "AllUnitInfoView");
}

// The popup changes what the list shows, and the player finds it so again.
TEST_F(RosterTest, ListIsSortedAndFiltered) {
  Open("AllUnitView");
  Wait(1);
  Tap("sortFilterButton.button");
  WaitUntil([&] { return Top() == "SortFilterView"; });
  Wait(0.3);
  TakePicture("roster_sort");
  Tap("sortToggleGroup.choicePrefab[" + std::to_string(SortCard::TypeLevel) + "]");
  Tap("jobToggleGroup.choicePrefab[0]");
  Tap("decideButton");
  WaitUntil([&] { return Top() == "AllUnitView"; });
  Wait(0.5);
  TakePicture("roster_sorted");
  EXPECT_EQ(Text("sortFilterButton.filterText"), "Lv");
  EXPECT_EQ(Text("sortFilterButton.narrowText"), "剣士") << "whoever is missing has not left";
  EXPECT_EQ(SaveDataService::Instance()->GetValue(SaveDataKeys::SelectFilterSortCardAllUnit).As<i32>(),
            20050);
  Tap("cardIconPrefab[0].button");
  EXPECT_TRUE(Get<ui::Button>("detailButton")->IsInteractable());

  Add(std::make_shared<SortFilterView::EquipmentContext>());
  Wait(0.3);
  TakePicture("roster_sort_equipment");
}

// Who has just been changed may be none of those any more for whom the list was filtered.
TEST_F(RosterTest, WhoeverWasLookedAtStaysChosen) {
  const auto detail = Detail(1001);
  SaveDataService::Instance()->SetValue(SaveDataKeys::SelectFilterSortCardAllUnit,
                                        300 + 1000 * FilterCard::TypeNoSoul);
  const auto list = std::make_shared<AllUnitViewContext>();
  list->cardBoxAll = detail->cardBoxAll;
  list->selectCard = detail->selectCard;
  Open(list);
  Settle();
  TakePicture("roster_hidden");
  EXPECT_EQ(Text("allUnitInfoTabView.nameText"), detail->selectCard->cardName);
  EXPECT_TRUE(Get<ui::Button>("detailButton")->IsInteractable());
}

TEST_F(RosterTest, OneThingIsAsked) {
  i32 chosen = -1;
  const auto context = std::make_shared<FilterStrategyViewContext>();
  context->chosen = FilterStrategy::TypeAkuryou;
  context->closeWindow = {&listener, [&](i32 type, i32) { chosen = type; }};
  Open("HomeView");
  Add(context);
  Wait(0.3);
  TakePicture("roster_choice");
  Tap("buttonGrid.choicePrefab[4]");
  Tap("decideButton");
  EXPECT_EQ(chosen, FilterStrategy::TypeAttribute);
}

TEST_F(RosterTest, SortWindowChooses) {
  const Ref<SortWindow> window = &Object::Make("window").Add<SortWindow>();
  std::pair<i32, i32> decided;
  window->onClickDecisionEvent.Add(&listener, [&](i32 condition, i32 order) {
    decided = {condition, order};
  });
  window->Setup(2, CardSort::DESCENDING);
  window->object.Find("decisionButton")->Get<ui::Button>()->pressed();
  EXPECT_EQ(decided, std::pair(2, 1));
  const List<Models::Card> heroes = Detail(1001)->cardBoxAll->cards;
  const List<Models::Card> sorted = CardSort::GetCardSortList(heroes, decided.first, decided.second);
  EXPECT_TRUE(std::ranges::is_sorted(sorted, std::greater(), [](const auto& hero) { return hero->level; }));
  EXPECT_TRUE(CardFilter::GetFilterCard(heroes, 0).empty());
  window->object.Destroy();
}

TEST_F(RosterTest, TabsHaveDoorsOfTheirOwn) {
  const auto detail = Detail(1001);
  const auto open = [&](const std::shared_ptr<AllUnitChangeViewContext>& context, const char* window) {
    context->selectCard = detail->selectCard;
    context->cardAll = detail->cardBoxAll->cards;
    Open(context);
    Wait(0.5);
    EXPECT_TRUE(IsShown(window)) << window;
  };
  open(std::make_shared<AllUnitSkillViewContext>(), "skillWindow");
  open(std::make_shared<AllUnitEquipmentViewContext>(), "equipmentWindow");
  open(std::make_shared<AllUnitRuneViewContext>(), "runeWindow");
  const auto items = std::make_shared<SortFilterView::ItemContext>();
  items->ShowFilterType = SortFilterView::ItemShowFilterType::Material;
  Add(items);
  Wait(0.3);
  TakePicture("roster_sort_items");
}

// What is changed on a hero is at the server, in the box, and in his numbers.
TEST_F(RosterTest, SkillsAndEquipmentChange) {
  const auto context = Detail(1001);
  Open(context);
  Wait(0.5);
  Tap("cardInfo.skillButton");
  WaitUntil([&] { return Top() == "AllUnitChangeView"; });
  Wait(0.5);
  Tap("skillWindow.skillPrefab[1].button");
  Wait(0.2);
  TakePicture("roster_skill");
  Tap("skillWindow.changeButton");
  WaitUntil([&] { return !Get<ui::Button>("skillWindow.changeButton")->IsInteractable(); });
  const JsonObject skills = Call(Commands::CardBox::GetCard(1001))["skills"];
  EXPECT_EQ(skills.Collection().At(0)["equip_status"].As<i64>(), 0);
  EXPECT_EQ(skills.Collection().At(1)["equip_status"].As<i64>(), 1);
  Tap("toggleButtons.tabs[2]");
  Wait(0.3);
  Tap("runeWindow.runeEffectPrefab[0].button");
  TakePicture("roster_rune");
  Tap("toggleButtons.tabs[1]");
  WaitUntil([&] { return IsShown("equipmentWindow"); });
  Wait(0.5);
  Tap("equipmentWindow.slectPanel.iconPrefab[2].iconButton");
  Wait(0.2);
  TakePicture("roster_equipment");
  Tap("equipmentWindow.charDetailPanel.pagerRightButton");
  TakePicture("roster_equipment_attributes");

  // Another hero wears it: both agree to change.
  const i64 strong = context->selectCard->attack;
  Tap("equipmentWindow.slectPanel.iconPrefab[1].iconButton");
  Tap("equipmentWindow.changeButton");
  WaitUntil([&] { return Top() == "AllUnitChangeEquipmentView"; });
  Wait(0.3);
  TakePicture("roster_swap");
  Tap("yesButton");
  WaitUntil([&] { return Top() == "AllUnitChangeView"; });
  WaitUntil([&] { return !Get<ui::Button>("equipmentWindow.changeButton")->IsInteractable(); });
  Tap("closeButton");
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
  const Models::Card changed(Call(Commands::CardBox::GetCard(1001)).Dictionary());
  EXPECT_NE(changed.attack, strong);
  EXPECT_EQ(Text("cardInfo.attackText"), std::to_string(changed.attack));
  for (const auto& hero : context->cardBoxAll->cards) {
    if (hero->cardSeqId == 1001) EXPECT_EQ(hero->attack, changed.attack);
  }
  Tap("cardInfo.unEquipAllButton");
  WaitUntil([&] {
    return Models::Card(Call(Commands::CardBox::GetCard(1001)).Dictionary()).equipmentList.empty();
  });
}

// Two heroes change pieces only where both may wear what they get.
TEST_F(RosterTest, SwapsAreForbiddenForAReason) {
  constexpr i64 kJob = 101, kType = 7;
  struct Case {
    const char* reason;
    i64 wantedJob = 0, wantedHero = 0, givenJob = 0, givenHero = 0, givenType = 0;
  };
  const Case cases[] = {{""},
                        {"兵種", kJob + 1},
                        {"英傑", kJob, 1},
                        {"兵種", 0, 0, kJob + 1},
                        {"英傑", 0, 0, kJob, 1},
                        {"同系統", 0, 0, 0, 0, kType},
                        {"兵種", kJob + 1, 0, 0, 1, kType}};
  using Slots = Models::Equipments::Constants;
  Open("HomeView");
  for (const Case& each : cases) {
    const auto swap = std::make_shared<AllUnitChangeEquipmentViewContext>();
    const auto piece = [](i64 slot, i64 job, i64 hero, i64 type) {
      const auto made = New<Models::Equipments>();
      made->partType = Slots::PartTypeAccessory;
      made->partSlot = slot;
      made->job_id = job;
      made->cardId = hero;
      made->equipmentType = type;
      made->equipmentName = "緋桜の勾玉飾り";
      return made;
    };
    swap->cardInfo = Detail(1001)->selectCard;
    swap->otherCardInfo = New<Models::Card>(*Detail(1004)->selectCard);
    swap->cardInfo->jobId = swap->otherCardInfo->jobId = kJob;
    swap->equipmentsInfo = piece(Slots::PartSlotAccessory2, each.givenJob, each.givenHero, each.givenType);
    swap->otherEquipmentsInfo = piece(Slots::PartSlotAccessory1, each.wantedJob, each.wantedHero, 1);
    swap->otherCardInfo->equipmentList = List<Models::Equipments>::Of(
        {swap->otherEquipmentsInfo, piece(Slots::PartSlotAccessory2, 0, 0, kType)});
    Add(swap);
    Wait(0.3);
    const std::string reason = Text("tooltipMessageText");
    EXPECT_EQ(Get<ui::Button>("yesButton")->IsInteractable(), reason.empty());
    EXPECT_EQ(reason.empty(), std::string(each.reason).empty());
    EXPECT_NE(reason.find(each.reason), std::string::npos) << reason;
    if (each.givenType == kType) TakePicture("roster_forbidden");
    Tap("noButton");
    Wait(0.2);
  }
}

// A weapon is taken from the storehouse, changed with another hero's, taken off and found again: for each
// hero it is so in every list, also after a restart.
TEST_F(RosterTest, WeaponsChangeHands) {
  constexpr i64 kHayate = 1001, kOther = 1004, kStored = 5044, kOthers = 5011;
  const auto context = Detail(kHayate);
  const auto weaponOf = [](const Models::Card& hero) -> i64 {
    for (const auto& piece : hero.equipmentList) {
      if (piece->partSlot == Models::Equipments::Constants::PartSlotWeapon) return piece->equipmentSeqId;
    }
    return 0;
  };
  // As the server tells it, and as the hero list shows it.
  const auto weapons = [&] {
    std::pair<i64, i64> told;
    for (const JsonObject& row : Call(Commands::CardBox::GetCardsAll()).Collection()) {
      const Models::Card hero(row.Dictionary());
      if (hero.cardSeqId == kHayate) told.first = weaponOf(hero);
      if (hero.cardSeqId == kOther) told.second = weaponOf(hero);
    }
    return told;
  };
  const auto listed = [&] {
    std::pair<i64, i64> shown;
    for (const auto& hero : context->cardBoxAll->cards) {
      if (hero->cardSeqId == kHayate) shown.first = weaponOf(*hero);
      if (hero->cardSeqId == kOther) shown.second = weaponOf(*hero);
    }
    return shown;
  };
  const std::string panel = "equipmentWindow.charDetailPanel.";
  const auto choose = [&](i64 equipmentSeqId) {
    for (int place = 0; place < 16; ++place) {
      const std::string icon = "equipmentWindow.slectPanel.iconPrefab[" + std::to_string(place) + "]";
      const auto piece = Get<AllUnitEquipmentsListIcon>(icon);
      if (piece && piece->GetEquipmentsInfo()->equipmentSeqId == equipmentSeqId)
        return Tap(icon + ".iconButton");
    }
    ADD_FAILURE() << "piece " << equipmentSeqId << " is not offered";
  };
  // What the figure holds: the picture of that weapon in this hero's hand. On a phone he stands still.
  const auto holds = [&](const std::string& imageId) {
    Wait(1);
    const Ref<Object> figure = Find("equipmentWindow.uvAnimatorPrefab[0]");
    const Ref<Object> layer = figure ? figure->Find("weapon") : nullptr;
    const auto sheet = SpriteSheetService::Instance()->GetSpriteSheet("10125002_11_m_" + imageId + "/enemy",
                                                                      "pause", "weapon");
    return layer && sheet && layer->Get<UVAnimator>()->Sheet() == sheet;
  };
  const auto change = [&] {
    Tap("equipmentWindow.changeButton");
    WaitUntil([&] { return !Get<ui::Button>("equipmentWindow.changeButton")->IsInteractable(); });
    Wait(0.5);
  };
  Open(context);
  Wait(0.5);
  Tap("cardInfo.equipmentsIconPrefab[0].iconButton");
  WaitUntil([&] { return Top() == "AllUnitChangeView"; });
  Wait(0.5);
  const std::pair<i64, i64> before = weapons();
  ASSERT_EQ(before.second, kOthers);

  choose(kStored);
  const std::string told = Text(panel + "changeAbilityTexts[1]");  // "(-91)"
  const i64 attack = std::stoll(Text(panel + "abilityTexts[1]"));
  ASSERT_GT(told.size(), 2u);
  change();
  EXPECT_EQ(std::stoll(Text(panel + "abilityTexts[1]")), attack + std::stoll(told.substr(1)));
  EXPECT_EQ(weapons(), std::pair(kStored, kOthers));
  EXPECT_TRUE(holds("w101_0"));
  TakePicture("roster_armed");

  choose(kOthers);
  Tap("equipmentWindow.changeButton");
  WaitUntil([&] { return Top() == "AllUnitChangeEquipmentView"; });
  Wait(0.3);
  Tap("yesButton");
  WaitUntil([&] { return Top() == "AllUnitChangeView"; });
  WaitUntil([&] { return !Get<ui::Button>("equipmentWindow.changeButton")->IsInteractable(); });
  Wait(0.5);
  EXPECT_EQ(weapons(), std::pair(kOthers, kStored));
  EXPECT_TRUE(holds("w103_6"));

  Tap(panel + "removeButton");
  EXPECT_FALSE(holds("w103_6"));
  TakePicture("roster_unarmed");
  EXPECT_FALSE(Get<ui::Button>(panel + "removeButton")->IsInteractable());
  EXPECT_EQ(weapons(), std::pair(i64{0}, kStored));
  Tap("closeButton");
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
  Wait(0.3);
  EXPECT_EQ(listed(), weapons());

  Tap("cardInfo.autoEquipButton");
  Wait(1);
  EXPECT_EQ(weapons(), std::pair(before.first, kStored)) << "the strongest that nobody else wears";
  EXPECT_EQ(listed(), weapons());
  server.Restart(data.Path());
  EXPECT_EQ(weapons(), std::pair(before.first, kStored));
}

}  // namespace

}  // namespace Korvath
