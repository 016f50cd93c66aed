/*
 * Runs the panel of a facility building: its level, its two keepers with their countdown, and its
 * workers. Load and most actions end in Show, which stores the server's answer, derives the flags
 * and redraws all three parts. Buttons go through Act, which lets one action run at a time.
 * OnUpdate counts down between answers and asks the server again when the time is up.
 */
#include "widgets/facility/building_panel.h"

#include "assets/sounds.h"
#include "contexts/bonds.h"
#include "net/commands/facilities.h"
#include "platform/objects/object_builder.h"
#include "records/facility.h"
#include "services/local_notification_service.h"
#include "services/sound_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

using Models::FacilityBuilding;

const platform::Part<HeroPlace> place;
const platform::Part<BuildingPanel> panel;

// Every building but the garden shares the second id. Setting and clearing both go through here,
// so they meet the same notification.
i64 NotificationOf(const std::string& buildingId) {
  return buildingId == "garden" ? LocalNotificationService::Oniwaban1 : LocalNotificationService::Oniwaban2;
}

}  // namespace

// --- A place.

void HeroPlace::OnCreated() {
  button->OnPress(this, [this] { onClickEvent(); });
  // The card and the button raise the same event, so the owner need not know which was pressed.
  card->SetEventClick({this, [this](Ref<CardIconBase>) { onClickEvent(); }});
  SetState(Empty);
}

void HeroPlace::Show(const Shared<Models::Card>& next) {
  hero = next;
  SetState(hero ? Taken : Empty);
  if (!hero) return;
  card->SetupCard(hero);
  card->Setup(hero);
  card->SetSelectFrameActive(false);
}

void HeroPlace::Lock() {
  hero = nullptr;
  SetState(Locked);
}

// Every change of state also takes the done mark away, so SetDone has to come after Show.
void HeroPlace::SetState(State next) {
  state = next;
  card->object.SetActive(state == Taken);
  done->SetActive(false);
  plus->SetActive(state == Empty);
  lock->SetActive(state == Locked);
}

// --- The panel.

void BuildingPanel::OnCreated() {
  lvUpButton->OnPress(this, [this] { Act(&BuildingPanel::RaiseLevel); });
  compButton->OnPress(this, [this] {
    // Chosen at the moment of the press, since the countdown can end while the panel is open:
    // keepers at home are chosen, keepers still away are hurried, keepers who are back are
    // received.
    Act(!areKeepersOut ? &BuildingPanel::ChooseKeepers
        : isCounting   ? &BuildingPanel::FinishKeepers
                       : &BuildingPanel::CompleteKeepers);
  });
  stopButton->OnPress(this, [this] { Act(&BuildingPanel::StopKeepers); });
  changeButton->OnPress(this, [this] { Act(&BuildingPanel::ChooseWorkers); });
  removeButton->OnPress(this, [this] { Act(&BuildingPanel::RemoveWorkers); });
  for (const Ref<HeroPlace>& keeper : oniwabanCharas) {
    keeper->onClickEvent.Add(this, [this] {
      if (!areKeepersOut && compButton->IsInteractable()) Act(&BuildingPanel::ChooseKeepers);
    });
  }
  for (const Ref<HeroPlace>& worker : assignCharas)
    worker->onClickEvent.Add(this, [this] { Act(&BuildingPanel::ChooseWorkers); });
}

// One thing after the other.
void BuildingPanel::Act(Step (BuildingPanel::*step)()) {
  // A press is dropped, not queued, while an earlier action still runs, even if that one is only
  // waiting for its popup to close. Without a loaded building nothing starts, so the steps may
  // read it freely.
  if (building && building->current && !acting.IsRunning()) acting = StartStep((this->*step)());
}

Step BuildingPanel::Load(std::string id) {
  buildingId = std::move(id);
  // Taken at the first load only. AskAnew compares against it to see whether something has been
  // opened on top since.
  if (screens == 0) screens = ViewService::GetViews<ViewBase>().size();
  Show(New<FacilityBuilding>(co_await Ask(Commands::Facility::GetBuilding(buildingId))));
}

void BuildingPanel::Show(const Shared<FacilityBuilding>& next) {
  building = next;
  if (!building || !building->current) return;
  // State 2 means the keepers are out, 1 that the building is being remodelled. The flags must be
  // set before the three parts are drawn, as ShowKeepers reads them. Keepers out with no time left
  // are back but not yet received.
  areKeepersOut = JsonObject(building->current->state).As<int>() == 2;
  end = Countdown(JsonObject(building->current->restTime).As<i64>());
  isCounting = areKeepersOut && end.Rest() > 0;
  ShowLevel();
  ShowKeepers();
  ShowWorkers();
}

void BuildingPanel::ShowLevel() {
  const FacilityBuilding::Current& now = *building->current;
  lvText->text = platform::Format(
      "<color=#B4BBDD><size=18>Lv</size></color> {0} <color=#B4BBDD><size=18>/ {1}</size></color>", now.level,
      now.maxLevel);
  abilityText->text = now.descriptionLvup;
  const int state = JsonObject(now.state).As<int>();
  // The first reason that applies is shown, and an empty text is what enables the level button. At
  // level 3 of 10 in state 0, with a next level present, the text is empty and the button works.
  infomationText->text = state == 2                                     ? "お庭番任務中"
                         : state == 1                                   ? "改装中"
                         : now.level >= now.maxLevel || !building->next ? "最大Lv"
                                                                        : "";
  infomationText->object.SetActive(!infomationText->text.empty());
  lvUpButton->SetInteractable(infomationText->text.empty());
}

void BuildingPanel::ShowKeepers() {
  // Keepers at home give an empty list, which frees both places.
  const List<Models::Card> keepers =
      areKeepersOut && building->guard ? building->guard->guardCards : List<Models::Card>::Of();
  const bool areBack = areKeepersOut && !isCounting;
  for (std::size_t each = 0; each < oniwabanCharas.size(); ++each) {
    oniwabanCharas[each]->Show(each < keepers->size() ? keepers[each] : nullptr);
    oniwabanCharas[each]->SetDone(areBack);
  }
  ready->SetActive(areBack);
  restTimeText->text = !areKeepersOut ? "-- : -- : --"
                       : isCounting   ? TimeText(end.Rest())
                                      : "<color=#FFDD82>00:00:00</color>";
  compButton->text = !areKeepersOut ? "指名変更" : isCounting ? "時間短縮" : "任務完了";
  stopButton->object.SetActive(isCounting);
  // While the keepers are out the button stays usable to hurry or receive them; at home it needs
  // state 0, so remodelling blocks a new choice.
  compButton->SetInteractable(areKeepersOut || JsonObject(building->current->state).As<int>() == 0);
}

void BuildingPanel::ShowWorkers() {
  const List<Models::Card> workers =
      building->assign ? building->assign->assignCards : List<Models::Card>::Of();
  for (std::size_t each = 0; each < assignCharas.size(); ++each) {
    // With two workers and a capacity of three, the first two places are taken, the third is free
    // and the fourth is locked.
    if (each < workers->size()) {
      assignCharas[each]->Show(workers[each]);
    } else if (static_cast<i32>(each) < building->current->assignCapacity) {
      assignCharas[each]->Show(nullptr);
    } else {
      assignCharas[each]->Lock();
    }
  }
  removeButton->SetInteractable(!workers->empty());
}

void BuildingPanel::OnUpdate() {
  if (!isCounting) return;
  // The frame in which the time runs out passes this point once: it redraws the keepers as back
  // and asks the server. Later frames stop at the first line until a new answer starts another
  // countdown.
  isCounting = end.Rest() > 0;
  restTimeText->text = TimeText(end.Rest());
  if (isCounting) return;
  ShowKeepers();
  AskAnew(false);
}

void BuildingPanel::OnPaused(bool) {
  if (isCounting) AskAnew(true);
}

// Not into the middle of something else, but for an offer whose price is no longer true.
void BuildingPanel::AskAnew(bool isBack) {
  // One refresh at a time; a second request is dropped. WithdrawOffer is tried only while an
  // action runs. If nothing was withdrawn, extra open views put the refresh off.
  if (refreshing.IsRunning()) return;
  const bool wasOffered = acting.IsRunning() && WithdrawOffer();
  if (wasOffered || ViewService::GetViews<ViewBase>().size() <= screens)
    refreshing = StartStep(Refresh(isBack));
}

Step BuildingPanel::Refresh(bool isBack) {
  co_await TellTimeIsUp(isBack);
  co_await Load(buildingId);
}

// --- What the player does here.

Step BuildingPanel::RaiseLevel() {
  const auto question = std::make_shared<FacilityBuildingLvUpPopUpContext>();
  question->data = building;
  co_await ShowUntilClosed(question);
  // A closed question without a start leaves the panel as it was.
  if (question->isStarted) ChangeView<FacilityViewContext>();
}

Step BuildingPanel::ChooseKeepers() {
  const auto choice = std::make_shared<FacilityOniwabanWindowContext>();
  choice->data = building;
  co_await ShowUntilClosed(choice);
  // The window hands its result back in the same data field, so no further request is needed here.
  // ChooseWorkers loads the building again instead.
  Show(choice->data);
}

Step BuildingPanel::FinishKeepers() {
  const auto offer = std::make_shared<PayHurryViewContext>();
  offer->title = "任務をすぐに終える";
  offer->message = "お庭番の任務を、いま終えますか？";
  offer->yes = "すぐに終える";
  co_await OfferForMagic(offer,
                         Commands::Facility::EstimateSkipMagic(FacilityBuilding::Constants::SkipTypeOniwaban,
                                                               static_cast<i32>(end.Rest())));
  // OnUpdate goes on while the offer is open, so the time may have run out by now; then there is
  // nothing left to skip.
  if (!offer->isPaid || !isCounting) co_return;
  const JsonDictionary answer =
      co_await Ask(Commands::Facility::SkipWaitGuard(buildingId, static_cast<i32>(offer->price)));
  // Cleared only once the server has answered, so the notification stays for as long as the
  // keepers are still away.
  LocalNotificationService::ClearLocalNotification(NotificationOf(buildingId));
  Show(New<FacilityBuilding>(answer));
  co_await TellPriceChange(answer);
}

Step BuildingPanel::StopKeepers() {
  const auto question = std::make_shared<LossQuestionViewContext>(
      "お庭番の任務を中止しますか？\n経験も絆も得られません。", "中止する", "続ける");
  co_await ShowUntilClosed(question);
  if (!question->isYes || !isCounting) co_return;
  const JsonDictionary answer = co_await Ask(Commands::Facility::StopGuard(buildingId));
  LocalNotificationService::ClearLocalNotification(NotificationOf(buildingId));
  Show(New<FacilityBuilding>(answer));
}

Step BuildingPanel::CompleteKeepers() {
  constexpr i64 kMostLove = 100;
  const auto offer = std::make_shared<OniwabanRetryPopUpContext>();
  // Taken before the request, because Show replaces the building and its guard with the answer.
  // The same heroes are offered for another round below.
  if (building->guard) offer->keepers = building->guard->guardCards;
  JsonDictionary answer = co_await Ask(Commands::Facility::CompleteGuard(buildingId));
  Show(New<FacilityBuilding>(answer));
  SoundService::Instance()->PlaySe(Sounds::kWorkBegins);
  if (answer.GetObject("love_raise").As<bool>())
    offer->love = answer.GetObject("love")["card_love"].As<i64>();
  co_await TalkOfLove(answer, buildingId);
  // No new round is offered without keepers, or once love has reached 100.
  if (offer->keepers->empty() || offer->love >= kMostLove) co_return;
  co_await ShowUntilClosed(offer);
  if (!offer->isYes) co_return;
  std::vector<i64> ids;
  for (const auto& hero : offer->keepers) ids.push_back(hero->cardSeqId);
  answer = co_await Ask(Commands::Facility::StartGuard(buildingId, ids));
  Show(New<FacilityBuilding>(answer));
  // Comes after Show, since it reads the remaining time from the new building.
  AnnounceKeepers(*building);
  co_await TalkOfLove(answer, buildingId);
}

Step BuildingPanel::ChooseWorkers() {
  const auto choice = std::make_shared<FacilityAssignWindowContext>();
  choice->data = building;
  co_await ShowUntilClosed(choice);
  co_await Load(buildingId);
}

Step BuildingPanel::RemoveWorkers() {
  Show(New<FacilityBuilding>(co_await Ask(Commands::Facility::UnassignAll(buildingId))));
}

// Both arguments are copies, so they outlast the waits in here whatever the caller does with its
// own.
Step TalkOfLove(JsonDictionary answer, std::string buildingId) {
  if (!answer.GetObject("love_raise").As<bool>() || !answer.GetObject("love").IsDictionary()) co_return;
  const auto talk = std::make_shared<DailyTalkViewContext>();
  talk->eTalkType = DailyTalkViewContext::TalkType::Double;
  talk->eWinType = buildingId == "garden"     ? DailyTalkViewContext::WindowType::Garden
                   : buildingId == "pavilion" ? DailyTalkViewContext::WindowType::Pavilion
                                              : DailyTalkViewContext::WindowType::Smithy;
  talk->love = New<Models::Love>(answer.GetObject("love").Dictionary());
  // The music is silent during the talk; the main theme starts only when it has been closed.
  SoundService::Instance()->Stop();
  co_await ShowUntilClosed(talk);
  SoundService::Instance()->Play(BgmKeys::MainTheme);
}

void AnnounceKeepers(const FacilityBuilding& building) {
  const i64 rest = building.current ? JsonObject(building.current->restTime).As<i64>() : 0;
  // No current state counts as no time left, and neither sets a notification.
  if (rest < 1) return;
  LocalNotificationService::SetLocalNotification(
      NotificationOf(building.buildingId),
      platform::Format(LocalNotificationService::ONIWABAN_TITLE,
                       building.buildingId == "garden" ? "花廊" : "錬金堂"),
      rest);
}

}  // namespace Korvath
