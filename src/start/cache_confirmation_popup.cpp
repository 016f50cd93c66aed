/*
 * Shows a notice about the cleared cache with a single button, whose press removes the popup and
 * then runs the callback copied from the context; the popup itself clears nothing.
 */
#include "contexts/start.h"
#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "stage/view_base.h"

namespace Korvath {

// Says that all downloads are forgotten, which happens when it is closed.
class CacheConfirmationPopup : public ViewBase {
 public:
  using Context = CacheConfirmationPopupContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void OnCancelClick();

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
  Callback<void()> OnCloseEvent;
};

namespace {

const platform::Screen<CacheConfirmationPopup> screen("CacheConfirmationPopup");

}  // namespace

Step CacheConfirmationPopup::OnViewDidLoad(ViewLoadEvent event) {
  OnCloseEvent = event.GetContext<Context>()->OnCloseEvent;
  cancelButton->OnPress(this, [this] { OnCancelClick(); });
  // On a phone the text also recommends Wi-Fi, as the resources are loaded again.
  titleText->text = IsPhone() ? "キャッシュクリアを行いました\nリソースの再読み込みが行われますので\n"
                                "Wi-Fi環境でのプレイを推奨いたします"
                              : "キャッシュクリアを行いました\nリソースの再読み込みが行われます";
  co_return;
}

void CacheConfirmationPopup::OnCancelClick() {
  const Callback<void()> close = OnCloseEvent;  // it goes with the popup
  // Removal comes first, so that what the callback opens does not come to lie over this popup.
  RemoveSelf();
  close();
}

}  // namespace Korvath
