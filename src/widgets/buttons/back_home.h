#pragma once
#include "widgets/buttons/home_button_sub.h"

namespace Korvath {

// Makes its button lead home. Only the first tap counts.
// Waits for a layout that names it.
class BackHome : public Component {
 public:
  void OnStarted() override;

 private:
  Ref<HomeButtonSub> button = scene.Neighbour();
};

}  // namespace Korvath
