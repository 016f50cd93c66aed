#include "platform/objects/scenes.h"
#include "platform/ui/canvas.h"
#include "platform/ui/pointer.h"
#include "platform/ui/text.h"
#include "stage/popups.h"
#include "stage/view_base.h"
#include "start/engine.h"

namespace Korvath {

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

namespace {

constexpr int kAboveEverything = 9000;  // covers too

const platform::Screen<ErrorPopupView> screen("ErrorPopupView");

}  // namespace

Step ErrorPopupView::OnViewDidLoad(ViewLoadEvent event) {
  textUI->text = event.GetContext<Context>()->message;
  co_return;
}

void ErrorPopupView::OnViewDidAdd(ViewLoadEvent event) {
  canvas->sortOrder = kAboveEverything;
}

void ErrorPopupView::OnUpdate() {
  if (!ui::Pointer::WentDown()) return;
  Engine::IsFirst = false;
  Engine::Restart(false);
}

}  // namespace Korvath
