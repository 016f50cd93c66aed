/*
 * Brings in pictures, web pages and browser windows from outside the game, choosing the way out by
 * device.
 */
#include "widgets/outside.h"

#include "assets/asset_bundle_service.h"
#include "core/config_service.h"
#include "platform/outside/host_page.h"
#include "platform/system/device.h"
#include "platform/ui/canvas.h"

namespace Korvath {

StepOf<bool> ShowOutsidePicture(Ref<ui::Image> image, std::string path) {
  const PicturePtr picture = co_await AssetBundleService::LoadExternalAsync(path);
  // The image is tested after the wait too, as it may be gone by the time the picture arrives.
  if (!picture || !image) co_return false;
  picture->filter = platform::Filter::Point;
  image->sprite = Sprite::Whole(picture);
  image->SetNativeSize();
  co_return true;
}

Ref<WebViewWindow> OpenPage(const Template<WebViewWindow>& prefab, const Object& part,
                            const std::string& address) {
  // `part` must stand under a canvas, since the window is created on the nearest one above it.
  const Ref<WebViewWindow> window = prefab.Create(&part.GetAbove<ui::Canvas>()->object);
  if (!window) return nullptr;
  window->object.SetLocalPosition({});
  window->object.SetSize(platform::kPictureSize);
  window->SetupWebView(address);
  return window;
}

void OpenOutside(const std::string& address) {
  if (IsPhone()) {
    platform::device::OpenAddress(address);
  } else {
    platform::HostPage::Instance().OpenWindow(address);
  }
}

}  // namespace Korvath
