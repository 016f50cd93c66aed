/*
 * Makes sure that there is a guest account where guests are enabled, and then moves the player on.
 * Login lets PrepareDevice settle whether the stored account can be read and kept, creates one if
 * none exists, and ends in ChangeNextView. If creation leaves no account, it shows the default
 * error and never gets that far.
 */
#include "start/guest_loginner.h"

#include "services/error_service.h"
#include "services/guest_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "start/engine.h"

namespace Korvath {

namespace {

constexpr const char* kUnreadable = "この端末のゲームデータを読み込めませんでした。\nもう一度お試し下さい。";
constexpr const char* kStartAnew =
    "新しいゲームデータを作成し、最初から始めます。\nこれまでの続きは、この端末では遊べなくなります。\n"
    "よろしいですか？";

}  // namespace

// NextView is declared before NextViewContext, so the name is read before the pointer is moved
// away. With the two fields swapped, the name would be read through an emptied pointer.
GuestLoginner::GuestLoginner(std::shared_ptr<ViewContext> nextView)
    : NextView(nextView->GetViewName()), NextViewContext(std::move(nextView)) {}

Step GuestLoginner::Login() {
  if (GuestService::Enabled()) {
    const Ref<GuestService> guest = GuestService::Instance();
    co_await PrepareDevice();
    if (!guest->Exists()) co_await guest->Create();
    if (!guest->Exists()) {
      ErrorService::ShowError(ErrorCode::Default);
      co_return;
    }
    ErrorService::SendLogReport(guest->GuestId(), guest->LoginToken());
  }
  ChangeNextView();
}

// Returns once the device can keep how the game goes on, for a new player as for an old one. Only the
// player's own choice gives up an account that cannot be read.
Step GuestLoginner::PrepareDevice() {
  const Ref<GuestService> guest = GuestService::Instance();
  // Each answer leads back to the top, where the state is asked for anew; only CanKeep ends the
  // loop.
  for (;;) {
    if (guest->Exists() || !guest->IsUnreadable()) {
      if (guest->CanKeep()) co_return;
      const auto noRoom = std::make_shared<MessageBoxViewContext>();
      noRoom->message = GuestService::NoRoom;
      co_await ShowUntilClosed(noRoom);
      continue;
    }
    const auto question = std::make_shared<QuestionViewContext>(kUnreadable, "もう一度試す", "新しく始める");
    co_await ShowUntilClosed(question);
    if (question->isYes) {
      guest->Load();
      continue;
    }
    const auto sure = std::make_shared<LossQuestionViewContext>(kStartAnew, "新しく始める", "戻る");
    co_await ShowUntilClosed(sure);
    if (sure->isYes) guest->GiveUp();
  }
}

void GuestLoginner::ChangeNextView() {
  // IsFirst turns false when an error is tapped away. StartGame gets no callback here, as there is
  // no start button to bring back.
  if (Engine::IsFirst) {
    ViewService::Instance()->ChangeView(NextView, NextViewContext);
  } else {
    Engine::Instance()->StartGame();
  }
}

}  // namespace Korvath
