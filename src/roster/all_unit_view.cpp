/*
 * Lists the player's heroes or crows in a paged grid and shows the chosen one beside it. Cards
 * flow from cardBoxAll through the tab into allCardList, through sorting and filtering into
 * shownCards, and from there into icons that share the same index. A new tab, filter or box
 * rebuilds the grid from its stage of that path, after which the selection is looked up again.
 * From here the player can name the main hero or move on to the detail and sale screens.
 */
#include "contexts/bonds.h"
#include "contexts/home.h"
#include "contexts/roster.h"
#include "core/config_service.h"
#include "menus/header.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/card_box_all.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/events/event_pin.h"
#include "widgets/figures/ui_character.h"
#include "widgets/heroes/card_box.h"
#include "widgets/heroes/info_tab.h"
#include "widgets/lists/pager_variants.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

// All heroes and crows that the player has.
class AllUnitView : public ViewBase {
 public:
  using Context = AllUnitViewContext;
  using CardType = AllUnitCardType;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }
  void OnUpdateByMailBox(const std::vector<std::string>& obtainTypes) override;

 private:
  // kFewest is two rows of kColumns and the least number of cells the grid shows, empty ones
  // included.
  static constexpr int kColumns = 4, kFewest = 8, kRowHeight = 212;
  static constexpr i32 kBadges = 6, kUnderHeader = 1;
  static constexpr std::string_view kSynthesisEvent = "17013101";

  Step LoadBox();
  Step ReloadBox();
  void BindButtons();
  void ChangeTab(int tab);
  void SetCardList();
  void SetSortFilter();
  void SetUpCard(const Ref<CardIcon1>& icon, int index);
  int Find(i64 cardSeqId) const;  // in what is shown; -1 for who is not there
  void ShowCount();
  void FillCard(int index);
  void EmptyCard(int index);

  void SelectCard(const Ref<CardIconBase>& icon);
  void ForgetSelection();
  void ShowSelected(const Shared<Models::Card>& hero);
  void ShowAgain(const Shared<Models::Card>& hero);
  void ScrollTo(i64 cardSeqId);
  Step SetMain();
  void OpenDetail(const Shared<Models::Card>& hero);
  void OpenSale();

  Ref<Header> header = scene["header"];
  Ref<AllUnitInfoTabView> allUnitInfoTabView = scene["allUnitInfoTabView"];
  Template<CardIcon1> cardIconPrefab = scene["cardIconPrefab"];
  Template<Object> emptyCardIconPrefab = scene["emptyCardIconPrefab"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Button> setMainButton = scene["setMainButton"];
  Ref<ui::Button> cardSaleButton = scene["cardSaleButton"];
  Ref<ui::Button> detailButton = scene["detailButton"];
  Ref<ui::Button> returnButton = scene["returnButton"];
  Ref<TabRow> menuToggles = scene["menuToggles"];
  Ref<ui::Text> cardCountLabel = scene["cardCountLabel"];
  Ref<ui::Text> cardCountText = scene["cardCountText"];
  Ref<ui::Text> nobodyText = scene["nobodyText"];
  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  // Members are initialised in the order of declaration, so uiCharacter must stay above heroPlace,
  // and heroPlace above crowPlace.
  platform::Vec2 heroPlace = uiCharacter->object.Position();
  platform::Vec2 crowPlace = scene("crowPlace", heroPlace);  // whose faces are lower in their pictures
  Ref<ScrollPagerLimitMemory> scrollPager = scene["scrollPager"];
  Ref<Object> eventBadgeBase = scene["eventBadgeBase"];
  Template<EventPin> eventBadgePrefab = scene["eventBadgePrefab"];

  std::shared_ptr<Context> context;
  Shared<Models::CardBoxAll> cardBoxAll;
  List<Models::Card> allCardList;
  // Starts as an empty list, not a null one. SetSortFilter gives cardIconList the same size, which
  // Find relies on when it indexes one by the length of the other.
  List<Models::Card> shownCards = List<Models::Card>::Of();
  std::vector<Ref<CardIcon1>> cardIconList;  // of these; nothing for who is still far away
  CardType cardType = CardType::Card;
  // Can be set while selectIcon is null, as when a filter hides the hero or his icon is not built
  // yet.
  Shared<Models::Card> selectCard;
  Ref<CardIconBase> selectIcon, mainCardIcon;
};

Step AllUnitView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  sortFilterButton->RestoreCard(SaveDataKeys::SelectFilterSortCardAllUnit, {this, [this] { SetCardList(); }});
  scrollPager->_MaskAtomFunc = {this, [this](int index) { EmptyCard(index); }};
  scrollPager->_UnMaskAtomFunc = {this, [this](int index) { FillCard(index); }};
  BindButtons();
  ForgetSelection();
  // Must come after ForgetSelection, which would clear it, and before ChangeTab, so that SetUpCard
  // can mark the matching icon.
  selectCard = context->selectCard;
  if (context->cardBoxAll) {
    cardBoxAll = context->cardBoxAll;
    cardType = context->cardType;
    // The opener's hero may be newer than the box's entry, so the entry with the same cardSeqId is
    // replaced by him. The loop variable has to be a reference, or the assignment would change
    // only a copy of the pointer.
    for (Shared<Models::Card>& card : cardBoxAll->GetCardAll()) {
      if (selectCard && card->cardSeqId == selectCard->cardSeqId) card = selectCard;
    }
  } else {
    co_await LoadBox();
  }
  menuToggles->Choose(static_cast<int>(cardType));
  ChangeTab(static_cast<int>(cardType));
  // Uses the context's hero, because ChangeTab has already dropped selectCard if the filter hides
  // him.
  ShowAgain(context->selectCard);
  co_await EventPin::SetupAll(
      eventBadgePrefab, eventBadgeBase, kBadges,
      {this, [](const EventPin::EventBadge& badge) -> EventPin::Spot {
         if (badge.setId != kUnderHeader) return {};
         return {{86, -252}, badge.eventId == kSynthesisEvent ? "「英傑詳細」より選択可能！" : ""};
       }});
}

Step AllUnitView::LoadBox() {
  cardBoxAll = co_await AskHeroes();
}

void AllUnitView::OnUpdateByMailBox(const std::vector<std::string>& obtainTypes) {
  if (std::ranges::find(obtainTypes, "card") != obtainTypes.end()) StartStep(ReloadBox());
}

Step AllUnitView::ReloadBox() {
  co_await LoadBox();
  // Rebuilds list and selection from the new box. This also returns the pager to page one, so the
  // next line scrolls back to the chosen card, provided the selection has survived.
  ChangeTab(static_cast<int>(cardType));
  if (selectCard) ScrollTo(selectCard->cardSeqId);
}

void AllUnitView::BindButtons() {
  const auto goHome = [] { ChangeView<HomeViewContext>(); };
  homeButton->Setup();
  homeButton->onClickEvent.Add(this, goHome);
  returnButton->OnPress(this, goHome);
  detailButton->OnPress(this, [this] {
    // selectCard is not null here: ForgetSelection disables this button and the one for the main
    // hero, and ShowSelected alone enables them.
    OpenDetail(selectCard);
    TutorialService::Instance()->OnCheckPoint();
  });
  setMainButton->OnPress(this, [this] { StartStep(SetMain()); });
  cardSaleButton->OnPress(this, [this] { OpenSale(); });
  menuToggles->onChange.Add(this, [this](int tab) { ChangeTab(tab); });
}

// --- The list.

void AllUnitView::ChangeTab(int tab) {
  // Set first, since SetSortFilter and ShowCount read cardType further down this path.
  cardType = static_cast<CardType>(tab);
  const bool isCrow = cardType == CardType::Crow;
  cardCountLabel->text = isCrow ? "総烏" : "総英傑";
  setMainButton->object.SetActive(!isCrow);
  detailButton->object.SetActive(!isCrow);
  allCardList = cardBoxAll->GetAllByCardType(cardType);
  SetCardList();
}

void AllUnitView::SetCardList() {
  // Find searches the result of the new sorting, so this has to run before the selection is looked
  // up.
  SetSortFilter();
  // The selection stays only with one that comes again.
  const int selected = selectCard ? Find(selectCard->cardSeqId) : -1;
  if (selected < 0) {
    ForgetSelection();
  } else {
    // Takes the card from the new list and not the old selectCard, because a reloaded box can hold
    // another object for the same cardSeqId.
    ShowSelected(shownCards[selected]);
  }
  ShowCount();
}

void AllUnitView::SetSortFilter() {
  // The icons are about to be replaced. SetUpCard finds both again as it builds the new ones.
  selectIcon = mainCardIcon = nullptr;
  shownCards = sortFilterButton->Arrange(allCardList);
  // Tells an empty collection from a filter without matches; otherwise the text asks for a choice.
  // It is visible only while nothing is selected.
  nobodyText->text = allCardList.empty()          ? "まだ、誰もいません。"
                     : shownCards.empty()         ? "絞り込みに合う者がいません。"
                     : cardType == CardType::Crow ? "烏を選んでください。"
                                                  : "英傑を選んでください。";
  const int count = static_cast<int>(shownCards.size());
  // Sized before SetChildren, as SetUpCard writes to cardIconList by index. The null entries stand
  // for icons not yet built.
  cardIconList.assign(count, nullptr);
  scrollPager->SetChildren(this, cardIconPrefab, count,
                           [this](const Ref<CardIcon1>& icon, int index) { SetUpCard(icon, index); });
  const int line = count > kFewest && IsPhone() ? kColumns : kFewest;
  // Fills the last line with empty cells. Ten cards on a phone use lines of 4 and get 2 fillers;
  // elsewhere lines of 8 give 6. With 16 cards the outer remainder turns 8 into 0. No cards at all
  // would also yield 0, so that case asks for 8 directly.
  const int fillers = count == 0 ? kFewest : (line - count % line) % line;
  for (int filler = 0; filler < fillers; ++filler) scrollPager->SetChild(*emptyCardIconPrefab.Create());
  scrollPager->InitializeGridXY(kColumns, 3, 96, kRowHeight, count);
  scrollPager->SetForcePageOne();
}

// Called by the pager for each icon it builds, which can be after the selection was made. That is
// why the frame and the main hero's icon are settled here and not once for the whole list.
void AllUnitView::SetUpCard(const Ref<CardIcon1>& icon, int index) {
  const Shared<Models::Card>& hero = shownCards[index];
  cardIconList[index] = icon;
  icon->SetupCard(hero);
  icon->cardIndex = index;
  icon->SetLockButtonEnable();
  icon->SetEventClick({this, [this](const Ref<CardIconBase>& pressed) { SelectCard(pressed); }});
  icon->SetEventLongPress(
      {this, [this](const Ref<CardIconBase>& pressed) { OpenDetail(pressed->GetCardInfo()); }});
  icon->Setup(nullptr);
  if (selectCard && hero->cardSeqId == selectCard->cardSeqId) {
    selectIcon = icon;
    icon->SetSelectFrameActive(true);
  }
  if (hero->mainCard) mainCardIcon = icon;
}

// Searches shownCards, so a hero hidden by the filter gives -1 even though he is in allCardList.
// Icons not yet built do not matter.
int AllUnitView::Find(i64 cardSeqId) const {
  for (int index = 0; index < std::ssize(cardIconList); ++index) {
    if (shownCards[index]->cardSeqId == cardSeqId) return index;
  }
  return -1;
}

void AllUnitView::FillCard(int index) {
  // Fillers have no entry in cardIconList: with 10 cards and 2 fillers, positions 10 and 11 lie
  // past its end.
  if (index < 0 || index >= std::ssize(cardIconList)) return;
  const Ref<CardIcon1>& icon = cardIconList[index];
  // Skips icons still waiting to be built and those that already use their sprite, so a repeated
  // call does no further work.
  if (icon && !icon->IsUseSprite()) icon->Setup(nullptr);
}

void AllUnitView::EmptyCard(int index) {
  if (index >= 0 && index < std::ssize(cardIconList) && cardIconList[index])
    cardIconList[index]->ImageDisable();
}

// The numbers come from the user's status and not from the list, so filtering leaves them
// unchanged. Red starts above the limit: 100/100 stays white, 101/100 turns red.
void AllUnitView::ShowCount() {
  const Models::UserStatus& status = *UserService::Instance()->status;
  const bool isCrow = cardType == CardType::Crow;
  const i64 count = isCrow ? status.crowCount : status.cardCount,
            most = isCrow ? status.maxCrowCount : status.maxCardCount;
  cardCountText->text = platform::Format("{0}/{1}", count, most);
  cardCountText->color = count > most ? platform::Color{1, 0, 0, 1} : platform::Color{1, 1, 1, 1};
}

// --- The chosen hero.

void AllUnitView::SelectCard(const Ref<CardIconBase>& icon) {
  // The old frame goes before the new one comes. In this order a second press on the same icon
  // leaves its frame on.
  if (selectIcon) selectIcon->SetSelectFrameActive(false);
  selectIcon = icon;
  selectIcon->SetSelectFrameActive(true);
  ShowSelected(icon->GetCardInfo());
  TutorialService::Instance()->OnCheckPoint();
}

// Puts the side panel back to its state without a hero. It takes no frame off an icon, which is
// enough where it is called: before the first icons exist, or after the grid was rebuilt without
// the chosen card.
void AllUnitView::ForgetSelection() {
  selectIcon = nullptr;
  selectCard = nullptr;
  allUnitInfoTabView->object.SetActive(false);
  uiCharacter->object.SetActive(false);
  nobodyText->object.SetActive(true);
  setMainButton->SetInteractable(false);
  detailButton->SetInteractable(false);
}

// Updates panel, picture and buttons but no icon, so it also works for a hero without one in the
// grid. Frames are the business of SelectCard and SetUpCard.
void AllUnitView::ShowSelected(const Shared<Models::Card>& hero) {
  selectCard = hero;
  const bool isCrow = hero->cardType == Models::Card::Constants::CardTypeSynthesis;
  nobodyText->object.SetActive(false);
  allUnitInfoTabView->object.SetActive(true);
  allUnitInfoTabView->Setup(hero);
  uiCharacter->object.SetActive(true);
  // Set on each call, because the same picture object serves heroes and crows in turn.
  uiCharacter->object.SetPosition(isCrow ? crowPlace : heroPlace);
  uiCharacter->ShowCard(hero->cardId, hero->rarity);
  // Naming a main hero is refused for the one who already is, for a provisional hero and for
  // crows.
  setMainButton->SetInteractable(!hero->mainCard && !hero->provisional && !isCrow);
  detailButton->SetInteractable(!isCrow);
}

// Whoever was looked at before stays chosen, even where a filter hides him now.
void AllUnitView::ShowAgain(const Shared<Models::Card>& hero) {
  if (!hero) return;
  // Searches the unfiltered list and shows the entry found there, not the argument, so the
  // selection is an object of the current box.
  const auto seen = std::ranges::find(allCardList, hero->cardSeqId, &Models::Card::cardSeqId);
  if (seen == allCardList.end()) return;
  ShowSelected(*seen);
  ScrollTo(hero->cardSeqId);
}

void AllUnitView::ScrollTo(i64 cardSeqId) {
  // A card that is not in the grid leaves the pager where it stands.
  if (const int index = Find(cardSeqId); index >= 0) scrollPager->SetIndex(index);
}

Step AllUnitView::SetMain() {
  // Kept apart from selectCard, which the player can change while the request is under way.
  const Shared<Models::Card> chosen = selectCard;
  co_await Ask(Commands::CardBox::SetMain(chosen->cardSeqId), "お伽番の設定に失敗しました");
  // Runs over the unfiltered list, so a former main hero hidden by the filter loses his mark as
  // well.
  for (const Shared<Models::Card>& hero : allCardList) hero->mainCard = hero->cardSeqId == chosen->cardSeqId;
  for (const Ref<CardIconBase>& icon : {mainCardIcon, selectIcon}) {
    // Either can be null, for instance when the main hero is filtered out or his icon is not
    // built.
    if (icon) icon->Setup(nullptr);
  }
  mainCardIcon = selectIcon;
  cardBoxAll->SetCardByCardType(allCardList, cardType);
  // Redraws only if he is still the one on display; this also disables the button, now that he is
  // the main hero.
  if (selectCard == chosen) ShowSelected(chosen);
}

void AllUnitView::OpenDetail(const Shared<Models::Card>& hero) {
  // Passes box and tab along, and AllUnitInfoView gives them back in a new AllUnitViewContext when
  // it returns to the list.
  ViewService::Instance()->ChangeView(AllUnitInfoViewContext::InList(cardBoxAll, hero, cardType));
}

void AllUnitView::OpenSale() {
  const auto sale = std::make_shared<CardSaleBulkViewContext>();
  sale->cardBoxAll = cardBoxAll;
  sale->cardType = cardType;
  // May be null, since the sale button does not depend on a selection.
  sale->selectCard = selectCard;
  ViewService::Instance()->ChangeView(sale);
}

namespace {

const platform::Screen<AllUnitView> screen("AllUnitView");

}  // namespace

}  // namespace Korvath
