/*
 * Loads a movie, optionally attaches one of its clips, and passes simple orders on to that clip.
 * `Load` sets `CurrentMovie`, and the orders to play, stop, jump or change its look do nothing
 * while it is empty. The two players differ in what draws the movie, in when they load by
 * themselves, and in that the one in a canvas keeps a clip once it has it.
 */
#include "widgets/figures/lwf_player.h"

#include "platform/objects/object_builder.h"
#include "platform/ui/canvas.h"

namespace Korvath {

namespace {

constexpr platform::Vec2 kUpperLeftCorner{-platform::kLayoutWidth / 2, -platform::kLayoutHeight / 2};

const platform::Part<UILWFPlayer> uiPart;
const platform::Part<LWFPlayer> worldPart;

}  // namespace

bool LWFPlayerBase::Load(const std::string& path, const std::string& linkageName, const OnLoad& onLoad) {
  this->path = path;
  Movie& root = Show(path);
  // Cleared first, so that a clip that cannot be attached leaves no clip of the movie before.
  CurrentMovie = nullptr;
  if (!linkageName.empty()) {
    this->linkageName = linkageName;
    CurrentMovie = root.Attach(linkageName);
    // `onLoad` is not called in this case; the caller learns of it by the result alone.
    if (!CurrentMovie) return false;
  }
  if (leftTop) root.SetPosition(kUpperLeftCorner);
  // This replaces the clip attached above as the current one.
  if (useRoot) CurrentMovie = root.Attach("root");
  // The callback gets an empty reference when the whole movie is shown without a clip.
  onLoad(CurrentMovie);
  return true;
}

void LWFPlayerBase::Play() {
  if (CurrentMovie) CurrentMovie->Play();
}

void LWFPlayerBase::Stop() {
  if (CurrentMovie) CurrentMovie->Stop();
}

void LWFPlayerBase::Play(std::string instanceName) {
  if (!CurrentMovie) return;
  // The name is captured by value, since the callback runs after this method has returned. The
  // instance is looked up only then, and a name that is not found is passed over.
  CurrentMovie->Root().Once("render", this, [instanceName](Movie& root) {
    if (const Ref<Movie> instance = root.Find(instanceName)) instance->Play();
  });
}

void LWFPlayerBase::Stop(std::string instanceName) {
  if (!CurrentMovie) return;
  CurrentMovie->Root().Once("render", this, [instanceName](Movie& root) {
    if (const Ref<Movie> instance = root.Find(instanceName)) instance->Stop();
  });
}

void LWFPlayerBase::GotoAndPlay(int frame) {
  if (CurrentMovie) CurrentMovie->GotoAndPlay(frame);
}

void LWFPlayerBase::GotoAndPlay(std::string_view label) {
  if (CurrentMovie) CurrentMovie->GotoAndPlay(label);
}

void LWFPlayerBase::GotoAndStop(int frame) {
  if (CurrentMovie) CurrentMovie->GotoAndStop(frame);
}

void LWFPlayerBase::GotoAndStop(std::string_view label) {
  if (CurrentMovie) CurrentMovie->GotoAndStop(label);
}

void LWFPlayerBase::OnSetVisible(bool visible) {
  if (CurrentMovie) CurrentMovie->visible = visible;
}

void LWFPlayerBase::OnSetBlendMode(std::string_view name) {
  if (CurrentMovie) CurrentMovie->blend = platform::MovieBlend(name);
}

void LWFPlayerBase::OnSetAlpha(float alpha) {
  // Each player has a clip of its own, so the alpha is set on each one rather than passed down by
  // the movie.
  for (const Ref<LWFPlayerBase>& player : object.AllBelow<LWFPlayerBase>()) {
    if (player->CurrentMovie) player->CurrentMovie->alpha = alpha;
  }
}

void LWFPlayerBase::SetRayCast(bool blocks) {
  object.GetOrAdd<ui::CanvasGroup>()->blocksTouches = blocks;
}

std::vector<std::string> LWFPlayerBase::GetMovieLinkageNames(const std::string& path) {
  std::vector<std::string> names;
  if (const auto file = platform::MovieFile::Load(path)) {
    for (const platform::MovieClip& clip : file->clips) names.push_back(clip.name);
  }
  return names;
}

// While a real clip is current, this returns true without calling `onLoad` again.
bool UILWFPlayer::Load(const std::string& path, const std::string& linkageName, const OnLoad& onLoad) {
  // The bundle of a movie that was missing may have arrived since.
  if (CurrentMovie && !CurrentMovie->IsStandIn()) return true;
  return LWFPlayerBase::Load(path, linkageName, onLoad);
}

void UILWFPlayer::LoadOverButton(Callback<void()> onDrawn) {
  Load({this, [this, onDrawn](const Ref<Movie>&) {
          // Taken from the player and not from `CurrentMovie`, which is empty when no clip is
          // named.
          player->Root()->Once("render", this, [this, onDrawn](Movie&) {
            SetRayCast(false);
            onDrawn();
          });
        }});
}

void UILWFPlayer::OnCreated() {
  if (autoPlay) Load();
}

void LWFPlayer::OnStarted() {
  if (autoPlay) Load();
}

}  // namespace Korvath
