/*
 * Runs the smithy screen, from which the player opens the popup for making equipment or the one
 * for engraving runes. Both buttons go through Work, which lets one popup run at a time and
 * reloads the building panel once it has closed. The building's data also decides on load whether
 * engraving is open to the player yet.
 */
#include "contexts/equipment.h"
#include "contexts/facility.h"
#include "contexts/home.h"
#include "platform/objects/scenes.h"
#include "records/facility.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/buttons/tooltip_button.h"
#include "widgets/facility/building_panel.h"

namespace Korvath {

namespace {

// --- Where equipment is made, and runes are engraved into it.

class SmithyView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    // The handlers are bound before the first co_await, so the player can leave while the building
    // is still loading.
    closeButton->OnPress(this, [] { ChangeView<FacilityViewContext>(); });
    homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
    smithyButton->OnPress(this, [this] {
      Work(std::make_shared<SmithyDevisePopUpContext>());
      // Work only starts a step, so the check point is reported without waiting for the popup to
      // close.
      TutorialService::Instance()->OnCheckPoint();
    });
    buriendButton->GetButton()->OnPress(this, [this] {
      Work(std::make_shared<SmithyEngraveDevisePopUpContext>());
      TutorialService::Instance()->OnCheckPoint();
    });
    homeButton->Setup();
    co_await buildingPanel->Load("smithy");
    const Shared<Models::FacilityBuilding>& building = buildingPanel->Building();
    // Any missing link counts as locked: no building, no current level, or a level whose flag is
    // 0. The text names the story chapter that unlocks it.
    if (!building || !building->current || building->current->fullSpecFlg == 0)
      buriendButton->Sleep("1部2章3話突破で開放");
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  void Work(std::shared_ptr<ViewContext> popup) {
    // The step runs until the panel has been reloaded, so a press before that is dropped and
    // cannot stack a second popup.
    if (!working.IsRunning()) working = StartStep(WorkAndReturn(std::move(popup)));
  }
  // The popup is taken by value so that the coroutine owns it across its waits.
  Step WorkAndReturn(std::shared_ptr<ViewContext> popup) {
    co_await ShowUntilClosed(popup);
    co_await buildingPanel->Load("smithy");
  }

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<BuildingPanel> buildingPanel = scene["buildingPanel"];
  Ref<ui::Button> smithyButton = scene["smithyButton"];
  Ref<TooltipButton> buriendButton = scene["buriendButton"];
  StepHandle working;
};

const platform::Screen<SmithyView> screen("SmithyView");

}  // namespace

}  // namespace Korvath
