/*
 * Moves the reader between scripts and out of the story. Choices and jumps replace
 * shared->Commands and set the position within it, fetching a route's script from the server when
 * it is needed. A battle stores the position in the shared data before the view changes. End runs
 * once and picks the way out from the static Context::state, which it copies before resetting it.
 * Checker, collection and pair readings take shorter paths that skip battles and hand the end to
 * endCallback.
 */
#include "contexts/battle.h"
#include "contexts/quest.h"
#include "contexts/results.h"
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "net/commands/quests.h"
#include "services/error_service.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"
#include "story/talk_view.h"

// Where a story forks, leaves for a battle, and ends.
namespace Korvath {

namespace {

namespace tween = platform::tween;

constexpr int kMainRoad = 0, kDemoBattles = 5;
constexpr int kMostJumps = 1000;  // with nothing to read between them: it goes round in circles
constexpr const char* kNoScenario = "シナリオを取得できませんでした";

// The tower's fights are no quests: giving one up would be refused.
void LeaveTower() {
  // The tower view opens only once the server has answered; what the answer says is not looked at.
  RpcService::Instance()->Call(
      Commands::BattleTower::GiveUp(),
      Callback<void(JsonObject)>::Outliving([](JsonObject) { ChangeView<BattleTowerViewContext>(); }));
}

}  // namespace

void TalkView::AddSelection(const std::string& id, const Arguments& arguments) {
  // isSelectionWaiting is still false only for the first choice of a group, so a skipping reader
  // gets the question shown once and not again for each button.
  if (shared->Skip && !isSelectionWaiting) ShowQuestion();
  isSelectionWaiting = true;
  selectionManager->CreateSelectionButton(
      id, arguments, {this, [this](const Talk::Choice& choice) { OnClickSelectionButton(choice); }});
  if (Line(scriptsProcessingPosition + 1)["command"].ToString() == "selection") {
    ExecuteNextCommand();
  } else {
    FinishProcessing();
  }
}

// Whoever leaves a story out still hears what is asked.
void TalkView::ShowQuestion() {
  i32 at = scriptsProcessingPosition;
  while (at >= 0 && Line(at)["text"].ToString().empty()) --at;
  if (at < 0) return;
  scenarioWindow->ShowText(Line(at)["args"], TextOf(Line(at)), {});
  tween::Alpha(scenarioWindow->object, 1, kWindowFade);
}

void TalkView::OnClickSelectionButton(const Talk::Choice& choice) {
  // Takes away the window that ShowQuestion faded in for a reader who is skipping.
  if (shared->Skip) tween::Alpha(scenarioWindow->object, 0, kWindowFade);
  // The checker goes on with the route and jump id alone and asks the server for nothing.
  if (Context::state.isChecker) {
    OnNextCommandEvent(choice.RouteNum, choice.JumpId);
  } else {
    StartStep(GetNextScenario(choice));
  }
}

// The choice is taken by value because this coroutine waits for the server: a reference to the
// caller's object, or to the temporary made in ProcessJumpCommand, could be gone by the time it
// resumes.
Step TalkView::GetNextScenario(Talk::Choice choice) {
  JsonCollection script;
  // The collection needs only the route, a pair also the id, and a quest the IsRed flag as well.
  // Only the quest keeps its full answer in shared->Raw and takes the script out of it.
  if (Context::state.isCollection) {
    script = co_await AskList(Commands::ScenarioCollection::Next(choice.RouteNum), kNoScenario);
  } else if (Context::state.isCouplingQuest) {
    script = co_await AskList(Commands::CouplingQuest::Next(choice.RouteNum, choice.Id), kNoScenario);
  } else {
    shared->Raw =
        co_await Ask(Commands::Quest::NextScenario(choice.RouteNum, choice.IsRed, choice.Id), kNoScenario);
    script = ScriptIn(shared->Raw.GetObject("commands"));
  }
  co_await LoadResources(script);
  // Also kept as AfterSelectionCommands, so that later jumps to a route can use it without a new
  // request. The position is worked out afterwards, as it counts within the new script.
  shared->Commands = shared->AfterSelectionCommands = script;
  scriptsProcessingPosition = IndexOf(choice.JumpId);
  isSelectionWaiting = false;
  isDue = true;
  Run();
}

void TalkView::ProcessJumpCommand(const Arguments& arguments) {
  // The 1000th jump still runs; the 1001st shows the error and leaves script and position alone.
  if (++jumps > kMostJumps) return ErrorService::ShowError(ErrorCode::Default, kNoScenario);
  const std::string road = arguments[1].ToString(), id = arguments[2].ToString();
  // "scenario" gives 0, "route_A" gives 1 and any other word gives 2.
  const int route = road == "scenario" ? kMainRoad : road == "route_A" ? 1 : 2;
  // A route that is entered without a choice has no script yet. GetNextScenario fetches it and
  // sets the position itself, so nothing below may run in that case.
  if (route != kMainRoad && shared->AfterSelectionCommands.IsNothing()) {
    StartStep(GetNextScenario({.RouteNum = route, .JumpId = id}));
    return;
  }
  shared->Commands = route == kMainRoad ? shared->BeforeSelectionCommands : shared->AfterSelectionCommands;
  scriptsProcessingPosition = IndexOf(id);
  isDue = true;
}

// --- Battles.

void TalkView::ExecuteBattleCommand(const Arguments& arguments) {
  const TalkState& state = Context::state;
  if (state.isChecker || state.isCouplingQuest || state.isCollection) return SkipBattle();
  if (shared->IsDemo) {
    // With DemoCount at 5, the next battle command ends the demo instead of opening another fight.
    if (shared->DemoCount == kDemoBattles) return DemoFinish();
    ModalService::Instance()->ClosePrologueWindow();
  }
  isBattleWaiting = true;
  shared->ScriptsProcessingPosition = scriptsProcessingPosition + 1;
  // What a battle brings back is new; where it brings nothing, the present script goes on.
  if (shared->Raw.ContainsKey("commands")) shared->Raw.Set("commands", nullptr);
  // Background and music are written to the shared data before the view changes, because the
  // battle context is built from it. Without a background of its own the battle takes the one now
  // on display.
  shared->BackgroundName = arguments[1].ToString();
  if (shared->BackgroundName.empty()) shared->BackgroundName = backgroundManager->ImageId();
  shared->BgmName = arguments[2].ToString();
  if (shared->IsBattleTower()) {
    ViewService::Instance()->ChangeView(std::make_shared<BattleTowerBattleViewContext>(shared));
  } else {
    ViewService::Instance()->ChangeView(std::make_shared<BattleViewContext>(shared));
  }
}

// Who reads a story again sees none of its fights.
void TalkView::SkipBattle() {
  // Figures, pictures, sound, text window and effects are cleared where the battle would have
  // stood, so that the following lines begin on an empty stage.
  characterManager->Clear();
  backgroundManager->Clear();
  foregroundManager->Clear();
  SoundService::Instance()->Stop("", 1);
  scenarioWindow->Initialize();
  effectManager->Finish();
  ExecuteNextCommand();
}

// --- The end.

void TalkView::End() {
  // Only the first call gets through, however many ways lead here.
  if (std::exchange(isEnded, true)) return;
  // A real copy, not a reference: ResetStaticParam is called before the remaining flags are read.
  const TalkState state = Context::state;
  characterManager->FinishAnimation({});
  waiting.Stop();
  // The checker leaves before the reset, so its static state stays in place.
  if (state.isChecker) return endCallback();
  Context::ResetStaticParam();
  if (state.isCouplingQuest || state.isCollection) {
    endCallback();
  } else if (shared->IsDemo) {
    DemoFinish();
  } else if (TutorialService::Instance()->already()) {
    StartStep(TutorialFinish());
  } else {
    StartStep(FinishScenario());
  }
}

Step TalkView::FinishScenario() {
  ViewService& views = *ViewService::Instance();
  // The tower has its own finish command and result view, so no quest is finished for it.
  if (shared->IsBattleTower()) {
    const auto result = std::make_shared<BattleTowerResultViewContext>();
    result->resultInfo = co_await Ask(Commands::BattleTower::Finish());
    views.ChangeView(result);
    co_return;
  }
  const JsonDictionary answer = co_await Ask(Commands::Quest::Finish());
  // A quest with more than talk goes to the result view; one of talk only returns to the quest
  // list, set to where the finished quest stands.
  if (!shared->IsTalkOnly) {
    views.ChangeView(std::make_shared<QuestResultViewContext>(answer, shared));
    co_return;
  }
  constexpr int kStages = 2;
  const Models::QuestFinish quest(answer);
  const auto quests = std::make_shared<QuestViewContext>();
  quests->memory = {.selectIdType = kStages,
                    .partId = std::to_string(quest.partId),
                    .chapterId = std::to_string(quest.chapterId),
                    .stageId = std::to_string(quest.stageId),
                    .questId = std::to_string(quest.questId),
                    .loreCardId = std::to_string(quest.cardId)};
  if (quest.questType == Models::QuestFinish::Constants::QuestTypeLore)
    quests->eStartWindow = QuestViewContext::StartWindowType::Lore;
  views.ChangeView(quests);
}

Step TalkView::TutorialFinish() {
  // Uses the tutorial's own finish command and then shows the same result view as an ordinary
  // quest.
  const JsonDictionary answer = co_await Ask(Commands::Quest::TutorialFinish());
  ViewService::Instance()->ChangeView(std::make_shared<QuestResultViewContext>(answer, shared));
}

// Also for a reader who passes over it, at any moment.
void TalkView::DemoFinish() {
  // Clearing the flag while testing it lets this run once for a demo and makes it do nothing for
  // other stories.
  if (!std::exchange(shared->IsDemo, false)) return;
  // When a battle command or a skip ends the demo, this keeps a later End from finishing the story
  // a second time.
  isEnded = true;
  ModalService::Instance()->ClosePrologueWindow();
  // Seen from the collection, the demo leads on to the movie, which is told so by its own flag;
  // otherwise the tutorial takes over from here.
  if (shared->IsDemoCollection) {
    const auto movie = std::make_shared<MovieViewContext>();
    movie->isDemoCollection = true;
    ViewService::Instance()->ChangeView(movie);
  } else {
    TutorialService::Instance()->OpenFirstBirth();
    SoundService::Instance()->Play(BgmKeys::Gacha);
  }
  Context::ResetStaticParam();
  shared->DemoCount = 0;
}

// True when the reader is being asked whether to leave.
bool TalkView::AskIfNeeded(const Done& goOn) {
  const PlayMode mode = Context::state.playMode;
  if (mode == PlayMode::PullOutWaiting) {
    const auto question = std::make_shared<PullOutConfirmViewContext>();
    question->endCallback = endCallback;
    // endCallback goes first; only a tower story without one falls back on LeaveTower.
    if (!endCallback && shared->IsBattleTower())
      question->endCallback = Callback<void()>::Outliving(LeaveTower);
    question->notEndCallback = goOn;
    question->boxes = shared->Boxes;
    ViewService::Instance()->AddModalView(question);
  } else if (mode == PlayMode::EndWaiting) {
    const auto question = std::make_shared<EndConfirmViewContext>();
    question->endCallback = endCallback;
    question->notEndCallback = goOn;
    ViewService::Instance()->AddModalView(question);
  } else {
    // Nothing was asked, so the caller goes on by itself; after a question, going on is left to
    // goOn as the answer for staying.
    return false;
  }
  // Releases the button for the mode that was waiting, read before the reset. Back at Normal, the
  // next call does not put the same question again.
  optionButtonManager->Release(mode);
  Context::state.playMode = PlayMode::Normal;
  return true;
}

}  // namespace Korvath
