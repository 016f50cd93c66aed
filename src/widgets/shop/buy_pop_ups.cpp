#include "contexts/shop.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "stage/view_service.h"
#include "widgets/buttons/wake_later.h"
#include "widgets/shop/goods.h"

namespace Korvath {

namespace {

using Kinds = Models::Shop::Constants;

// A good with its picture and its words.
class ShopGood : public Component {
 public:
  void Setup(const Models::Shop& shop, const std::string& description, const std::string& count) {
    itemImage->sprite = Goods::GetItemImageSprite(shop);
    categoryIcon->object.SetActive(shop.category != Kinds::TypeCategoryResource &&
                                   shop.category != Kinds::TypeCategoryBackGround);
    categoryIcon->ChangeTexture(platform::Format("category{0:00}", shop.type));
    itemNameText->text = shop.name;
    itemDescriptionText->text = description;
    itemCountText->object.SetActive(shop.category != Kinds::TypeCategoryBackGround);
    itemCountText->text = count;
  }

 private:
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<CategoryIcon> categoryIcon = scene["categoryIcon"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> itemDescriptionText = scene["itemDescriptionText"];
  Ref<ui::Text> itemCountText = scene["itemCountText"];
};

class ShopBuyItemCheckPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<ShopBuyItemCheckPopUpContext>();
    const i64 count = context->itemNum, price = context->price->priceValue;
    good->Setup(*context->shop, context->price->description,
                TellCount(*context->shop, count < 0 ? context->price->quantity : count));
    needMoneyText->text = std::to_string(count < 1 ? price : price * count);
    // Resources are always paid in beads.
    const bool isResource = context->shop->category == Kinds::TypeCategoryResource;
    moneyIcon->Show(isResource ? Kinds::TypePriceMagic : context->price->priceType);
    WakeLater(changeButton);
    changeButton->OnPress(this, [this] {
      context->isConfirmed = true;
      RemoveSelf();
    });
    cancelButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 protected:
  virtual std::string TellCount(const Models::Shop& shop, i64 count) const {
    return platform::Format("{0}個", count);
  }

 private:
  Ref<ShopGood> good = scene["good"];
  Ref<ui::Text> needMoneyText = scene["needMoneyText"];
  Ref<PriceIcon> moneyIcon = scene["moneyIcon"];
  Ref<ui::Button> changeButton = scene["changeButton"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
  std::shared_ptr<ShopBuyItemCheckPopUpContext> context;
};

// The same words of another counter.
class BattleTowerShopBuyItemCheckPopUp : public ShopBuyItemCheckPopUp {};

class EventCommonShopBuyItemCheckPopUp : public ShopBuyItemCheckPopUp {
  std::string TellCount(const Models::Shop& shop, i64 count) const override {
    return platform::Format("{0} × {1}個", shop.priceValue, count);
  }
};

class ShopBuyItemCompletionPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<ShopBuyItemCompletionPopUpContext>();
    const bool isResource =
        context->shop->category == Kinds::TypeCategoryResource;  // each amount has its words
    good->Setup(*context->shop, isResource ? "" : context->shop->description,
                platform::Format("{0}個", context->itemCount));
    warningText->object.SetActive(context->shop->category == Kinds::TypeCategoryUnit);
    completionButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ShopGood> good = scene["good"];
  Ref<ui::Text> warningText = scene["warningText"];
  Ref<ui::Button> completionButton = scene["completionButton"];
};

const platform::Part<ShopGood> good;
const platform::Screen<ShopBuyItemCheckPopUp> check("ShopBuyItemCheckPopUp");
const platform::Screen<BattleTowerShopBuyItemCheckPopUp> towerCheck("BattleTowerShopBuyItemCheckPopUp");
const platform::Screen<EventCommonShopBuyItemCheckPopUp> eventCheck("EventCommonShopBuyItemCheckPopUp");
const platform::Screen<ShopBuyItemCompletionPopUp> completion("ShopBuyItemCompletionPopUp");

}  // namespace

}  // namespace Korvath
