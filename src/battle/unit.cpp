/*
 * Keeps the fighters of a round: each joins the server's record with a figure on the field and,
 * where there is one, a status panel. The manager owns them and rebuilds the whole list on a
 * reload, first constructing all and then initializing them, because their placement depends on
 * who else is there. Changes of state go into the model first and are then shown on the panel.
 * Motions pass through a guard that keeps a fallen fighter lying down.
 */
#include "battle/unit.h"

#include "battle/engine.h"
#include "battle/stage.h"
#include "records/card_helper.h"

namespace Korvath::Battle {

namespace {

constexpr i64 kGiantJob = 502, kTwoBodiedJob = 209;
// Below 1, so the camera stands further back in a boss battle.
constexpr float kBossZoom = 0.78f;
constexpr int kLiesStill = 23;  // the frame of a fall in which nothing moves any more

Shared<Models::Unit> ReadUnit(const JsonDictionary& record) {
  const auto unit = New<Models::Unit>(record);
  // Whatever the player does in the prologue, the enemy's leader stands until the story goes on.
  unit->staysAlive = BattleEngine::Instance()->shared->IsDemo && unit->isLeft() && unit->leader;
  return unit;
}

Ref<BattleUnitBoard> MakeBoard(const Models::Unit& model) {
  const BattleEngine& engine = *BattleEngine::Instance();
  const Ref<BattleUnitBoard> board = engine.resources->unitBoard.Create(engine.world);
  // The second body is made below the main board's object and handed to that board.
  if (model.jobId == kTwoBodiedJob) board->subBoard = engine.resources->bossSubBoard.Create(&board->object);
  return board;
}

}  // namespace

// The order of the members matters: the model is read first, and the board, both flags and the
// panel are derived from it. A fighter already dead in the record starts with both death flags
// set.
BattleUnit::BattleUnit(const JsonDictionary& record)
    : model(ReadUnit(record)),
      board(MakeBoard(*model)),
      playDeathAnimation(model->isDeath()),
      playedDeathAnimation(model->isDeath()),
      indicator(BattleEngine::Instance()->battleUI->GetPanel(*model)) {
  UpdateIndicator();
}

BattleUnit::~BattleUnit() {
  if (board) board->object.Destroy();
}

void BattleUnit::Initialize(bool isBossBattle) {
  board->Initialize(*model, isBossBattle ? BattleLayouter::BossSlotToGrid(model->side, model->slot)
                                         : BattleLayouter::SlotToGrid(model->side, model->slot));
  // The dead are made invisible and get no motion. The stunned are shown at the end of their fall,
  // frozen at frame 23. Only the rest begin to breathe.
  if (model->isDeath()) return SetAlpha(0);
  if (model->isStun()) return PlayMotionForce("death", kLiesStill, true);
  PlayMotion("idle", Random::Range(0, 30));  // nobody breathes in step
  // Spirits come in with a flash when the battle begins.
  if (!BattleEngine::Instance()->isPlay && CardHelper::IsEvil(model->cardId)) SetAlpha(0);
}

platform::Vec3 BattleUnit::FootPosition() const {
  const platform::Vec2 center = model->center();
  return board->object.LocalPosition() + platform::Vec3{center.x, center.y, 0};
}

void BattleUnit::PlayMotion(std::string motionName, int startFrame, bool stop) {
  // A figure in "death" ignores ordinary motions, so a late "idle" or "damage" cannot raise it.
  if (board->currentMotion != "death") PlayMotionForce(std::move(motionName), startFrame, stop);
}

void BattleUnit::PlayMotionForce(std::string motionName, int startFrame, bool stop) {
  board->PlayMotion(*model, std::move(motionName), startFrame, stop);
}

void BattleUnit::Shake(float seconds) {
  board->Shake(seconds, {this, [this] {
                           // Only a figure still in "damage" returns to idle; a motion begun
                           // during the shake is left to run.
                           if (board->currentMotion == "damage") PlayMotion("idle");
                           board->ChangeColor("white");
                           ResetPosition();
                         }});
}

void BattleUnit::Reset() {
  model->Reset();
  SetAlpha(1);
  // Has to be forced, since the guard in PlayMotion would leave a fallen figure on the ground.
  PlayMotionForce("idle");
}

void BattleUnit::Revive() {
  // Both flags are cleared so that the fighter can fall again later in the round.
  playDeathAnimation = playedDeathAnimation = false;
  model->Revive();
  SetAlpha(1);
  UpdateIndicator();
  PlayMotionForce("idle");
}

void BattleUnit::SetBuffs(const List<std::string>& names, const Details& details) {
  model->SetBuffs(names);
  model->SetBuffDetails(details);
  // Comes after names and details are both in the model, because the panel is drawn from the
  // model.
  UpdateIndicator();
}

void BattleUnit::SetDebuffs(const List<std::string>& names, const Details& details) {
  model->SetDebuffs(names);
  model->SetDebuffDetails(details);
  UpdateIndicator();
}

void BattleUnit::SetBadStates(const List<std::string>& names, const Details& details) {
  model->SetBadStates(names);
  model->SetBadStateDetails(details);
  UpdateIndicator();
}

void BattleUnit::AddBadStates(const List<std::string>& names, const Details& details) {
  model->AddBadStates(names);
  model->AddBadStateDetails(details);
  UpdateIndicator();
}

// --- All of them.

void UnitManager::Reload(const JsonCollection& records) {
  const BattleEngine& engine = *BattleEngine::Instance();
  // The old fighters go first, and their boards with them. Then the interface is reset, and only
  // then are new fighters built, as each constructor asks for its panel and fills it at once.
  units_.clear();
  engine.battleUI->Reset();
  for (const JsonObject& record : records)
    units_.push_back(std::make_unique<BattleUnit>(record.Dictionary()));
  // Past this point there is at least one fighter, which Get relies on when it falls back to
  // number 0.
  if (units_.empty()) throw std::runtime_error("a round's script without fighters");
  // Can be decided only when all are built: a single giant on either side moves both sides to the
  // boss positions. In the prologue it holds from a count of 3 on.
  const bool isBossBattle =
      (engine.shared->IsDemo && engine.shared->DemoCount > 2) ||
      std::ranges::any_of(units_, [](const auto& unit) { return unit->model->jobId == kGiantJob; });
  if (isBossBattle) BattleCamera::Instance()->Zoom(kBossZoom);
  for (const auto& unit : units_) unit->Initialize(isBossBattle);
}

void UnitManager::Reset() {
  for (const auto& unit : units_) {
    // The left side keeps its state.
    if (!unit->model->isLeft()) unit->Reset();
  }
}

BattleUnit& UnitManager::At(int index) const {
  if (index < 0 || index >= static_cast<int>(units_.size())) {
    throw std::out_of_range("no fighter has the number " + std::to_string(index));
  }
  return *units_[index];
}

BattleUnit& UnitManager::Get(int index) const {
  // With six fighters, 5 gives the last one, while 6 and -1 both give the first. An empty list
  // still throws, in At.
  return At(index > 0 && index < static_cast<int>(units_.size()) ? index : 0);
}

Ref<BattleUnit> UnitManager::Get(std::string_view side, i64 slot) const {
  const auto found = std::ranges::find_if(
      units_, [&](const auto& unit) { return unit->model->side == side && unit->model->slot == slot; });
  // An empty slot gives null, so callers must test for it.
  return found == units_.end() ? nullptr : found->get();
}

Ref<BattleUnit> UnitManager::GetLeader(std::string_view side) const {
  const auto found = std::ranges::find_if(
      units_, [&](const auto& unit) { return unit->model->side == side && unit->model->leader; });
  return found == units_.end() ? nullptr : found->get();
}

std::vector<Ref<BattleUnit>> UnitManager::GetAll() const {
  std::vector<Ref<BattleUnit>> all;
  for (const auto& unit : units_) all.emplace_back(unit.get());
  return all;
}

std::vector<Ref<BattleUnit>> UnitManager::GetAll(std::string_view side) const {
  std::vector<Ref<BattleUnit>> all = GetAll();
  // What remains keeps the order of the list, and the references do not own the fighters.
  std::erase_if(all, [&](const Ref<BattleUnit>& unit) { return unit->model->side != side; });
  return all;
}

int UnitManager::GetIndex(const BattleUnit& unit) const {
  // Compares addresses, not contents, so the number found is the one At takes for this very
  // fighter.
  const auto found = std::ranges::find_if(units_, [&](const auto& one) { return one.get() == &unit; });
  return found == units_.end() ? -1 : static_cast<int>(found - units_.begin());
}

}  // namespace Korvath::Battle
