/*
 * Fills a shop card from one good and hands the player's order to onClickChangeEvent. Setup stores
 * the good, works out whether it is sold out, refreshes the texts and marks, and ends in
 * CheckChangeButton, which compares the price of the chosen count with what the player holds. A
 * change of the drop-down leads to the same check. Pictures come at once for cards with a
 * drop-down and through an asynchronous load for those without.
 */
#include "widgets/shop/item_card.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/text.h"

namespace Korvath {

namespace {

using Kinds = Models::Shop::Constants;

constexpr platform::Color kWhite;

}  // namespace

void ShopItemCard::Setup(const Good& shop) {
  const bool isSame = std::exchange(this->shop, shop) == shop;  // the player's choice stays
  const bool isFirst = shop->iconType == Kinds::TypeIconFirst;
  if (isFirst) shop->canPurchaseCount = 1;
  // canPurchaseCount matters only with a drop-down; without one, soldOutFlg alone decides.
  isSoldOut = shop->soldOutFlg || (dropDown && shop->canPurchaseCount < 1);
  itemNameText->text = shop->name;
  itemDescriptionText->text = shop->description;
  ShowPicture();
  if (categoryIcon) categoryIcon->ChangeTexture(platform::Format("category{0:00}", shop->type));
  moneyImage->Show(shop->priceType);
  needCoinText->text = std::to_string(shop->priceValue);
  if (stockText) {
    stockText->object.SetActive(shop->buyLimit >= 0);
    stockText->text = platform::Format(dropDown ? "残り {0}" : "在庫   {0}", shop->buyLimit);
  }
  if (saleMark) saleMark->SetActive(isFirst && !isSoldOut);
  newMark->SetActive(shop->newFlg);
  soldOutObject->SetActive(isSoldOut);
  if (dropDown) {
    std::vector<std::string> counts;
    for (i32 count = 1; !isSoldOut && count <= shop->canPurchaseCount; ++count)
      counts.push_back(platform::Format("{0} 個", count));
    const int chosen = isSame ? dropDown->Value() : 0;
    dropDown->SetOptions(std::move(counts));
    dropDown->SetValue(chosen);
    dropDown->SetInteractable(!isSoldOut);
  }
  // Comes last, because Count() reads the drop-down's value and the check needs isSoldOut.
  CheckChangeButton();
}

void ShopItemCard::OnCreated() {
  if (dropDown) dropDown->OnChange(this, [this](int) { CheckChangeButton(); });
  changeButton->OnPress(this, [this] { onClickChangeEvent(shop, shop->prices[0], Count()); });
}

void ShopItemCard::ShowPicture() {
  if (dropDown) {
    itemImage->sprite = Goods::GetItemImageSprite(*shop);
  } else {
    StartStep(LoadBackGround(shop));
  }
}

// The card may show another one by the time the picture comes.
Step ShopItemCard::LoadBackGround(Good shop) {
  // Hidden until the load succeeds, so a missing picture does not leave the previous good's on
  // show.
  itemImage->object.SetActive(false);
  const i64 id = platform::ToInteger<i64>(shop->iconId).value_or(0);
  const platform::SpritePtr picture =
      co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(ImageHelper::GetBackGroundPath(id));
  if (shop != this->shop || !picture) co_return;
  itemImage->sprite = picture;
  itemImage->object.SetActive(true);
}

void ShopItemCard::CheckChangeButton() {
  // The drop-down is wired in OnCreated and may report a change before the first Setup.
  if (!shop) return;
  // Multiplied in 64 bits, so a large order does not overflow. Drop-down value 2 means 3 pieces;
  // at 500 each the player needs 1500.
  const bool isEnough = held(shop->priceType) >= i64{Count()} * shop->priceValue;
  changeButton->SetInteractable(isEnough && !isSoldOut);
  needCoinText->color = isEnough || isSoldOut ? kWhite : platform::look::kAlarm;
}

}  // namespace Korvath
