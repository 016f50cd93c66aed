/*
 * Loads three asset bundles as one batch while the view loads, and runs the guest login as a
 * separate step once the view has changed.
 */
#include "core/loading_short_view.h"

#include "account/guest_loginner.h"
#include "assets/asset_bundle_service.h"
#include "core/coroutine_unifier.h"
#include "core/title_view.h"
#include "platform/scenes.h"

namespace Korvath {

namespace {

const platform::Screen<LoadingShortView> screen("LoadingShortView");

}  // namespace

Step LoadingShortView::OnViewDidLoad(ViewLoadEvent event) {
  CoroutineUnifier batch(AssetBundleService::Instance());
  for (const char* bundle : {"LoadingTips", "Lwf", "SystemSE"}) {
    batch.Add(AssetBundleService::LoadAssetBundleAsync(bundle, BundleCacheLevel::MAX));
  }
  co_await batch.Wait();
}

Step LoadingShortView::Login() {
  // Lives in this step's frame, so it stays alive while the login is awaited.
  GuestLoginner loginner(std::make_shared<TitleViewContext>());
  co_await loginner.Login();
}

}  // namespace Korvath
