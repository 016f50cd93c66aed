/*
 * Tests the inventory: selling, using, picking for someone else, and changing tabs. Most tests
 * open it on a given tab, choose an icon and follow the action button through the screens it leads
 * to, checking the texts, the user's money or the last call the server received. The context set
 * up before opening decides how the inventory behaves, and a test that keeps its pointer can read
 * the result there afterwards.
 */
#include "contexts/shop.h"
#include "platform/ui/button.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class InventoryViewTest : public PlayerClient {
 protected:
  void OpenInventory(InventoryTabType tab) {
    const auto inventory = std::make_shared<InventoryViewContext>();
    inventory->tab = tab;
    Open(inventory);
    Settle();
    Wait(0.3);
  }
  // Waits for the screen to be on top, then for things to settle and a moment more, so that the
  // next tap or picture finds it in place.
  void Arrive(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.4);
  }
  static std::string Icon(int place) { return "scrollPager.iconTemplate[" + std::to_string(place) + "]"; }
  // The first on the page whose name begins so.
  int Choose(std::string_view name) {
    // Finds the item by tapping each of the 16 places and reading the name shown. The one found
    // stays selected, so callers can go straight on to the action button.
    for (int place = 0; place < 16; ++place) {
      Tap(Icon(place));
      if (Text("itemName").starts_with(name)) return place;
    }
    // Marks the test as failed but does not end it; the caller goes on with place 0.
    ADD_FAILURE() << "there is no " << name;
    return 0;
  }
  static i64 Money() { return UserService::Instance()->resource->money; }
};

TEST_F(InventoryViewTest, SellsOneSeveralAndTheLast) {
  OpenInventory(InventoryTabType::Material);
  const i64 money = Money();
  Tap("scrollPager.iconTemplate[0]");  // twelve, at 800
  Wait(0.2);
  TakePicture("inventory_materials");
  EXPECT_EQ(Text("priceIfAllSaled"), "9600");
  Tap("actionButton");
  Arrive("SaleMaterialsView");
  // The count starts at one: plus makes it 2 x 800 = 1600, max 12 x 800 = 9600, and minus leaves
  // 11 x 800 = 8800. One piece is left over, which the second half of the test sells.
  Tap("choice.countPlusButton");
  EXPECT_EQ(Text("priceSum"), "1600");
  Tap("choice.countMaxButton");
  EXPECT_EQ(Text("priceSum"), "9600");
  Tap("choice.countMinusButton");
  TakePicture("inventory_sale");
  Tap("saleButton");
  Arrive("InventoryView");
  EXPECT_EQ(Money(), money + 8800);
  EXPECT_EQ(Text("money"), std::to_string(money + 8800));
  EXPECT_EQ(Text("quantity"), "1");
  Tap("actionButton");
  // A single piece leads to another screen, which has no choice of count.
  Arrive("SaleMaterialView");
  TakePicture("inventory_sale_last");
  EXPECT_FALSE(IsShown("choice"));
  Tap("saleButton");
  Arrive("InventoryView");
  // 8800 for the eleven and 800 for the last. With nothing left, the details disappear and the
  // action button is disabled.
  EXPECT_EQ(Money(), money + 9600);
  EXPECT_FALSE(IsShown("iconInfoField"));
  EXPECT_FALSE(Get<ui::Button>("actionButton")->IsInteractable());
  // What says nothing would be offered for sale, and then refused.
  for (const JsonObject& item :
       Call({"ItemBox.get_material_items_all", JsonCollection::Of({true})}).Collection())
    EXPECT_FALSE(item["can_sale_flg"].IsNothing()) << item["item_name"].ToString();
}

TEST_F(InventoryViewTest, UsesSuppliesAndKeepsBackgrounds) {
  OpenInventory(InventoryTabType::Supply);
  TakePicture("inventory_supplies");
  const int scroll = Choose("絵巻");
  Wait(0.4);
  TakePicture("inventory_scroll");
  Tap("actionButton");
  Arrive("UseBackgroundSupplyView");
  TakePicture("inventory_use_scroll");
  Tap("useButton");
  Arrive("MessageBoxView");
  Tap("closeButton");
  Arrive("InventoryView");
  // The scroll still lies in its old place after being used, which is why Choose's result was
  // kept.
  EXPECT_TRUE(IsShown(Icon(scroll)));
  EXPECT_EQ(server.calls.back(), "ItemBox.use[3203003,1]");

  Choose("腹八分の兵法");
  // Read before any is used. One tap on plus raises the count from 1 to 2, so two points are
  // announced and held - 2 must remain.
  const i64 held = std::stoll(Text("quantity"));
  Tap("actionButton");
  Arrive("UseSuppliesView");
  Tap("choice.countPlusButton");
  TakePicture("inventory_use_several");
  Tap("useButton");
  Arrive("UseSuppliesConfirmView");
  TakePicture("inventory_use_confirm");
  Tap("useButton");
  Arrive("MessageBoxView");
  EXPECT_EQ(Text("messageText"), "戦術点を2得ました。");
  Tap("closeButton");
  Arrive("InventoryView");
  EXPECT_EQ(Text("quantity"), std::to_string(held - 2));
}

TEST_F(InventoryViewTest, WhoReadAScrollIsToldAndShown) {
  // The list of units is opened first and the inventory added over it, so that it is still there
  // to be refreshed when the scroll has been read.
  Open("AllUnitView");
  Settle();
  const auto inventory = std::make_shared<InventoryViewContext>();
  inventory->tab = InventoryTabType::Supply;
  Add(inventory);
  Arrive("InventoryView");
  Choose("修練の巻物");
  Tap("actionButton");
  Arrive("UseSuppliesView");
  Tap("useButton");
  Arrive("UseSuppliesConfirmView");
  // Counts all the requests for cards so far. It is taken once just before the use and once after,
  // so earlier loading does not matter.
  const auto asked = [&] {
    return std::ranges::count_if(server.calls, [](const auto& call) { return call.starts_with("CardBox."); });
  };
  const auto before = asked();
  Tap("useButton");
  Arrive("MessageBoxView");
  TakePicture("inventory_told");
  EXPECT_TRUE(Text("messageText").starts_with("灯火の剣士 ハヤテが経験を500得ました。"));
  EXPECT_GT(asked(), before) << "the list below shows it, too";
}

TEST_F(InventoryViewTest, LeavesItsFirstPageToTheEquipment) {
  // Registered before the inventory opens, because the first tab brings this view up at once.
  StandIn("InventoryEquipment");
  OpenInventory(InventoryTabType::Protector);
  const auto isThere = [] { return static_cast<bool>(ViewService::GetView<ViewBase>("InventoryEquipment")); };
  EXPECT_TRUE(isThere());
  Tap("tabRow.tabs[3]");
  Wait(0.5);
  TakePicture("inventory_furniture");
  EXPECT_FALSE(isThere());
  Tap("tabRow.tabs[0]");
  Wait(0.5);
  EXPECT_TRUE(isThere());
}

TEST_F(InventoryViewTest, SellsSeveralPiecesOfEquipmentAtOnce) {
  server.SetAnswer("EquipmentBox.sale", JsonDictionary::Of({{"body", JsonDictionary::Of({{"done", true}})}}));
  StandIn("HomeView");
  Open("HomeView");
  const auto sale = std::make_shared<SaleEquipmentsViewContext>();
  // The ids come from the prices: 5100, 5250 and 5000, and the sale must name them in this order.
  // The piece worth 0 adds nothing to the sum of 350 but counts among the 3.
  for (const int price : {100, 250, 0}) {
    sale->equipments.push_back(JsonDictionary::Of({{"equipment_seq_id", 5000 + price}, {"price", price}}));
  }
  Add(sale);
  Wait(0.3);
  TakePicture("inventory_sale_equipment");
  EXPECT_EQ(Text("price") + " " + Text("count"), "350 3");
  Tap("saleButton");
  Arrive("HomeView");
  EXPECT_TRUE(sale->isSold);
  EXPECT_EQ(server.calls.back(), "EquipmentBox.sale[[5100,5250,5000]]");
}

// Whoever asks for a birth's booster gets the record, and the inventory goes.
TEST_F(InventoryViewTest, LetsABoosterBePicked) {
  StandIn("HomeView");
  Open("HomeView");
  const auto inventory = std::make_shared<InventoryViewContext>();
  // Set instead of a tab. With it, the action button hands over the chosen record through
  // closeWindow and closes the inventory, with no sale or use in between.
  inventory->boosterType = 1;
  std::string picked;
  // The callback writes to picked by reference, so the string is declared before it and read after
  // the inventory has gone.
  inventory->closeWindow.Add(&listener,
                             [&](const JsonObject& item) { picked = item["item_name"].ToString(); });
  Add(inventory);
  Wait(0.3);
  TakePicture("inventory_boosters");
  Tap(Icon(2));
  Tap("actionButton");
  Arrive("HomeView");
  EXPECT_EQ(picked, "瑞兆の霊扇");
}

}  // namespace

}  // namespace Korvath
