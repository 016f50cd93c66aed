#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"

namespace Korvath {

// Lies behind a popup and keeps the touches from what is below: dark on a smartphone, in the browser a still
// picture of the screen in the colour and material of its image.
class ModalBlack : public Component {
 public:
  Ref<ui::Image> imageUI = scene.Neighbour();

  void OnCreated() override { StartStep(Mask()); }
  Step Mask();
  void OnDestroyed() override;
  // Whether a window's shade lies over the screens.
  static bool IsShown();

 private:
  // However many windows lie on each other, only the uppermost shades what is below it.
  static void ShadeOnce();
};

}  // namespace Korvath
