#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "screens/view_base.h"

namespace Korvath {

struct CacheConfirmationPopupContext : ViewContext {
  std::string GetViewName() const override { return "CacheConfirmationPopup"; }
  Callback<void()> OnCloseEvent;
};

// Says that all downloads are forgotten, which happens when it is closed.
class CacheConfirmationPopup : public ViewBase {
 public:
  using Context = CacheConfirmationPopupContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void OnCancelClick();

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
  Callback<void()> OnCloseEvent;
};

}  // namespace Korvath
