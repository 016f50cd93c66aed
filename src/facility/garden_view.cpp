#include "contexts/home.h"
#include "facility/garden.h"
#include "platform/objects/scenes.h"
#include "platform/system/content.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/facility/building_panel.h"
#include "widgets/facility/season.h"

namespace Korvath {

namespace {

// The garden's house: its level, its keepers, who works there, and the way to the beds.
class GardenView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    backGroundImage->sprite = platform::Content::Sprite("garden/" + Season());
    closeButton->OnPress(this, [] { ChangeView<FacilityViewContext>(); });
    homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
    homeButton->Setup();
    viewButton->OnPress(this, [this] {
      if (!looking.IsRunning()) looking = StartStep(LookAtBeds());
    });
    co_await panel->Load("garden");
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  Step LookAtBeds() {
    TutorialService::Instance()->OnCheckPoint();
    co_await ShowUntilClosed(std::make_shared<GardenWindowContext>());
    co_await panel->Load("garden");  // time has gone on meanwhile
  }

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  Ref<ui::Button> viewButton = scene["viewButton"];
  Ref<BuildingPanel> panel = scene["panel"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  StepHandle looking;
};

const platform::Screen<GardenView> screen("GardenView");

}  // namespace

}  // namespace Korvath
