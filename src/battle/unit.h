#pragma once
#include <memory>
#include <vector>

#include "battle/hud.h"
#include "battle/unit_board.h"

namespace Korvath::Battle {

// One fighter of a round: what the server says of it, its figure on the field, and its panel.
class BattleUnit : public platform::Living {
 public:
  using Details = Models::Unit::Details;

  BattleUnit(const JsonDictionary& record);
  ~BattleUnit() override;
  void Initialize(bool isBossBattle);  // when all of them are there

  const Shared<Models::Unit> model;
  const Ref<BattleUnitBoard> board;
  bool playDeathAnimation;    // it falls for good in this round
  bool playedDeathAnimation;  // and is mourned

  // --- as it stands on the field
  platform::Vec3 FootPosition() const;
  bool IsActing() const { return board->currentMotion != "idle" && board->currentMotion != "death"; }
  // Whoever lies there stays, whatever the script says; except by force.
  void PlayMotion(std::string motionName, int startFrame = 0, bool stop = false);
  void PlayMotionForce(std::string motionName, int startFrame = 0, bool stop = false);
  void Move(platform::Vec3 gridPosition) { board->Move(*model, gridPosition); }
  void SetOffset(platform::Vec3 offset) { board->offset = offset; }
  void ResetPosition() { board->ResetPosition(); }
  void SetAlpha(float alpha) { board->SetAlpha(alpha); }
  void ChangeLightness(float lightness) { board->SetColor({lightness, lightness, lightness, 1}); }
  void Shake(float seconds);

  // --- what happens to it; the panel follows
  void Reset();
  void Revive();
  void SetBuffs(const List<std::string>& names, const Details& details);
  void SetDebuffs(const List<std::string>& names, const Details& details);
  void SetBadStates(const List<std::string>& names, const Details& details);
  void AddBadStates(const List<std::string>& names, const Details& details);
  void UpdateIndicator() const {
    if (indicator) indicator->UpdateState(*model);
  }

 private:
  const Ref<UnitStatusPanel> indicator;
};

// Who fights in this round, both sides. Scripts name them by their place in the list.
class UnitManager {
 public:
  void Reload(const JsonCollection& units);
  void Reset();  // the player's own, after a defeat

  BattleUnit& At(int index) const;   // throws where there is none
  BattleUnit& Get(int index) const;  // the first for any other number
  Ref<BattleUnit> Get(std::string_view side, i64 slot) const;
  Ref<BattleUnit> GetLeader(std::string_view side) const;
  std::vector<Ref<BattleUnit>> GetAll() const;
  std::vector<Ref<BattleUnit>> GetAll(std::string_view side) const;
  int GetIndex(const BattleUnit& unit) const;  // -1 for a stranger

 private:
  std::vector<std::unique_ptr<BattleUnit>> units_;
};

}  // namespace Korvath::Battle
