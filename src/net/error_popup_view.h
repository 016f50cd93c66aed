#pragma once
#include "platform/ui/canvas.h"
#include "platform/ui/text.h"
#include "screens/view_base.h"

namespace Korvath {

struct ErrorPopupViewContext : ViewContext {
  explicit ErrorPopupViewContext(std::string message = {}) : message(std::move(message)) {}
  std::string GetViewName() const override { return "ErrorPopupView"; }
  std::string message;
};

// Says what went wrong. A tap anywhere starts the client anew; there is no other way out.
class ErrorPopupView : public ViewBase {
 public:
  using Context = ErrorPopupViewContext;

  Ref<ui::Text> textUI = scene["textUI"];
  Ref<ui::Canvas> canvas = scene.Neighbour();

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override;
  void OnUpdate() override;
};

}  // namespace Korvath
