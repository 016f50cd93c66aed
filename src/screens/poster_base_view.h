#pragma once
#include "platform/ui/button.h"
#include "screens/view_base.h"

namespace Korvath {

struct PosterBaseViewContext : ViewContext {
  std::string GetViewName() const override { return "PosterBaseView"; }
};

// Shows a poster until it is closed.
class PosterBaseView : public ViewBase {
 public:
  using Context = PosterBaseViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Button> closeButton = scene["closeButton"];
};

}  // namespace Korvath
