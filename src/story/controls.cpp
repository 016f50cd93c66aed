/*
 * Puts up the answer buttons at a fork of the story, runs the row of reading options, and asks for
 * confirmation before the reader leaves. A script command becomes a Choice, which is kept with its
 * button and handed to the callback on a press. The option buttons write their result into
 * TalkViewContext::state.playMode, which Initialize() reads back to light the right button. Both
 * confirm screens remove themselves first, then go on through Quit() or hand control back with
 * notEndCallback().
 */
#include "story/controls.h"

#include "contexts/home.h"
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/error_service.h"
#include "services/rpc_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"

namespace Korvath::Talk {

namespace {

const platform::Part<SelectionManager> selection;
const platform::Part<OptionButtonManager> options;

// The match is exact: "#ff0000" counts as red, but "Red" or "#Ff0000" matches nothing and ends up
// with the white button.
bool IsOneOf(const std::string& text, std::initializer_list<std::string_view> names) {
  return std::ranges::find(names, text) != names.end();
}

}  // namespace

// Takes the label, route, jump id and colour from arguments 0 to 3. With a bad route it shows an
// error and returns before a button is made, so onClickEvent is not called for it.
void SelectionManager::CreateSelectionButton(const std::string& id, const Arguments& arguments,
                                             Callback<void(Choice)> onClickEvent) {
  const std::string route = arguments[1].ToString(), color = arguments[3].ToString();
  Choice choice{
      .Id = id, .JumpId = arguments[2].ToString(), .IsRed = IsOneOf(color, {"red", "#FF0000", "#ff0000"})};
  // Exactly one letter from A to H may follow the prefix: route_C gives 'C' - 'A' + 1 = 3, while
  // route_I and route_c are errors.
  if (route.size() == 7 && route.starts_with("route_") && route[6] >= 'A' && route[6] <= 'H') {
    choice.RouteNum = route[6] - 'A' + 1;
  } else {
    return ErrorService::ShowError(ErrorCode::Default, "選択肢エラー");
  }
  const bool isBlue = IsOneOf(color, {"blue", "#0000FF", "#0000ff"});
  const Ref<ui::Button> button = (choice.IsRed ? redButton
                                  : isBlue     ? blueButton
                                               : whiteButton)
                                     .Create(&object);
  button->text = arguments[0].ToString();
  constexpr std::size_t kRoomy = 6;
  constexpr float kLow = 34;
  // The new button is already counted here. From the seventh child on, the earlier ones are
  // lowered too, so that the heights stay equal; widths are kept.
  if (object.ChildCount() > kRoomy) {
    for (const Ref<Object>& each : object.Children()) each->SetSize({each->Size().x, kLow});
  }
  button->OnPress(this, [this, choice, onClickEvent = std::move(onClickEvent)] {
    // Cleared before the callback runs, so that buttons it may put up for a next choice do not go
    // with the old ones.
    DestroySelectionButtonAll();
    onClickEvent(choice);
  });
}

void OptionButtonManager::OnCreated() {
  for (const Option& option : options) {
    // The reference points into the member array, so its entries must stay in place as long as the
    // buttons can be pressed.
    option.button->OnPress(this, [this, &option] {
      if (backgrounds && !backgrounds->IsEmpty()) Select(option);
    });
  }
}

void OptionButtonManager::Initialize(bool isDemo, const Ref<BackgroundManager>& backgrounds,
                                     Callback<void()> startAutoPlay) {
  const TalkState& state = TalkViewContext::state;
  this->backgrounds = backgrounds;
  this->startAutoPlay = std::move(startAutoPlay);
  isDemoOrTutorial = isDemo || state.isChecker || TutorialService::Instance()->already();
  // A story that is only told again has no quest to turn back from.
  const auto [kept, other] = state.isCouplingQuest || state.isCollection
                                 ? std::pair(PlayMode::EndWaiting, PlayMode::PullOutWaiting)
                                 : std::pair(PlayMode::PullOutWaiting, PlayMode::EndWaiting);
  Button(other)->object.SetActive(false);
  Button(kept)->object.SetActive(!isDemoOrTutorial);  // there is no way out yet
  // The mode lives in static state, so a choice of Auto or Fast from before is lit again here.
  for (const PlayMode mode : {PlayMode::Auto, PlayMode::Fast}) {
    Button(mode)->isChosen = state.playMode == mode;
  }
}

const Ref<ui::Button>& OptionButtonManager::Button(PlayMode mode) const {
  // The mode must have an entry in the array, as the result of the search is used unchecked;
  // PlayMode::Normal has none.
  return std::ranges::find(options, mode, &Option::mode)->button;
}

void OptionButtonManager::Select(const Option& option) {
  PlayMode& playMode = TalkViewContext::state.playMode;
  for (const Option& other : options) {
    if (other.mode != option.mode) other.button->isChosen = false;
  }
  // Hiding the window does not light its own button, though the loop above has already put out the
  // others.
  if (option.mode == PlayMode::HideWindow) {
    playMode = option.mode;
    return;
  }
  const bool isPlay = option.mode == PlayMode::Auto || option.mode == PlayMode::Fast;
  // Auto and Fast toggle, a way out is simply switched on. Auto pressed while lit gives !true ||
  // !true = false, and the mode falls back to Normal.
  option.button->isChosen = !isPlay || !option.button->isChosen;
  playMode = option.button->isChosen ? option.mode : PlayMode::Normal;
  // Also called when Auto or Fast was just switched off; playMode is set by then and tells which.
  if (isPlay) startAutoPlay();
}

// --- The ways out are asked about.

namespace {

void Quit(const Callback<void()>& endCallback, const Callback<void()>& otherwise) {
  TalkViewContext::ResetStaticParam();
  // Raised after the reset and before the callback, so that it stands when the callback runs:
  // CollectionTalkView::End() picks GiveUp or Finish by it.
  TalkViewContext::state.isGiveUp = true;
  (endCallback ? endCallback : otherwise)();
}

class EndConfirmView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<EndConfirmViewContext>();
    EndButton->OnPress(this, [this, context] {
      RemoveSelf();
      Quit(context->endCallback, Callback<void()>::Outliving([] { ChangeView<HomeViewContext>(); }));
    });
    CloseButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->notEndCallback();
    });
    co_return;
  }

 private:
  Ref<ui::Button> EndButton = scene["EndButton"];
  Ref<ui::Button> CloseButton = scene["CloseButton"];
};

class PullOutConfirmView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<PullOutConfirmViewContext>();
    for (int rarity = 1; rarity <= static_cast<int>(counts.size()); ++rarity) {
      const auto boxes = context->boxes.find(rarity);
      // The index is one less than the rarity. Three boxes show as ×03, and a rarity that is not
      // in the map as ×00.
      counts[rarity - 1]->text =
          platform::Format("×{0:00}", boxes == context->boxes.end() ? 0 : boxes->second);
    }
    PullOutButton->OnPress(this, [this, context] {
      RemoveSelf();
      Quit(context->endCallback, Callback<void()>::Outliving([] {
             // Home is opened from the answer to the GiveUp call, not at once as in
             // EndConfirmView.
             RpcService::Instance()->Call(
                 Commands::Quest::GiveUp(),
                 Callback<void(JsonObject)>::Outliving([](JsonObject) { ChangeView<HomeViewContext>(); }));
           }));
    });
    CloseButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->notEndCallback();
    });
    co_return;
  }

 private:
  std::array<Ref<ui::Text>, 4> counts = {scene["rare1BoxCount"], scene["rare2BoxCount"],
                                         scene["rare3BoxCount"], scene["rare4BoxCount"]};
  Ref<ui::Button> PullOutButton = scene["PullOutButton"];
  Ref<ui::Button> CloseButton = scene["CloseButton"];
};

const platform::Screen<EndConfirmView> endConfirmView("EndConfirmView");
const platform::Screen<PullOutConfirmView> pullOutConfirmView("PullOutConfirmView");

}  // namespace

}  // namespace Korvath::Talk
