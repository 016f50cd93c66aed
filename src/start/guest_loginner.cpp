#include "start/guest_loginner.h"

#include "net/error_service.h"
#include "services/guest_service.h"
#include "stage/view_service.h"
#include "start/engine.h"

namespace Korvath {

GuestLoginner::GuestLoginner(std::shared_ptr<ViewContext> nextView)
    : NextView(nextView->GetViewName()), NextViewContext(std::move(nextView)) {}

Step GuestLoginner::Login() {
  if (GuestService::Enabled()) {
    const Ref<GuestService> guest = GuestService::Instance();
    if (!guest->Exists()) co_await guest->Create();
    if (!guest->Exists()) {
      ErrorService::ShowError(ErrorCode::Default);
      co_return;
    }
    ErrorService::SendLogReport(guest->GuestId(), guest->LoginToken());
  }
  ChangeNextView();
}

void GuestLoginner::ChangeNextView() {
  if (Engine::IsFirst) {
    ViewService::Instance()->ChangeView(NextView, NextViewContext);
  } else {
    Engine::Instance()->StartGame();
  }
}

}  // namespace Korvath
