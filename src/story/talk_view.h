#pragma once
#include <map>

#include "net/commands/command.h"
#include "story/characters.h"
#include "story/controls.h"
#include "story/screen_effects.h"

namespace Korvath {

// Plays a story, line by line. A line goes on to the next one by itself, or waits for the reader.
class TalkView : public ViewBase {
 public:
  using Context = TalkViewContext;
  using PlayMode = TalkState::PlayMode;
  using Arguments = Talk::Arguments;

  Event<int, std::string> OnNextCommandEvent;  // a choice that no server is asked about
  Callback<void()> endCallback;                // of who reads a story again

  // Starts at a line; without one where the story stopped. Waits for its pictures.
  Step LoadScripts(JsonCollection scripts, std::string jumpId);
  void Play();

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidChange() override;
  void OnUpdate() override;

 private:
  using Done = Talk::Done;
  static constexpr float kWindowFade = 0.5f;

  // --- the lines
  static JsonCollection ScriptIn(const JsonObject& commands);
  JsonObject Line(i32 at) const;
  static std::string TextOf(const JsonObject& line);
  std::string GetCommand();
  i32 IndexOf(const std::string& id) const;
  void Run();
  struct Order;
  static const std::map<std::string_view, void (*)(TalkView&, const Order&)> kCommands;
  void ExecuteCommand(const std::string& command, const Arguments& arguments, const std::string& text);
  void ExecuteNextCommand();
  void FinishProcessing();
  bool IsOver() const { return isEnded || isBattleWaiting; }
  Step LoadResources(JsonCollection scripts);
  void PlayMusicOfBattle(const JsonCollection& scripts) const;

  // --- the reader
  void OnClick();
  void StartAutoPlay();
  void AutoPlayIfNeeded();
  void ResetAutoPlay();
  bool IsAutomatic() const;
  bool AskIfNeeded(const Done& goOn);
  void StartWaiting(float seconds);
  bool FinishWaiting();

  // --- what lines do
  Talk::Pieces Find(const std::string& target, std::string_view all) const;
  void ChangeColor(const Arguments& arguments, const std::string& color);
  void Shake(const Arguments& arguments);
  Step PlaySe(std::string name, int times);

  // --- forks and ends
  void AddSelection(const std::string& id, const Arguments& arguments);
  void ShowQuestion();
  void OnClickSelectionButton(const Talk::Choice& choice);
  Step GetNextScenario(Talk::Choice choice);
  void ProcessJumpCommand(const Arguments& arguments);
  void ExecuteBattleCommand(const Arguments& arguments);
  void SkipBattle();
  void End();
  Step FinishScenario();
  Step TutorialFinish();
  void DemoFinish();

  Ref<Talk::BackgroundManager> backgroundManager = scene["backgroundManager"];
  Ref<Talk::CharacterManager> characterManager = scene["characterManager"];
  Ref<Talk::ForegroundManager> foregroundManager = scene["foregroundManager"];
  Ref<Talk::ScreenEffects> effectManager = scene["effectManager"];
  Ref<ui::Button> clickableArea = scene["clickableArea"];
  Ref<Talk::Fade> fadeImage = scene["fadeImage"];
  Ref<Talk::TextManager> scenarioWindow = scene["scenarioWindow"];
  Ref<Talk::SelectionManager> selectionManager = scene["selectionManager"];
  Ref<Talk::OptionButtonManager> optionButtonManager = scene["optionButtonManager"];

  Shared<Models::QuestShared> shared;
  i32 scriptsProcessingPosition = 0;
  bool isDue = false;        // the line at the position is to be executed
  bool isRunning = false;    // it will be, further up
  bool isProcessing = true;  // until the first line has been told
  int jumps = 0;             // since the reader last had something to do
  bool isSelectionWaiting = false;
  bool isBattleWaiting = false;
  bool isEnded = false;
  bool isWaiting = false;
  platform::Timer waiting, automatic;
  StepHandle sound;
};

}  // namespace Korvath
