/*
 * Carries the player up the tower without fights. The check popup asks the server for the skip and
 * keeps the answer; the animation shows the returned heroes while the castle slides down, and its
 * completion callback opens the result view from that same answer. The prize popup stands apart
 * and lays the prizes out in pages.
 */
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "stage/view_service.h"
#include "tower/page_turner.h"
#include "tower/tower_widgets.h"
#include "widgets/deck/deck_widgets.h"

namespace Korvath {

namespace {

// Whoever has been further up before can go there without a fight.
class BattleTowerSkipCheckPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<BattleTowerSkipCheckPopUpContext>();
    // The scene's own text is the pattern and is overwritten here, so a second call would find no
    // placeholder.
    detailText->text = platform::Format(detailText->text, context->skipTowerNumber);
    startButton->OnPress(this, [this] {
      // A second press while the request is still running would send the skip again; after a
      // failed one the button works anew.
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
    // The answer is copied into the callback because Skip has ended by the time the animation
    // calls it.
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
    figures->Setup(Lined());
    platform::tween::LocalY(*castle, castle->LocalPosition().y - kHeight, kSeconds).Then(this, [this] {
      End();
    });
    StartStep(BlowOff());
    co_return;
  }

 private:
  // The leader stands in front, the others beside him.
  Shared<Models::Deck> Lined() const {
    // Slot 1 is the leader's; the others take the listed slots in turn. With A, the leader and B,
    // A gets 0, the leader 1 and B 2. The modulo keeps a sixth companion inside the table.
    constexpr i64 kFront = 1, kBeside[] = {0, 2, 3, 5, 4};
    const auto deck = New<Models::Deck>();
    deck->cards = List<Models::Card>::Of();
    std::size_t others = 0;
    for (const auto& hero : context->heroes) {
      // New cards are made so that the slots set here don't alter the context's heroes.
      const auto placed = deck->cards->emplace_back(New<Models::Card>(*hero));
      placed->slot = hero->leader ? kFront : kBeside[others++ % std::size(kBeside)];
    }
    // False sorts before true, so the leader ends up last while the others keep their order.
    std::ranges::stable_sort(*deck->cards, {}, [](const auto& hero) { return hero->leader; });
    return deck;
  }

  // Whoever stands in the way, on one side and on the other.
  Step BlowOff() {
    // A foe takes 0.35 s to come, and 0.35 s into its flight of 0.8 s the next one starts, so two
    // are in motion at once. Four foes take 4 * 0.7 = 2.8 s, less than the castle's 3.2 s.
    constexpr float kComing = 0.35f, kFlying = 0.8f, kAbove = 150, kFar = 760, kTurn = 540;
    float side = -1;
    for (const Ref<Object>& foe : foes) {
      platform::tween::LocalY(*foe, kAbove, kComing);
      co_await Seconds(kComing);
      platform::tween::LocalPosition(*foe, {side * kFar, 2 * kAbove, 0}, kFlying);
      platform::tween::Rotation(*foe, {0, 0, -side * kTurn}, kFlying);
      co_await Seconds(kComing);
      side = -side;
    }
  }
  void End() {
    // Button and tween can both arrive here; only the first passes, so the completion callback
    // runs once.
    if (std::exchange(isOver, true)) return;
    RemoveSelf();
    context->CompAnimationEvent();
  }

  Ref<Object> castle = scene["castle"];
  std::array<Ref<Object>, 4> foes = scene["foes"];
  Ref<DeckFigures> figures = scene["figures"];
  Ref<ui::Button> skipButton = scene["skipButton"];
  std::shared_ptr<BattleTowerSkipAnimationViewContext> context;
  bool isOver = false;
};

// The prizes of the floors that were passed over.
class BattleTowerSkipPrizePopup : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<BattleTowerSkipPrizePopupContext>();
    closeButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->closeWindow();
    });
    number->Setup(context->towerNum);
    Ref<ui::Row> page;
    for (std::size_t at = 0; at < context->prizeList.size(); ++at) {
      // Every fourth prize opens a page: 9 prizes give pages of 4, 4 and 1.
      if (at % kPerPage == 0) page = itemGrid.Create(&pages->Content());
      itemIcon.Create(&page->object)->Setup(*context->prizeList[at], context->prizeCampaignFlg == 1);
    }
    // After the loop, page is the last one made, so only that one is aligned left.
    if (context->prizeList.size() > kPerPage) page->childAlignment = platform::TextAlign::MiddleLeft;
    pages->Begin();
    co_return;
  }

 private:
  static constexpr std::size_t kPerPage = 4;

  Ref<BattleTowerResultNumber> number = scene["number"];
  Ref<PageTurner> pages = scene["pages"];
  Template<ui::Row> itemGrid = scene["itemGrid"];
  Template<BattleTowerItemIcon> itemIcon = scene["itemIcon"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<BattleTowerSkipCheckPopUp> check("BattleTowerSkipCheckPopUp");
const platform::Screen<BattleTowerSkipAnimationView> animation("BattleTowerSkipAnimationView");
const platform::Screen<BattleTowerSkipPrizePopup> prizes("BattleTowerSkipPrizePopup");

}  // namespace

}  // namespace Korvath
