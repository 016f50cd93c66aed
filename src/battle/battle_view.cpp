/*
 * Runs one battle from loading to the change to the next view. OnViewDidLoad prepares the engine
 * and wires the buttons, OnViewDidChange starts play, and the engine's FinishEvent leads through
 * OnFinish to Win or Lose. State that must outlast the view, such as vitality and the raw round
 * data, travels in shared, which Win hands to the following context. In an ordinary battle the
 * skill and give-up windows open through the command manager's pause, so they appear between turns
 * and not in the middle of one.
 */
#include "battle/battle_view.h"

#include "assets/sprite_sheet_service.h"
#include "battle/ui_effects.h"
#include "battle/voices.h"
#include "contexts/quest.h"
#include "contexts/shop.h"
#include "contexts/story.h"
#include "core/coroutine_unifier.h"
#include "net/commands/quests.h"
#include "platform/drawing/movie_file.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"

namespace Korvath::Battle {

namespace {

constexpr int kPriceToGoOn = 200, kLoreQuest = 2;
constexpr float kLoseEffect = 2;

const platform::Screen<BattleView> screen("BattleView");

// Players may have switched off the window that tells of a defeat.
bool IsDefeatTold() {
  // The stored value says whether to skip the window, hence the negation.
  return !SaveDataService::Instance()->GetValue(SaveDataKeys::QuestFailedPopupSkip).As<bool>();
}

}  // namespace

// --- It begins.

Step BattleView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  shared = context->shared;
  const LoadingTipsCover cover;
  CoroutineUnifier loads(this);
  for (const char* bundle : {"AnimateBG", "BattleImages", "SkillNames", "CharactersKo", "CharactersSpecial",
                             "Sound", "ExcludeUnitImages", "SkillLwf"}) {
    loads.Add(AssetBundleService::LoadAssetBundleAsync(bundle));
  }
  // The bundles are requested together and awaited once; the engine is initialized only after this
  // wait.
  co_await loads.Wait();
  engine->Initialize(shared);
  if (shared->IsChecker) {
    context->onAdd();
    co_return;
  }
  // Vitality carries over between battles: Win stores the engine's value in shared, and the next
  // view reads it back here.
  engine->SetVitality(shared->Viality);
  engine->battleUI->Initialize(*shared);
  engine->FinishEvent.Add(this, [this](const JsonObject& result) { OnFinish(result); });
  if (shared->IsDemo) {
    constexpr int kSecondBattle = 3;
    engine->battleUI->SetInteractable(false);
    // Counts below 3 belong to group 1, the rest to group 2: a DemoCount of 2 gives 1, and 3 gives
    // 2.
    engine->battleUI->SetBattleGroup(shared->DemoCount < kSecondBattle ? 1 : 2);
    co_return;
  }
  if (engine->IsTutorial()) {
    engine->battleUI->SetBattleGroup(1);
    // The tutorial opens the skill view at once instead of queueing a pause, and then reports the
    // checkpoint, so the view is already requested when the tutorial moves on.
    engine->battleUI->ClickSkillButtonEvent.Add(this, [this] {
      OpenSpecialSkillView();
      engine->OnCheckPoint();
    });
    co_return;
  }
  // With IsBattle already set, the battle is being taken up again, so no new one is requested from
  // the server.
  if (!shared->IsBattle) {
    const JsonDictionary battle = co_await Ask(engine->CommandBattle(), "戦闘を始められませんでした");
    engine->battleUI->SetBattleGroup(battle.GetObject("battle_count").As<int>());
  }
  co_await LoadUnits();
  engine->battleUI->ClickSkillButtonEvent.Add(this, [this] {
    // A new round wakes the button again while the battle has yet to stop for the first press.
    if (std::exchange(isSkillAwaited, true)) return;
    // The view does not open on the press itself. The pause waits its turn in the script, and
    // OpenSpecialSkillView clears isSkillAwaited when it runs.
    engine->commandManager.Pause({this, [this] { OpenSpecialSkillView(); }});
  });
  engine->battleUI->ClickGiveupButtonEvent.Add(this, [this] {
    // Disabled until the question is answered with cancel, so that a second press cannot queue a
    // second pause.
    engine->battleUI->EnableGiveupButton(false);
    engine->commandManager.Pause({this, [this] { OpenGiveupView(); }});
  });
}

Step BattleView::LoadUnits() {
  SpriteSheetService& sheets = *SpriteSheetService::Instance();
  sheets.AddLoadableAllUnitAssets(shared->Raw, "");
  co_await sheets.LoadWait();
  co_await engine->resources->LoadVoices(shared->Raw);
}

void BattleView::OnViewDidAdd(ViewLoadEvent) {
  constexpr i32 kHere = Models::UserStatus::BgmPlayerStatus::Constants::DispIdBattle;
  SoundService::Instance()->Play(UserService::Instance()->MusicIn(kHere, shared->BgmName));
}

void BattleView::OnViewDidChange() {
  if (shared->IsChecker) return;
  if (shared->IsBattle) engine->overlay->FadeOut();
  // A resumed battle that was already lost has no round to play and goes straight to the defeat.
  if (shared->IsBattle && shared->IsLose) {
    StartStep(Lose());
  } else {
    engine->Play();
  }
}

void BattleView::OnViewWillRemove() {
  // The time scale belongs to the global clock, so a faster battle would otherwise speed up the
  // views that follow.
  Clock::SetTimeScale(1);
  // shared can live on in the next context. If the flag stayed set, a view loading with it would
  // take its battle for a resumed one and skip CommandBattle.
  shared->IsBattle = false;
  if (!TutorialService::Instance()->already()) platform::MovieFile::ForgetAll();
}

// --- It ends.

void BattleView::OnFinish(const JsonObject& result) {
  SaveDataService& settings = *SaveDataService::Instance();
  if (shared->IsDemo) {
    ViewService::Instance()->ChangeView(std::make_shared<TalkViewContext>(shared));
    return;
  }
  if (engine->IsTutorial()) {
    // The tutorial counts as won whatever the result says, and it returns before the settings are
    // saved.
    StartStep(Win(false));
    return;
  }
  settings.SetValue(SaveDataKeys::BattleFastforward, engine->battleUI->IsFastforward());
  settings.Save();
  // Only the chosen coroutine is created; has_next is read only after a victory.
  StartStep(result["win"].As<bool>() ? Win(result["has_next"].As<bool>()) : Lose());
}

// The voice and the effect start first, and the server is asked while they run. The view changes
// only once the answer, the effect and the voice are all done, so the slowest of them sets the
// pace.
Step BattleView::Win(bool hasNext) {
  SoundService& sounds = *SoundService::Instance();
  if (const Ref<BattleUnit> leader = engine->unitManager.GetLeader("right")) {
    sounds.LoadAndPlay_Voice(leader->model->cardId, BattleRules::VoiceWin);
  }
  const Ref<ScreenEffect> effect = UIEffectSpawner::Instance()->SpawnWinEffect();
  shared->Viality = engine->Vitality();
  if (!shared->IsBattleTower() && !engine->IsTutorial())
    shared->Raw = co_await Ask(Commands::Quest::Next(), "討伐情報の取得に失敗しました");
  co_await Until([effect] { return effect->IsFinished(); });
  co_await sounds.WaitFinishPlayingSoundEffect(SoundService::VOICE_01);
  if (hasNext) {
    ViewService::Instance()->ChangeView(std::make_shared<Context>(shared));
  } else {
    ViewService::Instance()->ChangeView(std::make_shared<TalkViewContext>(shared));
  }
}

// A lost battle can be gone on with while anybody has a soul left. One that was lost before the program ended
// has shown no round yet; then the server's list tells.
bool BattleView::IsAnybodyLeft() const {
  const std::vector<Ref<BattleUnit>> own = engine->unitManager.GetAll("right");
  if (!own.empty()) {
    return std::ranges::any_of(own, [](const Ref<BattleUnit>& unit) { return !unit->model->isDeath(); });
  }
  // Only the right side counts: a right unit with now_soul 1 is enough, while one with 0 or any
  // unit of the other side is not.
  return std::ranges::any_of(shared->Raw.GetObject("units").Collection(), [](const JsonObject& unit) {
    return unit["side"].ToString() == "right" && unit["now_soul"].As<i64>() > 0;
  });
}

Step BattleView::Lose() {
  UIEffectSpawner::Instance()->SpawnLoseEffect();
  co_await Seconds(kLoseEffect);
  if (!shared->IsBattleTower() && IsAnybodyLeft()) {
    OpenContinueView();
  } else {
    // The effect has been shown above, hence false; passing true would play it and wait a second
    // time.
    co_await Giveup(false);
  }
}

void BattleView::OpenContinueView() {
  const auto offer = std::make_shared<BattleContinueViewContext>();
  offer->Need = kPriceToGoOn;
  offer->OnDecide = {this, [this] {
                       // The engine retries only after the server has answered, not when the
                       // button is pressed.
                       RpcService::Instance()->Call(Commands::Quest::Retry(),
                                                    {this, [this](const JsonObject&) { engine->Retry(); }});
                     }};
  offer->OnCancel = {this, [this] {
                       TalkViewContext::ResetStaticParam();
                       RpcService::Instance()->Call(
                           Commands::Quest::GiveUp(),
                           {this, [this](const JsonObject&) { LeaveAfterDefeat(); }});
                     }};
  offer->OnBuy = {this, [this] {
                    const auto shop = std::make_shared<MagicViewContext>();
                    // Closing the shop builds a fresh offer, so the player returns to the same
                    // choice whether or not anything was bought.
                    shop->onCloseEvent.Add(this, [this] { OpenContinueView(); });
                    ViewService::Instance()->AddModalView(shop);
                  }};
  ViewService::Instance()->AddModalView(offer);
}

void BattleView::LeaveAfterDefeat() {
  if (IsDefeatTold()) {
    AddModalView<QuestFailedPopupContext>();
  } else {
    ChangeView<QuestViewContext>();
  }
}

// --- The player gives up.

void BattleView::OpenGiveupView() {
  // This runs inside a pause, so the script stands still meanwhile. Only cancelling resumes it;
  // deciding leaves the battle paused because the view is about to be left.
  ViewService::Instance()->AddModalView(GetGiveupPopupContext({this, [this] { StartStep(Giveup(true)); }},
                                                              {this, [this] {
                                                                 engine->battleUI->EnableGiveupButton(true);
                                                                 engine->commandManager.Resume();
                                                               }}));
}

std::shared_ptr<ViewContext> BattleView::GetGiveupPopupContext(Callback<void()> onDecide,
                                                               Callback<void()> onCancel) {
  const auto question = std::make_shared<BattleGiveupViewContext>();
  question->Shared = shared;
  question->OnDecide = std::move(onDecide);
  question->OnCancel = std::move(onCancel);
  return question;
}

Step BattleView::Giveup(bool showEffect) {
  if (showEffect) {
    UIEffectSpawner::Instance()->SpawnLoseEffect();
    co_await Seconds(kLoseEffect);
  }
  TalkViewContext::ResetStaticParam();
  co_await CallGiveup();
}

Step BattleView::CallGiveup() {
  co_await RpcService::Instance()->CallWait(Commands::Quest::GiveUp());
  // Giving up with a hero still standing is not told as a defeat and leads on to the quests. With
  // nobody left the popup takes over, and no view change is made here.
  if (!IsAnybodyLeft() && IsDefeatTold()) {
    AddModalView<QuestFailedPopupContext>();
    co_return;
  }
  const auto quests = std::make_shared<QuestViewContext>();
  if (shared->QuestType == kLoreQuest) quests->eStartWindow = QuestViewContext::StartWindowType::Lore;
  ViewService::Instance()->ChangeView(quests);
}

// --- The player uses a special skill.

void BattleView::OpenSpecialSkillView() {
  // Cleared first, so that the next press of the skill button can queue a pause again.
  isSkillAwaited = false;
  const auto context = std::make_shared<BattleSituationViewContext>();
  context->openingToggleType = BattleSituationViewContext::ToggleType::SpecialSkill;
  context->Vital = engine->Vitality();
  context->SpecialSkills = shared->SpecialSkills();
  context->OnInvoke = {this, [this](i64 slot) { engine->InvokeSpecialSkill(slot); }};
  context->OnRecovery = {this,
                         [this] { engine->battleUI->OpenRecoveryVitalView(BattleUI::Tab::SpecialSkill); }};
  context->OnCancel = {this, [this] {
                         // Cancelling has to undo the whole interruption: both buttons come back
                         // and the paused script goes on.
                         engine->battleUI->EnableSkillButton(true);
                         engine->battleUI->EnableBattleSituationButton(true);
                         engine->commandManager.Resume();
                       }};
  ViewService::Instance()->AddModalView(context);
}

}  // namespace Korvath::Battle
