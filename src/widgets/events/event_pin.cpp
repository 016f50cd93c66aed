/*
 * Places event badges on a screen and makes components throb. SetupAll picks the badges of one
 * view, creates a pin for each and waits for its Setup before going on, so the pins appear in list
 * order. Pulse needs no pin and can throb any component.
 */
#include "widgets/events/event_pin.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/tween.h"
#include "services/user_service.h"

namespace Korvath {

Step EventPin::Setup(Shared<EventBadge> badge, Spot spot) {
  const std::string path = ImageHelper::GetEventBadgPath(badge->eventId, badge->viewId, badge->setId);
  const platform::SpritePtr sprite = co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(path);
  if (!sprite) {
    object.Destroy();
    co_return;
  }
  eventImage->sprite = sprite;
  eventImage->color = {1, 1, 1, 1};
  eventImage->object.SetSize(sprite->NativeSize());
  object.SetPosition(spot.place);
  // Not every layout has the text, so the message is dropped where it is absent.
  if (messageText) messageText->text = spot.message;
}

Step EventPin::Pulse(Ref<Component> part, float secondsBefore) {
  constexpr float kRest = 1.5f;
  co_await platform::Seconds(secondsBefore);
  while (true) {
    // The steps take 0.067 + 0.1 + 0.133 = 0.3 seconds; with the rest of 1.5 a beat comes every
    // 1.8 seconds. Each wait matches its tween, so one ends before the next begins.
    for (const auto& [scale, seconds] : {std::pair(0.95f, 0.067f), {1.15f, 0.1f}, {1.0f, 0.133f}}) {
      platform::tween::ScaleXY(part->object, scale, seconds);
      co_await platform::Seconds(seconds);
    }
    co_await platform::Seconds(kRest);
  }
}

Step EventPin::SetupAll(Template<EventPin> prefab, Ref<Object> base, i32 viewId,
                        Callback<Spot(const EventBadge&)> spotOf) {
  const List<EventBadge> badges = UserService::Instance()->status->eventBadges;
  if (!prefab || !base) co_return;
  for (const Shared<EventBadge>& badge : badges) {
    if (badge->viewId != viewId) continue;
    if (const Ref<EventPin> pin = prefab.Create(base)) co_await pin->Setup(badge, spotOf(*badge));
  }
}

}  // namespace Korvath
