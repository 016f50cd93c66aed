#include "assets/sound_service.h"
#include "contexts/bonds.h"
#include "contexts/home.h"
#include "contexts/story.h"
#include "menus/header.h"
#include "net/commands/heroes.h"
#include "net/rpc_service.h"
#include "platform/scenes.h"
#include "platform/tween.h"
#include "records/user_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/keyed_icons.h"

namespace Korvath {

namespace {

// The way to the book of heroes, to presents, to bonds and to the stories.
class CollectionView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    const JsonDictionary campaign = co_await Ask(Commands::CardGift::GetCampaign());
    cardCollectionButton->OnPress(this, [] { ChangeView<CardCollectionViewContext>(); });
    cardLoveButton->OnPress(this, [] { ChangeView<CardLoveViewContext>(); });
    scenarioCollectionButton->OnPress(this, [] { ChangeView<ScenarioCollectionViewContext>(); });
    backButton->OnPress(this, [] { ChangeView<HomeViewContext>(); });
    cardGiftButton->SetInteractable(UserService::Instance()->status->isCardGiftOpened);
    cardGiftButton->OnPress(this, [] {
      ChangeView<CardGiftSelectCardViewContext>();
      TutorialService::Instance()->OnCheckPoint();
    });
    const i64 type = campaign.GetObject("campaign_type").As<i64>();
    eventTrustBadge->object.SetActive(type != 0);
    if (type != 0) StartStep(Pulse());
  }
  void OnViewDidChange() override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  Step Pulse() {
    Object& badge = eventTrustBadge->object;
    while (true) {
      co_await Seconds(1.6f);
      platform::tween::ScaleXY(badge, 1.15f, 0.1f);
      co_await Seconds(0.1f);
      platform::tween::ScaleXY(badge, 1, 0.13f);
    }
  }

  Ref<Header> header = scene["header"];
  Ref<ui::Button> cardCollectionButton = scene["cardCollectionButton"];
  Ref<ui::Button> cardGiftButton = scene["cardGiftButton"];
  Ref<ui::Button> cardLoveButton = scene["cardLoveButton"];
  Ref<ui::Button> scenarioCollectionButton = scene["scenarioCollectionButton"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<ui::Image> eventTrustBadge = scene["eventTrustBadge"];
};

const platform::Screen<CollectionView> collectionView("CollectionView");

}  // namespace

}  // namespace Korvath
