/*
 * Keeps a reference to the one tutorial window and passes the player's steps on to it; while that
 * reference holds, further starts are ignored.
 */
#include "services/tutorial_service.h"

#include "services/user_service.h"
#include "stage/view_service.h"

namespace Korvath {

void TutorialService::TutorialStart(std::int32_t tutorialId) {
  if (already()) return;
  tutorial = ModalService::Instance()->OpenTutorial(tutorialId);
  // If no window was opened, there is nothing to close and another start stays possible.
  if (tutorial) tutorial->EndEvent.Add(this, [] { ModalService::Instance()->CloseTutorial(); });
}

void TutorialService::StartIfDue(std::initializer_list<std::int32_t> tutorialIds) {
  if (already() || !UserService::Instance()->status) return;
  // The player's list sets the order, not the ids passed in: with 7 before 4 in it, a call with
  // {4, 7} starts 7.
  for (const auto& open : UserService::Instance()->status->tutorialIds) {
    if (std::ranges::find(tutorialIds, open->tutorialId) != tutorialIds.end())
      return TutorialStart(static_cast<std::int32_t>(open->tutorialId));
  }
}

void TutorialService::OnClick() {
  if (tutorial) tutorial->OnClick();
}

void TutorialService::OnCheckPoint() {
  if (tutorial) tutorial->OnCheckPoint();
}

void TutorialService::ResumeTutorial() {
  if (tutorial) tutorial->ResumeTutorial();
}

void TutorialService::OpenFirstBirth() {
  ViewService::Instance()->ChangeView("GachaSelectGeneration1View");
}

}  // namespace Korvath
