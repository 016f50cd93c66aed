#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/error_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"
#include "tower/tower_widgets.h"
#include "widgets/buttons/buttons.h"
#include "widgets/deck/formation_widgets.h"
#include "widgets/deck/strategy_list.h"
#include "widgets/pointer/tooltip_shower.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

// A hero of the crew, with what life is left.
class BattleTowerFormationCard : public CardIconBase {
 public:
  Callback<void(Shared<Models::Card>)> onMouseOver;  // nothing when the pointer leaves

  void Show(const Shared<Models::Card>& hero, bool isFormed) {
    SetupCard(hero);
    Setup(nullptr);
    hpGuage->SetExpInfo(hero->hp, hero->maxHp);
    const bool isDead = hero->hp <= 0;
    isFree = !isDead && !isFormed;
    cannotSelectFilter->SetActive(!isFree);
    cannotSelectReason->text = isDead ? "戦闘不能" : "編成中";
    cannotSelectReason->object.SetActive(!isFree);
  }
  Event<>& OnHold() { return OnLongPress(button->object); }

  void OnHover(bool isOver) override {
    CardIconBase::OnHover(isOver && isFree);
    onMouseOver(isOver ? cardInfo : nullptr);
  }

 protected:
  bool ShowsState() const override { return false; }
  bool TakesClicks() const override { return isFree; }

 private:
  Ref<ExpGuage> hpGuage = scene["hpGuage"];
  Ref<Object> cannotSelectFilter = scene["cannotSelectFilter"];
  Ref<ui::Text> cannotSelectReason = scene["cannotSelectReason"];
  bool isFree = true;
};

// A place, with the life of whoever stands there.
class BattleTowerSlotPanel : public FormationDeckCard {
 public:
  void SetUp(const Shared<Models::Card>& hero) {
    charaInfo->SetActive(hero != nullptr);
    if (!hero) return;
    level->text = std::to_string(hero->level);
    hpGuage->SetExpInfo(hero->hp, hero->maxHp);
  }
  // Over the figures, so that nobody in front hides whose life is short.
  void PutInfoIn(const Ref<Object>& plates) { charaInfo->SetParent(plates.Get(), platform::Keep::World); }

 private:
  Ref<Object> charaInfo = scene["charaInfo"];
  Ref<ui::Text> level = scene["level"];
  Ref<ExpGuage> hpGuage = scene["hpGuage"];
};

namespace {

// Here the crew's deck is made up, by two taps, and leaves for its floor. The server decides each change.
class BattleTowerFormationView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  static constexpr int kPlaces = 6, kCells = 8, kColumns = 4;

  void BindButtons();
  void Initialize();
  void SetSortFilter();
  void ShowDeck();
  void ShowSelection();
  void ShowValues(const Shared<Models::Card>& underPointer, bool isPlace);
  void ShowWarning();

  Shared<Models::Card> HeroAt(i64 slot) const;
  Shared<Models::Card> Picked() const;
  i64 SlotOf(int panel) const { return isFront ? panel : kPlaces - 1 - panel; }

  void OnClickBoxCard(const Shared<Models::Card>& hero);
  void OnClickDeckCard(i64 slot);
  void Begin(Step step);
  Step Put(Shared<Models::Card> hero, i64 slot);
  Step Unset(RpcCommand command);
  void OnDeckChanged(const Shared<Models::BattleTowerDeck>& newDeck);
  void OnCloseInfoWindow(const List<Models::Card>& heroes);
  Step EnterBattleTower();

  Ref<SwitchableImage> backgroundImage = scene["backgroundImage"];
  std::array<Ref<BattleTowerSlotPanel>, kPlaces> slotPanels = scene["slotPanels"];
  Ref<DeckFigures> figures = scene["figures"];
  Ref<Object> plates = scene["plates"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<ui::Image> strategyIcon = scene["strategyIcon"];
  Ref<ui::Text> strategy = scene["strategy"];
  Ref<ui::Text> deckLevelAvg = scene["deckLevelAvg"];
  Ref<ui::Text> deckLevelSum = scene["deckLevelSum"];
  Ref<ui::Button> deckDetailButton = scene["deckDetailButton"];
  Ref<ui::Button> removeDeckButton = scene["removeDeckButton"];
  Ref<ui::Button> removeDeckAllButton = scene["removeDeckAllButton"];
  Ref<ui::Button> rotateDeckButton = scene["rotateDeckButton"];
  Ref<Object> fullImage = scene["fullImage"];
  Ref<FormationCharInfoPopup> cardInfoPopUpDeck = scene["cardInfoPopUpDeck"];
  Ref<FormationCharInfoPopup> cardInfoPopUpList = scene["cardInfoPopUpList"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Text> cardCountText = scene["cardCountText"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<BattleTowerFormationCard> cardPrefab = scene["cardPrefab"];
  Template<Object> emptyCardIcon = scene["emptyCardIcon"];
  Ref<ui::Text> alert = scene["alert"];
  Ref<CheckBoxButton> skipBattleToggle = scene["skipBattleToggle"];
  Ref<Object> fire = scene["fire"];
  Ref<ui::Button> startButton = scene["startButton"];
  // Over what cannot be pressed now; they say why.
  Ref<TooltipShowerExist> skipTooltip = scene["skipTooltip"];
  Ref<TooltipShowerExist> startTooltip = scene["startTooltip"];

  std::shared_ptr<BattleTowerFormationViewContext> context;
  List<Models::Card> crew = List<Models::Card>::Of();
  Shared<Models::BattleTowerDeck> deck = New<Models::BattleTowerDeck>();
  std::vector<Ref<BattleTowerFormationCard>> cards;
  i64 pickedHero = 0;   // of the list, by its sequence id
  i64 pickedSlot = -1;  // never both
  bool isFront = true;
  StepHandle changing;
};

Step BattleTowerFormationView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<BattleTowerFormationViewContext>();
  backgroundImage->ChangeTexture(context->deckBackgroundId);
  BindButtons();
  // Without an answer that says something, the crew or the deck is empty.
  if (context->cardList) {
    crew = context->cardList;
  } else {
    const JsonObject heroes = co_await RpcService::Instance()->CallWait(Commands::BattleTower::GetCrewsAll());
    for (const JsonObject& hero : heroes.Collection()) crew->push_back(New<Models::Card>(hero.Dictionary()));
  }
  const JsonObject loaded = co_await RpcService::Instance()->CallWait(Commands::BattleTower::GetDeck());
  OnDeckChanged(New<Models::BattleTowerDeck>(loaded.Dictionary()));
}

void BattleTowerFormationView::BindButtons() {
  sortFilterButton->RestoreCard(SaveDataKeys::SelectFilterSortBattleTowerFormationCard, {this, [this] {
                                                                                           pickedHero = 0;
                                                                                           SetSortFilter();
                                                                                           ShowSelection();
                                                                                         }});
  for (int panel = 0; panel < kPlaces; ++panel) {
    slotPanels[panel]->eventClick.Add(this, [this, panel] { OnClickDeckCard(SlotOf(panel)); });
    slotPanels[panel]->eventMouseOver.Add(
        this, [this, panel](bool isOver) { ShowValues(isOver ? HeroAt(SlotOf(panel)) : nullptr, isOver); });
    slotPanels[panel]->PutInfoIn(plates);
  }
  figures->eventClick.Add(this, [this](i64 slot) { OnClickDeckCard(slot); });
  figures->eventMouseOver.Add(
      this, [this](const Shared<Models::Card>& hero) { ShowValues(hero, hero != nullptr); });
  backButton->OnPress(this, [] { ChangeView<BattleTowerViewContext>(); });
  deckDetailButton->OnPress(this, [this] {
    const auto detail = std::make_shared<BattleTowerDeckDetailViewContext>();
    detail->deck = deck;
    detail->callback = {this,
                        [this](const Shared<Models::BattleTowerDeck>& changed) { OnDeckChanged(changed); }};
    ViewService::Instance()->AddModalView(detail);
  });
  removeDeckButton->OnPress(this, [this] {
    Begin(
        Unset(Commands::BattleTower::UnsetSlot(static_cast<i32>(pickedSlot), HeroAt(pickedSlot)->cardSeqId)));
  });
  removeDeckAllButton->OnPress(this, [this] { Begin(Unset(Commands::BattleTower::UnsetAll())); });
  rotateDeckButton->OnPress(this, [this] {
    isFront = !isFront;
    ShowDeck();
  });
  startButton->OnPress(this, [this] { Begin(EnterBattleTower()); });
}

// --- The list.

void BattleTowerFormationView::SetSortFilter() {
  scrollPager->AllChildDestroy();
  cards.clear();
  for (const auto& hero : sortFilterButton->Arrange(crew)) {
    const bool isFormed = std::ranges::any_of(
        deck->cards, [&](const auto& placed) { return placed->cardSeqId == hero->cardSeqId; });
    const Ref<BattleTowerFormationCard>& card = cards.emplace_back(cardPrefab.Create());
    card->Show(hero, isFormed);
    card->SetEventClick({this, [this, hero](const Ref<CardIconBase>&) { OnClickBoxCard(hero); }});
    card->onMouseOver = {this, [this](const Shared<Models::Card>& over) { ShowValues(over, false); }};
    const bool isCrow = hero->cardType == Models::Card::Constants::CardTypeSynthesis;
    card->OnHold().Add(this, [this, hero, isCrow] {
      if (isCrow || TutorialService::Instance()->already()) return;
      // Others may wear what this one wants.
      OpenHero(hero, nullptr, {this, [this](const List<Models::Card>& changed, bool isDirty) {
                                 if (isDirty) OnCloseInfoWindow(changed);
                               }});
    });
    scrollPager->SetChild(card->object);
  }
  cardCountText->text = platform::Format("{0}/{1}", cards.size(), crew.size());
  int cells = static_cast<int>(cards.size());
  for (; cells < kCells || cells % kColumns != 0; ++cells) scrollPager->SetChild(*emptyCardIcon.Create());
  scrollPager->SetForcePageOne();
}

// --- The deck.

Shared<Models::Card> BattleTowerFormationView::HeroAt(i64 slot) const {
  for (const auto& hero : deck->cards) {
    if (hero->slot == slot) return hero;
  }
  return nullptr;
}

Shared<Models::Card> BattleTowerFormationView::Picked() const {
  for (const auto& hero : crew) {
    if (pickedHero != 0 && hero->cardSeqId == pickedHero) return hero;
  }
  return nullptr;
}

// Crew and deck share one record for each hero.
void BattleTowerFormationView::OnDeckChanged(const Shared<Models::BattleTowerDeck>& newDeck) {
  deck = newDeck;
  for (Shared<Models::Card>& hero : crew) {
    for (const auto& placed : deck->cards) {
      if (placed->cardSeqId == hero->cardSeqId) hero = placed;
    }
  }
  const int page = cards.empty() ? 1 : scrollPager->GetPageNum();
  Initialize();
  scrollPager->SetPage(std::min(page, scrollPager->GetMaxPageNum()));
}

void BattleTowerFormationView::Initialize() {
  pickedHero = 0;
  pickedSlot = -1;
  SetSortFilter();
  strategy->text = deck->strategyName;
  strategyIcon->sprite = StrategySign(deck->strategyId);
  strategyIcon->object.SetActive(strategyIcon->sprite != nullptr);
  deckLevelAvg->text = deck->GetDeckLevelAvg();
  deckLevelSum->text = deck->GetDeckLevelSum();
  skipBattleToggle->Toggle()->SetInteractable(deck->skipFlag);
  skipBattleToggle->Text()->color.a = deck->skipFlag ? 1 : 0.5f;
  if (!deck->skipFlag) skipBattleToggle->SetChecked(false);
  skipTooltip->object.SetActive(!deck->skipFlag);
  ShowWarning();
  ShowDeck();
}

void BattleTowerFormationView::ShowWarning() {
  const auto isDown = [](const auto& hero) { return hero->hp <= 0; };
  const bool isDeckHurt = std::ranges::any_of(deck->cards, isDown);
  if (!crew.empty() && std::ranges::all_of(crew, isDown)) {
    alert->text = "派遣隊が全て戦闘不能です（体力回復は毎日14時に行われます）";
  } else {
    alert->text = isDeckHurt ? "体力が0の英傑が編成されているため出撃できません" : "";
  }
  alert->object.SetActive(!alert->text.empty());
  startButton->SetInteractable(!deck->cards.empty() && !isDeckHurt);
  startTooltip->object.SetActive(isDeckHurt);
  fire->SetActive(startButton->IsInteractable());
}

void BattleTowerFormationView::ShowDeck() {
  const auto shown = New<Models::Deck>();
  shown->cards = deck->cards;
  figures->Setup(shown, isFront);
  for (int panel = 0; panel < kPlaces; ++panel) slotPanels[panel]->SetUp(HeroAt(SlotOf(panel)));
  ShowSelection();
}

// All that follows from what is picked.
void BattleTowerFormationView::ShowSelection() {
  const Shared<Models::Card> hero = Picked(), placed = HeroAt(pickedSlot);
  for (const Ref<BattleTowerFormationCard>& card : cards) {
    card->SetSelectFrameActive(hero && card->GetCardInfo()->cardSeqId == hero->cardSeqId);
  }
  for (int panel = 0; panel < kPlaces; ++panel) {
    const i64 slot = SlotOf(panel);
    slotPanels[panel]->SetSelected(slot == pickedSlot);
    slotPanels[panel]->ShowJobTint(hero ? hero : placed, slot);
    slotPanels[panel]->SetFull(deck->IsFull() && hero && !HeroAt(slot));  // a sixth cannot join
    figures->SetTint(
        slot, slot == pickedSlot ? platform::Color{0.2f, 0.16f, 0.05f, 1} : platform::Color{0, 0, 0, 1});
  }
  fullImage->SetActive(deck->IsFull() && pickedSlot >= 0 && !placed);
  removeDeckButton->SetInteractable(placed != nullptr);
  removeDeckAllButton->SetInteractable(!hero && pickedSlot < 0 && !deck->cards.empty());
  ShowValues(nullptr, false);
}

// On the left who stands in the deck, on the right who might take the place.
void BattleTowerFormationView::ShowValues(const Shared<Models::Card>& underPointer, bool isPlace) {
  const bool isPlacePicked = pickedSlot >= 0;
  const bool isOther = underPointer && underPointer != HeroAt(pickedSlot) && (!isPlace || isPlacePicked);
  const Shared<Models::Card> right = isOther ? underPointer : Picked();
  cardInfoPopUpDeck->object.SetActive(isPlacePicked || isPlace);
  if (isPlacePicked || isPlace) cardInfoPopUpDeck->Setup(isPlacePicked ? HeroAt(pickedSlot) : underPointer);
  cardInfoPopUpList->object.SetActive(right != nullptr);
  if (right) cardInfoPopUpList->Setup(right);
}

// --- Taps.

void BattleTowerFormationView::OnClickBoxCard(const Shared<Models::Card>& hero) {
  if (pickedSlot >= 0) return Begin(Put(hero, pickedSlot));
  pickedHero = pickedHero == hero->cardSeqId ? 0 : hero->cardSeqId;
  ShowSelection();
}

void BattleTowerFormationView::OnClickDeckCard(i64 slot) {
  const Shared<Models::Card> here = HeroAt(slot), before = HeroAt(pickedSlot);
  if (const Shared<Models::Card> hero = Picked()) return Begin(Put(hero, slot));
  if (pickedSlot >= 0 && pickedSlot != slot && (before || here)) {
    return Begin(before ? Put(before, slot) : Put(here, pickedSlot));
  }
  pickedSlot = pickedSlot == slot ? -1 : slot;
  ShowSelection();
}

void BattleTowerFormationView::Begin(Step step) {
  if (!changing.IsRunning()) changing = StartStep(std::move(step));
}

// Who was refused says nothing.
Step BattleTowerFormationView::Put(Shared<Models::Card> hero, i64 slot) {
  constexpr i64 kJoins = 10200001;
  const JsonObject answer = co_await RpcService::Instance()->CallWait(
      Commands::BattleTower::SetSlot(static_cast<i32>(slot), hero->cardSeqId));
  if (answer.IsDictionary()) SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, kJoins);
  OnDeckChanged(answer.IsDictionary() ? New<Models::BattleTowerDeck>(answer.Dictionary()) : deck);
}

Step BattleTowerFormationView::Unset(RpcCommand command) {
  constexpr i32 kRefused = 500;
  const JsonObject answer = co_await RpcService::Instance()->CallWait(std::move(command));
  if (answer.IsDictionary()) {
    OnDeckChanged(New<Models::BattleTowerDeck>(answer.Dictionary()));
  } else {
    ErrorService::ShowError(kRefused, "英傑の編成解除に失敗しました。");
  }
}

// What the hero's own screen has changed is taken over; life and place are the tower's.
void BattleTowerFormationView::OnCloseInfoWindow(const List<Models::Card>& heroes) {
  const auto take = [&](List<Models::Card>& list) {
    for (Shared<Models::Card>& known : list) {
      for (const auto& news : heroes) {
        if (news->cardSeqId != known->cardSeqId || news == known) continue;
        news->hp = known->hp;
        news->slot = known->slot;
        news->leader = known->leader;
        known = news;
      }
    }
  };
  take(deck->cards);
  take(crew);
  OnDeckChanged(deck);
}

Step BattleTowerFormationView::EnterBattleTower() {
  constexpr i64 kSetsOut = 10090001;
  if (skipBattleToggle->Checked()) {
    const auto skip = std::make_shared<BattleTowerSkipCheckPopUpContext>();
    skip->skipTowerNumber = deck->skipTowerNumber;
    ViewService::Instance()->AddModalView(skip);
    co_return;
  }
  const JsonDictionary floor =
      co_await AskTower(Commands::BattleTower::Enter(context->battleTowerId), "討伐開始に失敗しました");
  if (floor.IsNothing()) co_return;
  const LoadingLightCover cover;
  for (const auto& hero : deck->cards) {
    if (hero->leader) SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, kSetsOut);
  }
  co_await SoundService::Instance()->WaitFinishPlayingSoundEffect(SoundService::VOICE_01);
  SoundService::Instance()->StopVoice(SoundService::VOICE_01);
  GoToFloor(floor, context->battleTowerId);
}

const platform::Part<BattleTowerFormationCard> card;
const platform::Part<BattleTowerSlotPanel> panel;
const platform::Screen<BattleTowerFormationView> screen("BattleTowerFormationView");

}  // namespace

}  // namespace Korvath
