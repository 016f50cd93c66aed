#pragma once
#include "records/shop.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

// What all shops know of what they sell.
struct Goods {
  static platform::SpritePtr GetItemImageSprite(const Models::Shop& shop);
  // How much the player has of what something is paid with.
  static i64 Held(i32 priceType);
};

// What something is paid with, by the type of its price.
struct PriceIcon : SwitchableImage {
  void Show(i32 priceType);
};

}  // namespace Korvath
