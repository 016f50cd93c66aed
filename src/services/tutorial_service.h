#pragma once
#include "core/singleton.h"
#include "stage/modal_service.h"

namespace Korvath {

// Screens start the server-scripted tutorial here, and tell it what the player has done. There is at most
// one.
class TutorialService : public SingletonComponent<TutorialService> {
 public:
  bool already() const { return static_cast<bool>(tutorial); }
  void TutorialStart(std::int32_t tutorialId);
  // The control that the tutorial points at was used.
  void OnCheckPoint();

 private:
  Ref<TutorialWindow> tutorial;
};

}  // namespace Korvath
