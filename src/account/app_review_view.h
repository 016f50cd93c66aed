#pragma once
#include "account/app_review_service.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle.h"
#include "screens/view_base.h"

namespace Korvath {

struct AppReviewViewContext : ViewContext {
  std::string GetViewName() const override { return "AppReviewView"; }
  AppReviewType ReviewType = AppReviewType::GetCard;
  std::string Value;  // the hero's name, where the message has one
  Callback<void()> OnClose;
};

// Thanks the player and asks for a review in the store.
class AppReviewView : public ViewBase {
 public:
  using Context = AppReviewViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Step Review();
  Step Cancel();
  void Close();

  Ref<ui::Text> mainText = scene["mainText"];
  Ref<ui::Text> subText = scene["subText"];
  Ref<ui::Button> reviewButton = scene["reviewButton"];
  Ref<ui::Button> noReviewButton = scene["noReviewButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Toggle> displayAgainToggle = scene["displayAgainToggle"];  // on: never again

  std::shared_ptr<Context> context;
};

}  // namespace Korvath
