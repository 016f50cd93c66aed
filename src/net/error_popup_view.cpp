/*
 * Puts the message of the context on a canvas sorted at 9000 and, at the first press wherever it
 * lands, clears Engine::IsFirst and restarts the engine.
 */
#include "net/error_popup_view.h"

#include "core/engine.h"
#include "platform/scenes.h"
#include "platform/ui/pointer.h"

namespace Korvath {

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
