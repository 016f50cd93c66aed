#include "widgets/shop/goods.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

using Kinds = Models::Shop::Constants;

const platform::Part<PriceIcon> priceIcon;

}  // namespace

platform::SpritePtr Goods::GetItemImageSprite(const Models::Shop& shop) {
  constexpr i32 kWeapon = 2, kHero = 8, kProtector = 9;
  const i64 icon = platform::ToInteger<i64>(shop.iconId).value_or(0);
  std::string path = ImageHelper::GetItemIconPath(icon);
  constexpr i64 kResources[] = {61010001, 61020001, 61030001, 61040001, 62020001, 62010001, 61050001};
  if (shop.category == Kinds::TypeCategoryResource &&
      std::ranges::find(kResources, icon) == std::end(kResources))
    path = ImageHelper::GetItemIconPath(kResources[0]);
  if (shop.type == kWeapon || shop.type == kProtector) path = ImageHelper::GetEquipmentIconPath(icon);
  if (shop.type == kHero) path = ImageHelper::GetCardIconSPath(shop.cardId, shop.rarity, shop.colorType);
  return AssetBundleService::LoadAsset<platform::Sprite>(path);
}

i64 Goods::Held(i32 priceType) {
  const Models::UserResource& own = *UserService::Instance()->resource;
  switch (priceType) {
    case Kinds::TypePriceMagic:
      return own.magic;
    case Kinds::TypePriceBattleCoin:
      return own.battleCoin;
    case Kinds::TypePriceLapisLazuli:
      return own.lapisLazuli;
    case Kinds::TypePriceEventItem1:
      return UserService::Instance()->status->GetEventPointQuentity("11050008");
    default:
      return own.money;
  }
}

// Money, where the layout knows no picture.
void PriceIcon::Show(i32 priceType) {
  ChangeTexture(i64{GetTexture(std::to_string(priceType)) ? priceType : Kinds::TypePriceMoney});
}

}  // namespace Korvath
