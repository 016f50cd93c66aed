#pragma once
#include "widgets/buttons/buttons.h"

namespace Korvath {

// Goes forward, or sleeps and tells under the pointer what is missing.
class TooltipButton : public MouseOverArea {
 public:
  const Ref<ui::Button>& GetButton() const { return button; }
  void Sleep(const std::string& message);

  void OnCreated() override;

 private:
  Ref<ui::Button> button = scene.Neighbour();
  Ref<ui::Text> tooltipText = scene["tooltipText"];
};

}  // namespace Korvath
