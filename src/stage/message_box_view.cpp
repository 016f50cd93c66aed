/*
 * Shows the message from its context and, when the button is pressed, runs the context's callback
 * and removes itself.
 */
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "stage/popups.h"
#include "stage/view_base.h"

namespace Korvath {

// Says one thing and closes on its button.
class MessageBoxView : public ViewBase {
 public:
  using Context = MessageBoxViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

namespace {

const platform::Screen<MessageBoxView> screen("MessageBoxView");

}  // namespace

Step MessageBoxView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  messageText->text = context->message;
  // The context is captured by value, since the local variable is gone when the button is pressed.
  closeButton->OnPress(this, [this, context] {
    // The callback runs first, while the box is still on the screen.
    context->callback();
    RemoveSelf();
  });
  return {};
}

}  // namespace Korvath
