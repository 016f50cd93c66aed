/*
 * Creates and destroys the covers and windows that lie over the screens. Each Cover counts its
 * requests and keeps a single object for all of them. The plain cover also stands in for the tips
 * of a new player and gives way to the tips cover while that is shown, so the open and close
 * methods of the two must be changed together.
 */
#include "stage/modal_service.h"

#include "platform/objects/object_builder.h"
#include "platform/ui/canvas.h"
#include "platform/ui/movie_player.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

const platform::Part<LoadingLogoLight> logoLight;

// Before the login, and while the first tutorial is open, there are no tips.
bool IsNewPlayer() {
  const Shared<Models::UserStatus>& status = UserService::Instance()->status;
  return !status || std::any_of(status->tutorialIds.begin(), status->tutorialIds.end(),
                                [](const auto& tutorial) { return tutorial->tutorialId == 1; });
}

}  // namespace

void ModalService::Cover::Show() {
  // A second request reuses the object that is already there.
  if (!shown) shown = prefab.Create();
}

void ModalService::Cover::Open() {
  ++count;
  Show();
}

void ModalService::Cover::Close(bool force) {
  // Never falls below 0, so a surplus close does not eat up the next open. From 2, one close
  // leaves the cover standing and the next destroys it.
  count = force ? 0 : std::max(count - 1, 0);
  if (count > 0 || !shown) return;
  // `shown` is not reset here: the tests on it rely on a Ref to a destroyed object reading as
  // empty.
  shown->Destroy();
}

void ModalService::OpenLoading() {
  // Counted even when the tips hide it, because CloseLoadingTips looks at this count to decide
  // whether the plain cover must appear.
  ++loading.count;
  if (!loadingTips.shown) loading.Show();
}

void ModalService::CloseLoading(bool force) {
  loading.Close(force);
}

void ModalService::OpenLoadingTips() {
  if (IsNewPlayer()) {
    ++replacedTips;
    OpenLoading();
  } else if (LoadedTips) {
    loadingTips.Open();
  }
}

void ModalService::CloseLoadingTips(bool force) {
  // Decided by the count and not by asking IsNewPlayer again, since a login or a finished tutorial
  // in between would change that answer and leave the plain cover open.
  if (replacedTips > 0) {
    --replacedTips;
    CloseLoading();
  } else if (LoadedTips) {
    loadingTips.Close(force);
    // Calls that began under the tips may still wait.
    if (!loadingTips.shown && loading.count > 0) loading.Show();
  }
}

void ModalService::OpenLoadingFirst() {
  loadingFirst.Open();
  // Repeated on every call, as Show may have just created a new object with the default text.
  loadingFirst.shown->GetBelow<LoadingLogoLight>()->NoJP();
}

// One sign is enough: while a screen opens, its calls wait under that of the light cover.
void ModalService::OnUpdate() {
  // Hidden through its alpha and not closed, so its count stays right and it reappears once the
  // light cover goes.
  if (loading.shown) loading.shown->GetOrAdd<ui::CanvasGroup>()->alpha = loadingLight.shown ? 0 : 1;
}

Ref<TutorialWindow> ModalService::OpenTutorial(std::int64_t tutorialId) {
  // At most one tutorial window stands; a new one replaces the old.
  CloseTutorial();
  tutorial = tutorialPrefab.Create();
  if (tutorial) tutorial->StartTutorial(tutorialId);
  return tutorial;
}

void ModalService::CloseTutorial() {
  if (tutorial) tutorial->object.Destroy();
}

void ModalService::SetPrologueWindow(Callback<void()> skip) {
  // While a window stands, a further call is ignored together with its `skip`.
  if (prologueTalkWindow) return;
  skipEvent = std::move(skip);
  prologueTalkWindow = prologueTalkWindowPrefab.Create();
}

void ModalService::ClosePrologueWindow() {
  if (prologueTalkWindow) prologueTalkWindow->Destroy();
}

}  // namespace Korvath
