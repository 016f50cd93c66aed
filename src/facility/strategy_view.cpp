/*
 * Runs the war room, where the building is raised, places for heroes and decks are bought and
 * strategies are learned. StrategyView loads one building record and hands that same record to the
 * list of strategies, so points spent there count here as well. Each of the two views runs its
 * actions as steps held in acting, one at a time. A dialog answers through a flag in its context,
 * which the step reads after ShowUntilClosed. Learning goes from the list to a confirmation, the
 * command and a completion notice, and the war room loads again once the list is closed.
 */
#include "assets/sounds.h"
#include "contexts/deck.h"
#include "contexts/facility.h"
#include "contexts/home.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "platform/system/content.h"
#include "records/facility.h"
#include "records/strategy.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/facility/waiting.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

namespace {

using Models::FacilityBuilding;
using Models::Strategy;

struct StrategyAddStrategyPopUpContext : Opens<"StrategyAddStrategyPopUp"> {
  // Shared with StrategyView, not a copy: the list writes the reply of its command into it.
  Shared<FacilityBuilding> data;
};
struct StrategyAddConfirmationPopUpContext : Opens<"StrategyAddConfirmationPopUp"> {
  Shared<Strategy> strategy;
  i32 points = 0;  // held before
  bool isYes = false;
};
struct StrategyAddCompletionPopUpContext : Opens<"StrategyAddCompletionPopUp"> {
  Shared<Strategy> strategy;
  bool isYes = false;  // on to the decks
};

// The mark depends on the category alone, so strategies of one category look alike: category 3
// gives marks/strategy_3.
platform::SpritePtr MarkOf(const Strategy& strategy) {
  return platform::Content::Sprite(platform::Format("marks/strategy_{0}", strategy.strategyCategory));
}

// The war room: strategies are learned here, and there is room for more heroes and decks.
class StrategyView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    returnButton->OnPress(this, [] { ChangeView<FacilityViewContext>(); });
    homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
    homeButton->Setup();
    // The gate for the four actions. It drops a press while a step runs, before the building is
    // loaded, or when the building has no strategyData; this is why AddHeroes and AddDeck may read
    // strategyData without a check.
    const auto act = [this](Step (StrategyView::*step)()) {
      if (!acting.IsRunning() && building && building->strategyData) acting = StartStep((this->*step)());
    };
    lvUpButton->OnPress(this, [=] { act(&StrategyView::RaiseLevel); });
    addCardButton->OnPress(this, [=] { act(&StrategyView::AddHeroes); });
    addDeckButton->OnPress(this, [=] { act(&StrategyView::AddDeck); });
    // The tutorial is told of the press itself, whether or not act has started a step.
    strategyAddButton->OnPress(this, [=] {
      act(&StrategyView::Learn);
      TutorialService::Instance()->OnCheckPoint();
    });
    // The buttons are wired before this wait, but act ignores them until building is set.
    co_await Load();
  }
  void OnViewDidAdd(ViewLoadEvent) override {
    constexpr i32 kStrategies = 12;
    SoundService::Instance()->Play(BgmKeys::MainTheme);
    if (TutorialService::Instance()->already()) return;
    // The tutorial starts only if its id stands in the status's list, and the first match ends the
    // search.
    for (const auto& tutorial : UserService::Instance()->status->tutorialIds) {
      if (tutorial->tutorialId == kStrategies) return TutorialService::Instance()->TutorialStart(kStrategies);
    }
  }

 private:
  // Runs at the start and again after Learn. Show waits for both answers, so the count of
  // strategies and the rest change together.
  Step Load() {
    building = New<FacilityBuilding>(co_await Ask(Commands::Facility::GetBuilding("strategy")));
    const JsonCollection answer = co_await AskList(Commands::Facility::GetStrategies());
    const List<Strategy> strategies = ModelHelper::GetList<Strategy>(answer);
    // The answer holds known and unknown strategies alike: 3 owned out of 20 gives 3/20.
    haveStrategyCount->text = platform::Format(
        "{0}/{1}", std::ranges::count_if(strategies, [](const auto& each) { return each->owned; }),
        strategies->size());
    Show();
  }

  // The level and the strategy data are drawn apart from each other; if one is missing, its texts
  // stay as they are.
  void Show() {
    if (building->current) {
      const FacilityBuilding::Current& now = *building->current;
      const int state = JsonObject(now.state).As<int>();
      lvText->text = platform::Format("Lv. {0}/{1}", now.level, now.maxLevel);
      abilityText->text = now.descriptionLvup;
      // Raising needs state 0, a level below the highest and a next level to go to. At level 4 of
      // 5 in state 1 the button is off and says that work is under way.
      lvUpButton->SetInteractable(state == 0 && now.level < now.maxLevel && building->next);
      // State 1 is asked first, so work under way is shown even at the highest level.
      lvUpButton->text = state == 1 ? "改装中" : now.level >= now.maxLevel ? "最大Lv" : "改装する";
    }
    if (!building->strategyData) return;
    const FacilityBuilding::StrategyData& data = *building->strategyData;
    const Models::UserStatus& user = *UserService::Instance()->status;
    strategyPoint->text = std::to_string(data.strategyPoint);
    CardCountText->text = std::to_string(user.maxCardCount);
    haveNumText->text = platform::Format("{0}/{1}", data.nowExpandedCardTimes, data.maxExpandableCardTimes);
    // This compares times expanded, not places: 2 of 5 leaves the button on, 5 of 5 turns it off.
    // The number of places itself comes from the user's status.
    addCardButton->SetInteractable(data.nowExpandedCardTimes < data.maxExpandableCardTimes);
    DeckCountText->text = std::to_string(user.deckMax);
    releaseCountText->text =
        platform::Format("{0}/{1}", data.nowExpandedDeckTimes, data.maxExpandableDeckTimes);
    addDeckButton->SetInteractable(data.nowExpandedDeckTimes < data.maxExpandableDeckTimes);
  }

  // Once work has started the player is taken back to the facility view, so nothing is redrawn
  // here. Closing the question without starting changes nothing.
  Step RaiseLevel() {
    const auto question = std::make_shared<FacilityBuildingLvUpPopUpContext>();
    question->data = building;
    co_await ShowUntilClosed(question);
    if (question->isStarted) ChangeView<FacilityViewContext>();
  }

  Step AddHeroes() {
    // This reference needs to last only until Expand is called, since Expand copies what it is
    // given. The command is built from the same numbers as the offer, so what is shown is what is
    // asked for.
    const FacilityBuilding::StrategyData& data = *building->strategyData;
    return Expand("英傑/烏枠", UserService::Instance()->status->maxCardCount, data.updateCardCapacity,
                  data.needMagicExpandCard, Commands::Facility::ExpandCardCapacity(data.updateCardCapacity));
  }
  Step AddDeck() {
    const FacilityBuilding::StrategyData& data = *building->strategyData;
    return Expand("部隊枠", UserService::Instance()->status->deckMax, data.updateDeckCapacity,
                  data.needMagicExpandDeck, Commands::Facility::ExpandDeckCapacity(data.updateDeckCapacity));
  }
  // The shared way to buy places: offer, payment, command, redraw, notice. The parameters are
  // taken by value because the step outlives the call that made it; a reference to a caller's
  // local or temporary would dangle after the first wait.
  Step Expand(std::string what, i64 now, i64 more, i64 price, RpcCommand command) {
    const auto offer = std::make_shared<PayMagicViewContext>();
    offer->title = what + "を増やす";
    offer->message = what;
    offer->before = std::to_string(now);
    offer->after = WithMore(now, more);
    offer->yes = "増やす";
    offer->price = price;
    co_await ShowUntilClosed(offer);
    // Closing the offer unpaid ends the step before the command is sent.
    if (!offer->isPaid) co_return;
    // The reply goes into the building before Show, which reads the times used and their limits
    // from there.
    building->UpdateStrategy(co_await Ask(std::move(command)));
    Show();
    SoundService::Instance()->PlaySe(Sounds::kSuccess);
    const auto news = std::make_shared<FacilityExpandCompletionPopUpContext>();
    news->title = what + "が増えました";
    // Still the count from before the purchase, as it was copied when the step began, so the
    // notice can tell old and added places apart.
    news->before = now;
    news->more = more;
    co_await ShowUntilClosed(news);
  }

  Step Learn() {
    const auto choice = std::make_shared<StrategyAddStrategyPopUpContext>();
    choice->data = building;
    co_await ShowUntilClosed(choice);
    // The list may have changed points and strategies, and doesn't say whether it did, so both are
    // loaded again in any case.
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

  // Empty until the first answer of Load. Each later Load puts a new record here, while an open
  // dialog keeps the one it was given.
  Shared<FacilityBuilding> building;
  StepHandle acting;
};

// A strategy that can be learned.
class StrategyListButton : public Component {
 public:
  Event<> onClickStrategyEvent;

  // The button keeps no strategy; the pop-up remembers which one belongs to it.
  void Show(const Strategy& strategy) {
    icon->sprite = MarkOf(strategy);
    strategyNameText->text = strategy.strategyName;
    needStrategyPoint->text = std::to_string(strategy.needPoint);
  }
  void SetSelected(bool isSelected) { strategyButton->isChosen = isSelected; }
  void OnCreated() override {
    strategyButton->OnPress(this, [this] { onClickStrategyEvent(); });
  }

 private:
  Ref<ui::Button> strategyButton = scene["strategyButton"];
  Ref<ui::Image> icon = scene["icon"];
  Ref<ui::Text> strategyNameText = scene["strategyNameText"];
  Ref<ui::Text> needStrategyPoint = scene["needStrategyPoint"];
};

// The strategies that the player does not know yet, and what they cost.
class StrategyAddStrategyPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<StrategyAddStrategyPopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    // The strategy is handed over as a value because Learn loads the list again halfway, and that
    // clears selected.
    addButton->OnPress(this, [this] {
      if (selected && !acting.IsRunning()) acting = StartStep(Learn(selected));
    });
    // Show is the callback for a changed filter, and it reads the points through context, so
    // context must be set before this line.
    sortFilterButton->RestoreStrategy(SaveDataKeys::SelectFilterSortStrategy, {this, [this] { Show(); }});
    co_await Load();
  }

 private:
  // Read afresh from the shared building each time, so it follows the reply of a learned strategy.
  i32 Points() const { return context->data->strategyData->strategyPoint; }

  Step Load() {
    const JsonCollection answer = co_await AskList(Commands::Facility::GetStrategies());
    // Strategies already owned are left out, so one just learned disappears with the next load.
    strategies = ModelHelper::GetList<Strategy>(answer).Where([](const auto& each) { return !each->owned; });
    // The choice belongs to the old list, whose records have just been replaced.
    selected = nullptr;
    Show();
  }

  // Builds the list anew after a load or a changed filter. The buttons are destroyed in the pager
  // and dropped from the vector together, so that Select doesn't touch old ones.
  void Show() {
    strategyPoint->text = std::to_string(Points());
    scrollPager->AllChildDestroy();
    buttons.clear();
    const List<Strategy> shown = sortFilterButton->Arrange(strategies);
    for (const auto& strategy : shown) {
      const Ref<StrategyListButton> button = buttonPrefab.Create();
      scrollPager->SetChild(button->object);
      button->Show(*strategy);
      button->onClickStrategyEvent.Add(this, [this, strategy] {
        // A second click on the chosen strategy takes the choice back.
        Select(selected == strategy ? nullptr : strategy);
        TutorialService::Instance()->OnCheckPoint();
      });
      buttons.emplace_back(button, strategy);
    }
    scrollPager->SetForcePageOne();
    noneText->SetActive(shown.empty());
    // The new buttons carry no mark yet, so the present choice is applied to them again.
    Select(selected);
  }

  // It stays chosen when the filter hides it.
  void Select(const Shared<Strategy>& next) {
    selected = next;
    for (const auto& [button, strategy] : buttons) button->SetSelected(selected && strategy == selected);
    // No choice counts as enough, which keeps the usual label while the button is off. With 5
    // points a strategy for 5 can be learned; one for 6 changes the label and turns the button
    // off.
    const bool isEnough = !selected || selected->needPoint <= Points();
    addButton->text = isEnough ? "覚える" : "戦術点が足りません";
    addButton->SetInteractable(selected && isEnough);
  }

  // Strategy is a copy of the shared pointer, so it stays valid for the completion notice after
  // Load has replaced the list.
  Step Learn(Shared<Strategy> strategy) {
    const auto question = std::make_shared<StrategyAddConfirmationPopUpContext>();
    question->strategy = strategy;
    // Taken before the command, so the confirmation can show the points before and after.
    question->points = Points();
    co_await ShowUntilClosed(question);
    if (!question->isYes) co_return;
    // The shared building must be updated before Load, because its redraw takes the points from
    // there.
    context->data->UpdateStrategy(co_await Ask(Commands::Facility::AddStrategy(strategy->strategyId)));
    SoundService::Instance()->PlaySe(Sounds::kSuccess);
    co_await Load();
    const auto done = std::make_shared<StrategyAddCompletionPopUpContext>();
    done->strategy = strategy;
    co_await ShowUntilClosed(done);
    // Without a yes the list stays open, and another strategy can be learned.
    if (done->isYes) ChangeView<FormationViewContext>();
  }

  Ref<ui::Text> strategyPoint = scene["strategyPoint"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<StrategyListButton> buttonPrefab = scene["buttonPrefab"];
  Ref<Object> noneText = scene["noneText"];
  Ref<ui::Button> addButton = scene["addButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<StrategyAddStrategyPopUpContext> context;
  // Starts as an empty list, so Show has something to arrange even before the first answer.
  List<Strategy> strategies = List<Strategy>::Of();
  std::vector<std::pair<Ref<StrategyListButton>, Shared<Strategy>>> buttons;
  Shared<Strategy> selected;
  StepHandle acting;
};

// One strategy, and a question about it.
template <class Context>
class StrategyPopUp : public ViewBase {
 public:
  // Works for a context that has a strategy and an isYes. The decision sets the flag before the
  // pop-up goes, since the waiting step reads it right after; closing leaves it false.
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<Context>();
    strategyIcon->sprite = MarkOf(*context->strategy);
    strategyNameText->text = context->strategy->strategyName;
    decisionButton->OnPress(this, [this, context] {
      context->isYes = true;
      RemoveSelf();
    });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    Show(*context);
    co_return;
  }

 private:
  // A place for what a derived pop-up adds. It is called during loading, not from the constructor,
  // so the derived fields are there already; the completion notice adds nothing and uses this
  // empty one.
  virtual void Show(const Context&) {}

  Ref<ui::Image> strategyIcon = scene["strategyIcon"];
  Ref<ui::Text> strategyNameText = scene["strategyNameText"];
  Ref<ui::Button> decisionButton = scene["decisionButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// Before it is learned: what remains.
class StrategyAddConfirmationPopUp : public StrategyPopUp<StrategyAddConfirmationPopUpContext> {
  void Show(const StrategyAddConfirmationPopUpContext& context) override {
    beforePointText->text = std::to_string(context.points);
    // With 12 points and a cost of 5 this shows 7. It doesn't fall below zero, as the list opens
    // its button only when the points suffice.
    afterPointText->text = std::to_string(context.points - context.strategy->needPoint);
  }

  Ref<ui::Text> beforePointText = scene["beforePointText"];
  Ref<ui::Text> afterPointText = scene["afterPointText"];
};

// A new strategy is known, and a deck can carry it.
class StrategyAddCompletionPopUp : public StrategyPopUp<StrategyAddCompletionPopUpContext> {};

const platform::Screen<StrategyView> screen("StrategyView");
const platform::Screen<StrategyAddStrategyPopUp> adding("StrategyAddStrategyPopUp");
const platform::Screen<StrategyAddConfirmationPopUp> confirmation("StrategyAddConfirmationPopUp");
const platform::Screen<StrategyAddCompletionPopUp> completion("StrategyAddCompletionPopUp");

}  // namespace

}  // namespace Korvath
