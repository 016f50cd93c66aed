#pragma once
#include "core/json.h"
#include "screens/view_base.h"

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

struct InventoryViewContext : ViewContext {
  std::string GetViewName() const override { return "InventoryView"; }
  void OnMissing() override { returnWindow(); }
  InventoryTabType tab = InventoryTabType::Weapon;
  Event<JsonObject> closeWindow;  // an item was used, with the server's answer
  Event<> returnWindow;           // the inventory has closed
};

}  // namespace Korvath
