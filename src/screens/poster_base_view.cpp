/*
 * Removes the view when its close button is pressed; nothing else happens on loading.
 */
#include "screens/poster_base_view.h"

#include "platform/scenes.h"

namespace Korvath {

namespace {

const platform::Screen<PosterBaseView> screen("PosterBaseView");

}  // namespace

Step PosterBaseView::OnViewDidLoad(ViewLoadEvent) {
  closeButton->OnPress(this, [this] { RemoveSelf(); });
  return {};
}

}  // namespace Korvath
