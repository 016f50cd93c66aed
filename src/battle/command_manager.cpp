/*
 * Decides when each turn of a round starts and where the player may interrupt it. CommandManager
 * updates its root CommandTurns, which starts a turn once all running ones have triggered and the
 * units involved are free; each CommandTurn then works through its own queues. Pauses are commands
 * too: they go ahead of waiting turns and hold the script until Resume finishes them. When a new
 * round is built, pauses not yet reached move over to it.
 */
#include "battle/command_manager.h"

#include "battle/command_builder.h"
#include "battle/debug_panel.h"
#include "battle/engine.h"
#include "battle/ui_effects.h"
#include "platform/text.h"

namespace Korvath::Battle {

namespace {

constexpr i64 kFirstSkill = 10000001;  // below it a skill has no name to show

// Held up by a blow, or on the way: whoever lies down is no more in anybody's way than who just stands.
bool IsBusy(const BattleUnit& unit) {
  return unit.model->cardId > 0 && !unit.model->isDeath() && unit.IsActing();
}

class CommandPause : public Command {
 public:
  explicit CommandPause(Callback<void()> onInterrupt) : onInterrupt(std::move(onInterrupt)) {}

 protected:
  // Only calls back and never triggers by itself, so everything behind it waits until
  // CommandTurns::Resume finishes it.
  void OnInitialize() override { onInterrupt(); }

 private:
  Callback<void()> onInterrupt;
};

}  // namespace

// --- One turn.

CommandTurn::CommandTurn(const JsonDictionary& node)
    : Command(node),
      charaId(node.At("chara").As<int>()),
      index(node.ContainsKey("index") ? node.GetObject("index").As<int>() : -1),
      vitality(node.GetObject("add_vitality").As<int>()) {
  const BattleEngine& engine = *BattleEngine::Instance();
  if (const JsonCollection units = node.GetObject("targets").Collection(); !units.IsNothing()) {
    // An empty list still counts as one, unlike an absent list, which leaves targets unset and
    // rules out a skill name below.
    targets.emplace();
    for (const JsonObject& unit : units) {
      targets->push_back(unit.As<int>());
      engine.unitManager.At(targets->back());  // a script that names nobody ends here, not in the middle
    }
  }
  if (!HasUnit()) return;
  const BattleUnit& actor = engine.unitManager.At(charaId);
  const JsonObject named = node.GetObject("skill_id");
  // The script's own skill_id wins over the actor's. A candidate of 10000000 is dropped by the
  // next check, while 10000001 is kept and its effect loaded ahead of time.
  const i64 candidate = node.ContainsKey("skill_id") ? named.As<i64>() : actor.model->skillId;
  if (!node.GetObject("bad_state").IsNothing() || !targets || candidate < kFirstSkill) return;
  skillId = candidate;
  engine.resources->AddLoadSkillLwf(skillId);
}

bool CommandTurn::MayStart(const CommandPtr& before) const {
  return AreTargetsFree() && IsActorFree(before);
}

bool CommandTurn::AreTargetsFree() const {
  const UnitManager& units = BattleEngine::Instance()->unitManager;
  return !targets || std::ranges::none_of(*targets, [&](int target) { return IsBusy(units.At(target)); });
}

bool CommandTurn::IsActorFree(const CommandPtr& before) const {
  const UnitManager& units = BattleEngine::Instance()->unitManager;
  if (!HasUnit()) {
    // A turn without an actor concerns the whole field, so it waits until nobody is busy.
    return std::ranges::none_of(units.GetAll(), [](const Ref<BattleUnit>& unit) { return IsBusy(*unit); });
  }
  const auto* turn = dynamic_cast<const CommandTurn*>(before.get());
  if (!turn || !turn->HasUnit()) return true;
  const Models::Unit &one = *units.At(charaId).model, &other = *units.At(turn->charaId).model;
  // Different units may overlap: right slot 2 can start while right slot 1 is still ending its
  // turn. The same side and slot must wait until the earlier turn has finished, or its OnFinish
  // would disturb the new one.
  return one.side != other.side || one.slot != other.slot || turn->IsFinished();
}

void CommandTurn::OnInitialize() {
  if (HasUnit()) {
    BattleUnit& actor = BattleEngine::Instance()->unitManager.At(charaId);
    actor.SetOffset({});
    if (skillId > 0) {
      UIEffectSpawner::Instance()->SpawnActiveSkillNameEffect(skillId, actor.model->isLeft());
    }
  }
  LoadActiveCommand();
}

void CommandTurn::OnUpdate() {
  UpdateAll(running);
  if (latest->IsTriggered()) LoadActiveCommand();
}

void CommandTurn::LoadActiveCommand() {
  while (IsLoadableNextCommand()) {
    latest = waiting.front();
    waiting.pop_front();
    running.push_back(latest);
    latest->Update();
    // Stops at the first command that holds up its successor; those that trigger at once let the
    // next start in the same update.
    if (!latest->IsTriggered()) return;
  }
}

bool CommandTurn::IsLoadableNextCommand() {
  if (!waiting.empty()) return true;
  if (afterCommands.empty()) {
    // Triggering does not wait for running commands, but finishing does. Running is emptied only
    // by UpdateAll, so a last command that ends at once still delays the finish to the next
    // update.
    Trigger();
    if (running.empty()) Finish();
    return false;
  }
  // The after-commands need every earlier command to be finished, not merely triggered. Until then
  // the turn itself stays untriggered.
  if (!running.empty()) return false;
  waiting.swap(afterCommands);
  return true;
}

void CommandTurn::OnFinish() {
  BattleEngine& engine = *BattleEngine::Instance();
  engine.SetVitality(engine.Vitality() + vitality);
  DebugPanel::Log(platform::Format("秘術力:{0}", engine.Vitality()));
  if (!HasUnit()) return;
  BattleUnit& actor = engine.unitManager.At(charaId);
  // A fallen actor is not busy, so it is left lying instead of being put back into its idle
  // motion.
  if (!IsBusy(actor)) return;
  actor.SetOffset({});
  actor.PlayMotion("idle_action");
}

// --- All turns of a round.

void CommandTurns::Resume() {
  if (!isPaused) return;
  isPaused = false;
  // While paused, latest is the pause itself, because nothing further is started until it
  // triggers.
  latest->Finish();
}

void CommandTurns::TakeOverTurn(const CommandTurns& other) {
  currentTurn = other.currentTurn;
  isActivateBattle = other.isActivateBattle;
}

void CommandTurns::TakeOverPauses(CommandTurns& other) {
  std::ranges::move(std::exchange(other.pauses, {}), std::back_inserter(pauses));
}

void CommandTurns::OnUpdate() {
  if (UpdateAll(running) > 0) return;
  LoadActiveCommand();
  // Also true for an empty list. The round can thus trigger while death cut-ins are still to come,
  // but it finishes only when they and all pauses are through.
  if (!std::ranges::all_of(turns, [](const auto& turn) { return turn->isDeathAnimation; })) return;
  Trigger();
  if (running.empty() && turns.empty() && pauses.empty()) Finish();
}

void CommandTurns::LoadActiveCommand() {
  do {
    if (!pauses.empty()) {
      // Set together with latest before Update, since the pause calls back from within it and that
      // callback may already call Resume.
      isPaused = true;
      latest = std::make_shared<CommandPause>(std::move(pauses.front()));
      pauses.pop_front();
    } else if (!turns.empty() && turns.front()->MayStart(latest)) {
      currentTurn = turns.front()->index;
      isActivateBattle = true;
      latest = turns.front();
      turns.pop_front();
    } else {
      return;
    }
    running.push_back(latest);
    latest->Update();
  } while (latest->IsTriggered());
}

// --- The round.

void CommandManager::Build(const JsonDictionary& turns) {
  const auto built = std::dynamic_pointer_cast<CommandTurns>(CommandBuilder::Build(turns));
  if (!built) throw std::runtime_error("a round's script has no turns");
  // The old commands are dropped below even if unfinished; only their queued pauses survive, so a
  // press late in one round still takes effect in the next.
  for (const CommandPtr& command : commands_) {
    if (auto* old = dynamic_cast<CommandTurns*>(command.get())) built->TakeOverPauses(*old);
  }
  root_ = built;
  commands_ = {root_};
}

bool CommandManager::Update() {
  for (int update = 0; update < Command::UpdatesAFrame(); ++update) UpdateAll(commands_);
  return !commands_.empty();
}

void CommandManager::Pause(Callback<void()> onInterrupt) {
  if (!root_) return;
  // A triggered round may finish soon, so the pause gets a fresh root without turns, which keeps
  // the current turn's index. The old round stays in commands_ and plays to its end beside it.
  if (root_->IsTriggered() && !root_->IsPaused()) {
    const std::shared_ptr<CommandTurns> last = std::exchange(root_, std::make_shared<CommandTurns>());
    root_->TakeOverTurn(*last);
    commands_.push_back(root_);
  }
  root_->Pause(std::move(onInterrupt));
}

void CommandManager::Resume() {
  if (root_) root_->Resume();
}

}  // namespace Korvath::Battle
