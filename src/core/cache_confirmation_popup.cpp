/*
 * Shows one of two texts, where the smartphone one adds advice to play over Wi-Fi, and ties the
 * button to closing. The callback comes from the opening context and runs after the popup has
 * removed itself.
 */
#include "core/cache_confirmation_popup.h"

#include "core/config_service.h"
#include "platform/scenes.h"

namespace Korvath {

namespace {

const platform::Screen<CacheConfirmationPopup> screen("CacheConfirmationPopup");

}  // namespace

Step CacheConfirmationPopup::OnViewDidLoad(ViewLoadEvent event) {
  OnCloseEvent = event.GetContext<Context>()->OnCloseEvent;
  cancelButton->OnPress(this, [this] { OnCancelClick(); });
  titleText->text = ConfigService::Instance().General.IsSP()
                        ? "キャッシュクリアを行いました\nリソースの再読み込みが行われますので\n"
                          "Wi-Fi環境でのプレイを推奨いたします"
                        : "キャッシュクリアを行いました\nリソースの再読み込みが行われます";
  co_return;
}

void CacheConfirmationPopup::OnCancelClick() {
  const Callback<void()> close = OnCloseEvent;  // it goes with the popup
  RemoveSelf();
  close();
}

}  // namespace Korvath
