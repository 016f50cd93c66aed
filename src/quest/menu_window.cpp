/*
 * Runs the three tabs of the quest screen and the clock of the timed festivals. Setup fetches all
 * quests in one request and splits them into questInfo, weekInfo and festivalInfo; SetWindow hands
 * the one that fits the tab to the single questWindow, so a change of tab asks for nothing new
 * here. Opening a festival part or using a pass changes festivalInfo, after which the timer starts
 * afresh and the festival tab is shown. The timer and the tab marks both go by selectTabType.
 */
#include "quest/menu_window.h"

#include "core/time_helper.h"
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"

namespace Korvath {

namespace {

// kFestivals is an index into tabs and badges, while kFestivalBadge is compared with quest_type in
// the answer; the two count differently.
constexpr int kFestivals = 2, kFestivalBadge = 3, kQuestTutorial = 2;

const platform::Part<MenuWindow> menu;

}  // namespace

void MenuWindow::OnCreated() {
  for (int tab = 0; tab < static_cast<int>(tabs.size()); ++tab) {
    badges[tab]->SetActive(false);
    tabs[tab]->OnPress(this, [this, tab] { OnClickTabButton(tab); });
  }
  // This goes by the user's status alone; Setup also shows the tab once festival parts have
  // arrived.
  tabs[kFestivals]->object.SetActive(UserService::Instance()->status->isEventQuest);
  questWindow->changeMapEvent.Add(this,
                                  [this](const Shared<Models::QuestStage>& stage) { changeMapEvent(stage); });
  questWindow->onClickFormationSelectEvent.Add(
      this, [this](const Shared<Models::QuestStage>&) { onClickFormationSelectEvent(); });
  questWindow->onClickEvent.Add(this, [this] { UpdateTabs(); });
  questWindow->openEvent.Add(this, [this](const Shared<Models::QuestPart>& part) { OpenQuestion(part); });
}

Step MenuWindow::Setup(std::optional<QuestSelectMemory> memory) {
  const JsonDictionary answer = co_await Ask(Commands::Quest::AllQuests());
  questInfo = New<Models::QuestInfo>();
  questInfo->SetQuestData(answer.GetObject("main_quests").Collection());
  weekInfo = New<Models::WeekInfo>();
  weekInfo->SetWeekData(answer.GetObject("daily_quests").Collection());
  festivalInfo = New<Models::FestivalInfo>();
  festivalInfo->SetFestivalData(answer.GetObject("event_quests").Collection());
  // A pass opens some while none is announced.
  if (!festivalInfo->parts.empty()) tabs[kFestivals]->object.SetActive(true);
  badges[1]->SetActive(weekInfo->isBadge);
  // Whether the tab is visible is settled just above, so a hidden tab gets no badge here.
  badges[kFestivals]->SetActive(tabs[kFestivals]->object.IsActive() &&
                                answer.GetObject("quest_badge")["quest_type"].As<int>() == kFestivalBadge);

  const auto& tutorials = UserService::Instance()->status->tutorialIds;
  const bool isPending = std::ranges::any_of(
      tutorials, [](const auto& tutorial) { return tutorial->tutorialId == kQuestTutorial; });
  // A tutorial that is running or due forces the first tab and leaves the saved one alone. A due
  // one is not started over one already running.
  isTutorial = TutorialService::Instance()->already() || isPending;
  if (isPending && !TutorialService::Instance()->already())
    TutorialService::Instance()->TutorialStart(kQuestTutorial);
  SaveDataService& settings = *SaveDataService::Instance();
  int tab = 0;
  if (!isTutorial) {
    // A remembered tab is written and then read back, so both sources pass the same clamp: a saved
    // 5 becomes 2. A negative tabId leaves the saved tab in force.
    if (memory && memory->tabId >= 0) settings.SetValue(SaveDataKeys::SelectKeyQuestTab, memory->tabId);
    tab = std::clamp(settings.GetValue(SaveDataKeys::SelectKeyQuestTab).As<int>(), 0, kFestivals);
    if (tab == kFestivals && festivalInfo->parts.empty()) {  // they are over
      tab = 0;
      // The memory belongs to the festival tab, so it must not be applied to the main quests.
      memory.reset();
    }
  }
  SetWindow(tab, memory);
  timer = StartStep(Loop());
}

void MenuWindow::OnClickTabButton(int tab) {
  if (tab == selectTabType) {
    OnBackButtonClick();
    return;
  }
  SoundService::Instance()->PlaySe(TabButton::kSound);
  SetWindow(tab, {});
  SaveDataService::Instance()->SetValue(SaveDataKeys::SelectKeyQuestTab, tab);
}

void MenuWindow::SetWindow(int tab, const std::optional<QuestSelectMemory>& memory) {
  selectTabType = tab;
  // The cast needs QuestRoad::Kind to be numbered like the tabs. Main quests and festivals share
  // road.map, weekdays use road.week.
  QuestRoad road{static_cast<QuestRoad::Kind>(tab)};
  if (tab == 0) road.map = questInfo;
  if (tab == 1) road.week = weekInfo;
  if (tab == kFestivals) road.map = festivalInfo;
  questWindow->Setup(std::move(road), memory, isTutorial);
  eventPointsManager->object.SetActive(tab == kFestivals);
  if (tab == kFestivals)
    eventPointsManager->Setup(Models::UserStatus::EventPoints::Constants::DispViewIdQuest);
}

void MenuWindow::UpdateTabs() {
  for (int tab = 0; tab < static_cast<int>(tabs.size()); ++tab) {
    tabs[tab]->isChosen = tab == selectTabType;
    tabs[tab]->sign = tab == selectTabType && questWindow->GetReturnClickCount() > 0 ? backSign : nullptr;
  }
}

// --- Festivals that are open for a time.

void MenuWindow::OpenQuestion(const Shared<Models::QuestPart>& part) {
  const auto question = std::make_shared<QuestOpenPopUpContext>();
  question->count = part->openLimitCount;
  question->OnOkEvent = {this, [this, part] { StartStep(OpenPart(part)); }};
  ViewService::Instance()->AddModalView(question);
}

Step MenuWindow::OpenPart(Shared<Models::QuestPart> part) {
  const JsonDictionary answer = co_await Ask(
      Commands::Quest::OpenQuest(part->questType, JsonObject(part->partId).As<i64>(), part->openLimitCount));
  festivalInfo->UpdateLockData(part->partId, answer);
  // Loop reads restCount just once, at its start, so changed festival data needs a new Loop.
  timer.Stop();
  timer = StartStep(Loop());
  SetWindow(kFestivals, {});
}

// Some items bring festivals with them.
void MenuWindow::UseItem(const JsonObject& item) {
  constexpr int kPasses = 3601;
  if (item["sub_category"].As<int>() == kPasses) StartStep(GetEventQuests());
}

Step MenuWindow::GetEventQuests() {
  const JsonCollection rows = co_await AskList(Commands::Quest::EventQuests());
  festivalInfo = New<Models::FestivalInfo>();
  festivalInfo->SetFestivalData(rows);
  // Left running, the old Loop would write the time of the previous countdown into the new
  // festivalInfo.
  timer.Stop();
  timer = StartStep(Loop());
  tabs[kFestivals]->object.SetActive(true);
  SetWindow(kFestivals, QuestSelectMemory{});
  SaveDataService::Instance()->SetValue(SaveDataKeys::SelectKeyQuestTab, kFestivals);
}

Step MenuWindow::Loop() {
  festivalInfo->ResetTime();
  const Countdown end(festivalInfo->restCount);
  // UpdateTime gets the time passed since the start, not the last step: with 90 at first and 60
  // left, it gets 30. If nothing is left at the start, the loop ends without waiting.
  for (const i64 all = end.Rest(); end.Rest() > 0;) {
    co_await platform::RealSeconds(end.UntilNext());
    festivalInfo->UpdateTime(all - end.Rest());
    if (selectTabType == kFestivals) questWindow->UpdateTimeCount();
  }
}

}  // namespace Korvath
