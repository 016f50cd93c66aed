#include "core/warning_view.h"

#include "account/guest_service.h"
#include "core/loading_short_view.h"
#include "core/save_data_service.h"
#include "platform/scenes.h"
#include "screens/modal_service.h"
#include "screens/view_service.h"

namespace Korvath {

namespace {

const platform::Screen<WarningView> screen("WarningView");

}  // namespace

Step WarningView::OnViewDidLoad(ViewLoadEvent event) {
  warningMessage->SetActive(true);
  voicePopup->SetActive(false);
  voiceButton->OnPress(this, [this] { ChangeLoadingView(true); });
  noVoiceButton->OnPress(this, [this] { ChangeLoadingView(false); });
  background->OnPress(this, [this] { GoOn(); });
  waiting = StartStep(Wait());
  co_return;
}

Step WarningView::Wait() {
  co_await RealSeconds(waitTime);
  GoOn();
}

void WarningView::GoOn() {
  waiting.Stop();
  background->pressed.RemoveAll();
  if (GuestService::Instance()->Exists()) return ChangeLoadingView(true);
  voicePopup->SetActive(true);
  warningMessage->SetActive(false);
}

void WarningView::ChangeLoadingView(bool voice) {
  if (!voice) {
    SaveDataService::Instance()->SetValue(SaveDataKeys::VoiceVolume, 0.0f);
    SaveDataService::Instance()->SaveSp();  // nobody asks again
  }
  // The completion holds the cover, so that it closes also when the change does not come to its end.
  const auto cover = std::make_shared<const LoadingCover>();
  ViewService::Instance()->ChangeView(std::make_shared<LoadingShortViewContext>(),
                                      Callback<void()>::Outliving([cover] {}));
}

}  // namespace Korvath
