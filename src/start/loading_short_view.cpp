/*
 * Loads three asset bundles as one batch before the view counts as loaded, and logs the player in
 * once the view has changed. The login itself is left to a GuestLoginner, which gets the title as
 * the screen to open next.
 */
#include "assets/asset_bundle_service.h"
#include "contexts/start.h"
#include "core/coroutine_unifier.h"
#include "platform/objects/scenes.h"
#include "stage/view_base.h"
#include "start/guest_loginner.h"

namespace Korvath {

// Loads what the title needs, and gives a new player an account.
class LoadingShortView : public ViewBase {
 public:
  using Context = LoadingShortViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidChange() override { StartStep(Login()); }

 private:
  Step Login();
};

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
  // The loginner lives in this coroutine, so its Login has to be awaited here; merely started, it
  // could outlive the object it works on.
  GuestLoginner loginner(std::make_shared<TitleViewContext>());
  co_await loginner.Login();
}

}  // namespace Korvath
