#pragma once
#include "platform/ui/drop_down.h"
#include "widgets/buttons/buttons.h"
#include "widgets/items/item_icons.h"
#include "widgets/shop/goods.h"

namespace Korvath {

// What lies on a shop's shelf, set up anew after every purchase.
struct ShopCard : Component {
  using Good = Shared<Models::Shop>;
  using Price = Shared<Models::Shop::Price>;
  // The player wants so many of it, at this price.
  Callback<void(const Good&, const Price&, i32 count)> onClickChangeEvent;
  virtual void Setup(const Good& shop) = 0;
};

// An item or a piece of furniture, in the number that the player chooses. One laid out without a drop-down is
// sold one at a time; that is how backgrounds are.
class ShopItemCard : public ShopCard {
 public:
  // How much the player has of what something is paid with.
  Callback<i64(i32 priceType)> held = Callback<i64(i32)>::Outliving(&Goods::Held);

  void Setup(const Good& shop) override;
  void OnCreated() override;

 private:
  i32 Count() const { return dropDown ? std::max(dropDown->Value(), 0) + 1 : 1; }
  void ShowPicture();
  void CheckChangeButton();
  Step LoadBackGround(Good shop);

  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> itemDescriptionText = scene["itemDescriptionText"];
  Ref<ui::Text> stockText = scene["stockText"];
  Ref<PriceIcon> moneyImage = scene["moneyImage"];
  Ref<ui::Text> needCoinText = scene["needCoinText"];
  Ref<ui::DropDown> dropDown = scene["dropDown"];
  Ref<ui::Button> changeButton = scene["changeButton"];
  Ref<Object> soldOutObject = scene["soldOutObject"];
  Ref<CategoryIcon> categoryIcon = scene["categoryIcon"];
  Ref<Object> saleMark = scene["saleMark"];
  Ref<Object> newMark = scene["newMark"];

  Good shop;
  bool isSoldOut = false;
};

}  // namespace Korvath
