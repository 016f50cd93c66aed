/*
 * Defines the windows that may follow a sortie: a level gained, a stage cleared, an event prize, a
 * quest opened for a while, and a card found. Four of the views take their data from the context
 * of the load event; all five wire their widgets in OnViewDidLoad and close with RemoveSelf. The
 * prize and limited-quest windows can lead on to the quest screen through ChangeToQuest, and the
 * first-clear window leaves the player's choice in its context. The Screen objects at the end tie
 * each class to a name.
 */
#include "assets/sounds.h"
#include "contexts/quest.h"
#include "contexts/results.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/events/event_prize_icon.h"
#include "widgets/figures/lwf_player.h"
#include "widgets/figures/ui_character.h"
#include "widgets/items/item_icons.h"

// What a sortie may bring beside experience, one window each.
namespace Korvath {

namespace {

namespace tween = platform::tween;

// Opens the quest screen on tab 2, whatever `tabId` the caller has set; the other fields pass
// through as given. The memory is taken by value so that it can be moved into the new context.
void ChangeToQuest(QuestSelectMemory memory) {
  constexpr int kFestival = 2;
  const auto quests = std::make_shared<QuestViewContext>();
  memory.tabId = kFestival;
  quests->memory = std::move(memory);
  ViewService::Instance()->ChangeView(quests);
}

class QuestResultLevelUpView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto& gained = *event.GetContext<QuestResultLevelUpViewContext>()->userlevelInfo;
    const i64 level = UserService::Instance()->status->level;
    // The status already holds the new level, so the old one is worked out from the gain: at level
    // 12 after a gain of 2, the window shows 10 and 12.
    levelText->text = std::to_string(level - gained.diffUserLevel);
    nextLevelText->text = std::to_string(level);
    resourceLimit->SetActive(gained.isResourceLimit);
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> nextLevelText = scene["nextLevelText"];
  Ref<Object> resourceLimit = scene["resourceLimit"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// --- A stage was cleared for the first time.

class QuestResultFirstClearView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    using Constants = Models::QuestFinish::Constants;
    const auto context = event.GetContext<QuestResultFirstClearViewContext>();
    const int type = context->popupType;
    for (const Message& message : messages) {
      // The loop does not stop at a match, so the last of several wins, and without a match the
      // scene's own text stays. A tutorial looks for 0, whatever the type.
      if (message.popupType == (context->isTutorial ? 0 : type)) messageText->text = message.text;
    }
    const bool isStage =
        type == Constants::PopupTypeContinueStage || type == Constants::PopupTypeNoReleaseStage;
    // Relies on the numeric order of the popup types: those up to PopupTypeContinuePart offer a
    // next step, except in a tutorial.
    const bool canGoOn = !context->isTutorial && type <= Constants::PopupTypeContinuePart;
    rubyObject->SetActive(context->isTutorial || !isStage);
    // Without the beads the figure moves to x 0 and keeps its height. This must follow SetActive,
    // whose outcome it reads.
    if (!rubyObject->IsActive()) kaakunLwf->object.SetPosition({0, kaakunLwf->object.Position().y});
    nextButton->object.SetActive(canGoOn);
    if (!canGoOn) closeButton->object.SetPosition({0, closeButton->object.Position().y});
    // The figure, its head or its face may each be null; then the expression is left as it is.
    kaakunLwf->Load({this, [](const Ref<Movie>& figure) {
                       const Ref<Movie> head = figure ? figure->Find("head") : nullptr;
                       if (const Ref<Movie> face = head ? head->Find("face") : nullptr)
                         face->GotoAndStop("happy");
                     }});
    nextButton->OnPress(this, [this, context] {
      // Set before the window goes, so that whoever shares the context finds the choice there. The
      // close button leaves `isNext` untouched.
      context->isNext = true;
      RemoveSelf();
    });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  struct Message : SceneRecord {
    int popupType = scene("popupType", 0);  // 0 in a tutorial
    std::string text = scene("text", "");
  };

  Ref<UILWFPlayer> kaakunLwf = scene["kaakunLwf"];
  std::vector<Message> messages = scene["messages"];
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<Object> rubyObject = scene["rubyObject"];  // beads come with chapters and parts
  Ref<ui::Button> nextButton = scene["nextButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// --- An event's points have reached a prize.

class QuestResultGetEventPrizePopup : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  struct PrizeField : SceneRecord {
    Ref<ItemIconCommon> icon = scene["icon"];
    Ref<ui::Text> itemText = scene["itemText"];
    Ref<ui::Text> scenarioText = scene["scenarioText"];

    void Show(const Models::EventPointPrize& prize) const;
  };

  std::vector<PrizeField> fields = scene.List<PrizeField>("fields", 2);  // this prize, and the next
  Ref<ui::Text> warningText = scene["warningText"];
  Ref<ui::Text> nowQuantity = scene["nowQuantity"];
  Ref<ui::Text> nextQuantity = scene["nextQuantity"];
  Ref<Object> completeText = scene["completeText"];
  Ref<Object> nextField = scene["nextField"];
  std::array<Ref<SwitchableImage>, 2> SwitchableIcons = scene["SwitchableIcons"];
  Ref<ui::Button> scenarioButton = scene["scenarioButton"];
  Ref<ui::Button> laterButton = scene["laterButton"];  // closes beside it
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// Goes by the prize's type: a quest shows only its name, in `scenarioText`, and any other prize
// shows the icon and `itemText`. Both texts get the name each time, and the flags decide which one
// is seen.
void QuestResultGetEventPrizePopup::PrizeField::Show(const Models::EventPointPrize& prize) const {
  const bool isQuest = prize.prizeType == Models::EventPointPrize::Constants::PrizeTypeQuest;
  ItemIconCommon::ItemIconCommonData data;
  data.quantity = prize.GetQuantityString();
  icon->Setup(data);
  // Setup was given only the quantity, so the picture is set in a step of its own.
  SetIconSprite(prize, icon->Icon());
  icon->object.SetActive(!isQuest);
  for (const Ref<ui::Text>& text : {itemText, scenarioText}) text->text = prize.GetName();
  itemText->object.SetActive(!isQuest);
  scenarioText->object.SetActive(isQuest);
}

Step QuestResultGetEventPrizePopup::OnViewDidLoad(ViewLoadEvent event) {
  using Constants = Models::EventPointPrize::Constants;
  const auto prize = event.GetContext<QuestResultGetEventPrizePopupContext>()->EventPointPrize;
  // Both buttons close the window; which of them is shown is decided below, by whether there is a
  // quest.
  for (const Ref<ui::Button>& button : {closeButton, laterButton})
    button->OnPress(this, [this] { RemoveSelf(); });
  // With no prize there is nothing to show, so the window closes itself and the code below can
  // rely on having one.
  if (!prize) {
    RemoveSelf();
    co_return;
  }
  const auto next = prize->nextEventPointPrize;
  fields[0].Show(*prize);
  // The second field is filled only when another prize follows. Otherwise its frame is hidden and
  // the completion text appears instead.
  if (next) fields[1].Show(*next);
  nextField->SetActive(static_cast<bool>(next));
  completeText->SetActive(!next);
  // The text says where a card goes when there is no free slot for it, so it is shown with card
  // prizes only.
  warningText->object.SetActive(prize->prizeType == Constants::PrizeTypeCard);
  warningText->text = "英傑所持枠が一杯の場合、英傑は瓦版へ送られます";
  nowQuantity->text = prize->GetNowQuantityString();
  nextQuantity->text = prize->GetNextQuantityString();
  for (const Ref<SwitchableImage>& icon : SwitchableIcons) icon->ChangeTexture(prize->eventItemId);
  // The buttons go by the attached quest, while Show goes by the prize's type, so the two must
  // agree for the field and the buttons to match.
  const bool isQuest = static_cast<bool>(prize->quest);
  closeButton->object.SetActive(!isQuest);
  laterButton->object.SetActive(isQuest);
  scenarioButton->object.SetActive(isQuest);
  // The handler keeps its own reference to the quest, as it runs after this function has ended. It
  // reads the quest without a check because the button is hidden when there is none.
  scenarioButton->OnPress(this, [quest = prize->quest] {
    ChangeToQuest({.selectIdType = 2,
                   .partId = std::to_string(quest->partId),
                   .chapterId = std::to_string(quest->chapterId),
                   .stageId = std::to_string(quest->stageId),
                   .questId = std::to_string(quest->questId)});
  });
}

// --- A quest has opened for a while.

class QuestResultLimitEventView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    // Both frames start hidden. Announce brings in the first, and ShowButtons swaps it for the
    // second.
    frame1->SetActive(false);
    frame2->SetActive(false);
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    // A press goes straight to the buttons. Announce still runs on and calls ShowButtons again,
    // which only sets the same state once more.
    frameNextButton->OnPress(this, [this] { ShowButtons(); });
    questButton->OnPress(this, [] { ChangeToQuest({.partId = "34"}); });
    // Started on its own and not awaited, so loading ends without waiting for the animation.
    StartStep(Announce());
    co_return;
  }

 private:
  Step Announce();
  void ShowButtons() {
    frame1->SetActive(false);
    frame2->SetActive(true);
  }

  Ref<Object> frame1 = scene["frame1"];
  Ref<Object> textFrame = scene["textFrame"];
  Ref<ui::Image> textImage = scene["textImage"];
  Ref<ui::Button> frameNextButton = scene["frameNextButton"];
  Ref<Object> frame2 = scene["frame2"];
  Ref<ui::Button> questButton = scene["questButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// The band flies in, and the words burst.
Step QuestResultLimitEventView::Announce() {
  co_await Seconds(0.3f);
  SoundService::Instance()->PlaySe(Sounds::kSuccess);
  frame1->SetActive(true);
  tween::LocalX(*textFrame, 66, 0.2f).From(1000);
  tween::Alpha(textImage->object, 1, 0.2f).From(0);  // with its words
  // The flight of 0.1 s and the slow drift of 0.8 s fill the wait of 0.9 s below, so the words
  // keep moving until they burst. A change to one of these times needs a change to the others.
  tween::LocalX(textImage->object, -11, 0.1f).From(850).Then(this, [this] {
    tween::LocalX(textImage->object, -16, 0.8f);
  });
  co_await Seconds(0.9f);
  tween::Alpha(*textFrame, 0, 0.1f);
  tween::ScaleXY(textImage->object, 2, 0.1f);
  tween::Alpha(textImage->object, 0, 0.1f).Ease(platform::ease::ExponentialIn);
  // The burst takes 0.1 s, which leaves half a second without words before the buttons come. In
  // all, they appear 0.3 + 0.9 + 0.6 = 1.8 s after the start.
  co_await Seconds(0.6f);
  ShowButtons();
}

// Shows the found card's figure, its name and the message that came with it. The context must
// carry both the drop and its card, since they are read without a check.
class QuestResultDropCardView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const Models::DropCard& drop = *event.GetContext<QuestResultDropCardViewContext>()->dropCardInfo;
    uiCharacter->ShowCharacter(drop.card->cardId);
    cardNameText->text = drop.card->cardName;
    messageText->text = drop.dropMessage;
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  Ref<ui::Text> cardNameText = scene["cardNameText"];
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// The view classes sit in an unnamed namespace, so other files cannot name them. These objects,
// built at program start, pair each class with the name of its screen.
const platform::Screen<QuestResultLevelUpView> levelUp("QuestResultLevelUpView");
const platform::Screen<QuestResultFirstClearView> firstClear("QuestResultFirstClearView");
const platform::Screen<QuestResultGetEventPrizePopup> eventPrize("QuestResultGetEventPrizePopup");
const platform::Screen<QuestResultLimitEventView> limitEvent("QuestResultLimitEventView");
const platform::Screen<QuestResultDropCardView> dropCard("QuestResultDropCardView");

}  // namespace

}  // namespace Korvath
