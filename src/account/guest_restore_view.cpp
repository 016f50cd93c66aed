#include "account/guest_restore_view.h"

#include "platform/scenes.h"

namespace Korvath {

namespace {

const platform::Screen<GuestRestoreView> screen("GuestRestoreView");
const platform::Screen<GuestRestoreConfirmView> confirmScreen("GuestRestoreConfirmView");

}  // namespace

Step GuestRestoreView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  nicknameText->text = context->Nickname;
  restoreCodeText->text = context->RestoreCode;
  startButton->object.SetActive((context->ButtonType & ButtonType::Start) != 0);
  closeButton->object.SetActive((context->ButtonType & ButtonType::Close) != 0);

  agreeToggle->Follow(this, [this](bool agreed) { startButton->SetInteractable(agreed); });
  startButton->OnPress(this, [this, context] {
    context->OnComplete();
    RemoveSelf();
  });
  closeButton->OnPress(this, [this, context] {
    context->OnCancel();
    RemoveSelf();
  });
  return {};
}

Step GuestRestoreConfirmView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  restoreCodeText->text = context->RestoreCode;
  closeButton->OnPress(this, [this, context] {
    context->OnCancel();
    RemoveSelf();
  });
  return {};
}

}  // namespace Korvath
