#include "records/event_point_prize.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/text.h"
#include "screens/widgets/keyed_icons.h"

namespace Korvath::Models {

namespace {

// Items that are resources, by their icons. Layouts have pictures for them.
constexpr std::pair<i64, std::string_view> kResources[] = {
    {60010001, "magic"},      {60020001, "money"},      {60030001, "battle_Coin"}, {61010001, "resource_1"},
    {61020001, "resource_2"}, {61030001, "resource_3"}, {61040001, "resource_4"},
};

// Empty for other items.
std::string_view ResourceOf(i64 itemIconId) {
  for (const auto& [icon, name] : kResources) {
    if (icon == itemIconId) return name;
  }
  return {};
}

std::string Points(i64 points) {
  return points >= 1'000'000'000 ? "99999999+" : platform::ToText(points);
}

}  // namespace

EventPointPrize::EventPointPrize(const JsonDictionary& from) : Model(from) {}

std::string EventPointPrize::GetQuantityString() const {
  if (item && !ResourceOf(item->itemIconId).empty()) return {};
  return quantity < 1000 ? platform::ToText(quantity) : "999＋";
}

std::string EventPointPrize::GetName() const {
  if (item) return item->itemName;
  if (recipe) return recipe->recipeName;
  if (card) return card->cardName;
  if (quest) return quest->questName;
  return {};
}

std::string EventPointPrize::GetCompleteName() const {
  return quantity >= 2 ? GetName() + "x" + platform::ToText(quantity) : GetName();
}

i64 EventPointPrize::GetNextQuantity() const {
  i64 rest = 0;
  if (!nextEventPointPrize || nextEventPointPrize->totalPoint <= nowQuantity) return 0;
  const bool tooFar = __builtin_sub_overflow(nextEventPointPrize->totalPoint, nowQuantity, &rest);
  return tooFar ? std::numeric_limits<i64>::max() : rest;
}

std::string EventPointPrize::GetNextQuantityString() const {
  return Points(GetNextQuantity());
}
std::string EventPointPrize::GetNowQuantityString() const {
  return Points(nowQuantity);
}

void EventPointPrize::SetIconSprite(const Ref<SwitchableImage>& icon) const {
  if (quest) return icon->object.SetActive(false);
  if (!item && !recipe && !card) return icon->ChangeTexture(i64{prizeType});
  const std::string path = card
                               ? ImageHelper::GetCardIconSPath(card->cardId, card->rarity, card->colorType)
                               : ImageHelper::GetItemIconPath(item ? item->itemIconId : recipe->recipeIconId);
  const SpritePtr sprite = AssetBundleService::LoadAsset<Sprite>(path);
  icon->Image()->sprite = sprite;
  if (item && !sprite) icon->ChangeTexture(ResourceOf(item->itemIconId));
}

}  // namespace Korvath::Models
