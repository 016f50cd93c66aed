#pragma once
#include "platform/ui/button.h"
#include "screens/view_base.h"

namespace Korvath {

struct AgeCheckViewContext : ViewContext {
  std::string GetViewName() const override { return "AgeCheckView"; }
  Callback<void(int ageType)> onCloseWindow;
};

// Asks how old the player is, before a purchase; only an answer closes it.
class AgeCheckView : public ViewBase {
 public:
  using Context = AgeCheckViewContext;
  struct Constants {
    static constexpr int AgeBelow = 1, AgeAbove = 2;
  };

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Button> belowButton = scene["belowButton"];
  Ref<ui::Button> aboveButton = scene["aboveButton"];
};

}  // namespace Korvath
