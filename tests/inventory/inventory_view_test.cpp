#include "battle/battle_client.h"
#include "contexts/shop.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

class InventoryViewTest : public Battle::BattleClient {
 protected:
  void OpenInventory(InventoryTabType tab) {
    const auto inventory = std::make_shared<InventoryViewContext>();
    inventory->tab = tab;
    Open(inventory);
    Settle();
    Wait(0.3);
  }
};

TEST_F(InventoryViewTest, SellsMaterials) {
  OpenInventory(InventoryTabType::Weapon);
  Tap("scrollPager.iconTemplate[0]");
  Wait(0.2);
  TakePicture("inventory_materials");
  Tap("actionButton");
  WaitUntil([&] { return Top() == "SaleMaterialsView"; });
  Settle();
  TakePicture("inventory_sale");
}

TEST_F(InventoryViewTest, UsesSupplies) {
  OpenInventory(InventoryTabType::Supply);
  Tap("scrollPager.iconTemplate[0]");
  Wait(0.2);
  TakePicture("inventory_supplies");
  Tap("actionButton");
  Wait(0.5);
  TakePicture("inventory_use");
}

}  // namespace

}  // namespace Korvath
