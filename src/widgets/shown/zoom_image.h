#pragma once
#include "platform/base.h"
#include "platform/ui/scroll_rect.h"

namespace Korvath {

// A picture that two fingers or the wheel make larger and smaller.
class ZoomImage : public Component {
 public:
  const Ref<ui::Image>& Image() const { return image; }

  void OnStarted() override;
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  void Pinch(const ui::Touch& first, const ui::Touch& second);

  Ref<ui::Image> image = scene.Neighbour();
  Ref<ui::ScrollRect> scrollRect = scene.Above();  // stands still meanwhile
  float backDist = 0;                              // between the fingers when they came
  float touchScale = 1;
};

}  // namespace Korvath
