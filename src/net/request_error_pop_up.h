#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "screens/view_base.h"

namespace Korvath {

struct RequestErrorPopUpContext : ViewContext {
  std::string GetViewName() const override { return "RequestErrorPopUp"; }
  std::string errorMessage;
  Callback<void()> onCloseEvent;
  Callback<void()> onConfirmEvent;
};

// For a request whose failure a screen deals with itself: the player gives up, or tries again.
class RequestErrorPopUp : public ViewBase {
 public:
  using Context = RequestErrorPopUpContext;

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];
  Ref<ui::Text> errorText = scene["errorText"];

  Step OnViewDidLoad(ViewLoadEvent event) override;
};

}  // namespace Korvath
