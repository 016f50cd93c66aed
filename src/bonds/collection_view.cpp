/*
 * Shows the menu of the collection and marks a present campaign with a beating badge.
 * CollectionView waits for the campaign first, then wires its buttons and at last hands the badge
 * its type. Whether presents are open for this user decides both the look of their button and
 * whether the badge may appear.
 */
#include "contexts/bonds.h"
#include "contexts/home.h"
#include "contexts/story.h"
#include "menus/header.h"
#include "net/commands/heroes.h"
#include "platform/drawing/look.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/tooltip_button.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

namespace {

// Presents do more these days. It beats like a heart.
class CollectionEventTrustBadge : public SwitchableImage {
 public:
  // Type 0 hides the badge and starts no beat. Other values start Pulse, which does not end by
  // itself, so a second such call would set a second beat going beside the first.
  void Setup(i64 campaignType) {
    object.SetActive(campaignType != 0);
    ChangeTexture(campaignType);
    if (campaignType != 0) StartStep(Pulse());
  }

 private:
  Step Pulse() {
    constexpr float kFrame = 1 / 30.0f;
    co_await Seconds(48 * kFrame);
    while (true) {
      // Each triple holds the scale to reach, the pictures spent getting there and the pictures
      // until the next step. The last one is back at 1.0 after 4 and stands still for the other
      // 45, so a beat takes 2 + 3 + 49 = 54 pictures, or 1.8 s. The wait must not be shorter than
      // the tween, or two would overlap.
      for (const auto& [scale, frames, rest] :
           {std::tuple(0.95f, 2, 2), std::tuple(1.15f, 3, 3), std::tuple(1.0f, 4, 49)}) {
        platform::tween::ScaleXY(object, scale, static_cast<float>(frames) * kFrame);
        co_await Seconds(static_cast<float>(rest) * kFrame);
      }
    }
  }
};

// The way to the book of heroes, to presents, to bonds and to the stories.
class CollectionView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    // Most days have no festival to tell of.
    const JsonObject campaign = co_await RpcService::Instance()->CallWait(Commands::CardGift::GetCampaign());
    cardCollectionButton->OnPress(this, [] { ChangeView<CardCollectionViewContext>(); });
    cardLoveButton->OnPress(this, [] { ChangeView<CardLoveViewContext>(); });
    scenarioCollectionButton->OnPress(this, [] { ChangeView<ScenarioCollectionViewContext>(); });
    backButton->OnPress(this, [] { ChangeView<HomeViewContext>(); });
    const bool isOpen = UserService::Instance()->status->isCardGiftOpened;
    if (!isOpen) {
      cardGiftButton->object.GetOrAdd<TooltipButton>()->Sleep(OpensAfter::kGifts);
      cardGiftName->plate = shutPlate;
      cardGiftName->color = platform::look::kAsleepText;
    }
    cardGiftButton->OnPress(this, [] {
      ChangeView<CardGiftSelectCardViewContext>();
      TutorialService::Instance()->OnCheckPoint();
    });
    // While presents are shut the badge gets 0 and stays hidden, even during a campaign.
    eventTrustBadge->Setup(isOpen ? campaign["campaign_type"].As<i64>() : 0);
  }
  void OnViewDidChange() override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  Ref<Header> header = scene["header"];
  Ref<ui::Button> cardCollectionButton = scene["cardCollectionButton"];
  Ref<ui::Button> cardGiftButton = scene["cardGiftButton"];
  Ref<ui::Text> cardGiftName = scene["cardGiftName"];
  platform::SpritePtr shutPlate = scene["shutPlate"];
  Ref<ui::Button> cardLoveButton = scene["cardLoveButton"];
  Ref<ui::Button> scenarioCollectionButton = scene["scenarioCollectionButton"];
  Ref<ui::Button> backButton = scene["backButton"];
  Ref<CollectionEventTrustBadge> eventTrustBadge = scene["eventTrustBadge"];
};

const platform::Screen<CollectionView> collectionView("CollectionView");

}  // namespace

}  // namespace Korvath
