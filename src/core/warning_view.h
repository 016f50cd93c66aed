#pragma once
#include "platform/ui/button.h"
#include "screens/view_base.h"

namespace Korvath {

struct WarningViewContext : ViewContext {
  std::string GetViewName() const override { return "WarningView"; }
};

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

}  // namespace Korvath
