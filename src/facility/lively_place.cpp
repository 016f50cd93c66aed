/*
 * Gives a place its liveliness: a burst of stars, a picture that grows under the pointer, and
 * small moves for cheering and rattling. Burst only notes the time, and Draw works out each star
 * from the time passed since then, so no star keeps any state.
 */
#include "facility/lively_place.h"

#include <cmath>

#include "platform/drawing/painter.h"
#include "platform/drawing/picture_store.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"

namespace Korvath {

namespace {

const platform::Part<Sparks> sparks;

}  // namespace

void Sparks::Burst() {
  began = Clock::RealTime();
}

void Sparks::Draw(platform::Painter& painter, const platform::Rect& rect) {
  constexpr int kStars = 21;
  constexpr float kSeconds = 1.4f, kTurn = 2.39996f, kFall = 70;  // the golden angle spreads them evenly
  const float part = static_cast<float>(Clock::RealTime() - began) / kSeconds;
  if (part >= 1) return;
  const float way = 1 - (1 - part) * (1 - part);
  const float reach = std::min(rect.width, rect.height) / 2;
  for (int each = 0; each < kStars; ++each) {
    // The remainder by 7 spreads the stars over seven distances, three stars each, from 0.45 of
    // the reach to all of it; star 3 ends at 0.725. way makes them start fast and slow down:
    // halfway through the time they have gone 0.75 of their path.
    const float far = reach * (0.45f + 0.55f * static_cast<float>(each % 7) / 6) * way;
    const float angle = kTurn * static_cast<float>(each);
    const float size = (each % 3 == 0 ? 30.0f : 18.0f) * (1 - part * part);
    const platform::Vec2 middle{rect.x + rect.width / 2 + far * std::cos(angle),
                                rect.y + rect.height / 2 + far * std::sin(angle) - kFall * part * part};
    painter.Image(star, {middle.x - size / 2, middle.y - size / 2, size, size}, {1, 1, 1, 1 - part * part});
  }
}

void LivelyPlace::ShowScenery(const platform::SpritePtr& picture) {
  // wanted is also the picture still being waited for, so asking for it again starts no second
  // wait.
  if (!picture || picture == wanted) return;
  wanted = picture;
  if (scenery->sprite) {
    StartStep(ChangeScenery(picture));
  } else {
    scenery->sprite = picture;
  }
}

// What stood there is seen until the new picture can be.
Step LivelyPlace::ChangeScenery(platform::SpritePtr picture) {
  co_await Until([&] { return platform::PictureStore::IsReady(*picture->Texture()); });
  // If another picture was asked for during the wait, this one is dropped, whichever is ready
  // first.
  if (picture == wanted) scenery->sprite = picture;
}

void LivelyPlace::OnHover(bool over) {
  isOver = over;
  Settle(0.15f);
}

void LivelyPlace::Settle(float seconds) {
  platform::tween::ScaleXY(scenery->object, isOver ? 1.04f : 1.0f, seconds).Ease(platform::ease::CubicOut);
}

void LivelyPlace::Cheer() {
  sparks->Burst();
  // Settle runs after the growth and reads isOver only then, so the picture returns to 1.04 or 1
  // depending on where the pointer is by that time.
  platform::tween::ScaleXY(scenery->object, 1.14f, 0.18f).Ease(platform::ease::CubicOut).Then(this, [this] {
    Settle(0.4f);
  });
}

void LivelyPlace::Rattle() {
  sparks->Burst();
  platform::tween::Shake(scenery->object, {5, 3, 0}, 1);
}

}  // namespace Korvath
