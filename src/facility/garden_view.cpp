#include "contexts/home.h"
#include "facility/garden.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "platform/system/content.h"
#include "records/facility.h"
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
    co_await Load();
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  Step LookAtBeds() {
    TutorialService::Instance()->OnCheckPoint();
    co_await ShowUntilClosed(std::make_shared<GardenWindowContext>());
    co_await Load();  // time has gone on meanwhile
  }
  // The bed that is furthest stands for all.
  Step Load() {
    co_await panel->Load("garden");
    Shared<Seedbed> furthest;
    const JsonCollection beds = co_await AskList(Commands::Facility::GetSeedbeds());
    for (const auto& bed : ModelHelper::GetList<Seedbed>(beds)) {
      if (!furthest || bed->seedbedState > furthest->seedbedState) furthest = bed;
    }
    const bool isPlanted = furthest && furthest->seedbedState > 0;
    bedImage->sprite = isPlanted ? PlantPicture(*furthest, furthest->seedbedState + 1)
                                 : platform::Content::Sprite("garden/bed");
  }

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  Ref<ui::Image> bedImage = scene["bedImage"];
  Ref<ui::Button> viewButton = scene["viewButton"];
  Ref<BuildingPanel> panel = scene["panel"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  StepHandle looking;
};

const platform::Screen<GardenView> screen("GardenView");

}  // namespace

}  // namespace Korvath
