/*
 * Shows the error message with two buttons. Either one removes the popup first and then runs its
 * callback from the context, which the handlers keep alive by sharing it.
 */
#include "net/request_error_pop_up.h"

#include "platform/scenes.h"

namespace Korvath {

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
