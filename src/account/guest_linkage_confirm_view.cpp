/*
 * Carries out a linkage that the input screen has already checked with the server. The start
 * button follows the agree toggle and starts Linkage, which sends the code, with or without a pass
 * code. A refusal goes back through the context's OnError and removes this view. A success opens
 * the restore screen, and completing that logs the user out and returns to the title.
 */
#include "account/linkage_view_base.h"
#include "contexts/account.h"
#include "platform/objects/scenes.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle.h"
#include "services/guest_service.h"
#include "services/user_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"

namespace Korvath {

// Shows whose account it is. Once the player agrees, it takes the place of the one on this device.
class GuestLinkageConfirmView : public LinkageViewBase {
 public:
  using Context = GuestLinkageConfirmViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Step Linkage();
  void OnError(GuestService::LinkageError code);
  void OnComplete();

  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Toggle> agreeToggle = scene["agreeToggle"];
  Ref<ui::Button> startButton = scene["startButton"];

  std::shared_ptr<Context> context;
};

// Differs only in its screen and context type. The inherited OnViewDidLoad asks for the base
// context, which the context with a pass code derives from.
class GuestLinkageConfirmWithPassView : public GuestLinkageConfirmView {
 public:
  using Context = GuestLinkageConfirmWithPassViewContext;
};

namespace {

using LinkageError = GuestService::LinkageError;

// The names must match what GetViewName returns in the two contexts.
const platform::Screen<GuestLinkageConfirmView> screen("GuestLinkageConfirmView");
const platform::Screen<GuestLinkageConfirmWithPassView> withPassScreen("GuestLinkageConfirmWithPassView");

}  // namespace

Step GuestLinkageConfirmView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  nameText->text = context->Nickname;
  agreeToggle->Follow(this, [this](bool agreed) { startButton->SetInteractable(agreed); });
  startButton->OnPress(this, [this] { StartStep(Linkage()); });
  // Cancelling sends nothing to the server; the caller is told before the view goes.
  closeButton->OnPress(this, [this] {
    context->OnCancel();
    RemoveSelf();
  });
  return {};
}

// Checks for room first, then sends a single request, and ends in either OnError or the restore
// screen.
Step GuestLinkageConfirmView::Linkage() {
  if (!GuestService::CanKeep()) {  // the code would be used up for nothing
    const auto noRoom = std::make_shared<MessageBoxViewContext>();
    noRoom->message = GuestService::NoRoom;
    ViewService::Instance()->AddModalView(noRoom);
    co_return;
  }
  // Declared outside the block so that it outlives the cover, which has to be gone before another
  // screen opens.
  std::optional<GuestService::ResponseLinkage> answer;
  {
    const LoadingCover cover;
    GuestService& service = *GuestService::Instance();
    // PassCode decides which call is made, and it is dereferenced only when it is set.
    answer = co_await (context->PassCode ? service.LinkageWithPass(context->LinkageCode, *context->PassCode)
                                         : service.Linkage(context->LinkageCode));
  }
  if (!answer || !answer->Success) {
    // No answer at all is reported as Exception; an answer without success brings its own code.
    OnError(answer ? answer->ErrorCode : LinkageError::Exception);
    co_return;
  }
  const auto restore = std::make_shared<GuestRestoreViewContext>();
  restore->Nickname = answer->Nickname;
  // Read only after the linkage has succeeded, together with the nickname from that answer.
  restore->RestoreCode = GuestService::Instance()->RestoreCode();
  restore->ButtonType = GuestRestoreViewContext::Start;
  restore->IsLinked = true;
  restore->OnComplete = {this, [this] { OnComplete(); }};
  ViewService::Instance()->AddModalView(restore);
}

// The input screen puts its own ErrorLinkage behind this callback, so the message appears there,
// beside the code the player can correct.
void GuestLinkageConfirmView::OnError(LinkageError code) {
  context->OnError(code);
  RemoveSelf();
}

// The next start logs in with the linked account.
void GuestLinkageConfirmView::OnComplete() {
  // Logout comes before the change of view, so the title is entered without the old login.
  UserService::Instance()->Logout();
  ViewService::Instance()->ChangeView("TitleView");
}

}  // namespace Korvath
