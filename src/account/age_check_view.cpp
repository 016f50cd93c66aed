/*
 * Reports one of two numbers for the pressed button and then removes the view. There is no third
 * button, so the caller hears nothing until one of the two is pressed.
 */
#include "contexts/account.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "stage/view_base.h"

namespace Korvath {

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

namespace {

const platform::Screen<AgeCheckView> screen("AgeCheckView");

}  // namespace

Step AgeCheckView::OnViewDidLoad(ViewLoadEvent event) {
  // Builds the press handler for one answer. Each handler holds its own copy of the context, so no
  // field is needed for it. The callback runs before RemoveSelf, so the caller gets 1 or 2 while
  // the view is still there.
  const auto answer = [this, context = event.GetContext<Context>()](int ageType) {
    return [this, context, ageType] {
      context->onCloseWindow(ageType);
      RemoveSelf();
    };
  };
  belowButton->OnPress(this, answer(Constants::AgeBelow));
  aboveButton->OnPress(this, answer(Constants::AgeAbove));
  return {};
}

}  // namespace Korvath
