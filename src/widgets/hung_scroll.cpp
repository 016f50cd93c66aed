#include "widgets/hung_scroll.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<HungScroll> part;

}  // namespace

// The player may have chosen another one meanwhile.
Step HungScroll::Hang(i64 id) {
  if (shown == id) co_return;
  shown = id;
  const platform::SpritePtr picture = co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(
      ImageHelper::GetBackGroundPath(id), BundleCacheLevel::MAX);
  if (picture && shown == id) image->sprite = picture;
}

}  // namespace Korvath
