#pragma once
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "services/user_service.h"
#include "widgets/events/event_prize_icon.h"
#include "widgets/items/item_icons.h"

namespace Korvath {

// What the pages of an event and their lists of prizes show alike.

inline std::string EventPointText(std::string_view eventId) {
  constexpr i64 kTooMany = 100000000;
  const i64 points = UserService::Instance()->status->GetEventPointQuentityByEventId(eventId);
  return points < kTooMany ? std::to_string(points) : "99999999+";
}

// A quest has no icon.
inline void ShowEventPrize(const Models::EventPointPrize& prize, const Ref<ItemIconCommon>& icon,
                           bool showPrizeTitle) {
  icon->object.SetActive(!prize.quest);
  if (prize.quest) return;
  ItemIconCommon::ItemIconCommonData data;
  data.quantity = prize.GetQuantityString();
  data.showPrizeTitle = showPrizeTitle;
  if (prize.recipe) {
    data.iconImage = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetEquipmentIconPath(prize.recipe->recipeIconId));
  }
  icon->Setup(data);
  if (prize.recipe) return;
  icon->Icon()->object.SetActive(true);
  SetIconSprite(prize, icon->Icon());
}

}  // namespace Korvath
