/*
 * Drives the command tree: Update initializes a command once, runs it and counts its frames, while
 * containers use UpdateAll to advance their parts. Triggering lets a successor start; finishing
 * also lets the holder drop the command.
 */
#include "battle/command.h"

#include <cmath>

namespace Korvath::Battle {

Command::Command(const JsonDictionary& node) : frameMax(node.GetObject("frame").As<float>()) {
  // Any other name, or none, leaves BreakType::Auto.
  const std::string name = node.GetObject("break_type").ToString();
  if (name == "none") breakType = BreakType::None;
  if (name == "manual") breakType = BreakType::Manual;
}

int Command::UpdatesAFrame() {
  // A scale of 2 gives two updates; 0.4 rounds to 0 and is raised to 1.
  return std::max(1, static_cast<int>(std::lround(Clock::TimeScale())));
}

void Command::Update() {
  if (isFinished) return;
  if (!isInitialized) {
    OnInitialize();
    isInitialized = true;
    if (breakType == BreakType::None) Trigger();
    if (isFinished) return;
  }
  OnUpdate();
  // Time is split among the updates: 1/15 s in two updates adds 1/15 * 30 / 2 = 1 frame each.
  frameCount +=
      std::min(Clock::SmoothFrameTime() * kFramesPerSecond / static_cast<float>(UpdatesAFrame()), 1.0f);
  if (breakType == BreakType::Manual && frameCount > frameMax) {
    frameCount = frameMax;
    OnCompleteFrame();
  }
}

void Command::Finish() {
  EndBeforeItBegins();
  OnFinish();
}

float Command::Progress() const {
  return frameMax > 0 ? std::clamp(frameCount / frameMax, 0.0f, 1.0f) : 1;
}

int UpdateAll(std::vector<CommandPtr>& commands) {
  int waitedFor = 0;
  for (std::size_t i = 0; i < commands.size(); ++i) {
    // Indexing and a copied pointer survive the list growing during Update.
    const CommandPtr command = commands[i];
    command->Update();
    if (!command->IsTriggered()) ++waitedFor;
  }
  std::erase_if(commands, [](const CommandPtr& command) { return command->IsFinished(); });
  return waitedFor;
}

void CommandSet::OnInitialize() {
  for (const CommandPtr& command : commands) command->Update();
}

void CommandSet::OnUpdate() {
  if (UpdateAll(commands) > 0) return;
  Trigger();
  if (commands.empty()) Finish();
}

void CommandChain::OnUpdate() {
  UpdateAll(running);
  if (latest->IsTriggered()) LoadActiveCommand();
}

void CommandChain::LoadActiveCommand() {
  while (!waiting.empty()) {
    latest = waiting.front();
    waiting.pop_front();
    running.push_back(latest);
    latest->Update();
    if (!latest->IsTriggered()) return;
  }
  Trigger();
  if (running.empty()) Finish();
}

}  // namespace Korvath::Battle
