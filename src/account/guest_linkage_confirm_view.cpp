#include "account/guest_linkage_confirm_view.h"

#include "account/guest_restore_view.h"
#include "platform/scenes.h"
#include "records/user_service.h"
#include "screens/view_service.h"

namespace Korvath {

namespace {

using LinkageError = GuestService::LinkageError;

const platform::Screen<GuestLinkageConfirmView> screen("GuestLinkageConfirmView");
const platform::Screen<GuestLinkageConfirmWithPassView> withPassScreen("GuestLinkageConfirmWithPassView");

}  // namespace

Step GuestLinkageConfirmView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  nameText->text = context->Nickname;
  agreeToggle->Follow(this, [this](bool agreed) { startButton->SetInteractable(agreed); });
  startButton->OnPress(this, [this] { StartStep(Linkage()); });
  closeButton->OnPress(this, [this] {
    context->OnCancel();
    RemoveSelf();
  });
  return {};
}

Step GuestLinkageConfirmView::Linkage() {
  std::optional<GuestService::ResponseLinkage> answer;
  {
    const LoadingCover cover;
    GuestService& service = *GuestService::Instance();
    answer = co_await (context->PassCode ? service.LinkageWithPass(context->LinkageCode, *context->PassCode)
                                         : service.Linkage(context->LinkageCode));
  }
  if (!answer || !answer->Success) {
    OnError(answer ? answer->ErrorCode : LinkageError::Exception);
    co_return;
  }
  const auto restore = std::make_shared<GuestRestoreView::Context>();
  restore->Nickname = answer->Nickname;
  restore->RestoreCode = GuestService::Instance()->RestoreCode();
  restore->ButtonType = GuestRestoreView::ButtonType::Start;
  restore->OnComplete = {this, [this] { OnComplete(); }};
  ViewService::Instance()->AddModalView(restore);
}

void GuestLinkageConfirmView::OnError(LinkageError code) {
  context->OnError(code);
  RemoveSelf();
}

// The next start logs in with the linked account.
void GuestLinkageConfirmView::OnComplete() {
  UserService::Instance()->Logout();
  ViewService::Instance()->ChangeView("TitleView");
}

}  // namespace Korvath
