/*
 * Runs the popup in which heroes are put to bed, rest and get up, one room at a time. Opening it
 * reads the rooms, the couples and the heroes whose soul is not whole. The main button starts,
 * shortens or completes a rest, as the status of the shown room demands. A choice of guests passes
 * through OnChanged to Reckon, which asks for the costs and redraws by UpdateFacility. Three steps
 * may run side by side: acting for the player's deeds, reckoning for costs and refreshing for
 * rooms read anew.
 */
#include "assets/sounds.h"
#include "net/commands/application.h"
#include "net/commands/facilities.h"
#include "net/commands/heroes.h"
#include "pavilion/pop_ups.h"
#include "platform/objects/scenes.h"
#include "records/coupling_cards.h"
#include "services/local_notification_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/facility/building_panel.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

namespace {

using Models::FacilityPavilion;
using Constants = Models::FacilityBuilding::Constants;
using Room = FacilityPavilion::Room;
using Bed = FacilityPavilion::Bed;
using Hero = Shared<Models::Card>;

std::string BedName(i32 level) {
  constexpr const char* kNames[] = {"", "蒲団", "銀蒲団", "金蒲団"};
  // Levels start at 1; 0 and whatever lies outside the table give an empty name.
  return level > 0 && level < std::ssize(kNames) ? kNames[level] : "";
}
std::string WithLevel(i32 level) {
  return platform::Format("{0} Lv.{1}", BedName(level), level);
}
// What has just become one more.
std::string Grown(std::string_view now) {
  return platform::Format("{0}(<color=#7354D2FF>+{1}</color>)", now, "1");
}

// A bed of the shown room, and what can be done with it.
class PavilionManagementBed : public Component {
 public:
  Event<> onClickCardEvent, onClickReleaseEvent, onClickRemoveEvent, onClickLeUpEvent;

  void Show(const Bed& bed, const Hero& guest, bool canRise);
  void SetSelected(bool selected) { selectObject->SetActive(selected); }

  void OnCreated() override {
    bedCardButton->OnPress(this, [this] { onClickCardEvent(); });
    const Ref<MouseOverArea> area = bedCardButton->object.GetOrAdd<MouseOverArea>();
    // Reads isFree when the pointer enters, so a later Show takes effect without setting the
    // delegate again.
    area->SetOnPointEnterDelegate({this, [this] { mouseOver->SetActive(isFree); }});
    area->SetOnPointExitDelegate({this, [this] { mouseOver->SetActive(false); }});
    mouseOver->SetActive(false);
    releaseButton->OnPress(this, [this] { onClickReleaseEvent(); });
    removeButton->OnPress(this, [this] { onClickRemoveEvent(); });
    bedLvUpButton->OnPress(this, [this] { onClickLeUpEvent(); });
  }

 private:
  Ref<Object> selectObject = scene["selectObject"];
  Ref<Object> mouseOver = scene["mouseOver"];
  Ref<PavilionBed> bed = scene["bed"];
  Ref<Object> freeImage = scene["freeImage"];
  Ref<ui::Button> bedCardButton = scene["bedCardButton"];
  Ref<ui::Text> cardNameText = scene["cardNameText"];
  Ref<ui::Button> removeButton = scene["removeButton"];
  Ref<ui::Text> bedTypeText = scene["bedTypeText"];
  Ref<ui::Text> bedLvText = scene["bedLvText"];
  Ref<ui::Button> bedLvUpButton = scene["bedLvUpButton"];
  Ref<ui::Button> releaseButton = scene["releaseButton"];
  bool isFree = false;
};

void PavilionManagementBed::Show(const Bed& record, const Hero& guest, bool canRise) {
  const bool isLocked = record.bedStatus == Constants::StatusBedLock;
  isFree = record.bedStatus == Constants::StatusBedFree;
  // A guest matters only on a free bed. Once the rest has begun, the hero comes from the record.
  const Hero hero = isFree ? guest : record.card;
  bed->Show(record, guest);
  freeImage->SetActive(isFree && !hero);
  removeButton->object.SetActive(isFree && hero);
  cardNameText->object.SetActive(!isLocked && hero);
  if (hero) cardNameText->text = hero->cardName;
  bedTypeText->text = isLocked ? "" : BedName(record.bedLevel);
  bedLvText->text = platform::Format("Lv {0}", record.bedLevel);
  releaseButton->object.SetActive(isLocked);
  bedLvUpButton->object.SetActive(!isLocked);
  // On a bed in use the button stays in sight but can't be pressed. The caller adds its own
  // conditions by canRise: a free room and a level below the highest.
  bedLvUpButton->SetInteractable(isFree && canRise);
}

// A hero whose soul is not whole.
class PavilionManagementCard : public Component {
 public:
  Event<> onClickEvent;

  void Show(const Hero& next) {
    hero = next;
    card->SetupCard(hero);
    card->Setup(hero);
    // Whoever stands in a deck can rest.
    const bool isHere = hero->location <= Models::Card::Constants::LocationTypeFormation ||
                        hero->location == Models::Card::Constants::LocationTypeBattleTower;
    const bool isCrow = hero->cardType == Models::Card::Constants::CardTypeSynthesis;
    // A synthesis card gets no mark, as it can't be chosen for a bed anyway. For a hero who is
    // elsewhere the icon stays as Setup left it.
    if (isHere) card->ShowState(hero->soul <= 0 && !isCrow ? CardIcon1::kWithoutSoul : 0);
  }
  void SetState(bool isSelected, bool isOff, bool isLoved) {
    card->SetSelectFrameActive(isSelected);
    card->SetGrayOut(isOff);
    heart->SetActive(isLoved);
    loveFrame->SetActive(isLoved);
  }
  const Hero& Who() const { return hero; }

  void OnCreated() override {
    card->SetEventClick({this, [this](Ref<CardIconBase>) { onClickEvent(); }});
  }

 private:
  Ref<CardIcon1> card = scene["card"];
  Ref<Object> loveFrame = scene["loveFrame"];
  Ref<Object> heart = scene["heart"];
  Hero hero;
};

// Heroes are chosen for a room, rest there, and are woken.
class PavilionManagementPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { AutoRecovery(); }
  void OnUpdate() override;
  void OnPaused(bool paused) override;

 private:
  static constexpr int kBeds = 2;

  // Takes the room without a check, so there must be one. isLoaded is set only when the list of
  // rooms is not empty, and whatever leads here tests it first.
  const Shared<Room>& Shown() const { return context->data->rooms[shown]; }
  int Status() const { return Shown()->roomStatus; }
  // Guards the deeds of the player: while one waits for an answer or a popup, no second one may
  // start.
  bool IsIdle() const { return isLoaded && !acting.IsRunning(); }

  Step GetRooms();
  Step GetCards();
  void Take(i32 roomNumber, const JsonDictionary& answer);
  void Count(std::size_t room);
  void UpdateLocalNotification();

  void OnTabClick(int room);
  void AutoRecovery();
  void UpdateFacility();
  void SetSortFilterCard();
  void MarkHeroes();
  bool CanChoose(const Models::Card& hero) const;

  void OnCardClick(const Hero& hero);
  void OnBedCardClick(int bed);
  void Place(int bed, const Hero& hero);
  void OnChanged();
  Step Reckon();
  void UpdateHeroes(const Room& room);

  Step Begin();
  Step Shorten();
  Step Complete();
  Step OnBedReleaceClick(int bed);
  Step OnBedLvUpClick(int bed);
  Step TellOfBed(std::shared_ptr<PavilionAddCompletionPopUpContext> news, i32 roomNumber, int bed);
  enum class After { Rest, Pause, Lesson };
  void AskAnew(After what);
  Step RefreshView(After what);

  Ref<TabRow> tabs = scene["tabs"];
  std::array<Ref<Object>, 4> informations = scene["informations"];
  std::array<Ref<PavilionManagementBed>, kBeds> beds = scene["beds"];
  Ref<Object> loveHeart = scene["loveHeart"];
  Ref<ui::Text> loveText = scene["loveText"];
  Ref<Object> loveQuestText = scene["loveQuestText"];
  std::array<Ref<ui::Text>, 4> resourceTexts = scene["resourceTexts"];
  Ref<ui::Text> restTimeText = scene["restTimeText"];
  Ref<ui::Button> recoveryButton = scene["recoveryButton"];
  Ref<ui::Text> charaCountText = scene["charaCountText"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<PavilionManagementCard> cardPrefab = scene["cardPrefab"];
  Template<Object> emptyCardIconPrefab = scene["emptyCardIconPrefab"];
  Ref<Object> emptyText = scene["emptyText"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<PavilionManagementPopUpContext> context;
  List<Models::Card> viewCards = List<Models::Card>::Of();
  std::vector<Ref<PavilionManagementCard>> entries;
  Models::CouplingCards couplingCards;
  // Has the same index as the rooms. Count sets it together with isCounting, and only a room in
  // recovery counts.
  std::array<Countdown, 4> ends;
  std::array<bool, 4> isCounting{};
  // isTaught remembers that the tutorial was running, so that its end can be noticed once.
  bool isLoaded = false, isTaught = false;
  int shown = 0;

  std::array<Hero, kBeds> guests;  // chosen for the free beds
  // Never set together with selectBedIndex: a hero waits only when no bed does, and a bed can be
  // marked only when no hero waits. OnChanged clears both.
  Hero selected;                   // waits for a bed
  int selectBedIndex = -1;         // a bed that waits for a hero
  // Holds for one hero on one level of bed. If either differs, Reckon empties it and asks again;
  // hero 0 stands for a cost not yet known.
  struct Estimate {
    i64 hero = 0;  // whose it is; 0: nobody's
    i32 bedLevel = 0;
    Resources needs{};
    i64 time = 0;
  };
  std::array<Estimate, kBeds> estimates;  // what the rest of the guests takes
  Resources needs{};
  i64 needTime = 0, love = 0;
  std::optional<std::pair<i64, i64>> pair;  // whose love is shown; zeros without two
  // The number of the latest Reckon. An earlier one compares it after each wait and gives up when
  // it has been overtaken.
  int reckonings = 0;
  StepHandle acting, reckoning, refreshing;
};

Step PavilionManagementPopUp::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<PavilionManagementPopUpContext>();
  if (!context->data) context->data = New<FacilityPavilion>();
  closeButton->OnPress(this, [this] {
    // The popup can't be closed while a deed is under way.
    if (acting.IsRunning()) return;
    RemoveSelf();
    TutorialService::Instance()->OnCheckPoint();
  });
  recoveryButton->OnPress(this, [this] {
    if (!IsIdle()) return;
    acting = StartStep(Status() == Constants::RoomStatusFree       ? Begin()
                       : Status() == Constants::RoomStatusRecovery ? Shorten()
                                                                   : Complete());
    TutorialService::Instance()->OnCheckPoint();
  });
  tabs->onChange.Add(this, [this](int room) {
    if (!isLoaded) return;
    OnTabClick(room);
    // Comes after OnTabClick, as it looks at the room that is now shown.
    AutoRecovery();
  });
  for (int bed = 0; bed < kBeds; ++bed) {
    beds[bed]->onClickCardEvent.Add(this, [this, bed] { OnBedCardClick(bed); });
    beds[bed]->onClickRemoveEvent.Add(this, [this, bed] {
      if (IsIdle()) Place(bed, nullptr);
    });
    beds[bed]->onClickReleaseEvent.Add(this, [this, bed] {
      if (IsIdle()) acting = StartStep(OnBedReleaceClick(bed));
    });
    beds[bed]->onClickLeUpEvent.Add(this, [this, bed] {
      if (IsIdle()) acting = StartStep(OnBedLvUpClick(bed));
    });
  }
  sortFilterButton->RestoreCard(SaveDataKeys::SelectFilterSortCardPavilion,
                                {this, [this] { SetSortFilterCard(); }});
  co_await GetRooms();
  couplingCards.CreateCouplingCards(co_await AskList(Commands::CardBox::GetCouplingCardsList()));
  // Set after the couples have arrived, because MarkHeroes and Reckon look them up as soon as
  // there are guests. Without any room the popup stays unloaded and its room controls do nothing.
  isLoaded = !context->data->rooms->empty();
  co_await GetCards();
  if (!isLoaded) co_return;
  // An index beyond the rooms is drawn back: 5 becomes 2 when there are three rooms.
  OnTabClick(std::clamp(context->openRoom, 0, static_cast<int>(context->data->rooms->size()) - 1));
  tabs->Choose(shown);
}

// --- What the server tells.

Step PavilionManagementPopUp::GetRooms() {
  context->data->setRooms(co_await Ask(Commands::Facility::GetAllPavilionRooms()));
  for (std::size_t room = 0; room < context->data->rooms->size(); ++room) Count(room);
}

void PavilionManagementPopUp::Count(std::size_t room) {
  if (room >= ends.size()) return;
  ends[room] = Countdown(context->data->rooms[room]->restTime);
  // A room that is already complete does not count, so its end is not reported by OnUpdate.
  isCounting[room] = context->data->rooms[room]->roomStatus == Constants::RoomStatusRecovery;
}

Step PavilionManagementPopUp::GetCards() {
  using Where = Models::Card::Constants;
  const JsonCollection answer = co_await AskList(Commands::CardBox::GetNeedCardsAll());
  viewCards = List<Models::Card>::Of();
  for (const Hero& hero : ModelHelper::GetList<Models::Card>(answer)) {
    const bool isHere = hero->location <= Where::LocationTypeFormation ||
                        hero->location == Where::LocationTypeHospital ||
                        hero->location == Where::LocationTypeBattleTower;
    // Heroes in the hospital are listed as well, though CanChoose turns them down; they appear
    // greyed out.
    if (isHere && hero->soul < hero->maxSoul) viewCards->push_back(hero);
  }
  charaCountText->text =
      platform::Format("{0}/{1}", viewCards->size(), UserService::Instance()->status->maxCardCount);
  // The entries still show the former list, so they must be built anew.
  SetSortFilterCard();
}

// All rooms may have been read anew since the question.
void PavilionManagementPopUp::Take(i32 roomNumber, const JsonDictionary& answer) {
  for (std::size_t room = 0; room < context->data->rooms->size(); ++room) {
    if (context->data->rooms[room]->roomNumber != roomNumber) continue;
    context->data->rooms[room]->SetRoomData(answer);
    Count(room);
  }
}

// The player hears of each room whose heroes are whole again.
void PavilionManagementPopUp::UpdateLocalNotification() {
  constexpr const char* kNumbers[] = {"一", "二", "三", "四"};
  // All are cleared and set again from the countdowns, so a rest that was shortened or completed
  // leaves no notice behind.
  LocalNotificationService::ClearLocalNotification(LocalNotificationService::PavilionAll);
  for (std::size_t room = 0; room < ends.size(); ++room) {
    if (!isCounting[room] || ends[room].Rest() < 1) continue;
    // Each room has an id of its own: the third, index 2, takes PavilionAll + 3 and the numeral 三.
    LocalNotificationService::SetLocalNotification(
        LocalNotificationService::PavilionAll + static_cast<i64>(room) + 1,
        platform::Format(LocalNotificationService::PAVILION_TITLE, kNumbers[room]), ends[room].Rest());
  }
}

// --- What is seen.

void PavilionManagementPopUp::OnTabClick(int room) {
  shown = room;
  // Guests belong to the room in which they were chosen and are not carried over to another.
  guests = {};
  OnChanged();
}

// Whoever is found rested gets up at once.
void PavilionManagementPopUp::AutoRecovery() {
  if (IsIdle() && Status() == Constants::RoomStatusCompletion) acting = StartStep(Complete());
}

void PavilionManagementPopUp::UpdateFacility() {
  if (!isLoaded) return;
  const bool isFree = Status() == Constants::RoomStatusFree;
  // True only with at least one guest and a known cost for each of them. Until then a rest can't
  // be started, since needs would be too low.
  bool isReckoned = guests[0] || guests[1];
  needs = {};
  needTime = 0;
  for (int bed = 0; bed < kBeds; ++bed) {
    isReckoned = isReckoned && (!guests[bed] || estimates[bed].hero != 0);
    // An empty bed has an empty estimate and adds nothing. Two guests who take 600 and 900 give a
    // needTime of 1500.
    for (std::size_t each = 0; each < needs.size(); ++each) needs[each] += estimates[bed].needs[each];
    needTime += estimates[bed].time;
    const Bed& record = *Shown()->beds[bed];
    beds[bed]->Show(record, guests[bed], isFree && record.bedLevel < context->data->maxBedLevel);
    beds[bed]->SetSelected(selectBedIndex == bed);
  }
  for (int room = 0; room < std::ssize(informations); ++room) {
    // Marks the other rooms in which a rest is over; the shown room needs no mark.
    informations[room]->SetActive(room != shown && room < std::ssize(*context->data->rooms) &&
                                  context->data->rooms[room]->roomStatus == Constants::RoomStatusCompletion);
  }
  for (std::size_t each = 0; each < needs.size(); ++each)
    resourceTexts[each]->text = std::to_string(needs[each]);
  restTimeText->text = Status() == Constants::RoomStatusCompletion ? "<color=#FFDD82>00:00:00</color>"
                       : Status() == Constants::RoomStatusRecovery ? TimeText(ends[shown].Rest())
                       : needTime > 0                              ? TimeText(needTime)
                                                                   : "-- : -- : --";
  recoveryButton->text = isFree                                      ? "回復開始"
                         : Status() == Constants::RoomStatusRecovery ? "時間短縮"
                                                                     : "回復完了";
  // Shortening and completing don't depend on estimates, so outside a free room the button can
  // always be pressed.
  recoveryButton->SetInteractable(!isFree || isReckoned);
  MarkHeroes();
}

bool PavilionManagementPopUp::CanChoose(const Models::Card& hero) const {
  const bool isHere = hero.location <= Models::Card::Constants::LocationTypeFormation ||
                      hero.location == Models::Card::Constants::LocationTypeBattleTower;
  // Guests are compared by cardSeqId: after GetCards the list holds new objects for the same
  // heroes, while guests may still hold the old ones.
  return isLoaded && Status() == Constants::RoomStatusFree && isHere &&
         hero.cardType != Models::Card::Constants::CardTypeSynthesis &&
         std::ranges::none_of(guests,
                              [&](const Hero& guest) { return guest && guest->cardSeqId == hero.cardSeqId; });
}

void PavilionManagementPopUp::SetSortFilterCard() {
  // The hero who waits for a bed may be missing from the new list, so the choice is dropped.
  selected = nullptr;
  scrollPager->AllChildDestroy();
  entries.clear();
  for (const Hero& hero : sortFilterButton->Arrange(viewCards)) {
    const Ref<PavilionManagementCard> entry = entries.emplace_back(cardPrefab.Create());
    scrollPager->SetChild(entry->object);
    entry->Show(hero);
    // Asks the entry at the click and does not capture the hero, because UpdateHeroes may have put
    // a newer record in its place.
    entry->onClickEvent.Add(this, [this, entry] { OnCardClick(entry->Who()); });
  }
  if (!entries.empty()) scrollPager->FillPage(emptyCardIconPrefab);
  scrollPager->SetForcePageOne();
  emptyText->SetActive(entries.empty());
  MarkHeroes();
}

// One alone: hearts mark who could bond with them.
void PavilionManagementPopUp::MarkHeroes() {
  // With two guests, or with none, this is null and no hearts are shown.
  const Hero alone = guests[0] && guests[1] ? nullptr : guests[0] ? guests[0] : guests[1];
  const std::vector<i64> partners =
      alone ? couplingCards.GetCouplingCardIds(alone->cardId) : std::vector<i64>();
  for (const Ref<PavilionManagementCard>& entry : entries) {
    const Hero& hero = entry->Who();
    entry->SetState(hero == selected, !CanChoose(*hero),
                    std::ranges::find(partners, hero->cardId) != partners.end());
  }
}

void PavilionManagementPopUp::OnUpdate() {
  if (!isLoaded) return;
  // From a love of 50 the heart swells to 1.08 of its size; the negative half of the wave is cut
  // off, so it rests between beats.
  const double beat = love >= 50 ? 0.08 * std::max(0.0, std::sin(Clock::RealTime() * 5)) : 0;
  loveHeart->SetScale({static_cast<float>(1 + beat), static_cast<float>(1 + beat), 1});
  // While the tutorial runs, neither the shown time nor the end of a rest is followed.
  if (TutorialService::Instance()->already()) {
    isTaught = true;
    return;
  }
  // Waits for a running refresh, since AskAnew would ignore the call and the end of the lesson
  // would be lost with the flag.
  if (isTaught && !refreshing.IsRunning()) {
    isTaught = false;
    AskAnew(After::Lesson);
  }
  if (Status() == Constants::RoomStatusRecovery) restTimeText->text = TimeText(ends[shown].Rest());
  for (std::size_t room = 0; room < ends.size(); ++room) {
    // A rest that ends during a refresh keeps its flag and is looked at again in a later frame.
    if (!isCounting[room] || ends[room].Rest() > 0 || refreshing.IsRunning()) continue;
    // Cleared before asking, so one end asks once. If the server still reports a recovery, Count
    // sets it again.
    isCounting[room] = false;
    AskAnew(After::Rest);
  }
}

void PavilionManagementPopUp::OnPaused(bool paused) {
  const bool isResting = std::ranges::find(isCounting, true) != isCounting.end();
  if (!paused && isLoaded && isResting && !TutorialService::Instance()->already()) AskAnew(After::Pause);
}

// An open offer to wake somebody names the price of a time that is over.
void PavilionManagementPopUp::AskAnew(After what) {
  if (refreshing.IsRunning()) return;
  WithdrawOffer();
  // When merely a rest has ended, the question about starting another may stay open.
  if (what != After::Rest) {
    if (const auto question = ViewService::GetView<ViewBase>("PavilionConfirmationPopUp"))
      ViewService::Instance()->RemoveView(question);
  }
  refreshing = StartStep(RefreshView(what));
}

Step PavilionManagementPopUp::RefreshView(After what) {
  if (what != After::Lesson) co_await TellTimeIsUp(what == After::Pause);
  co_await GetRooms();
  // The shown room may have changed its status on the server, and only a free one can have guests.
  if (Status() != Constants::RoomStatusFree) guests = {};
  if (what != After::Rest) co_await GetCards();
  if (what == After::Lesson) {  // whom it had put to bed is up again, and a rest has its price
    // These costs came from the tutorial's own command. Emptied, they make Reckon ask the ordinary
    // one.
    estimates = {};
    UpdateLocalNotification();
    OnChanged();
  }
  UpdateFacility();
  // After a rest that ended before the player's eyes, the room waits for the button instead of
  // completing by itself.
  if (what != After::Rest) AutoRecovery();
}

// --- Who shall rest.

void PavilionManagementPopUp::OnCardClick(const Hero& hero) {
  if (!IsIdle() || !CanChoose(*hero)) return;
  // The marked bed comes first, then the first free one without a guest. If neither exists, the
  // hero waits for a bed, and a second tap takes that back.
  int bed = selectBedIndex;
  for (int each = 0; bed < 0 && each < kBeds; ++each) {
    if (!guests[each] && Shown()->beds[each]->bedStatus == Constants::StatusBedFree) bed = each;
  }
  if (bed >= 0) {
    Place(bed, hero);
  } else {
    selected = selected == hero ? nullptr : hero;
    MarkHeroes();
  }
  TutorialService::Instance()->OnCheckPoint();
}

void PavilionManagementPopUp::OnBedCardClick(int bed) {
  if (!IsIdle() || Shown()->beds[bed]->bedStatus != Constants::StatusBedFree) return;
  if (Status() != Constants::RoomStatusFree) return;
  if (selected) return Place(bed, selected);
  // The second of two taps on different beds exchanges their guests. The estimates move along, so
  // with beds of equal level nothing needs to be asked; otherwise Reckon finds the level changed
  // and asks for both.
  if (selectBedIndex >= 0 && selectBedIndex != bed) {
    std::swap(guests[0], guests[1]);
    std::swap(estimates[0], estimates[1]);
    return OnChanged();
  }
  // An empty bed can't be marked, and a second tap on the marked one clears the mark.
  selectBedIndex = selectBedIndex == bed || !guests[bed] ? -1 : bed;
  UpdateFacility();
}

void PavilionManagementPopUp::Place(int bed, const Hero& hero) {
  constexpr i64 kWeary = 10150001, kExhausted = 10150002;
  // A null hero empties the bed, without a voice.
  guests[bed] = hero;
  if (hero) SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, hero->soul > 0 ? kWeary : kExhausted);
  OnChanged();
}

void PavilionManagementPopUp::OnChanged() {
  selected = nullptr;
  selectBedIndex = -1;
  if (isLoaded) {
    reckoning = StartStep(Reckon());
  } else {
    UpdateFacility();
  }
}

// What the rest costs, each hero in his own bed, and how the two stand to each other. Only what is new is
// asked.
Step PavilionManagementPopUp::Reckon() {
  // Everything below works on this turn and on copies of the choice, because guests and the shown
  // room may change during each wait.
  const int turn = ++reckonings;
  const std::array<Hero, kBeds> chosen = guests;
  const Shared<Room> room = Shown();
  for (int bed = 0; bed < kBeds; ++bed) {
    // Both must match, so a hero moved to a bed of another level is reckoned anew.
    const bool isKnown = chosen[bed] && estimates[bed].hero == chosen[bed]->cardSeqId &&
                         estimates[bed].bedLevel == room->beds[bed]->bedLevel;
    if (!isKnown) estimates[bed] = {};
  }
  const bool isResting = room->roomStatus == Constants::RoomStatusRecovery;
  // In a room at rest the two in the beds count, as the guests are empty by then.
  const Hero one = isResting ? room->beds[0]->card : chosen[0];
  const Hero other = isResting ? room->beds[1]->card : chosen[1];
  const std::pair<i64, i64> now = Models::CouplingCards::Pair(one, other);
  if (pair != now) {
    pair.reset();
    love = 0;
    loveText->text = "-";
    loveQuestText->SetActive(one && other && couplingCards.CheckCouplingCards(one->cardId, other->cardId));
  }
  // Redraws before the first question: known costs show at once, and the button stays locked for
  // the missing ones.
  UpdateFacility();

  for (int bed = 0; bed < kBeds; ++bed) {
    if (!chosen[bed] || estimates[bed].hero != 0) continue;
    const i32 level = static_cast<i32>(chosen[bed]->level), bedLevel = room->beds[bed]->bedLevel,
              soul = static_cast<i32>(chosen[bed]->soul), maxSoul = static_cast<i32>(chosen[bed]->maxSoul);
    const JsonDictionary cost =
        co_await Ask(TutorialService::Instance()->already()
                         ? Commands::Tutorial::EstimateTimeResource(level, bedLevel, soul, maxSoul)
                         : Commands::Facility::EstimateTimeResource(level, bedLevel, soul, maxSoul));
    // A newer Reckon is at work, and this answer may belong to a guest who has left the bed.
    if (turn != reckonings) co_return;
    Estimate& estimate = estimates[bed] = {.hero = chosen[bed]->cardSeqId, .bedLevel = bedLevel};
    // The server counts from 1: needs[0] comes from need_resource_1.
    for (std::size_t each = 0; each < estimate.needs.size(); ++each)
      estimate.needs[each] = cost.GetObject("need_resource_" + std::to_string(each + 1)).As<i64>();
    estimate.time = cost.GetObject("need_time").As<i64>();
    UpdateFacility();
  }

  // The same two as before, so the love on display still holds.
  if (pair == now) co_return;
  // Without two heroes there is nothing to ask. The pair is noted all the same, and love stays at
  // 0 with a dash for its text.
  if (!one || !other) {
    pair = now;
    co_return;
  }
  const JsonDictionary answer = co_await Ask(Commands::CardLove::GetLove(one->cardId, other->cardId));
  if (turn != reckonings) co_return;
  pair = now;
  love = answer.GetObject("card_love").As<i64>();
  loveText->text = std::to_string(love);
}

// --- What the player does.

Step PavilionManagementPopUp::Begin() {
  // Noted before the first wait, as another tab may be shown by the time the answer comes.
  const i32 number = Shown()->roomNumber;
  const Resources owned = HeldResources();
  const JsonDictionary assumed = TellResources(needs);
  bool isShort = false;
  // One resource below its need is enough for the offer to make up what is lacking.
  for (std::size_t each = 0; each < needs.size(); ++each) isShort = isShort || owned[each] < needs[each];
  // An empty bed is sent as 0.
  const std::string one = std::to_string(guests[0] ? guests[0]->cardSeqId : 0);
  const std::string other = std::to_string(guests[1] ? guests[1]->cardSeqId : 0);
  JsonDictionary answer;
  if (isShort) {
    const auto offer = std::make_shared<PayLackingViewContext>();
    offer->title = "足りない資源を補う";
    offer->message = "足りない資源を御統珠で補い、\n回復をはじめますか？";
    offer->yes = "回復開始";
    co_await OfferForLacking(offer, needs, assumed);
    if (!offer->isPaid) co_return;
    answer = co_await Ask(Commands::Facility::StartSoulRecoveryMagic(number, one, other, assumed,
                                                                     static_cast<i32>(offer->price)));
  } else {
    const auto question = std::make_shared<PavilionConfirmationPopUpContext>();
    question->resourceList = needs;
    question->needTime = needTime;
    const bool isLesson = TutorialService::Instance()->already();  // its last step may be this answer
    co_await ShowUntilClosed(question);
    TutorialService::Instance()->OnCheckPoint();
    if (!question->isYes) co_return;
    answer = co_await Ask(isLesson ? Commands::Tutorial::StartSoulRecovery(number, one, other, assumed)
                                   : Commands::Facility::StartSoulRecovery(number, one, other, assumed));
  }
  // Take sets the countdown from which the notifications are made, so it comes first. Then the
  // guests are cleared, as the beds of the room now hold them.
  Take(number, answer);
  UpdateLocalNotification();
  guests = {};
  UpdateHeroes(*Shown());
  OnChanged();
}

// The list stays as it is, but for those who have lain down.
void PavilionManagementPopUp::UpdateHeroes(const Room& room) {
  for (const Shared<Bed>& bed : room.beds) {
    const Hero& guest = bed->card;
    if (!guest) continue;
    for (Hero& hero : viewCards) {
      // The record from the bed replaces the older one in the list and in the entry alike. It
      // carries the new location, by which CanChoose greys the hero out, and nothing has to be
      // sorted again.
      if (hero->cardSeqId == guest->cardSeqId) hero = guest;
    }
    for (const Ref<PavilionManagementCard>& entry : entries) {
      if (entry->Who()->cardSeqId == guest->cardSeqId) entry->Show(guest);
    }
  }
}

Step PavilionManagementPopUp::Shorten() {
  const i32 number = Shown()->roomNumber;
  const int at = shown;
  const bool isFree = TutorialService::Instance()->already();
  const auto offer = std::make_shared<PayHurryViewContext>();
  offer->title = "すぐに回復する";
  offer->message = "休んでいる英傑を、いま回復させますか？";
  offer->yes = "すぐに回復する";
  if (isFree) {
    co_await ShowUntilClosed(offer);
  } else {
    co_await OfferForMagic(offer, Commands::Facility::EstimateSkipMagic(Constants::SkipTypeSoul,
                                                                        static_cast<i32>(ends[at].Rest())));
  }
  // The rest may have ended while the offer was open. isCounting is then false, and nothing is
  // sent, even after a yes.
  if (!offer->isPaid || !isCounting[at]) co_return;
  const i32 price = static_cast<i32>(offer->price);
  const JsonDictionary answer =
      co_await Ask(isFree ? Commands::Tutorial::SkipWaitSoulRecovery(number, price)
                          : Commands::Facility::SkipWaitSoulRecovery(number, price));
  Take(number, answer);
  UpdateLocalNotification();
  UpdateFacility();
  TutorialService::Instance()->OnCheckPoint();
  co_await TellPriceChange(answer);
}

Step PavilionManagementPopUp::Complete() {
  const i32 number = Shown()->roomNumber;
  const JsonDictionary answer = co_await Ask(Commands::Facility::CompleteSoulRecovery(number));
  Take(number, answer);
  UpdateLocalNotification();
  SoundService::Instance()->PlaySe(Sounds::kWorkBegins);
  // Those who got up have other souls and locations now, so the list is read again before
  // OnChanged redraws.
  co_await GetCards();
  OnChanged();
  co_await TalkOfLove(answer, "pavilion");
}

Step PavilionManagementPopUp::OnBedReleaceClick(int bed) {
  const Shared<Room> room = Shown();
  const i32 number = room->roomNumber, count = room->bedsCount;
  const auto news = std::make_shared<PavilionAddCompletionPopUpContext>();
  news->title = "蒲団が増えました";
  // Composed before the purchase, while the room still has its old count. With one bed the texts
  // say 1 before and 2 with a coloured +1 after.
  news->before = platform::Format("蒲団数{0}", count);
  news->after = Grown(std::to_string(count + 1));
  const auto offer = std::make_shared<PayMagicViewContext>();
  offer->title = "蒲団を増やす";
  offer->message = news->before;
  offer->after = news->after;
  offer->yes = "購入";
  co_await OfferForMagic(offer, Commands::Facility::GetMagicPrice("pavilion", Constants::PurchaseTypeAddBed));
  if (!offer->isPaid) co_return;
  Take(number, co_await Ask(Commands::Facility::AddBed(number, room->beds[bed]->bedNumber)));
  SoundService::Instance()->PlaySe(Sounds::kSuccess);
  co_await TellOfBed(news, number, bed);
}

Step PavilionManagementPopUp::OnBedLvUpClick(int bed) {
  const Shared<Room> room = Shown();
  const i32 number = room->roomNumber, level = room->beds[bed]->bedLevel;
  const auto news = std::make_shared<PavilionAddCompletionPopUpContext>();
  news->title = "蒲団を強化しました";
  news->before = WithLevel(level);
  // From level 1 this reads 銀蒲団 Lv.2 with a coloured +1, next to 蒲団 Lv.1 in before.
  news->after = Grown(WithLevel(level + 1));
  const auto offer = std::make_shared<PayMagicViewContext>();
  offer->title = "蒲団の強化";
  offer->message = news->before;
  offer->after = news->after;
  offer->yes = "強化";
  offer->remark = "よい蒲団ほど、魂が早く回復します。";
  offer->picture = platform::Format("halls/bed_{0}", level + 1);
  // The kind of purchase follows from the present level: from the normal one to silver, from any
  // other to gold.
  co_await OfferForMagic(offer,
                         Commands::Facility::GetMagicPrice("pavilion", level == Constants::BedLevelNormal
                                                                           ? Constants::PurchaseTypeBedSilver
                                                                           : Constants::PurchaseTypeBedGold));
  if (!offer->isPaid) co_return;
  Take(number, co_await Ask(Commands::Facility::UpgradeBed(number, room->beds[bed]->bedNumber, level + 1)));
  co_await TellOfBed(news, number, bed);
}

// Whoever was chosen for the room stays so; what his rest costs may have changed.
Step PavilionManagementPopUp::TellOfBed(std::shared_ptr<PavilionAddCompletionPopUpContext> news,
                                        i32 roomNumber, int bed) {
  OnChanged();
  // Lets the costs for the changed bed arrive first, so the news opens over a finished view.
  co_await Until([this] { return !reckoning.IsRunning(); });
  for (const Shared<Room>& room : context->data->rooms) {
    // Looked up by number, because a refresh during the wait may have replaced the rooms.
    if (room->roomNumber == roomNumber) news->bed = room->beds[bed];
  }
  co_await ShowUntilClosed(news);
}

// The same name stands in the Opens parameter of PavilionManagementPopUpContext; change both
// together.
const platform::Screen<PavilionManagementPopUp> screen("PavilionManagementPopUp");

}  // namespace

}  // namespace Korvath
