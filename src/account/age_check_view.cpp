#include "account/age_check_view.h"

#include "platform/scenes.h"

namespace Korvath {

namespace {

const platform::Screen<AgeCheckView> screen("AgeCheckView");

}  // namespace

Step AgeCheckView::OnViewDidLoad(ViewLoadEvent event) {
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
