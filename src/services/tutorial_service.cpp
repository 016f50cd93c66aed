#include "services/tutorial_service.h"

namespace Korvath {

void TutorialService::TutorialStart(std::int32_t tutorialId) {
  tutorial = ModalService::Instance()->OpenTutorial(tutorialId);
  if (tutorial) tutorial->EndEvent.Add(this, [] { ModalService::Instance()->CloseTutorial(); });
}

void TutorialService::OnCheckPoint() {
  if (tutorial) tutorial->OnCheckPoint();
}

}  // namespace Korvath
