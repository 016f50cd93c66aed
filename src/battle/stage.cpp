/*
 * Places fighters on the grid and drives what surrounds them: the camera, the backdrop and the
 * fading overlay. Shaking moves the camera's outer object while zooming moves the inner camera, so
 * the two do not overwrite each other's position.
 */
#include "battle/stage.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"
#include "stage/camera_service.h"

namespace Korvath::Battle {

namespace {

namespace tween = platform::tween;
using platform::Vec3;

const platform::Part<BattleCamera> camera;
const platform::Part<BattleBackground> background;
const platform::Part<BattleOverlay> overlay;

}  // namespace

// Three slots make a row, and the sides mirror each other. Slot 4 is column 1, row 1: with the
// default bases it gives {3, 0, 12} on the left and {3, 0, 2} on the right.
Vec3 BattleLayouter::SlotToGrid(std::string_view side, i64 slot, float baseSlotEnemy, float baseSlotAlly) {
  const auto column = static_cast<float>(slot % 3), row = static_cast<float>(slot / 3);
  return side == "left" ? Vec3{5 - 2 * column, 0, baseSlotEnemy + 2 * row}
                        : Vec3{2 * column + 1, 0, baseSlotAlly - 2 * row};
}

void BattleCamera::Reset() {
  // Running tweens must end first, or a shake still in progress would move the object away from
  // home again.
  platform::Tweens::KillAll(object);
  object.SetLocalPosition(defaultPosition);
}

void BattleCamera::Shake(Vec3 amount, float seconds) {
  Reset();
  tween::Shake(object, amount, seconds);
}

void BattleCamera::Zoom(float zoom) {
  // Set from the origin, so zooms do not add up: 0.78 puts the camera 0.22 behind it.
  targetCamera->object.SetLocalPosition(targetCamera->Forward() * (zoom - 1));
}

Vec3 BattleCamera::GetUIPosition(Vec3 position) const {
  const Vec3 place =
      CameraService::Instance()->UiCamera()->ViewportToWorld(targetCamera->WorldToViewport(position));
  return {place.x, place.y, 0};
}

void BattleCamera::EnableBlur() {
  // The flag changes together with the filter, so repeated calls add it only once.
  if (!std::exchange(isBlurred, true)) targetCamera->AddFilter(platform::ScreenFilter::Blur);
}

void BattleCamera::DisableBlur() {
  if (std::exchange(isBlurred, false)) targetCamera->RemoveFilter(platform::ScreenFilter::Blur);
}

void BattleBackground::SetImage(const std::string& backgroundName) {
  image->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetBackground(backgroundName));
  const std::string movie = platform::Format("AnimateBG/{0}/{0}", backgroundName);
  background->Load(movie, backgroundName + "_under");
  foreground->Load(movie, backgroundName + "_over");
}

void BattleBackground::SetColor(platform::Color color) {
  this->color = color;
  image->color = color;
  for (const Ref<LWFPlayer>& layer : {background, foreground}) {
    // The movies take the tint but stay opaque, whatever alpha the colour has.
    if (layer) layer->player->color = color.WithAlpha(1);
  }
}

void BattleOverlay::FadeTo(float alpha, float seconds, platform::Color color) {
  if (image->color.a == 0) image->color = color.WithAlpha(0);  // not through another colour
  tween::Color(*image, color.WithAlpha(alpha), seconds);
}

}  // namespace Korvath::Battle
