#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"

namespace Korvath {

// Makes its button lead home. Only the first tap counts.
class BackHome : public Component {
 public:
  void OnStarted() override;

 private:
  Ref<ui::Button> button = scene.Neighbour();
};

}  // namespace Korvath
