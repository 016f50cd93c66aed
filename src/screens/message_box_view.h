/*
 * Pairs the message box with its context, through which the opener passes the text and a callback.
 */
#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "screens/view_base.h"

namespace Korvath {

struct MessageBoxViewContext : ViewContext {
  std::string GetViewName() const override { return "MessageBoxView"; }
  std::string message;
  // Runs on the button press, just before the view is removed.
  Callback<void()> callback;
};

// Says one thing and closes on its button.
class MessageBoxView : public ViewBase {
 public:
  using Context = MessageBoxViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

}  // namespace Korvath
