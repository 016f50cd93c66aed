#include "widgets/heroes/small_card_icon.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "records/card.h"

namespace Korvath {

namespace {

const platform::Part<AllUnitSmallCardIcon> part;

}  // namespace

void AllUnitSmallCardIcon::Setup(const Models::Card& hero) {
  cardImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetCardIconSPath(hero.cardId, hero.rarity, hero.colorType));
  generationIcon->object.SetActive(hero.generation == 2 || hero.generation == 3);
  generationIcon->ChangeTexture(hero.generation);
}

}  // namespace Korvath
