#pragma once
#include <deque>

#include "net/commands/command.h"
#include "stage/modal_service.h"
#include "story/tutorial/rayguard.h"
#include "story/tutorial/tutorial_fairy.h"

namespace Korvath::Tutorial {

// Leads the player by the hand through whatever screens lie below. The server owns the scripts.
class ModalTutorial : public TutorialWindow {
 public:
  void StartTutorial(std::int64_t tutorialId) override;
  void LoadTutorial(const JsonObject& script) override;
  void OnClick() override;
  void OnCheckPoint() override;
  void ResumeTutorial() override;
  int GetTutorialPoint() const override { return tutorialPoint; }

  void OnCreated() override;
  void OnUpdate() override;

 private:
  void Next();
  bool Execute(const JsonObject& command);  // whether it is over at once
  void OnEnd();
  bool IsSkipInTheWay() const;
  Step Skip();

  // --- commands
  void Click(const JsonObject& command);
  Step ShowImage(std::string name);
  bool Talk(const JsonObject& command);
  void PointAt(const JsonObject& command);
  Step ChangeTo(std::string viewName);
  void PlayMovie();
  Step Tell(RpcCommand command, int point = 0);
  Step FillJewels();

  // --- what lies in the guard's opening; places count from the lower left
  platform::Vec2 PlaceAt(float across, float down) const;
  bool IsMeant(platform::Vec2 place) const;
  bool IsPressing() const;
  bool IsCovered() const;
  static Ref<ui::Selectable> ControlAt(platform::Vec2 place);
  bool IsAnythingToPress() const;

  Ref<Rayguard> rayguard = scene["rayguard"];
  Ref<ui::Image> blackBG = scene["blackBG"];
  Ref<ui::Image> image = scene["image"];
  Ref<TutorialFairy> fairy = scene.Optional("fairy");
  Ref<Object> arrow = scene.Optional("arrow");
  Ref<ui::Button> skipButton = scene["skipButton"];

  std::int32_t tutorialId = 0;  // 0: a script without a number
  std::deque<JsonObject> _commands;
  bool _isInputWaiting = false, isTutorialWaiting = false, isSkip = false;
  double waitsSince = 0, silentSince = 0;
  std::size_t viewsBefore = 0;  // there were so many before the press
  bool isBusy = false;          // the game is, and takes no press
  bool isPressed = false;       // the control has been used
  bool isReportDue = false;     // by one that was passed over
  std::string waitsOn;          // the screen that the player was sent away from
  int tutorialPoint = 1;
};

}  // namespace Korvath::Tutorial
