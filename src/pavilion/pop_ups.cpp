#include "pavilion/pop_ups.h"

#include "contexts/shop.h"
#include "platform/objects/scenes.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

class PavilionConfirmationPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<PavilionConfirmationPopUpContext>();
    restTimeText->text = TimeText(context->needTime);
    for (std::size_t each = 0; each < needResourceTexts.size(); ++each)
      needResourceTexts[each]->text = std::to_string(context->resourceList[each]);
    confirmButton->OnPress(this, [this, context] {
      context->isYes = true;
      RemoveSelf();
    });
    buyButton->OnPress(this, [] { AddModalView<MagicViewContext>(); });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> restTimeText = scene["restTimeText"];
  std::array<Ref<ui::Text>, 4> needResourceTexts = scene["needResourceTexts"];
  Ref<ui::Button> buyButton = scene["buyButton"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

class PavilionAddCompletionPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<PavilionAddCompletionPopUpContext>();
    titleText->text = context->title;
    bed->Show(*context->bed);
    beforeBedCountText->text = context->before;
    afterBedCountText->text = context->after;
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> titleText = scene["titleText"];
  Ref<PavilionBed> bed = scene["bed"];
  Ref<ui::Text> beforeBedCountText = scene["beforeBedCountText"];
  Ref<ui::Text> afterBedCountText = scene["afterBedCountText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<PavilionConfirmationPopUp> confirmation("PavilionConfirmationPopUp");
const platform::Screen<PavilionAddCompletionPopUp> completion("PavilionAddCompletionPopUp");

}  // namespace

}  // namespace Korvath
