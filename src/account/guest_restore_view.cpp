#include "contexts/account.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle.h"
#include "stage/view_base.h"

namespace Korvath {

// Shows the code by which support finds the account. The player notes it down before the game goes on.
class GuestRestoreView : public ViewBase {
 public:
  using Context = GuestRestoreViewContext;
  using ButtonType = Context::Buttons;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Text> nicknameText = scene["nicknameText"];
  Ref<ui::Text> restoreCodeText = scene["restoreCodeText"];
  Ref<ui::Toggle> agreeToggle = scene["agreeToggle"];
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// Shows it again later.
class GuestRestoreConfirmView : public ViewBase {
 public:
  using Context = GuestRestoreConfirmViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Text> restoreCodeText = scene["restoreCodeText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

namespace {

const platform::Screen<GuestRestoreView> screen("GuestRestoreView");
const platform::Screen<GuestRestoreConfirmView> confirmScreen("GuestRestoreConfirmView");

}  // namespace

Step GuestRestoreView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  if (context->IsLinked) titleText->text = "連動が完了しました";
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
