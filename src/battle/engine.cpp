/*
 * Drives a battle from its first round to the result. StartRound asks the server for a round,
 * loads its assets, builds the units and turns, and lets OnUpdate play them; once they are over
 * the server is asked again, and its answer leads to the next round or to FinishEvent. isPlay and
 * isLoading together hold OnUpdate back or let it run, while the prologue and the tutorial branch
 * off from this path by counts of their own.
 */
#include "battle/engine.h"

#include "assets/sprite_sheet_service.h"
#include "battle/debug_panel.h"
#include "battle/indicators.h"
#include "battle/ui_effects.h"
#include "battle/voices.h"
#include "net/commands/battle_tower.h"
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "records/card_helper.h"
#include "records/master_service.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"

namespace Korvath::Battle {

namespace {

constexpr int kFullPower = 100, kLastLesson = 3;
constexpr float kFade = 0.1f, kBeginning = 2, kRoundEffect = 2;

const platform::Part<BattleEngine> part;

}  // namespace

RpcCommand BattleEngine::CommandBattle() const {
  return shared->IsBattleTower() ? Commands::BattleTower::Battle() : Commands::Quest::Battle();
}

RpcCommand BattleEngine::CommandStartRound() const {
  if (shared->IsDemo) return Commands::DemoBattle::GetBattle(shared->DemoCount);
  if (IsTutorial()) return Commands::DemoBattle::GetTutorialBattle(tutorialCount);
  return shared->IsBattleTower() ? Commands::BattleTower::StartRound() : Commands::Quest::StartRound();
}

RpcCommand BattleEngine::CommandEndRound() const {
  return shared->IsBattleTower() ? Commands::BattleTower::EndRound() : Commands::Quest::EndRound();
}

void BattleEngine::Initialize(Shared<Models::QuestShared> shared) {
  this->shared = std::move(shared);
  background->SetImage(this->shared->BackgroundName);
  if (DebugPanel::Valid())
    DebugPanel::Instance()->object.SetActive(!this->shared->IsChecker && !this->shared->IsDemo);
  // Nothing below is set up for a checker. OnUpdate looks at the same flag and asks for no result
  // when the turns are over.
  if (this->shared->IsChecker) return overlay->FadeOut();
  SetVitality(0);
  if (this->shared->IsDemo || this->shared->IsBattleTower() || !TutorialService::Instance()->already())
    return;
  tutorial->Initialize();
  tutorial->EndTutorialEvent.Add(this, [this] { OnEndTutorial(); });
  tutorialCount = 1;
}

void BattleEngine::SetVitality(int value) {
  value = std::min(value, kFullPower);
  // Compared before vitality is overwritten: going from 90 to 120 is capped at 100 and sounds,
  // going from 100 to 110 is silent.
  if (value == kFullPower && vitality < kFullPower && isPlay) {
    SoundService::Instance()->PlaySe(BattleRules::SeRecoverySpecialSkill);
  }
  vitality = value;
  battleUI->SetVitality(value);
}

void BattleEngine::AddBox(int rarity) {
  ++shared->Boxes[rarity];
  battleUI->AddBox(rarity);
}

void BattleEngine::OnUpdate() {
  // The order of the tests counts: Update moves the turns on, so it must not be reached while the
  // battle is halted or loading.
  if (!isPlay || isLoading || commandManager.Update() || shared->IsChecker) return;
  // Shuts the way until another round is ready; otherwise the next frame would ask for the end of
  // this round again.
  isLoading = true;
  if (IsTutorial()) return TutorialFinish();
  StartStep(shared->IsDemo ? DemoFinish() : InnerEndRound());
}

// --- A round.

void BattleEngine::Play() {
  StartRound();
}

void BattleEngine::StartRound() {
  isLoading = true;
  StartStep(IsTutorial() ? TutorialStartRound() : InnerStartRound());
}

Step BattleEngine::InnerStartRound() {
  JsonDictionary round;
  {
    // The cover lasts as long as this block, until the round and its assets are there. `round` is
    // declared outside because its number is shown later.
    const LoadingCover cover;
    round = co_await Ask(CommandStartRound(), "戦闘情報の取得に失敗しました");
    co_await SetUpBattleScene(round);
  }
  battleUI->Show();
  // isPlay is still true when one round leads straight to the next, so the entrance is left out
  // there.
  if (!isPlay) co_await ShowBeginning();

  if (tutorialCount == kLastLesson) {  // in the middle of the action
    // With isPlay false the turns stay unplayed until the tutorial scene ends and OnEndTutorial
    // sets it.
    isLoading = isPlay = false;
    co_return;
  }
  isSpecialSkillUsed = false;
  battleUI->EnableSkillButton(!commandManager.IsFinalTurn());
  battleUI->EnableBattleSituationButton(!commandManager.IsFinalTurn());
  UIEffectSpawner::Instance()->SpawnBattleRoundEffect(round.GetObject("round").As<int>());
  for (const Ref<BattleUnit>& unit : unitManager.GetAll()) unit->PlayMotion("idle_action");
  co_await Seconds(kRoundEffect);
  isLoading = false;
  isPlay = !IsTutorial();
}

// Everything is loaded before the first turn begins, so that none of them waits.
Step BattleEngine::SetUpBattleScene(JsonDictionary round) {
  SpriteSheetService& sheets = *SpriteSheetService::Instance();
  co_await resources->LoadVoices(round);
  resources->AddLoadSkillLwfs(round);
  co_await resources->LoadSkillLwfWait();
  sheets.AddLoadableAllUnitAssets(round, "");
  co_await sheets.LoadWait();

  // Units come before turns, because the commands look up their units while they are being built.
  unitManager.Reload(round.At("units").Collection());
  commandManager.Build(round.At("turns").Dictionary());
  co_await sheets.LoadWait();  // what the turns have asked for
  co_await resources->LoadSkillLwfWait();

  if (round.ContainsKey("before_vitality")) SetVitality(round.GetObject("before_vitality").As<int>());
  if (round.ContainsKey("special_skills")) {
    shared->SetSpecialSkills(round.GetObject("special_skills").Dictionary());
  }
}

Step BattleEngine::ShowBeginning() {
  overlay->FadeOut(kFade);
  co_await Seconds(kFade);
  co_await EnterEnemies();
  if (const Ref<BattleUnit> leader = unitManager.GetLeader("right")) {
    resources->LoadAndPlayVoice(leader->model->cardId, BattleRules::VoiceStartRound);
  }
  UIEffectSpawner::Instance()->SpawnBattleStartEffect();
  co_await Seconds(kBeginning);
}

Step BattleEngine::EnterEnemies() {
  for (const Ref<BattleUnit>& unit : unitManager.GetAll("left")) {
    // Those left out cost no time; three who enter take 1.5 seconds.
    if (!CardHelper::IsEvil(unit->model->cardId) || unit->model->isDeath()) continue;
    unit->board->FadeIn();
    EffectSpawner::Instance()->SpawnEnterEffect(unit->FootPosition());
    co_await Seconds(0.5f);
  }
}

Step BattleEngine::InnerEndRound() {
  const JsonDictionary result = co_await Ask(CommandEndRound(), "戦闘結果の取得に失敗しました");
  // The presence of "win" ends the battle, whatever its value; without it the fight goes on.
  if (result.ContainsKey("win")) {
    FinishEvent(result);
  } else {
    StartRound();
  }
}

Step BattleEngine::PlayByScript(JsonDictionary round) {
  isPlay = isLoading = true;
  co_await SetUpBattleScene(round);
  isLoading = false;
}

// --- What the player does.

void BattleEngine::InvokeSpecialSkill(i64 slot) {
  StartStep(IsTutorial() ? TutorialInvokeSpecialSkill() : InnerInvokeSpecialSkill(slot));
}

Step BattleEngine::InnerInvokeSpecialSkill(i64 slot) {
  // Turn, card and skill are read before the first co_await: turns may begin while the server
  // answers, and PlayByScript reloads the units.
  const int turn = commandManager.CurrentTurnIndex();
  const Ref<BattleUnit> unit = unitManager.Get("right", slot);
  const i64 cardId = CardHelper::ConvertGeneration1(unit->model->cardId),
            skillId = unit->model->specialSkillId;
  const JsonDictionary round =
      co_await Ask(Commands::Quest::PlayerSkill(slot, turn), "秘術の発動に失敗しました");
  shared->SetSpecialSkills(round.GetObject("special_skills").Dictionary());
  for (const auto& skill : MasterService::Instance()->Get<Queries::SpecialSkills>().rows) {
    if (skill->specialSkillId == skillId) DebugPanel::Log(skill->specialSkillName);
  }
  resources->AddLoadSkillLwf(skillId);
  isSpecialSkillUsed = true;
  co_await resources->LoadSkillLwfWait();
  co_await UIEffectSpawner::Instance()->SpawnSpecialSkillEffect(cardId, skillId);
  co_await PlayByScript(round);
  battleUI->EnableBattleSituationButton(true);
}

void BattleEngine::Retry() {
  StartStep(InnerRetry());
}

Step BattleEngine::InnerRetry() {
  battleUI->Hide();
  overlay->FadeIn(kFade);
  co_await Seconds(kFade);
  // The reset waits until the time of the fade has passed, so that the overlay hides the change.
  unitManager.Reset();
  overlay->FadeOut(kFade);
  battleUI->Show();
  co_await Seconds(kFade);
  StartRound();
}

// --- The prologue.

Step BattleEngine::DemoFinish() {
  constexpr int kMiddle = 3, kEnd = 5;
  // The count is raised first, so that StartRound asks for the following round: 0 becomes 1 and
  // goes on, 2 becomes 3 and ends this part, 4 becomes 5 and ends with the defeat.
  const int count = ++shared->DemoCount;
  if (count == kEnd) {
    co_await DemoDestroyUnits();
    UIEffectSpawner::Instance()->SpawnLoseEffect();
    co_await Seconds(2);
    FinishEvent(JsonObject());
  } else if (count == kMiddle) {
    ModalService::Instance()->ClosePrologueWindow();
    if (const Ref<BattleUnit> leader = unitManager.GetLeader("left")) {
      leader->PlayMotion("death");
      leader->board->FadeOut();
      EffectSpawner::Instance()->SpawnDeadEffect(leader->FootPosition());
    }
    co_await Seconds(0.5f);
    co_await DemoDestroyUnits();
    FinishEvent(JsonObject());
  } else {
    StartRound();
  }
}

Step BattleEngine::DemoDestroyUnits() {
  SpriteSheetService& sheets = *SpriteSheetService::Instance();
  const std::vector<Ref<BattleUnit>> own = unitManager.GetAll("right");
  for (const Ref<BattleUnit>& unit : own) sheets.AddLoadable(*unit->model, "death");
  // All death sheets are there before the first unit falls. Four units then take 4 * 0.3 + 0.5 =
  // 1.7 seconds.
  co_await sheets.LoadWait();
  for (const Ref<BattleUnit>& unit : own) {
    unit->PlayMotion("death");
    unit->model->CalcSoul(-1);
    unit->UpdateIndicator();
    EffectSpawner::Instance()->SpawnSoulEffect(unit->FootPosition());
    DamageSpawner::Instance()->SpawnSoulDamage(unit->board->object.WorldPosition(), 1);
    co_await Seconds(0.3f);
  }
  co_await Seconds(0.5f);
}

// --- The first battle.

Step BattleEngine::TutorialStartRound() {
  co_await InnerStartRound();
  tutorial->Next();
}

// After the second scene the special skill that the player chooses sets everything going, or the end of the
// council where none could be chosen.
void BattleEngine::OnEndTutorial() {
  constexpr int kSpecialSkill = 2;
  // The old count is compared and the raised one kept, so 2 becomes 3 here. If the skill has been
  // used, isPlay is left to TutorialInvokeSpecialSkill, which sets it once its effect has been
  // shown.
  if (tutorialCount++ == kSpecialSkill) {
    if (isSpecialSkillUsed) return;
    if (const Ref<ViewBase> council = ViewService::GetView<ViewBase>("BattleSituationView"))
      ViewService::Instance()->RemoveView(council);
  }
  isPlay = true;
}

void BattleEngine::TutorialFinish() {
  // The ends of the scenes raise the count from 1 to 4: at 2 or 3 another round follows, at 4 the
  // battle is over.
  if (tutorialCount <= kLastLesson) return StartRound();
  isPlay = false;
  FinishEvent(JsonObject());
}

Step BattleEngine::TutorialInvokeSpecialSkill() {
  constexpr i64 kHero = 10621001, kSkill = 1211;
  isSpecialSkillUsed = true;
  // Whoever plays this part in the round, it is the hero's own portrait and voice.
  const JsonDictionary hero = JsonDictionary::Of({{"card_id", kHero}, {"side", "right"}});
  co_await resources->LoadVoices(JsonDictionary::Of({{"units", JsonCollection::Of({hero})}}));
  resources->AddLoadSkillLwf(kSkill);
  co_await resources->LoadSkillLwfWait();
  co_await UIEffectSpawner::Instance()->SpawnSpecialSkillEffect(kHero, kSkill);
  // No new round is asked for: the one already built has been waiting. Set any earlier, this would
  // start its turns while the effect still plays.
  isPlay = true;
}

}  // namespace Korvath::Battle
