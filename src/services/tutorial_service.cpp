#include "services/tutorial_service.h"

#include "net/commands/application.h"
#include "net/rpc_service.h"
#include "platform/scenes.h"
#include "records/user_service.h"
#include "stage/view_service.h"

namespace Korvath {

void TutorialService::TutorialStart(std::int32_t tutorialId) {
  if (already()) return;
  tutorial = ModalService::Instance()->OpenTutorial(tutorialId);
  if (tutorial) tutorial->EndEvent.Add(this, [] { ModalService::Instance()->CloseTutorial(); });
}

void TutorialService::StartIfDue(std::initializer_list<std::int32_t> tutorialIds) {
  if (already() || !UserService::Instance()->status) return;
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

// Without the screen where heroes are born, the tutorial goes on at home, behind the birth.
Step TutorialService::InnerOpenFirstBirth() {
  constexpr const char* kBirth = "GachaSelectGeneration1View";
  constexpr int kAtHome = 2;
  const bool isThere = platform::Scenes::IsKnown(kBirth);
  if (!isThere)
    co_await RpcService::Instance()->CallWait(Commands::Tutorial::SetFirstTutorialProgress(kAtHome));
  ViewService::Instance()->ChangeView(isThere ? kBirth : "HomeView");
  if (!isThere) co_return;
  co_await platform::Until([] { return !ViewService::Instance()->IsOpening(); });
  StartIfDue({Tutorial::IdTutorialInit});
}

}  // namespace Korvath
