#pragma once
#include <deque>
#include <memory>
#include <vector>

#include "core/json.h"
#include "platform/base.h"

namespace Korvath::Battle {

class Command;
using CommandPtr = std::shared_ptr<Command>;

// A round is shown by a tree of these. Whoever holds one updates it once a frame, more often while time runs
// faster, and is told two things: that the next one may begin (triggered), and that this one is over
// (finished).
class Command : public platform::Living {
 public:
  static constexpr float kFramesPerSecond = 30;

  Command() = default;
  // What the server may say of every command: how it ends, and after how many frames.
  explicit Command(const JsonDictionary& node);

  // One frame of the script at most, so that none of them is passed over.
  void Update();
  static int UpdatesAFrame();
  void Finish();
  bool IsTriggered() const { return isTriggered; }
  bool IsFinished() const { return isFinished; }

 protected:
  enum class BreakType {
    Auto,    // when it says so itself
    None,    // the same, but nobody waits for it
    Manual,  // when its frames are over
  };

  virtual void OnInitialize() {}
  virtual void OnUpdate() {}
  virtual void OnCompleteFrame() { Finish(); }
  virtual void OnFinish() {}

  void Trigger() { isTriggered = true; }
  // For constructors, which cannot reach what a class does at its end.
  void EndBeforeItBegins() { isTriggered = isFinished = true; }
  // How much of its frames has passed, 0 to 1.
  float Progress() const;

  BreakType breakType = BreakType::Auto;
  float frameMax = 0, frameCount = 0;

 private:
  bool isInitialized = false, isTriggered = false, isFinished = false;
};

// Updates each of them, also those that join meanwhile, and lets go of those that are over. Gives how many
// keep the next one from beginning.
int UpdateAll(std::vector<CommandPtr>& commands);

// All at once.
class CommandSet : public Command {
 public:
  using Command::Command;
  void Entry(CommandPtr command) { commands.push_back(std::move(command)); }

 protected:
  void OnInitialize() override;
  void OnUpdate() override;
  void OnCompleteFrame() override { Trigger(); }

 private:
  std::vector<CommandPtr> commands;
};

// One after the other.
class CommandChain : public Command {
 public:
  using Command::Command;
  void Entry(CommandPtr command) { waiting.push_back(std::move(command)); }

 protected:
  void OnInitialize() override { LoadActiveCommand(); }
  void OnUpdate() override;

 private:
  void LoadActiveCommand();

  std::deque<CommandPtr> waiting;
  std::vector<CommandPtr> running;
  CommandPtr latest;
};

}  // namespace Korvath::Battle
