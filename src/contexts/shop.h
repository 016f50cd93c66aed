#pragma once
#include "core/json.h"
#include "stage/view_base.h"

namespace Korvath {

enum class InventoryTabType : int {
  Weapon,
  Protector,
  Accessory,
  Equipment,
  Material,
  Supply,
  Furniture,
  Booster,
};

struct InventoryViewContext : Opens<"InventoryView"> {
  void OnMissing() override { returnWindow(); }
  InventoryTabType tab = InventoryTabType::Weapon;
  Event<JsonObject> closeWindow;  // an item was used, with the server's answer
  Event<> returnWindow;           // the inventory has closed
};

struct MagicViewContext : Opens<"MagicView"> {
  void OnMissing() override { onCloseEvent(); }
  Event<> onCloseEvent;
};

struct ShopViewContext : Opens<"ShopView"> {
  void OnMissing() override { onCloseEvent(); }
  Event<> onCloseEvent;
  int tabType = 1;  // resources, items, furniture or backgrounds
};

}  // namespace Korvath
