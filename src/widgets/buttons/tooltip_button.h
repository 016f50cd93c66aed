#pragma once
#include "widgets/buttons/buttons.h"

namespace Korvath {

// The stage behind which a way opens, for all who lead there.
namespace OpensAfter {
inline constexpr const char* kGifts = "1部1章2話突破で開放";
inline constexpr const char* kExpeditions = "1部1章4話突破で開放";
inline constexpr const char* kLore = "1部2章4話突破で開放";
}  // namespace OpensAfter

// Goes forward, or sleeps and tells under the pointer what is missing.
class TooltipButton : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  const Ref<ui::Button>& GetButton() const { return button; }
  void Sleep(const std::string& message);

  // Where the button fades as a whole, or others stand before it, its words stand over these instead.
  Ref<Object> over;

  void OnCreated() override;
  void OnPointerEnter(ui::PointerEvent& event) override;
  void OnPointerExit(ui::PointerEvent& event) override;

 private:
  Ref<ui::Button> button = scene.Neighbour();
  Ref<ui::Text> tooltipText = scene["tooltipText"];
};

}  // namespace Korvath
