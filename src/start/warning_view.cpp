#include "contexts/start.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "services/guest_service.h"
#include "services/save_data_service.h"
#include "stage/modal_service.h"
#include "stage/view_base.h"
#include "stage/view_service.h"

namespace Korvath {

// The first words to a player. Who is new here also says whether the heroes may speak.
class WarningView : public ViewBase {
 public:
  using Context = WarningViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Step Wait();
  void GoOn();
  void ChangeLoadingView(bool voice);

  Ref<ui::Button> background = scene["background"];
  Ref<Object> warningMessage = scene["warningMessage"];
  Ref<Object> voicePopup = scene["voicePopup"];
  Ref<ui::Button> voiceButton = scene["voiceButton"];
  Ref<ui::Button> noVoiceButton = scene["noVoiceButton"];
  float waitTime = scene("waitTime", 3.0f);
  StepHandle waiting;
};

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
