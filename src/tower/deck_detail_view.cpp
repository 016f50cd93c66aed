#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/sound_service.h"
#include "tower/tower_widgets.h"
#include "widgets/buttons/buttons.h"
#include "widgets/deck/leader_card.h"
#include "widgets/deck/strategy_list.h"

namespace Korvath {

// Towers wear down the heroes' life.
class BattleTowerDeckCard : public LeaderCard {
 public:
  void Setup(const Models::Card& hero) {
    LeaderCard::Setup(hero);
    hpGuage->SetExpInfo(hero.hp, hero.maxHp);
  }

 private:
  Ref<ExpGuage> hpGuage = scene["hpGuage"];
};

namespace {

// What the tower's deck fights with. Each change is made at once; the screen below hears of it at the end.
class BattleTowerDeckDetailView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void ShowHeroes();
  Step SetLeader(i64 slot);
  Step SetStrategy(i64 strategyId);
  void Begin(Step step) {
    if (!changing.IsRunning()) changing = StartStep(std::move(step));
  }

  Ref<TabRow> tabs = scene["tabs"];
  std::array<Ref<Object>, 2> pages = scene["pages"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<StrategyList> strategies = scene["strategies"];
  Ref<Object> cardContainer = scene["cardContainer"];
  Template<BattleTowerDeckCard> cardPrefab = scene["cardPrefab"];

  Shared<Models::BattleTowerDeck> deck;
  bool isDirty = false;
  StepHandle changing;
};

Step BattleTowerDeckDetailView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<BattleTowerDeckDetailViewContext>();
  deck = context->deck;
  const auto show = [this](int tab) {
    for (int page = 0; page < std::ssize(pages); ++page) pages[page]->SetActive(page == tab);
  };
  tabs->onChange.Add(this, show);
  tabs->Choose(0);
  show(0);
  closeButton->OnPress(this, [this, context] {
    RemoveSelf();
    if (isDirty) context->callback(deck);
  });
  co_await strategies->Load();
  strategies->onChoose.Add(this, [this](i64 strategyId) { Begin(SetStrategy(strategyId)); });
  strategies->Show(deck->strategyId);
  ShowHeroes();
}

void BattleTowerDeckDetailView::ShowHeroes() {
  cardContainer->DestroyChildren();
  for (const auto& hero : deck->cards) {
    const Ref<BattleTowerDeckCard> card = cardPrefab.Create(cardContainer);
    card->Setup(*hero);
    card->eventClick.Add(this, [this, canLead = !hero->provisional, slot = hero->slot] {
      if (canLead) Begin(SetLeader(slot));
    });
  }
}

Step BattleTowerDeckDetailView::SetLeader(i64 slot) {
  constexpr i64 kLeads = 10200002;
  const JsonObject answer =
      co_await RpcService::Instance()->CallWait(Commands::BattleTower::SetLeader(static_cast<i32>(slot)));
  if (!answer.IsDictionary()) co_return;  // the old one leads on
  deck = New<Models::BattleTowerDeck>(answer.Dictionary());
  isDirty = true;
  for (const auto& hero : deck->cards) {
    if (hero->leader) SoundService::Instance()->LoadAndPlay_Voice(hero->cardId, kLeads);
  }
  ShowHeroes();
}

Step BattleTowerDeckDetailView::SetStrategy(i64 strategyId) {
  deck = New<Models::BattleTowerDeck>(
      co_await Ask(Commands::BattleTower::SetStrategy(strategyId), "戦術変更に失敗しました。"));
  isDirty = true;
  strategies->Show(deck->strategyId);
}

const platform::Part<BattleTowerDeckCard> card;
const platform::Screen<BattleTowerDeckDetailView> screen("BattleTowerDeckDetailView");

}  // namespace

}  // namespace Korvath
