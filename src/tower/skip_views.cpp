#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/scenes.h"
#include "platform/text.h"
#include "platform/tween.h"
#include "stage/view_service.h"
#include "tower/tower_widgets.h"
#include "widgets/deck/deck_widgets.h"
#include "widgets/scroll_pager.h"

namespace Korvath {

namespace {

// Whoever has been further up before can go there without a fight.
class BattleTowerSkipCheckPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<BattleTowerSkipCheckPopUpContext>();
    detailText->text = platform::Format(detailText->text, context->skipTowerNumber);
    startButton->OnPress(this, [this] {
      if (!skipping.IsRunning()) skipping = StartStep(Skip());
    });
    closeButton->OnPress(this, [this] {
      RemoveSelf();
      context->onCloseEvent();
    });
    co_return;
  }

 private:
  Step Skip() {
    const JsonDictionary answer =
        co_await AskTower(Commands::BattleTower::Skip(), "システムエラーが発生しました。");
    if (answer.IsNothing()) co_return;
    const auto animation = std::make_shared<BattleTowerSkipAnimationViewContext>();
    animation->heroes = New<Models::BattleTowerResultInfo>(answer)->cardList;
    animation->CompAnimationEvent = {this, [this, answer] {
                                       context->onStartEvent();
                                       const auto result = std::make_shared<BattleTowerResultViewContext>();
                                       result->resultInfo = answer;
                                       ViewService::Instance()->ChangeView(result);
                                     }};
    ViewService::Instance()->AddModalView(animation);
  }

  Ref<ui::Text> detailText = scene["detailText"];
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<BattleTowerSkipCheckPopUpContext> context;
  StepHandle skipping;
};

// The castle's storeys rush past.
class BattleTowerSkipAnimationView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    constexpr float kSeconds = 3.2f, kHeight = 1728;
    context = event.GetContext<BattleTowerSkipAnimationViewContext>();
    skipButton->OnPress(this, [this] { End(); });
    const auto deck = New<Models::Deck>();
    deck->cards = context->heroes;
    figures->Setup(deck);
    platform::tween::LocalY(*castle, castle->LocalPosition().y - kHeight, kSeconds).Then(this, [this] {
      End();
    });
    co_return;
  }

 private:
  void End() {
    if (std::exchange(isOver, true)) return;
    RemoveSelf();
    context->CompAnimationEvent();
  }

  Ref<Object> castle = scene["castle"];
  Ref<DeckFigures> figures = scene["figures"];
  Ref<ui::Button> skipButton = scene["skipButton"];
  std::shared_ptr<BattleTowerSkipAnimationViewContext> context;
  bool isOver = false;
};

// What the floors gave that were passed.
class BattleTowerSkipPrizePopup : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<BattleTowerSkipPrizePopupContext>();
    closeButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->closeWindow();
    });
    towerText->text = platform::Format("{0}階", context->towerNum);
    for (const auto& prize : context->prizeList) {
      const Ref<BattleTowerItemIcon> icon = itemIcon.Create();
      icon->Setup(*prize, context->prizeCampaignFlg == 1);
      itemPager->SetChild(icon->object);
    }
    itemPager->SetForcePageOne();
    itemPager->SetButtonFallNoShow();
    co_return;
  }

 private:
  Ref<ui::Text> towerText = scene["towerText"];
  Ref<ScrollPager> itemPager = scene["itemPager"];
  Template<BattleTowerItemIcon> itemIcon = scene["itemIcon"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<BattleTowerSkipCheckPopUp> check("BattleTowerSkipCheckPopUp");
const platform::Screen<BattleTowerSkipAnimationView> animation("BattleTowerSkipAnimationView");
const platform::Screen<BattleTowerSkipPrizePopup> prizes("BattleTowerSkipPrizePopup");

}  // namespace

}  // namespace Korvath
