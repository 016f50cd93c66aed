/*
 * Puts up a button for each of the user's event entries that belongs to the given screen, and a
 * press on it changes to the view its entry names.
 */
#include "quest/event_button.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "services/user_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

const platform::Part<EventButton> part;

}  // namespace

Step EventButton::Setup(Shared<Info> info) {
  constexpr i32 kLowerLeft = 1;
  const platform::SpritePtr picture = co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(
      ImageHelper::GetEventButtonPath(info->eventId, info->viewId, info->setId, "off"));
  // Without a picture the button keeps its present look, and the press is still bound below.
  if (picture) {
    button->image->sprite = picture;
    button->image->SetNativeSize();
  }
  object.SetPosition(info->setId == kLowerLeft ? platform::Vec2{-460, -234} : platform::Vec2{});
  button->OnPress(this, [info] { ViewService::Instance()->ChangeView(info->viewName); });
}

Step EventButton::SetupAll(Template<EventButton> prefab, Ref<Object> base, i32 viewId) {
  const List<Info> buttons = UserService::Instance()->status->eventButtons;
  for (const Shared<Info>& info : buttons) {
    // One after another: the next button is created when the one before has finished its loading.
    if (info->viewId == viewId) co_await prefab.Create(base)->Setup(info);
  }
}

}  // namespace Korvath
