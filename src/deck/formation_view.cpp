#include "contexts/deck.h"
#include "contexts/home.h"
#include "contexts/roster.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/card_box_all.h"
#include "records/deck.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/deck/formation_widgets.h"
#include "widgets/deck/strategy_list.h"
#include "widgets/lists/pager_variants.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

namespace {

constexpr i64 kFree = 0, kInADeck = 1;
constexpr i64 kJoins = 10200001;  // a voice
constexpr const char* kNotChanged = "部隊の設定に失敗しました";
constexpr const char* kNoHeroes = "一覧の取得に失敗しました";
constexpr platform::Color kLit{0.2f, 0.16f, 0.05f, 1}, kUnlit{0, 0, 0, 1};  // added to a figure

// Guests are only here for a while.
bool IsLasting(const Shared<Models::Card>& hero) {
  return !hero->provisional;
}

// Here the decks are made up, by two taps: on a hero and on a place, or on two places. The server decides
// each change, and what is shown is what it has answered.
class FormationView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }
  void OnUpdateByMailBox(const std::vector<std::string>&) override { StartStep(Initialize()); }

 private:
  static constexpr int kPlaces = 6, kMostHeroes = 5, kColumns = 4, kLiveRows = 5, kRowHeight = 183;

  // A place that was tapped. It stays chosen while another deck is shown, so that its hero can move there.
  struct Place {
    i32 deck = -1;
    i64 slot = -1;
    Shared<Models::Card> hero;  // nobody
    explicit operator bool() const { return deck >= 0; }
  };

  Step Initialize();
  Step LoadHeroes(std::string message);
  void Reset();
  void SetSortFilter();
  void ShowDeck();
  void ShowState(const Ref<FormationCard>& card);
  void ShowSelection();
  void PointAt(i64 slot);  // below 0: nowhere
  void ShowValues(const Shared<Models::Card>& underPointer, bool isPlace);

  const Shared<Models::Deck>& Deck() const { return DeckInfoList[showedDeckIndex]; }
  Shared<Models::Card> HeroAt(i64 slot) const;
  i64 SlotOf(int panel) const { return isFront ? panel : kPlaces - 1 - panel; }
  bool IsAway() const { return IsOnExpedition(Deck()); }
  bool IsFull() const { return std::ssize(Deck()->cards) >= kMostHeroes; }

  void OnClickCard(const Ref<CardIconBase>& card);
  void OnClickDeckCard(i64 slot);
  void Put(const Shared<Models::Card>& hero, i64 slot, bool speaks = true);
  void Begin(Step change);
  Step SetSlot(Shared<Models::Card> hero, i64 slot, bool speaks);
  Step MoveBetweenDecks(Shared<Models::Card> hero, i64 slot, bool speaks);
  Step UnsetSlot(i64 slot);
  Step UnsetAll();
  void TakeDeck(const Shared<Models::Deck>& deck);
  void TakeDecks(const JsonCollection& decks);
  void OpenCharacterDetail(const Shared<Models::Card>& hero);
  void OpenDeckDetail();
  void OnCloseWindow(bool isDirty);

  Ref<DeckFigures> figures = scene["figures"];
  std::array<Ref<FormationDeckCard>, kPlaces> panels = scene["panels"];
  Ref<DeckTabs> deckTabs = scene["deckTabs"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<ui::Image> strategyIcon = scene["strategyIcon"];
  Ref<ui::Text> strategyName = scene["strategyName"];
  Ref<ui::Text> deckLevelAvg = scene["deckLevelAvg"];
  Ref<ui::Text> deckLevelSum = scene["deckLevelSum"];
  Ref<ui::Button> deckDetailButton = scene["deckDetailButton"];
  Ref<ui::Button> changeViewRotate = scene["changeViewRotate"];
  Ref<Object> expeditionTelop = scene["expeditionTelop"];
  Ref<Object> deckFullImage = scene["deckFullImage"];
  Ref<FormationCharInfoPopup> cardInfoPopUpDeck = scene["cardInfoPopUpDeck"];
  Ref<FormationCharInfoPopup> cardInfoPopUpList = scene["cardInfoPopUpList"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Text> cardBoxInfo = scene["cardBoxInfo"];
  Ref<ScrollPagerLimitMemory> cardScrollPager = scene["cardScrollPager"];
  Template<FormationCard> cardTemplate = scene["cardTemplate"];
  Ref<ui::Button> characterDetailButton = scene["characterDetailButton"];
  Ref<ui::Button> removeMemberButton = scene["removeMemberButton"];
  Ref<ui::Button> removeAllButton = scene["removeAllButton"];

  std::shared_ptr<FormationViewContext> context;
  List<Models::Card> cardDataList;
  List<Models::Deck> DeckInfoList;
  std::vector<Ref<FormationCard>> cards;  // nothing for who is still far away
  int showedDeckIndex = 0;
  bool isFront = true;
  Shared<Models::Card> clickCard;  // picked in the list
  Place selected;
  StepHandle changing;
};

Step FormationView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<FormationViewContext>();
  showedDeckIndex = context->deckIndex;
  sortFilterButton->RestoreCard(SaveDataKeys::SelectFilterSortCardFormation,
                                {this, [this] { SetSortFilter(); }});
  cardScrollPager->_MaskAtomFunc = {this, [this](int index) {
                                      if (index >= 0 && index < std::ssize(cards) && cards[index])
                                        cards[index]->ImageDisable();
                                    }};
  cardScrollPager->_UnMaskAtomFunc = {
      this, [this](int index) {
        if (index >= 0 && index < std::ssize(cards) && cards[index] && !cards[index]->IsUseSprite())
          cards[index]->Setup(nullptr);
      }};
  for (int panel = 0; panel < kPlaces; ++panel) {
    panels[panel]->eventClick.Add(this, [this, panel] { OnClickDeckCard(SlotOf(panel)); });
    panels[panel]->eventMouseOver.Add(this,
                                      [this, panel](bool isOver) { PointAt(isOver ? SlotOf(panel) : -1); });
  }
  figures->eventClick.Add(this, [this](i64 slot) { OnClickDeckCard(slot); });
  figures->eventMouseOver.Add(this,
                              [this](const Shared<Models::Card>& hero) { PointAt(hero ? hero->slot : -1); });
  deckTabs->onClickEvent.Add(this, [this](int deck) {
    if (IsAway()) selected = {};  // nobody goes along
    showedDeckIndex = deck;
    clickCard = nullptr;
    ShowDeck();
  });
  backButton->OnPress(this, [this] {
    if (!context->closeWindow) return ChangeView<HomeViewContext>();
    RemoveSelf();
    context->closeWindow(DeckInfoList);
  });
  deckDetailButton->OnPress(this, [this] { OpenDeckDetail(); });
  changeViewRotate->OnPress(this, [this] {
    isFront = !isFront;
    ShowDeck();
  });
  characterDetailButton->OnPress(this,
                                 [this] { OpenCharacterDetail(clickCard ? clickCard : selected.hero); });
  removeMemberButton->OnPress(this, [this] { Begin(UnsetSlot(selected.slot)); });
  removeAllButton->OnPress(this, [this] { Begin(UnsetAll()); });
  co_await Initialize();
}

Step FormationView::Initialize() {
  co_await LoadHeroes("英傑一覧の取得に失敗しました。");
  TakeDecks(co_await AskList(Commands::Deck::GetAll(), "部隊情報の取得に失敗しました。"));
  const Models::UserStatus& user = *UserService::Instance()->status;
  cardBoxInfo->text = platform::Format("{0}/{1}", user.cardCount, user.maxCardCount);
  Reset();
}

Step FormationView::LoadHeroes(std::string message) {
  const JsonCollection heroes = co_await AskList(Commands::CardBox::GetCardsAll(), std::move(message));
  cardDataList = List<Models::Card>::Of();
  for (const JsonObject& hero : heroes) cardDataList->push_back(New<Models::Card>(hero.Dictionary()));
}

void FormationView::TakeDecks(const JsonCollection& decks) {
  DeckInfoList = List<Models::Deck>::Of();
  for (const JsonObject& deck : decks) DeckInfoList->push_back(New<Models::Deck>(deck.Dictionary()));
}

// Nothing is chosen any more.
void FormationView::Reset() {
  deckTabs->Setup(DeckInfoList, showedDeckIndex);
  clickCard = nullptr;
  selected = {};
  const int page = cards.empty() ? 1 : cardScrollPager->GetPageNum();
  SetSortFilter();
  cardScrollPager->SetPage(std::min(page, cardScrollPager->GetMaxPageNum()));
  ShowDeck();
}

// --- The list.

void FormationView::SetSortFilter() {
  const List<Models::Card> heroes = sortFilterButton->Arrange(cardDataList);
  const int count = static_cast<int>(heroes.size());
  cards.assign(count, nullptr);
  cardScrollPager->SetChildren(
      this, cardTemplate, count, [this, heroes](const Ref<FormationCard>& added, int index) {
        cards[index] = added;
        added->SetupCard(heroes[index]);
        added->cardIndex = index;
        added->SetEventClick({this, [this](const Ref<CardIconBase>& card) { OnClickCard(card); }});
        added->SetEventLongPress(
            {this, [this](const Ref<CardIconBase>& card) { OpenCharacterDetail(card->GetCardInfo()); }});
        added->eventMouseOver = {this, [this](const Shared<Models::Card>& over) { ShowValues(over, false); }};
        added->Setup(nullptr);
        ShowState(added);
      });
  cardScrollPager->InitializeGridXY(kColumns, kLiveRows, 96, kRowHeight, count);
  cardScrollPager->SetForcePageOne();
}

// The first deck keeps somebody who can lead it, and who is only here for a while cannot.
void FormationView::ShowState(const Ref<FormationCard>& card) {
  const Models::Card& hero = *card->GetCardInfo();
  card->SetSelectFrameActive(clickCard && hero.cardSeqId == clickCard->cardSeqId);
  if (!DeckInfoList) return;
  const auto& first = DeckInfoList[0]->cards;
  const auto lasting = std::ranges::count_if(first, IsLasting);
  const bool isLeaderChosen =
      showedDeckIndex == 0 && selected.deck == 0 && selected.hero && selected.hero->leader;
  const bool isNeeded =
      hero.deckIndex == 0 && hero.location == 1 && (first.size() <= 1 || (lasting <= 1 && !hero.provisional));
  card->SetButtonAvailablity(showedDeckIndex, isNeeded || (isLeaderChosen && hero.provisional));
}

// --- The deck.

Shared<Models::Card> FormationView::HeroAt(i64 slot) const {
  for (const auto& hero : Deck()->cards) {
    if (hero->slot == slot) return hero;
  }
  return nullptr;
}

void FormationView::ShowDeck() {
  const Models::Deck& deck = *Deck();
  strategyName->text = deck.strategyName;
  strategyIcon->sprite = StrategySign(deck.strategyId);
  strategyIcon->object.SetActive(strategyIcon->sprite != nullptr);
  deckLevelAvg->text = deck.cards.empty() ? "--" : std::to_string(AverageLevel(Deck()));
  deckLevelSum->text = deck.cards.empty() ? "--" : std::to_string(deck.GetLevelSum());
  figures->Setup(Deck(), isFront);
  expeditionTelop->SetActive(IsAway());
  deckDetailButton->SetInteractable(!IsAway());
  ShowSelection();
}

// All that follows from what is chosen.
void FormationView::ShowSelection() {
  const bool isHere = selected.deck == showedDeckIndex;
  const bool isFirst = showedDeckIndex == 0;
  for (const Ref<FormationCard>& card : cards) {
    if (card) ShowState(card);
  }
  const Shared<Models::Card> comes = clickCard ? clickCard : isHere ? nullptr : selected.hero;
  const bool isLastLeader = comes && comes->deckIndex == 0 && !comes->provisional &&
                            std::ranges::count_if(DeckInfoList[0]->cards, IsLasting) <= 1;
  for (int panel = 0; panel < kPlaces; ++panel) {
    const i64 slot = SlotOf(panel);
    const Shared<Models::Card> hero = HeroAt(slot);
    const bool isChosen = isHere && selected.slot == slot;
    // A sixth cannot join, and who is only here for a while cannot lead the first deck, whichever of the two
    // is moved.
    const bool isClosed = (clickCard && (IsAway() || (!hero && IsFull()))) ||
                          (comes && comes->provisional && hero && hero->leader && isFirst) ||
                          (isLastLeader && !isFirst && hero && hero->provisional);
    panels[panel]->SetSelected(isChosen);
    panels[panel]->SetFull(isClosed);
    figures->SetInteractable(slot, !isClosed);
    figures->SetTint(slot, isChosen ? kLit : kUnlit);
  }
  const Shared<Models::Card> picked = clickCard ? clickCard : isHere && !IsAway() ? selected.hero : nullptr;
  for (int panel = 0; panel < kPlaces; ++panel) panels[panel]->ShowJobTint(picked, SlotOf(panel));
  cardInfoPopUpDeck->object.SetActive(false);
  cardInfoPopUpList->object.SetActive(false);
  ShowValues(nullptr, false);

  const auto& heroes = Deck()->cards;
  const auto lasting = std::ranges::count_if(heroes, IsLasting);
  const bool isNeeded = isFirst && isHere && selected.hero && !selected.hero->provisional && lasting <= 1;
  characterDetailButton->SetInteractable(clickCard || (isHere && selected.hero));
  changeViewRotate->SetInteractable(!clickCard);
  removeMemberButton->SetInteractable(isHere && selected.hero && !isNeeded && !IsAway());
  removeAllButton->SetInteractable(heroes.size() > (isFirst ? 1 : 0) && !IsAway() && !clickCard && !isHere);
}

// Whoever is pointed at lights up like the chosen one.
void FormationView::PointAt(i64 slot) {
  for (i64 at = 0; at < kPlaces; ++at) {
    const bool isChosen = selected.deck == showedDeckIndex && selected.slot == at;
    figures->SetTint(at, isChosen || at == slot ? kLit : kUnlit);
  }
  ShowValues(HeroAt(slot), slot >= 0);
}

// On the left who is chosen in the deck, on the right who might take the place.
void FormationView::ShowValues(const Shared<Models::Card>& underPointer, bool isPlace) {
  const bool isChosen = static_cast<bool>(selected);
  const bool isOther = underPointer && underPointer != selected.hero && (!isPlace || isChosen);
  const Shared<Models::Card> right = isOther ? underPointer : clickCard;
  if (isChosen) {
    cardInfoPopUpDeck->Setup(selected.hero);
  } else if (isPlace) {
    cardInfoPopUpDeck->Setup(underPointer);
  } else {
    cardInfoPopUpDeck->object.SetActive(false);
  }
  if (right) {
    cardInfoPopUpList->Setup(right);
  } else {
    cardInfoPopUpList->object.SetActive(false);
  }
  // A sixth can only take somebody's place. Who that would be is told where the sign hangs.
  const bool isForPlace = selected.deck == showedDeckIndex && selected && !selected.hero;
  const bool isForHero =
      clickCard && clickCard->deckIndex != showedDeckIndex && !IsAway() && !(isPlace && underPointer);
  deckFullImage->SetActive(IsFull() && (isForPlace || isForHero));
}

// --- Taps.

void FormationView::OnClickCard(const Ref<CardIconBase>& card) {
  const Shared<Models::Card> hero = card->GetCardInfo();
  TutorialService::Instance()->OnCheckPoint();
  const bool isHere = selected && selected.deck == showedDeckIndex;
  const Place place = std::exchange(selected, {});
  const bool hasRoom = place.hero || !IsFull();
  if (isHere && hasRoom && !IsAway()) return Put(hero, place.slot, false);
  clickCard = clickCard && clickCard->cardSeqId == hero->cardSeqId ? nullptr : hero;
  ShowSelection();
}

void FormationView::OnClickDeckCard(i64 slot) {
  TutorialService::Instance()->OnCheckPoint();
  const Shared<Models::Card> hero = HeroAt(slot);
  if (clickCard) return Put(clickCard, slot);
  const bool isHere = selected.deck == showedDeckIndex;
  if (isHere && selected.slot == slot) {
    selected = {};
  } else if (IsAway()) {
    selected = {showedDeckIndex, slot, hero};
  } else if (isHere && selected.hero) {
    return Put(selected.hero, slot);
  } else if (isHere && hero) {
    return Put(hero, selected.slot);
  } else if (!isHere && selected.hero && hero) {
    return Put(selected.hero, slot);
  } else {
    selected = {showedDeckIndex, slot, hero};
  }
  ShowSelection();
}

void FormationView::Put(const Shared<Models::Card>& hero, i64 slot, bool speaks) {
  const bool isElsewhere = hero->deckIndex >= 0 && hero->deckIndex != showedDeckIndex;
  Begin(isElsewhere ? MoveBetweenDecks(hero, slot, speaks) : SetSlot(hero, slot, speaks));
}

void FormationView::Begin(Step change) {
  if (!changing.IsRunning()) changing = StartStep(std::move(change));
}

// --- What the server answers.

Step FormationView::SetSlot(Shared<Models::Card> hero, i64 slot, bool speaks) {
  const JsonDictionary deck = co_await Ask(
      Commands::Deck::SetSlot(showedDeckIndex, static_cast<i32>(slot), hero->cardSeqId), kNotChanged);
  if (speaks) SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, kJoins);
  TakeDeck(New<Models::Deck>(deck));
  Reset();
}

Step FormationView::MoveBetweenDecks(Shared<Models::Card> hero, i64 slot, bool speaks) {
  const JsonCollection decks =
      co_await AskList(Commands::Deck::MoveBetweenDecks(hero->deckIndex, static_cast<i32>(hero->slot),
                                                        showedDeckIndex, static_cast<i32>(slot)),
                       kNotChanged);
  if (speaks) SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, kJoins);
  TakeDecks(decks);
  co_await LoadHeroes(kNoHeroes);
  Reset();
}

// Nothing is told of the deck, whose next hero leads when the leader has gone.
Step FormationView::UnsetSlot(i64 slot) {
  const Shared<Models::Deck> deck = Deck();
  co_await Ask(Commands::Deck::UnsetSlot(deck->deckIndex, static_cast<i32>(slot)), kNotChanged);
  deck->cards = deck->cards.Where([=](const auto& hero) { return hero->slot != slot; });
  if (std::ranges::none_of(deck->cards, [](const auto& hero) { return hero->leader; })) {
    Shared<Models::Card> next;
    for (const auto& hero : deck->cards) {
      if (IsLasting(hero) && (!next || hero->slot < next->slot)) next = hero;
    }
    if (next) next->leader = true;
  }
  TakeDeck(deck);
  Reset();
}

Step FormationView::UnsetAll() {
  const JsonDictionary deck = co_await Ask(Commands::Deck::UnsetAll(showedDeckIndex), kNotChanged);
  DeckInfoList[showedDeckIndex] = New<Models::Deck>(deck);
  co_await LoadHeroes(kNoHeroes);
  Reset();
}

// The heroes of the list learn where they stand now.
void FormationView::TakeDeck(const Shared<Models::Deck>& deck) {
  for (const auto& hero : cardDataList) {
    const auto member = std::ranges::find(deck->cards, hero->cardSeqId, &Models::Card::cardSeqId);
    if (member != deck->cards.end()) {
      hero->deckIndex = deck->deckIndex;
      hero->slot = (*member)->slot;
      hero->leader = (*member)->leader;
      hero->location = (*member)->location;  // who rests goes on resting
    } else if (hero->deckIndex == deck->deckIndex) {
      hero->deckIndex = -1;
      hero->slot = 0;
      hero->leader = false;
      if (hero->location == kInADeck) hero->location = kFree;
    }
  }
  DeckInfoList[showedDeckIndex] = deck;
}

// --- Other screens.

void FormationView::OpenCharacterDetail(const Shared<Models::Card>& hero) {
  const auto detail = std::make_shared<AllUnitInfoViewContext>();
  detail->selectCard = hero;
  detail->cardBoxAll = New<Models::CardBoxAll>();
  detail->cardBoxAll->SetCardByCardType(cardDataList, AllUnitCardType::Card);
  detail->bgKey = "formation";
  detail->closeWindow = {this, [this](const List<Models::Card>&, bool isDirty) { OnCloseWindow(isDirty); }};
  ViewService::Instance()->AddView(detail);
}

void FormationView::OnCloseWindow(bool isDirty) {
  clickCard = nullptr;
  selected = {};
  ShowSelection();
  if (isDirty) StartStep(Initialize());
}

void FormationView::OpenDeckDetail() {
  const auto detail = std::make_shared<DeckDetailViewContext>();
  detail->deckIndex = showedDeckIndex;
  detail->callback = {this, [this](bool isDirty) { OnCloseWindow(isDirty); }};
  ViewService::Instance()->AddView(detail);
}

const platform::Screen<FormationView> screen("FormationView");

}  // namespace

}  // namespace Korvath
