#pragma once
#include "core/model.h"
#include "platform/base.h"
#include "platform/ui/image.h"

namespace Korvath {

// A scroll that the player has hung up behind a screen.
class HungScroll : public Component {
 public:
  Step Hang(i64 id);

 private:
  Ref<ui::Image> image = scene.Neighbour();
  i64 shown = 0;
};

}  // namespace Korvath
