#include "contexts/facility.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "widgets/facility/waiting.h"

namespace Korvath {

namespace {

class FacilityExpandCompletionPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<FacilityExpandCompletionPopUpContext>();
    expandTitleText->text = context->title;
    beforeCapacityText->text = std::to_string(context->before);
    afterCapacityText->text = WithMore(context->before, context->more);
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> expandTitleText = scene["expandTitleText"];
  Ref<ui::Text> beforeCapacityText = scene["beforeCapacityText"];
  Ref<ui::Text> afterCapacityText = scene["afterCapacityText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<FacilityExpandCompletionPopUp> screen("FacilityExpandCompletionPopUp");

}  // namespace

}  // namespace Korvath
