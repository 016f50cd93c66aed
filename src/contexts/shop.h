#pragma once
#include "core/json.h"
#include "records/shop.h"
#include "stage/view_base.h"
#include "stage/view_service.h"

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
  InventoryTabType tab = InventoryTabType::Weapon;
  i32 boosterType = 0;            // a generation: the player only picks something for a birth
  Event<JsonObject> closeWindow;  // an item was used or picked, with its record
  Event<> returnWindow;           // the player has closed the inventory
};

// The page for equipment. It opens in the inventory's own space, and ends with it or with the next tab.
struct InventoryEquipmentContext : Opens<"InventoryEquipment"> {
  InventoryTabType part = InventoryTabType::Equipment;
};

// One item is used, or several of its kind. What is hung up as a background is not lost.
struct UseSupplyViewContext : Opens<"UseSupplyView"> {
  JsonDictionary item;
  bool isUsed = false;  // the answer
};
struct UseBoosterViewContext : Opens<"UseBoosterView", UseSupplyViewContext> {};
struct UseBackgroundSupplyViewContext : Opens<"UseBackgroundSupplyView", UseSupplyViewContext> {};
struct UseSuppliesViewContext : Opens<"UseSuppliesView", UseSupplyViewContext> {};
struct UseSuppliesConfirmViewContext : Opens<"UseSuppliesConfirmView"> {
  i32 quantity = 1;
  bool isConfirmed = false;  // the answer
};

struct SaleMaterialsViewContext : Opens<"SaleMaterialsView"> {
  JsonDictionary item;
  bool isSold = false;  // the answer
};
struct SaleMaterialViewContext : Opens<"SaleMaterialView", SaleMaterialsViewContext> {};  // the last one
struct SaleEquipmentsViewContext : Opens<"SaleEquipmentsView"> {
  std::vector<JsonDictionary> equipments;
  bool isSold = false;  // the answer
};

struct MagicViewContext : Opens<"MagicView"> {
  Event<> onCloseEvent;
};

// For whoever lacks beads: opens their shop, and hears when it has closed.
template <class Function>
void BuyMagic(const platform::Living* owner, Function onClosed) {
  const auto shop = std::make_shared<MagicViewContext>();
  shop->onCloseEvent.Add(owner, std::move(onClosed));
  ViewService::Instance()->AddModalView(shop);
}

// What the beads' shop opens over itself.
struct MagicCompPopUpContext : Opens<"MagicCompPopUp"> {
  i32 quantity = 0;  // so many were bought
};
struct MagicCompPopUpIPAContext : Opens<"MagicCompPopUpIPA"> {};
// Who is under age needs somebody's consent.
struct ConsentCheckViewContext : Opens<"ConsentCheckView"> {
  bool isGiven = false;  // the answer
};
struct MagicDetailPopUpContext : Opens<"MagicDetailPopUp"> {};
struct MagicBuyPrivilegePopUpContext : Opens<"MagicBuyPrivilegePopUp"> {
  Shared<Models::MagicWeekPrize> magicWeekPrize;
  bool areReceived = false;  // or still to come
};
struct MagicSettlementLawViewContext : Opens<"MagicSettlementLawView"> {};
struct MagicTransactionLawViewContext : Opens<"MagicTransactionLawView"> {};

struct ShopViewContext : Opens<"ShopView"> {
  Event<> onCloseEvent;
  int tabType = 1;  // resources, items, furniture or backgrounds
};

// Asks once more before something is bought. Every shop opens it, and the one that tells what has been
// bought.
struct ShopBuyItemCheckPopUpContext : Opens<"ShopBuyItemCheckPopUp"> {
  Shared<Models::Shop> shop;
  Shared<Models::Shop::Price> price;
  i32 itemNum = -1;          // none: as many as belong to the price
  bool isConfirmed = false;  // the answer
};

struct ShopBuyItemCompletionPopUpContext : Opens<"ShopBuyItemCompletionPopUp"> {
  Shared<Models::Shop> shop;
  i32 itemCount = 1;
};

// The stall of an event.
struct EventComonShopViewContext : Opens<"EventComonShopView"> {
  Callback<void()> OnCloseEvent;
  i32 TabType = Models::Shop::Constants::TypeCategoryItem;
};
struct EventCommonShopBuyItemCheckPopUpContext
    : Opens<"EventCommonShopBuyItemCheckPopUp", ShopBuyItemCheckPopUpContext> {};

}  // namespace Korvath
