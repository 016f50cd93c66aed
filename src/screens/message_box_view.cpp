/*
 * Shows the message from its context; the close button runs the callback first and then removes
 * the view.
 */
#include "screens/message_box_view.h"

#include "platform/scenes.h"

namespace Korvath {

namespace {

const platform::Screen<MessageBoxView> screen("MessageBoxView");

}  // namespace

Step MessageBoxView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  messageText->text = context->message;
  closeButton->OnPress(this, [this, context] {
    context->callback();
    RemoveSelf();
  });
  return {};
}

}  // namespace Korvath
