#pragma once
#include "widgets/home_button_sub.h"

namespace Korvath {

// Makes its button lead home. Only the first tap counts.
class BackHome : public Component {
 public:
  void OnStarted() override;

 private:
  Ref<HomeButtonSub> button = scene.Neighbour();
};

}  // namespace Korvath
