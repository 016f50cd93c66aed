#pragma once
#include "menus/resource_counters.h"

namespace Korvath {

// A resource in the shops' counters. Where nothing fits, everything is full.
class ShopResourceModel : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  void Setup(i64 max, i64 now);

  void OnPointerEnter(ui::PointerEvent&) override;
  void OnPointerExit(ui::PointerEvent&) override { isOverButton = false; }

 private:
  Ref<ui::Text> nowResourceText = scene["nowResourceText"];
  Ref<ui::Image> gageImage = scene["gageImage"];
  Ref<Object> barObject = scene["barObject"];  // covers what is still free
  Ref<ExpTooltipWindow> tooltip = scene["tooltip"];
  platform::SpritePtr normalSprite = scene["normalSprite"];
  platform::SpritePtr limitSprite = scene["limitSprite"];
  i64 nowResource = 0, maxResource = 0;
  bool isOverButton = false;
};

}  // namespace Korvath
