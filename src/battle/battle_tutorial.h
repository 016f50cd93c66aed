#pragma once
#include "stage/modal_service.h"

namespace Korvath::Battle {

// Explains the first battle in three scenes, which its driver calls up one after the other.
class BattleTutorial : public Component {
 public:
  Event<> EndTutorialEvent;  // a scene is over

  void Initialize();
  void Next();
  void OnCheckPoint();

  void OnDestroyed() override;

 private:
  Template<TutorialWindow> tutorialTemplate = scene["tutorialTemplate"];
  Ref<TutorialWindow> tutorial;
  std::size_t currentTutorial = 0;
};

}  // namespace Korvath::Battle
