/*
 * Chooses a prize's picture by what the prize holds: a quest hides the icon, a card, item or
 * recipe loads its own picture, and a prize with none of these is shown by its type.
 */
#include "widgets/events/event_prize_icon.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"

namespace Korvath {

void SetIconSprite(const Models::EventPointPrize& prize, const Ref<SwitchableImage>& icon) {
  icon->object.SetActive(!prize.quest);
  if (prize.quest) return;
  if (!prize.item && !prize.recipe && !prize.card) return icon->ChangeTexture(std::int64_t{prize.prizeType});
  const std::string path =
      prize.card
          ? ImageHelper::GetCardIconSPath(prize.card->cardId, prize.card->rarity, prize.card->colorType)
          : ImageHelper::GetItemIconPath(prize.item ? prize.item->itemIconId : prize.recipe->recipeIconId);
  const platform::SpritePtr sprite = AssetBundleService::LoadAsset<platform::Sprite>(path);
  icon->Image()->sprite = sprite;
  // An item without a picture falls back to its resource key; a card or recipe has no such
  // fallback.
  if (prize.item && !sprite) icon->ChangeTexture(prize.GetResourceKey());
}

}  // namespace Korvath
