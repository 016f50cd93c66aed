#pragma once
#include <optional>

#include "battle/command.h"

namespace Korvath::Battle {

// What one unit does, and what happens to others by it. Before, during, after: only the last part waits until
// all else is over.
class CommandTurn : public Command {
 public:
  explicit CommandTurn(const JsonDictionary& node);

  void Entry(CommandPtr command) { waiting.push_back(std::move(command)); }
  void EntryAfterCommand(CommandPtr command) { afterCommands.push_back(std::move(command)); }

  bool HasUnit() const { return charaId >= 0; }
  bool MayStart(const CommandPtr& before) const;

  const int charaId;  // who acts, by the place in the round's list; below 0 nobody
  const int index;    // its number in the round
  bool isDeathAnimation = false;

 protected:
  void OnInitialize() override;
  void OnUpdate() override;
  void OnFinish() override;

 private:
  bool AreTargetsFree() const;
  bool IsActorFree(const CommandPtr& before) const;
  bool IsLoadableNextCommand();
  void LoadActiveCommand();

  std::optional<std::vector<int>> targets;
  int vitality;
  std::int64_t skillId = 0;  // shown by its name; 0 is none
  std::deque<CommandPtr> waiting, afterCommands;
  std::vector<CommandPtr> running;
  CommandPtr latest;
};

// All turns of a round. One begins while the others still end, where they do not get in each other's way.
class CommandTurns : public Command {
 public:
  using Command::Command;

  void Entry(std::shared_ptr<CommandTurn> turn) { turns.push_back(std::move(turn)); }
  // Runs the callback between two turns; no other begins until `Resume`.
  void Pause(Callback<void()> onInterrupt) { pauses.push_back(std::move(onInterrupt)); }
  void Resume();
  bool IsPaused() const { return isPaused; }

  // For one that takes the place of another: the count goes on, and nobody who asked for a pause is
  // forgotten.
  void TakeOverTurn(const CommandTurns& other);
  void TakeOverPauses(CommandTurns& other);
  // So many turns have begun, as the server counts them.
  int CurrentTurnIndex() const { return currentTurn + isActivateBattle; }

 protected:
  void OnUpdate() override;

 private:
  void LoadActiveCommand();

  std::deque<std::shared_ptr<CommandTurn>> turns;
  std::deque<Callback<void()>> pauses;
  std::vector<CommandPtr> running;
  CommandPtr latest;
  int currentTurn = 0;
  bool isActivateBattle = false;
  bool isPaused = false;
};

// Plays the round that was built last.
class CommandManager {
 public:
  // Takes the place of whatever is under way.
  void Build(const JsonDictionary& turns);
  // False when the round has been played to its end.
  bool Update();

  // The player wants to stop and look: at the next turn, or at once while the last ones play out.
  void Pause(Callback<void()> onInterrupt);
  void Resume();

  // All turns have begun; only those who fall are still to be seen.
  bool IsFinalTurn() const { return root_ && root_->IsTriggered(); }
  int CurrentTurnIndex() const { return root_ ? root_->CurrentTurnIndex() : 0; }

 private:
  std::shared_ptr<CommandTurns> root_;
  std::vector<CommandPtr> commands_;
};

}  // namespace Korvath::Battle
