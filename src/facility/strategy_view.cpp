#include "assets/sound_service.h"
#include "contexts/deck.h"
#include "contexts/facility.h"
#include "contexts/home.h"
#include "core/save_data_service.h"
#include "net/commands/facilities.h"
#include "platform/scenes.h"
#include "records/strategy.h"
#include "records/user_service.h"
#include "services/tutorial_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/facility/waiting.h"
#include "widgets/home_button_sub.h"
#include "widgets/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

namespace {

using Models::FacilityBuilding;
using Models::Strategy;

struct StrategyAddStrategyPopUpContext : Opens<"StrategyAddStrategyPopUp"> {
  Shared<FacilityBuilding> data;
};

// The war room: strategies are learned here, and there is room for more heroes and decks.
class StrategyView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    returnButton->OnPress(this, [] { ChangeView<FacilityViewContext>(); });
    homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
    homeButton->Setup();
    const auto act = [this](Step (StrategyView::*step)()) {
      if (!acting.IsRunning() && building && building->strategyData) acting = StartStep((this->*step)());
    };
    lvUpButton->OnPress(this, [=] { act(&StrategyView::RaiseLevel); });
    addCardButton->OnPress(this, [=] { act(&StrategyView::AddHeroes); });
    addDeckButton->OnPress(this, [=] { act(&StrategyView::AddDeck); });
    strategyAddButton->OnPress(this, [=] { act(&StrategyView::Learn); });
    co_await Load();
  }
  void OnViewDidAdd(ViewLoadEvent) override {
    constexpr i32 kStrategies = 12;
    SoundService::Instance()->Play(BgmKeys::MainTheme);
    if (TutorialService::Instance()->already()) return;
    for (const auto& tutorial : UserService::Instance()->status->tutorialIds) {
      if (tutorial->tutorialId == kStrategies) return TutorialService::Instance()->TutorialStart(kStrategies);
    }
  }

 private:
  Step Load() {
    building = New<FacilityBuilding>(co_await Ask(Commands::Facility::GetBuilding("strategy")));
    const JsonCollection answer = co_await AskList(Commands::Facility::GetStrategies());
    const List<Strategy> strategies = ModelHelper::GetList<Strategy>(answer);
    haveStrategyCount->text = platform::Format(
        "{0}/{1}", std::ranges::count_if(strategies, [](const auto& each) { return each->owned; }),
        strategies->size());
    Show();
  }

  void Show() {
    if (building->current) {
      const FacilityBuilding::Current& now = *building->current;
      const int state = JsonObject(now.state).As<int>();
      lvText->text = platform::Format("Lv. {0}/{1}", now.level, now.maxLevel);
      abilityText->text = now.descriptionLvup;
      lvUpButton->SetInteractable(state == 0 && now.level < now.maxLevel && building->next);
      lvUpButton->text = state == 1 ? "改装中" : now.level >= now.maxLevel ? "最大Lv" : "改装する";
    }
    if (!building->strategyData) return;
    const FacilityBuilding::StrategyData& data = *building->strategyData;
    const Models::UserStatus& user = *UserService::Instance()->status;
    strategyPoint->text = std::to_string(data.strategyPoint);
    CardCountText->text = std::to_string(user.maxCardCount);
    haveNumText->text =
        platform::Format("拡張 {0}/{1}", data.nowExpandedCardTimes, data.maxExpandableCardTimes);
    addCardButton->SetInteractable(data.nowExpandedCardTimes < data.maxExpandableCardTimes);
    DeckCountText->text = std::to_string(user.deckMax);
    releaseCountText->text =
        platform::Format("拡張 {0}/{1}", data.nowExpandedDeckTimes, data.maxExpandableDeckTimes);
    addDeckButton->SetInteractable(data.nowExpandedDeckTimes < data.maxExpandableDeckTimes);
  }

  Step RaiseLevel() {
    const auto question = std::make_shared<FacilityBuildingLvUpPopUpContext>();
    question->data = building;
    co_await ShowUntilClosed(question);
    if (question->isStarted) ChangeView<FacilityViewContext>();
  }

  Step AddHeroes() {
    const FacilityBuilding::StrategyData& data = *building->strategyData;
    return Expand("英傑/烏枠", UserService::Instance()->status->maxCardCount, data.updateCardCapacity,
                  data.needMagicExpandCard, Commands::Facility::ExpandCardCapacity(data.updateCardCapacity));
  }
  Step AddDeck() {
    const FacilityBuilding::StrategyData& data = *building->strategyData;
    return Expand("部隊枠", UserService::Instance()->status->deckMax, data.updateDeckCapacity,
                  data.needMagicExpandDeck, Commands::Facility::ExpandDeckCapacity(data.updateDeckCapacity));
  }
  Step Expand(std::string what, i64 now, i64 more, i64 price, RpcCommand command) {
    const auto offer = std::make_shared<PayMagicViewContext>();
    offer->title = what + "を増やす";
    offer->message = platform::Format("{0}　{1} → {2}", what, now, now + more);
    offer->yes = "増やす";
    offer->price = price;
    co_await ShowUntilClosed(offer);
    if (!offer->isPaid) co_return;
    building->UpdateStrategy(co_await Ask(std::move(command)));
    Show();
    SoundService::Instance()->PlaySe("_10130001");
    const auto message = std::make_shared<MessageBoxViewContext>();
    message->message = platform::Format("{0}が{1}になりました！", what, now + more);
    co_await ShowUntilClosed(message);
  }

  Step Learn() {
    const auto choice = std::make_shared<StrategyAddStrategyPopUpContext>();
    choice->data = building;
    co_await ShowUntilClosed(choice);
    co_await Load();
  }

  Ref<ui::Text> lvText = scene["lvText"];
  Ref<ui::Text> abilityText = scene["abilityText"];
  Ref<ui::Button> lvUpButton = scene["lvUpButton"];
  Ref<ui::Text> CardCountText = scene["CardCountText"];
  Ref<ui::Text> haveNumText = scene["haveNumText"];
  Ref<ui::Button> addCardButton = scene["addCardButton"];
  Ref<ui::Text> DeckCountText = scene["DeckCountText"];
  Ref<ui::Text> releaseCountText = scene["releaseCountText"];
  Ref<ui::Button> addDeckButton = scene["addDeckButton"];
  Ref<ui::Text> strategyPoint = scene["strategyPoint"];
  Ref<ui::Text> haveStrategyCount = scene["haveStrategyCount"];
  Ref<ui::Button> strategyAddButton = scene["strategyAddButton"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> returnButton = scene["returnButton"];

  Shared<FacilityBuilding> building;
  StepHandle acting;
};

// A strategy that can be learned.
class StrategyAddButton : public Component {
 public:
  Event<> onClickEvent;

  void Show(const Strategy& strategy, bool isEnough) {
    icon->ChangeTexture(strategy.strategyCategory);
    nameText->text = strategy.strategyName;
    pointText->text = std::to_string(strategy.needPoint);
    button->SetInteractable(isEnough);
  }
  void OnCreated() override {
    button->OnPress(this, [this] { onClickEvent(); });
  }

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<SwitchableImage> icon = scene["icon"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> pointText = scene["pointText"];
};

// Those that the player does not know yet, and what they cost.
class StrategyAddStrategyPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<StrategyAddStrategyPopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    sortFilterButton->RestoreStrategy(SaveDataKeys::SelectFilterSortStrategy, {this, [this] { Show(); }});
    co_await Load();
  }

 private:
  i32 Points() const { return context->data->strategyData->strategyPoint; }

  Step Load() {
    const JsonCollection answer = co_await AskList(Commands::Facility::GetStrategies());
    strategies = ModelHelper::GetList<Strategy>(answer).Where([](const auto& each) { return !each->owned; });
    Show();
  }

  void Show() {
    strategyPoint->text = std::to_string(Points());
    scrollPager->AllChildDestroy();
    const List<Strategy> shown = sortFilterButton->Arrange(strategies);
    for (const auto& strategy : shown) {
      const Ref<StrategyAddButton> button = buttonPrefab.Create();
      scrollPager->SetChild(button->object);
      button->Show(*strategy, strategy->needPoint <= Points());
      button->onClickEvent.Add(this, [this, strategy] {
        if (!acting.IsRunning()) acting = StartStep(Learn(strategy));
      });
    }
    scrollPager->SetForcePageOne();
    noneText->SetActive(shown.empty());
  }

  Step Learn(Shared<Strategy> strategy) {
    const auto question = std::make_shared<QuestionViewContext>(
        platform::Format("「{0}」を覚えますか？\n戦術点　{1} → {2}", strategy->strategyName, Points(),
                         Points() - strategy->needPoint),
        "覚える", "やめる");
    co_await ShowUntilClosed(question);
    if (!question->isYes) co_return;
    context->data->UpdateStrategy(co_await Ask(Commands::Facility::AddStrategy(strategy->strategyId)));
    SoundService::Instance()->PlaySe("_10130001");
    co_await Load();
    const auto done = std::make_shared<QuestionViewContext>(
        platform::Format("「{0}」を覚えました！\n部隊に授けますか？", strategy->strategyName), "部隊へ",
        "閉じる");
    co_await ShowUntilClosed(done);
    if (done->isYes) ChangeView<DeckDetailViewContext>();
  }

  Ref<ui::Text> strategyPoint = scene["strategyPoint"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<StrategyAddButton> buttonPrefab = scene["buttonPrefab"];
  Ref<Object> noneText = scene["noneText"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<StrategyAddStrategyPopUpContext> context;
  List<Strategy> strategies = List<Strategy>::Of();
  StepHandle acting;
};

const platform::Screen<StrategyView> screen("StrategyView");
const platform::Screen<StrategyAddStrategyPopUp> adding("StrategyAddStrategyPopUp");

}  // namespace

}  // namespace Korvath
