/*
 * Puts backgrounds, foregrounds and a colour cover on the stage and takes them off again, and
 * tints and shakes single pieces. Both managers keep what they made in a map by id, from which All
 * and Find hand out pieces for tinting and shaking. Showing, hiding and fading run as tweens over
 * the line's seconds and call `done` at the end, which lets the script go on.
 */
#include "story/stage.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"

namespace Korvath::Talk {

namespace {

namespace tween = platform::tween;
namespace ease = platform::ease;
using platform::Color;
using platform::Vec3;

const platform::Part<StagePiece> piece;
const platform::Part<TalkBackground> background;
const platform::Part<BackgroundManager> backgrounds;
const platform::Part<ForegroundManager> foregrounds;
const platform::Part<Fade> fade;

}  // namespace

// Tint multiplies this colour with the sub colour, so either can change without losing the other:
// 0.5 in both gives 0.25.
void StagePiece::ChangeColor(Color color, float seconds) {
  mainColor = color;
  Tint(seconds);
}

void StagePiece::ChangeSubColor(Color color, float seconds) {
  subColor = color;
  Tint(seconds);
}

void StagePiece::Shake(bool horizontally, int times) {
  constexpr float kReach = 10;
  // Comes before the place is read, since a place read in mid-swing would become the centre of the
  // new shake.
  shaking.Skip();
  const Vec3 place = object.LocalPosition();
  const auto cycles = static_cast<float>(std::max(times, 1));
  shaking = tween::Value(this, 0, cycles, cycles * kShakeSeconds, [=, this](float at) {
    const float part = at - std::floor(at);
    // One cycle goes 0, 10, 0, -10, 0 at its quarters. It ends on an offset of 0, so the piece is
    // back in its place.
    const float offset = kReach * (part < 0.25f ? 4 * part : part < 0.75f ? 2 - 4 * part : 4 * part - 4);
    object.SetLocalPosition(horizontally ? Vec3{place.x + offset, place.y, place.z}
                                         : Vec3{place.x, place.y + offset, place.z});
  });
}

// --- Backgrounds.

void TalkBackground::SetImage(const std::string& id) {
  image->image->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetBackground(id));
  image->image->SetNativeSize();
  const std::string movie = platform::Format("AnimateBG/{0}/{0}", id);
  under->Load(movie, id + "_under");
  over->Load(movie, id + "_over");
}

void BackgroundManager::Show(const Arguments& arguments, Done done) {
  const std::string id = arguments[0].IsDictionary() ? std::string() : arguments[0].ToString();
  // A second one with the same id would not get into the map, and Find could not reach it.
  if (shown.contains(id)) return done();
  const Ref<TalkBackground> added = background.Create(&object);
  added->SetImage(id);
  shown.emplace(id, added);
  imageId = id;
  tween::Alpha(*added->fadeImage, 0, Seconds(arguments)).Ease(ease::CubicInOut).Then(std::move(done));
}

void BackgroundManager::Hide(const Arguments& arguments, Done done) {
  // With nothing shown there is nothing to fade, and the script is not held up.
  tween::Alpha(object, 0, IsEmpty() ? 0 : Seconds(arguments))
      .Ease(ease::CubicInOut)
      .Then(this, [this, done = std::move(done)] {
        Clear();
        // The whole group was faded, so without this the next background would be invisible.
        // `done` comes last because it may show that background at once.
        object.Get<ui::CanvasGroup>()->alpha = 1;
        done();
      });
}

void BackgroundManager::Clear() {
  object.DestroyChildren();
  shown.clear();
}

Pieces BackgroundManager::All() const {
  Pieces all;
  for (const auto& [id, background] : shown) all.push_back(background->image);
  return all;
}

Pieces BackgroundManager::Find(const std::string& id) const {
  const auto found = shown.find(id);
  return found == shown.end() ? Pieces() : Pieces{found->second->image};
}

// --- Foregrounds.

void ForegroundManager::Show(const Arguments& arguments, Done done) {
  Ref<StagePiece>& piece = shown[arguments[0].ToString()];
  if (!piece) {
    piece = foreground.Create(&object);
    // The place is set when the piece is made; shown again, it stays there and just fades in anew.
    piece->object.SetLocalPosition({arguments[2].As<float>(), arguments[3].As<float>(), 0});
  }
  if (const SpritePtr picture =
          AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetForeground(arguments[0].ToString()))) {
    piece->image->sprite = picture;
    piece->image->SetNativeSize();
  }
  piece->object.GetOrAdd<ui::CanvasGroup>()->alpha = 0;
  tween::Alpha(piece->object, 1, Seconds(arguments)).Then(std::move(done));
}

void ForegroundManager::Hide(const Arguments& arguments, Done done) {
  const std::string id = arguments[0].ToString();
  // Stays 0 when no piece matches, so an unknown id does not make the script wait.
  float seconds = 0;
  for (auto at = shown.begin(); at != shown.end();) {
    if (id != "all" && id != at->first) {
      ++at;
      continue;
    }
    seconds = Seconds(arguments);
    const Ref<StagePiece> piece = at->second;
    tween::Alpha(piece->object, 0, seconds).Then(this, [piece] { piece->object.Destroy(); });
    // Forgotten at once though it still fades: Find no longer returns it, and showing the same id
    // again makes a new piece.
    at = shown.erase(at);
  }
  platform::After(this, seconds, [done = std::move(done)] { done(); });
}

void ForegroundManager::Clear() {
  object.DestroyChildren();
  shown.clear();
}

Pieces ForegroundManager::All() const {
  Pieces all;
  for (const auto& [id, piece] : shown) all.push_back(piece);
  return all;
}

Pieces ForegroundManager::Find(const std::string& id) const {
  const auto found = shown.find(id);
  return found == shown.end() ? Pieces() : Pieces{found->second};
}

void Fade::Change(const Arguments& arguments, float from, float to, Done done) {
  const Color color = platform::ParseColor(arguments[1].ToString()).value_or(Color{0, 0, 0, 1});
  fadeImage->color = color.WithAlpha(from);
  fadeImage->takesTouches = true;
  tween::Color(*fadeImage, color.WithAlpha(to), Seconds(arguments))
      .Ease(ease::CubicInOut)
      .Then(this, [this, done = std::move(done)] {
        // Taps pass again even when the cover stays opaque after a fade out.
        fadeImage->takesTouches = false;
        done();
      });
}

}  // namespace Korvath::Talk
