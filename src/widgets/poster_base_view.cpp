#include "contexts/home.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "stage/view_base.h"

namespace Korvath {

// Shows a poster until it is closed.
class PosterBaseView : public ViewBase {
 public:
  using Context = PosterBaseViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Button> closeButton = scene["closeButton"];
};

namespace {

const platform::Screen<PosterBaseView> screen("PosterBaseView");

}  // namespace

Step PosterBaseView::OnViewDidLoad(ViewLoadEvent) {
  closeButton->OnPress(this, [this] { RemoveSelf(); });
  return {};
}

}  // namespace Korvath
