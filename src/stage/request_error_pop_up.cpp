#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "stage/popups.h"
#include "stage/view_base.h"

namespace Korvath {

// For a request whose failure a screen deals with itself: the player gives up, or tries again.
class RequestErrorPopUp : public ViewBase {
 public:
  using Context = RequestErrorPopUpContext;

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];
  Ref<ui::Text> errorText = scene["errorText"];

  Step OnViewDidLoad(ViewLoadEvent event) override;
};

namespace {

const platform::Screen<RequestErrorPopUp> screen("RequestErrorPopUp");

}  // namespace

Step RequestErrorPopUp::OnViewDidLoad(ViewLoadEvent event) {
  const std::shared_ptr<Context> context = event.GetContext<Context>();
  errorText->text = context->errorMessage;
  // The action may open this popup anew.
  closeButton->OnPress(this, [this, context] {
    RemoveSelf();
    context->onCloseEvent();
  });
  confirmButton->OnPress(this, [this, context] {
    RemoveSelf();
    context->onConfirmEvent();
  });
  co_return;
}

}  // namespace Korvath
