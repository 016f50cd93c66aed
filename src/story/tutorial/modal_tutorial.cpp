/*
 * Runs a tutorial script as a queue of commands. Next takes them off the front until one has to
 * wait; what that one waits for, such as a tap, a tween, a timer, a server call or a view, then
 * calls Next again. OnUpdate watches the pointer during steps that ask for a certain control, and
 * ends them through the same OnClick that the rayguard's button uses. An empty queue leads to
 * OnEnd, while Skip stops Next for good and goes to OnEnd by itself.
 */
#include "story/tutorial/modal_tutorial.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/story.h"
#include "core/config_service.h"
#include "net/commands/application.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"
#include "platform/system/clock.h"
#include "platform/text.h"
#include "platform/ui/hand.h"
#include "platform/ui/press.h"
#include "services/rpc_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"

namespace Korvath::Tutorial {

namespace {

namespace tween = platform::tween;

constexpr const char* kHome = "HomeView";
constexpr platform::Vec2 kSkipAside{-432, -512};  // from the upper right corner to the lower edge's middle

const platform::Part<ModalTutorial> part;

}  // namespace

void ModalTutorial::OnCreated() {
  blackBG->object.SetActive(false);
  image->object.SetActive(false);
  if (arrow) arrow->SetActive(false);
  if (fairy) fairy->SetActive(false);
  // The second half of a double click has read nothing.
  constexpr double kGlance = 0.3;
  rayguard->onClickEvent.Add(this, [this] {
    if (platform::Clock::Time() - waitsSince >= kGlance) OnClick();
  });
  rayguard->SetFocusActive(false);
  skipButton->OnPress(this, [this] { StartStep(Skip()); });
  skipButton->object.SetActive(false);  // whoever waits for the end of a script without a number counts on it
}

// --- From the first command to the last.

void ModalTutorial::StartTutorial(std::int64_t id) {
  tutorialId = static_cast<std::int32_t>(id);
  skipButton->object.SetActive(id != IdTutorialInit && id != IdTutorialQuest);
  const char* client = IsPhone() ? "sp" : "pc";
  RpcService::Instance()->Call(Commands::Tutorial::Enter(tutorialId, client),
                               {this, [this](const JsonObject& script) { LoadTutorial(script); }});
}

void ModalTutorial::LoadTutorial(const JsonObject& script) {
  if (!script["commands"].IsCollection()) throw std::runtime_error("the tutorial has no commands");
  const JsonCollection commands = script["commands"].Collection();
  _commands.assign(commands.begin(), commands.end());
  if (fairy) fairy->Setup();
  // The whole script must be queued by now and Next not yet called, because the check looks
  // through the arrows of steps still to come.
  if (IsSkipInTheWay()) skipButton->object.SetPosition(skipButton->object.Position() + kSkipAside);
  Next();
}

// The way out never lies below the hand that points.
bool ModalTutorial::IsSkipInTheWay() const {
  if (!arrow) return false;
  // Moves the origin to the middle of the picture, which the places in the script count from.
  const platform::Vec2 skip = ui::Hand::MiddleOf(skipButton->object) - platform::kPictureSize * 0.5f;
  // Two boxes overlap when their middles are closer than half the sum of their sizes on both axes:
  // a button 200 wide and an arrow 100 wide overlap in x below 150.
  const platform::Vec2 room = (skipButton->object.Size() + arrow->Size()) * 0.5f;
  return std::ranges::any_of(_commands, [&](const JsonObject& command) {
    return command["command_type"].ToString() == "arrow" && !command["angle"].IsNothing() &&
           std::abs(command["x"].As<float>() - skip.x) < room.x &&
           std::abs(command["y"].As<float>() - skip.y) < room.y;
  });
}

void ModalTutorial::Next() {
  // Once isSkip is set, a tween or answer that comes in late ends here without effect.
  while (!isSkip) {
    if (_commands.empty()) return OnEnd();
    const JsonObject command = _commands.front();
    // Taken out before it is executed, so that whatever calls Next later begins with the following
    // command.
    _commands.pop_front();
    if (!Execute(command)) return;
  }
}

void ModalTutorial::OnEnd() {
  // Worked out before EndEvent, because no member may be read once this window could be gone.
  const bool leadsHome = tutorialId == IdTutorialInit || tutorialId == IdTutorialGarden;
  EndEvent();  // whoever opened this may take it away
  if (leadsHome) ViewService::Instance()->ChangeView(kHome);
}

Step ModalTutorial::Skip() {
  // A second press does nothing. The flag is set before the wait, so the script stands still while
  // the server is asked.
  if (std::exchange(isSkip, true)) co_return;
  co_await RpcService::Instance()->CallWait(Commands::Tutorial::Complete(tutorialId));
  OnEnd();
}

void ModalTutorial::OnClick() {
  // Each wait is ended once, whether the button, a checkpoint or OnUpdate comes first.
  if (!std::exchange(_isInputWaiting, false)) return;
  rayguard->UnsetThroughArea();
  if (arrow) arrow->SetActive(false);
  // Has to come last: the next command may be a click or an arrow that sets up the opening and the
  // hand anew.
  Next();
}

void ModalTutorial::OnCheckPoint() {
  // When OnUpdate has passed over a control that was used, its report can arrive while the next
  // step already waits, and must not end that one. IsPressing covers a press of this frame that
  // OnUpdate hasn't noted yet.
  if (isReportDue && !isPressed && !IsPressing()) return;  // it is of an earlier control
  OnClick();
}

void ModalTutorial::ResumeTutorial() {
  // Both outside callers and OnUpdate can get here; the second finds the flag cleared and doesn't
  // advance the script again.
  if (!std::exchange(isTutorialWaiting, false)) return;
  rayguard->SetButtonActive(true);
  Next();
}

// --- The commands.

bool ModalTutorial::Execute(const JsonObject& command) {
  // True lets Next go on at once. A branch that returns false has to see to it that Next is called
  // later, or the script stops.
  const std::string type = command["command_type"].ToString();
  const auto number = [&](const char* key) { return command[key].As<float>(); };
  if (type == "focus") {
    rayguard->SetFocusActive(command["focus"].As<bool>());
  } else if (type == "click") {
    Click(command);
    return false;
  } else if (type == "image") {
    if (const std::string name = command["image_name"].ToString(); !name.empty()) {
      StartStep(ShowImage(name));
      return false;
    }
    // An image command without a name takes the picture away and goes on.
    blackBG->object.SetActive(false);
    image->object.SetActive(false);
  } else if (type == "talk") {
    return Talk(command);
  } else if (type == "arrow") {
    PointAt(command);
  } else if (type == "wait" || type == "close") {
    constexpr float kClose = 0.2f;
    // The script gives milliseconds, so a time of 1500 waits 1.5 seconds; "close" has its own
    // fixed length.
    platform::After(this, type == "close" ? kClose : number("time") / 1000, [this] { Next(); });
    return false;
  } else if (type == "checkpoint") {
    const int point = command["point"].As<int>();
    if (command["point"].IsNothing()) return true;
    StartStep(Tell(Commands::Tutorial::SetFirstTutorialProgress(point), point));
    return false;
  } else if (type == "view") {
    StartStep(ChangeTo(command["view_name"].ToString()));
    return false;
  } else if (type == "movie") {
    PlayMovie();
    return false;
  } else if (type == "complete") {
    StartStep(Tell(Commands::Tutorial::Complete(tutorialId)));
    return false;
  } else if (type == "delete") {
    if (fairy) fairy->SetActive(false);
  } else if (type == "circle") {
    if (command["x"].IsNothing()) {
      rayguard->SetAreaDelete();
    } else {
      rayguard->SetViewArea(number("x"), number("y"), number("x_scale"), number("y_scale"));
    }
  } else if (type == "waiting") {
    isTutorialWaiting = true;
    // Remembered so that OnUpdate can tell a return home from a wait that began there.
    waitsOn = ViewService::Instance()->CurrentView();
    rayguard->SetButtonActive(false);
    return false;
  } else if (type == "api") {
    if (command["api_name"].ToString() != "quest_bet_full_recovery") return true;
    StartStep(FillJewels());
    return false;
  } else if (type != "cover" && type != "quest" && type != "resume") {
    // The three types named above are accepted and do nothing; an unknown one stops the script
    // with an error.
    throw std::runtime_error("no tutorial command \"" + type + "\"");
  }
  return true;
}

void ModalTutorial::Click(const JsonObject& command) {
  const bool isAnywhere = command["x"].IsNothing();
  const auto number = [&](const char* key) { return command[key].As<float>(); };
  if (!isAnywhere) {
    rayguard->SetThroughAreaFilter(number("x"), number("y"), number("width"), number("height"));
    // The opening must be set first, as PlaceAt reads it to find the control in its middle.
    rayguard->FitViewArea(ControlAt(PlaceAt(0.5f, 0.5f)));
  }
  // OnUpdate tells the two kinds of step apart by this: with the button interactable a tap
  // anywhere ends the step, otherwise OnUpdate watches the opening.
  rayguard->SetButtonInteractable(isAnywhere);
  if (fairy) fairy->AskForTap(isAnywhere);
  waitsSince = silentSince = platform::Clock::Time();
  isPressed = false;
  _isInputWaiting = true;
}

Step ModalTutorial::ShowImage(std::string name) {
  constexpr float kFade = 0.5f;
  blackBG->object.SetActive(true);
  rayguard->SetButtonInteractable(false);
  if (fairy) fairy->SetActive(false);
  // Transparent before it is switched on, so that an earlier picture doesn't show while the new
  // one loads.
  image->color.a = 0;
  image->object.SetActive(true);
  {
    // Lives only for this block, so the cover is gone before the fade starts.
    const LoadingCover cover;
    image->sprite = co_await AssetBundleService::LoadAssetAsync<Sprite>(
        ImageHelper::GetTutorialImagePath(tutorialId, name));
  }
  tween::Alpha(*image, 1, kFade).Then(this, [this] { Next(); });
}

bool ModalTutorial::Talk(const JsonObject& command) {
  constexpr float kFade = 0.1f;
  if (!fairy) return true;
  Object& guide = fairy->object;
  const bool wasShown = guide.IsActive();
  fairy->ChangeFace(command["face_name"].ToString());
  fairy->SetMessage(command["text"].ToString());
  fairy->SetMirror(command["mirror"].As<int>() > 0);
  fairy->StandAside(command["aside"].As<float>());
  // No word lies below the screen.
  const platform::Vec2 place{
      command["x"].As<float>(),
      std::max(command["y"].As<float>(), fairy->Reach() - platform::kPictureSize.y / 2)};
  // A fairy already standing there only changes her words, and the next command follows at once;
  // otherwise she fades in first.
  if (wasShown && guide.Position() == place) return true;
  guide.SetPosition(place);
  tween::Alpha(guide, 1, kFade).From(0).Then(this, [this] { Next(); });
  return false;
}

void ModalTutorial::PointAt(const JsonObject& command) {
  if (!arrow) return;
  // An arrow command without an angle hides the hand.
  arrow->SetActive(!command["angle"].IsNothing());
  arrow->SetRotation({0, 0, command["angle"].As<float>()});
  arrow->SetPosition({command["x"].As<float>(), command["y"].As<float>()});
}

Step ModalTutorial::ChangeTo(std::string viewName) {
  constexpr std::pair<std::string_view, const char*> kViews[] = {
      {"allUnit", "AllUnitView"},
      {"collection", "CollectionView"},
      {"gacha_select_generation_1", "GachaSelectGeneration1View"},
      {"mypage", kHome}};
  // A name that isn't in the table changes no view, and the script simply goes on.
  const auto view = std::ranges::find(kViews, viewName, [](const auto& known) { return known.first; });
  if (view != std::end(kViews)) {
    ViewService::Instance()->ChangeView(view->second);
    // A later change may have taken its place.
    co_await platform::Until([] { return !ViewService::Instance()->IsOpening(); });
  }
  Next();
}

void ModalTutorial::PlayMovie() {
  const auto movie = std::make_shared<MovieViewContext>();
  movie->onCloseEvent = {this, [this] { Next(); }};
  ViewService::Instance()->ChangeView(movie);
}

Step ModalTutorial::Tell(RpcCommand command, int point) {
  co_await RpcService::Instance()->CallWait(std::move(command));
  // Kept only after the call is through; 0, the default, leaves the point as it was.
  if (point != 0) tutorialPoint = point;
  Next();
}

Step ModalTutorial::FillJewels() {
  co_await RpcService::Instance()->CallWait(Commands::Tutorial::QuestBetFullRecovery());
  TutorialService::Instance()->onJewelsFilled();
  Next();
}

// --- Nobody is left standing before a control that is not there.

void ModalTutorial::OnUpdate() {
  constexpr double kPatience = 1;
  const bool isOpening = ViewService::Instance()->IsOpening();
  // Home again, by whatever way: there is nothing more to wait for, but for the first birth.
  if (isTutorialWaiting && tutorialId != IdTutorialInit && waitsOn != kHome && !isOpening &&
      ViewService::Instance()->CurrentView() == kHome)
    return ResumeTutorial();
  // The rest concerns only click steps with an opening.
  if (!_isInputWaiting || rayguard->GetButtonInteractable()) return;
  const double now = platform::Clock::Time();
  const std::size_t views = platform::All<ViewBase>().size();
  const bool wasBusy = std::exchange(isBusy, isOpening || IsCovered());
  // The count freezes with the press, so a view that the press opens shows up as one more.
  if (!isPressed) viewsBefore = views;
  // A press that is over within this frame may have taken its control away.
  if (IsPressing() && !wasBusy && (isBusy || ControlAt(ui::Pointer::Position()))) isPressed = true;
  // Letting go outside the opening or after slipping off takes the press back.
  if (ui::Pointer::WentUp() && (!IsMeant(ui::Pointer::Position()) || ui::HasPressSlipped()))
    isPressed = false;
  // Silence is counted only after a finished press, with nothing busy and no additional view open.
  // Let go at 10 s, the step ends just after 11 s; if a view opened by it closes at 14 s, just
  // after 15 s.
  if (!isPressed || ui::Pointer::IsHeld() || isBusy || views > viewsBefore) silentSince = now;
  // The other way out: after a second of waiting, a press anywhere ends the step if the opening
  // holds no control that reacts.
  const bool isNothingThere =
      !isBusy && ui::Pointer::WentDown() && now - waitsSince >= kPatience && !IsAnythingToPress();
  if (!isNothingThere && now - silentSince <= kPatience) return;
  // Must be noted before OnClick, since a following click command clears isPressed.
  isReportDue = isPressed;
  OnClick();
}

bool ModalTutorial::IsMeant(platform::Vec2 place) const {
  // The pointer counts from the bottom and the opening from the top, so with a picture 1000 high a
  // pointer at 900 lies 100 below the upper edge.
  return rayguard->ThroughArea().Contains({place.x, platform::kPictureSize.y - place.y});
}

// The press that has ended the step before does not count.
bool ModalTutorial::IsPressing() const {
  return ui::Pointer::WentDown() && platform::Clock::Time() > waitsSince && IsMeant(ui::Pointer::Position());
}

Ref<ui::Selectable> ModalTutorial::ControlAt(platform::Vec2 place) {
  const Ref<Object> hit = ui::Pointer::ObjectAt(place);
  // What is hit may be a mere part of a control, such as its label, so the search goes upwards
  // from it. A control that doesn't react counts as none.
  const Ref<ui::Selectable> control = hit ? hit->GetAbove<ui::Selectable>() : nullptr;
  return control && control->Reacts() ? control : nullptr;
}

// `across` and `down` are shares of the opening.
platform::Vec2 ModalTutorial::PlaceAt(float across, float down) const {
  const platform::Rect& opening = rayguard->ThroughArea();
  // Turns the opening back into pointer places: with a height of 1000, an opening at y 100 and 200
  // high has its middle at 800.
  return {opening.x + opening.width * across, platform::kPictureSize.y - opening.y - opening.height * down};
}

bool ModalTutorial::IsCovered() const {
  const Ref<Object> hit = ui::Pointer::ObjectAt(PlaceAt(0.5f, 0.5f));
  return hit && hit->IsBelow(ModalService::Instance()->object);
}

bool ModalTutorial::IsAnythingToPress() const {
  constexpr int kSteps = 6;
  for (int at = 0; at < kSteps * kSteps; ++at) {
    // Tries the middles of a six by six grid: at 8 is column 2, row 1, thus about 0.42 across and
    // 0.25 down. A control that lies between these points goes unnoticed.
    if (ControlAt(PlaceAt((at % kSteps + 0.5f) / kSteps, (at / kSteps + 0.5f) / kSteps))) return true;
  }
  return false;
}

}  // namespace Korvath::Tutorial
