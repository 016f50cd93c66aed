/*
 * Plays a story script line by line. OnViewDidLoad picks the script and loads its bundles, and
 * OnViewDidChange starts Play, which hands over to Run. Run looks each command up in kCommands;
 * when a command is finished, ExecuteNextCommand moves the position on and sets `isDue`, which
 * keeps Run going. A line with text ends in FinishProcessing instead and rests until a tap or the
 * automatic timer. `isProcessing`, `isWaiting` and `isSelectionWaiting` tell taps, timer and
 * OnUpdate whether the story may be moved on.
 */
#include "story/talk_view.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "core/coroutine_unifier.h"
#include "platform/objects/scenes.h"
#include "records/card_helper.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"

namespace Korvath {

namespace {

namespace tween = platform::tween;

constexpr int kLinesAFrame = 300;
// Seconds between a finished line and the next one when the story plays by itself.
constexpr float kAutomatic = 1, kFast = 0.1f;

const platform::Screen<TalkView> screen("TalkView");

// What a skipped story is still made of.
bool IsSkippable(std::string_view command) {
  constexpr std::string_view kKept[] = {
      "show_background", "hide_background", "selection", "jump", "battle", "end"};
  return std::ranges::find(kKept, command) == std::end(kKept);
}

// A hero whom a checker looks at before there is a bundle.
Step LoadLoosePictures(i64 cardId) {
  using enum FacePattern;
  // One face waits for the one before it; LoadResources adds one such step for each hero.
  for (const FacePattern face : {Base, Anger, Joy, Lose, Sorrow, Close, Half})
    co_await AssetBundleService::LoadExternalAsync(ImageHelper::GetCharacterFullPath(cardId, face));
}

}  // namespace

// --- It opens.

Step TalkView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  Context::state.isGiveUp = false;
  // Shared data from the context brings along the place and the roads of a story that has already
  // begun.
  shared = context->shared ? context->shared : New<Models::QuestShared>();
  characterManager->textManager = scenarioWindow;
  scenarioWindow->Initialize();
  clickableArea->OnPress(this, [this] {
    if (!shared->Commands.IsNothing()) OnClick();
  });
  optionButtonManager->Initialize(shared->IsDemo, backgroundManager, {this, [this] { StartAutoPlay(); }});
  // Whoever gives onAdd takes over from here: no script is loaded, and the Commands may still be
  // nothing, which the press above and OnViewDidChange allow for.
  if (context->onAdd) {
    context->onAdd();
    co_return;
  }
  const JsonObject fresh = shared->Raw.GetObject("commands");
  const LoadingTipsCover cover;
  // Emptied, it makes LoadScripts take the new script as the main road, even when the stored
  // position is beyond 0.
  if (!fresh.IsPrimitive()) shared->BeforeSelectionCommands = {};  // it is the main road from now on
  const JsonCollection scripts = fresh.IsPrimitive() ? shared->Commands : ScriptIn(fresh);
  // Comes before the loading, so that the music does not have to wait for the bundles.
  if (shared->Skip) PlayMusicOfBattle(scripts);
  co_await LoadScripts(scripts, "");
}

// Whoever leaves the story out would wait for the fight in silence.
void TalkView::PlayMusicOfBattle(const JsonCollection& scripts) const {
  // The stored position may lie past the end: 12 of 10 lines becomes 10, and the search finds
  // nothing. The member position is not set until LoadScripts.
  const auto told = std::min<std::size_t>(shared->ScriptsProcessingPosition, scripts.Count());
  const auto battle = std::find_if(scripts.begin() + told, scripts.end(), [](const JsonObject& line) {
    return line["command"].ToString() == "battle";
  });
  if (battle == scripts.end()) return;
  constexpr i32 kThere = Models::UserStatus::BgmPlayerStatus::Constants::DispIdBattle;
  SoundService::Instance()->Play(UserService::Instance()->MusicIn(kThere, (*battle)["args"][2].ToString()));
}

void TalkView::OnViewDidChange() {
  if (!shared->Commands.IsNothing()) Play();
}

Step TalkView::LoadScripts(JsonCollection scripts, std::string jumpId) {
  shared->Commands = scripts;
  // A story that goes on after a battle may do so on a side road, from which it has to find back.
  const bool goesOn = shared->ScriptsProcessingPosition > 0 && !shared->BeforeSelectionCommands.IsNothing();
  if (!jumpId.empty()) {
    shared->AfterSelectionCommands = scripts;
  } else if (!goesOn) {
    shared->BeforeSelectionCommands = scripts;
  }
  // IndexOf searches shared->Commands, so these must have been replaced before. An id that is not
  // found starts the script at its first line.
  scriptsProcessingPosition = jumpId.empty() ? shared->ScriptsProcessingPosition : IndexOf(jumpId);
  co_await LoadResources(std::move(scripts));
}

Step TalkView::LoadResources(JsonCollection scripts) {
  CoroutineUnifier loads(this);
  std::set<i64> loose;
  std::set<std::string> asked = {"AnimateBG", "Foreground", "ScenarioSE"};
  for (const JsonObject& line : scripts) {
    const std::string command = line["command"].ToString();
    const i64 cardId = CardHelper::ConvertGeneration1(Talk::CharacterManager::GetCardId(line["args"]));
    if (cardId <= 0) continue;
    if (command.ends_with("_character")) {
      const std::string hero = platform::Format("CharactersFull/{0}", cardId);
      if (asked.contains(hero)) continue;
      if (!AssetBundleService::GetAssetBundleName(hero + "/Raw/base.png").empty()) {
        asked.insert(hero);
      } else if (Context::state.isChecker && loose.insert(cardId).second) {
        loads.Add(LoadLoosePictures(cardId));
      }
    } else if (command.ends_with("_voice")) {
      asked.insert(platform::Format("Voice/{0}", cardId));
    }
  }
  for (const std::string& bundle : asked) {
    // A hero without a voice bundle, for one, is left out here.
    if (AssetBundleService::ExistAssetBundle(
            AssetBundleManager::AssetBundleHelper::PathToAssetBundleName(bundle)))
      loads.Add(AssetBundleService::LoadAssetBundleAsync(bundle));
  }
  co_await loads.Wait();
}

void TalkView::Play() {
  if (shared->IsDemo) ModalService::Instance()->SetPrologueWindow({this, [this] { DemoFinish(); }});
  // Buttons left from an earlier selection go, and with them the flag that holds back taps and
  // automatic play.
  selectionManager->DestroySelectionButtonAll();
  isSelectionWaiting = false;
  // Behind a battle there may be nothing left to read.
  const auto told = std::min<std::size_t>(scriptsProcessingPosition, shared->Commands.Count());
  const bool isTold =
      !shared->Skip && std::any_of(shared->Commands.begin() + told, shared->Commands.end(),
                                   [](const JsonObject& line) { return !line["text"].ToString().empty(); });
  if (isTold) tween::Alpha(scenarioWindow->object, 1, kWindowFade).From(0);
  // The position is not moved here, unlike in ExecuteNextCommand, so that the line at which the
  // story starts is itself carried out.
  isDue = true;
  Run();
}

// --- Line by line.

// They may come as a list or as a map.
JsonCollection TalkView::ScriptIn(const JsonObject& commands) {
  if (!commands.IsDictionary()) return commands.Collection();
  JsonCollection lines = JsonCollection::Of({});
  // The keys are dropped; the lines keep the order in which the dictionary is walked.
  for (const auto& [key, line] : commands.Dictionary()) lines.AddObject(line);
  return lines;
}

// Past either end it gives an empty object, so callers may look one line ahead or ask at the end
// of the script.
JsonObject TalkView::Line(i32 at) const {
  return at >= 0 && at < static_cast<i32>(shared->Commands.Count()) ? shared->Commands.begin()[at]
                                                                    : JsonObject();
}

// Moves the position itself over lines that a skipped story leaves out: with text, text, battle it
// goes from 0 to 2 and returns "battle". So the line has to be read after this call. Past the last
// line the story gets an "end" of its own.
std::string TalkView::GetCommand() {
  const auto count = static_cast<i32>(shared->Commands.Count());
  for (; scriptsProcessingPosition < count; ++scriptsProcessingPosition) {
    std::string command = Line(scriptsProcessingPosition)["command"].ToString();
    if (!shared->Skip || !IsSkippable(command)) return command;
  }
  return "end";
}

std::string TalkView::TextOf(const JsonObject& line) {
  std::string text = line["text"].ToString();
  // The search goes on from the line break just put in, so "a<br><br>b" loses both tags.
  for (std::size_t at = 0; (at = text.find("<br>", at)) != std::string::npos;) text.replace(at, 4, "\n");
  return text;
}

i32 TalkView::IndexOf(const std::string& id) const {
  const auto found = std::ranges::find_if(
      shared->Commands, [&](const JsonObject& line) { return line["id"].ToString() == id; });
  return found == shared->Commands.end() ? 0 : static_cast<i32>(found - shared->Commands.begin());
}

// Lines that end at once follow one another here; a story that never waits leaves each frame its end.
void TalkView::Run() {
  // A command that ends at once comes back here from within the loop below. It returns, having set
  // `isDue`, and the loop takes the next line; otherwise a long row of such lines would nest ever
  // deeper.
  if (isRunning) return;
  isRunning = true;
  for (int lines = 0; isDue && !IsOver(); ++lines) {
    // The rest follows from a timer. `isDue` is still true then, and `isRunning` is cleared below,
    // so the later call picks up at the same line.
    if (lines == kLinesAFrame) {
      platform::After(this, 0, [this] { Run(); });
      break;
    }
    // Cleared before the command runs, because the command may set it again before it returns;
    // clearing it afterwards would stop the story.
    isDue = false;
    const std::string command = GetCommand();
    const JsonObject line = Line(scriptsProcessingPosition);
    isProcessing = true;
    ExecuteCommand(command, line["args"], TextOf(line));
    // Fast play does not let the line just begun take its time: its animation and its wait are
    // ended at once.
    if (Context::state.playMode == PlayMode::Fast && !IsOver()) {
      characterManager->FinishAnimation({this, [this] { FinishProcessing(); }});
      FinishWaiting();
    }
  }
  isRunning = false;
}

void TalkView::ExecuteNextCommand() {
  const Done next = {this, [this] { ExecuteNextCommand(); }};
  // When AskIfNeeded returns true, the position stays as it is, and `next` can try the same step
  // again.
  if (IsOver() || AskIfNeeded(next)) return;
  ++scriptsProcessingPosition;
  isDue = true;
  Run();
}

void TalkView::FinishProcessing() {
  isProcessing = false;
  jumps = 0;
  // A timer that already runs is left alone, so finishing twice does not put off the next line.
  if (IsAutomatic() && !automatic.IsRunning() && !isSelectionWaiting && !IsOver()) ResetAutoPlay();
}

// The first two are references to what Run holds for one call. A command that ends later has to
// copy what it needs, as PlaySe does with its name.
struct TalkView::Order {
  const Arguments& arguments;
  const std::string& text;
  Done next;  // the next line follows
  Done read;  // the same, or once the reader has read the text
};

// Each entry has to lead on to `next` or `read`, or to a method that moves the story itself; one
// that did neither would leave it standing. "wait", for example, gets there through FinishWaiting.
const std::map<std::string_view, void (*)(TalkView&, const TalkView::Order&)> TalkView::kCommands = {
    {"text",
     [](TalkView& view, const Order& order) {
       view.characterManager->ShowText(order.arguments, order.text, order.read);
       view.characterManager->ChangeExpression(order.arguments);
     }},
    {"enter_character",
     [](TalkView& view, const Order& order) {
       view.characterManager->EnterCharacter(order.arguments, order.text, order.read);
     }},
    {"exit_character",
     [](TalkView& view, const Order& order) {
       view.characterManager->ExitCharacter(order.arguments, order.text, order.read);
     }},
    {"show_background",
     [](TalkView& view, const Order& order) { view.backgroundManager->Show(order.arguments, order.next); }},
    {"hide_background",
     [](TalkView& view, const Order& order) { view.backgroundManager->Hide(order.arguments, order.next); }},
    {"show_foreground",
     [](TalkView& view, const Order& order) { view.foregroundManager->Show(order.arguments, order.next); }},
    {"hide_foreground",
     [](TalkView& view, const Order& order) { view.foregroundManager->Hide(order.arguments, order.next); }},
    {"fade_in",
     [](TalkView& view, const Order& order) { view.fadeImage->FadeIn(order.arguments, order.next); }},
    {"fade_out",
     [](TalkView& view, const Order& order) { view.fadeImage->FadeOut(order.arguments, order.next); }},
    {"change_color",
     [](TalkView& view, const Order& order) {
       view.ChangeColor(order.arguments, order.arguments[1].ToString());
     }},
    {"reset_color", [](TalkView& view, const Order& order) { view.ChangeColor(order.arguments, "white"); }},
    {"shake", [](TalkView& view, const Order& order) { view.Shake(order.arguments); }},
    {"play_effect",
     [](TalkView& view, const Order& order) {
       // An effect does not hold up the story, while stopping one does, until its pieces are gone.
       view.effectManager->Play(order.arguments);
       order.next();
     }},
    {"stop_effect",
     [](TalkView& view, const Order& order) { view.effectManager->Stop(order.arguments, order.next); }},
    {"wait", [](TalkView& view, const Order& order) { view.StartWaiting(Talk::Seconds(order.arguments)); }},
    {"selection",
     [](TalkView& view, const Order& order) {
       view.AddSelection(view.Line(view.scriptsProcessingPosition)["id"].ToString(), order.arguments);
     }},
    {"jump", [](TalkView& view, const Order& order) { view.ProcessJumpCommand(order.arguments); }},
    {"battle", [](TalkView& view, const Order& order) { view.ExecuteBattleCommand(order.arguments); }},
    {"end", [](TalkView& view, const Order&) { view.End(); }},
    {"play_se",
     [](TalkView& view, const Order& order) {
       // In automatic and fast play the sound is left out, as the story would otherwise wait for
       // the one before it to end.
       if (view.IsAutomatic()) return order.next();
       view.sound = view.StartStep(view.PlaySe(order.arguments[0].ToString(), Talk::Times(order.arguments)));
     }},
    {"play_bgm",
     [](TalkView&, const Order& order) {
       SoundService::Instance()->Play(order.arguments[0].ToString(), Talk::Seconds(order.arguments));
       order.next();
     }},
    {"stop_bgm",
     [](TalkView&, const Order& order) {
       SoundService::Instance()->Stop(order.arguments[1].ToString(), Talk::Seconds(order.arguments));
       order.next();
     }},
    {"stop_se",
     [](TalkView&, const Order& order) {
       SoundService::Instance()->StopSoundWhileFading(SoundService::VOICE_02, Talk::Seconds(order.arguments));
       order.next();
     }},
    {"play_voice",
     [](TalkView&, const Order& order) {
       if (Context::state.playMode != PlayMode::Fast)
         SoundService::Instance()->LoadAndPlay_Voice(Talk::CharacterManager::GetCardId(order.arguments),
                                                     order.arguments[1].As<i64>());
       order.next();
     }},
};

void TalkView::ExecuteCommand(const std::string& command, const Arguments& arguments,
                              const std::string& text) {
  const Done next = {this, [this] { ExecuteNextCommand(); }};
  const auto found = kCommands.find(command);
  // A command that is not in the table is passed over.
  if (found == kCommands.end()) return next();
  // A character who enters without text lets the story go on as soon as he stands there; with
  // text, `read` just finishes the line, and a tap or the timer goes on from it.
  found->second(*this,
                {arguments, text, next, text.empty() ? next : Done{this, [this] { FinishProcessing(); }}});
}

// --- What lines do to the stage.

Talk::Pieces TalkView::Find(const std::string& target, std::string_view all) const {
  // The word for everything depends on the command: "all" for colours, "window" for shaking.
  if (target == all) {
    Talk::Pieces pieces = backgroundManager->All();
    std::ranges::copy(foregroundManager->All(), std::back_inserter(pieces));
    std::ranges::copy(characterManager->All(), std::back_inserter(pieces));
    return pieces;
  }
  if (target == "background") return backgroundManager->Find(target);
  if (target.starts_with("fore")) return foregroundManager->Find(target);
  return characterManager->Find(target);
}

void TalkView::ChangeColor(const Arguments& arguments, const std::string& color) {
  const float seconds = Talk::Seconds(arguments);
  for (const Ref<Talk::StagePiece>& piece : Find(arguments[0].ToString(), "all")) {
    piece->ChangeColor(platform::ParseColor(color).value_or(platform::Color()), seconds);
  }
  // One timer for all the pieces, so the story goes on once, even when none was found.
  platform::After(this, seconds, [this] { ExecuteNextCommand(); });
}

void TalkView::Shake(const Arguments& arguments) {
  const int times = Talk::Times(arguments);
  for (const Ref<Talk::StagePiece>& piece : Find(arguments[0].ToString(), "window")) {
    piece->Shake(arguments[1].ToString() == "horizontal", times);
  }
  // Three shakes of 0.4 s hold the story for 1.2 s; Times allows 20 at most, which is 8 s.
  platform::After(this, static_cast<float>(times) * Talk::StagePiece::kShakeSeconds,
                  [this] { ExecuteNextCommand(); });
}

// None cuts off the one before, and the story goes on when the last one has begun.
Step TalkView::PlaySe(std::string name, int times) {
  SoundService& sounds = *SoundService::Instance();
  // A count of 0 still plays the sound once.
  for (int played = 0; played < std::max(times, 1); ++played) {
    co_await platform::Until([&] { return sounds.IsFinishPlayingSoundEffect(SoundService::VOICE_02); });
    sounds.LoadAndPlay_ScenarioSE(name);
  }
  ExecuteNextCommand();
}

void TalkView::StartWaiting(float seconds) {
  isWaiting = true;
  waiting = platform::After(this, seconds, [this] { FinishWaiting(); });
}

bool TalkView::FinishWaiting() {
  // The timer, a tap and fast play can all end the same wait; the first takes the flag, and the
  // others get false. It is cleared before the next line runs, because that line may be a wait
  // too.
  if (!std::exchange(isWaiting, false)) return false;
  waiting.Stop();
  ExecuteNextCommand();
  return true;
}

// --- The reader.

void TalkView::OnClick() {
  // A stage that is being set hears nothing, but whoever has read a line on a bare one goes on.
  if ((backgroundManager->IsEmpty() && isProcessing) || IsOver()) return;
  SoundService& sounds = *SoundService::Instance();
  sounds.StopSound(SoundService::VOICE_01);
  sounds.StopSound(SoundService::VOICE_02);
  PlayMode& playMode = Context::state.playMode;
  // This tap brings the window back and does nothing more.
  if (playMode == PlayMode::HideWindow) {
    playMode = PlayMode::Normal;
    return;
  }
  if (FinishWaiting()) return;
  // Otherwise the timer could go off after the tap and pass over a line.
  automatic.Stop();
  if (characterManager->IsBusy()) {
    // A tap during an animation completes it. If the line has text, the reader still gets to read
    // it and has to tap again; if not, the story goes on at once.
    const bool isRead = !Line(scriptsProcessingPosition)["text"].ToString().empty();
    isProcessing = false;
    characterManager->FinishAnimation({this, [this, isRead] {
                                         if (isRead) {
                                           FinishProcessing();
                                         } else {
                                           ExecuteNextCommand();
                                         }
                                       }});
  } else if (!isSelectionWaiting && !isProcessing) {
    ExecuteNextCommand();
  }
}

void TalkView::OnUpdate() {
  scenarioWindow->object.SetActive(Context::state.playMode != PlayMode::HideWindow);
  if (IsOver() || isProcessing || characterManager->IsBusy() || shared->Commands.IsNothing()) return;
  // Reached when the story is at rest. A question comes first, and automatic play waits for
  // another frame.
  if (!AskIfNeeded({this, [this] { FinishProcessing(); }})) AutoPlayIfNeeded();
}

bool TalkView::IsAutomatic() const {
  return Context::state.playMode == PlayMode::Auto || Context::state.playMode == PlayMode::Fast;
}

void TalkView::StartAutoPlay() {
  const auto isBattle = [&](i32 at) { return Line(at)["command"].ToString() == "battle"; };
  // Automatic play does not start on a battle or on the line before one.
  if (isBattle(scriptsProcessingPosition) || isBattle(scriptsProcessingPosition + 1)) return;
  if (Context::state.playMode == PlayMode::Fast) {
    characterManager->FinishAnimation({this, [this] { ExecuteNextCommand(); }});
    FinishWaiting();
  }
  AutoPlayIfNeeded();
}

void TalkView::AutoPlayIfNeeded() {
  if (!IsAutomatic() || isSelectionWaiting || IsOver() || isProcessing || backgroundManager->IsEmpty())
    return;
  // OnUpdate comes by here in each frame at rest; restarting a running timer every time would put
  // off the next line for ever.
  if (!characterManager->IsBusy() && !automatic.IsRunning()) ResetAutoPlay();
}

void TalkView::ResetAutoPlay() {
  automatic.Stop();
  automatic = platform::After(this, Context::state.playMode == PlayMode::Auto ? kAutomatic : kFast, [this] {
    // Asked again, since the reader may have left automatic play while the timer ran.
    if (IsAutomatic()) ExecuteNextCommand();
  });
}

}  // namespace Korvath
