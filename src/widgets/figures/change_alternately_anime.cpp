/*
 * Two timed steps call each other for as long as the object lives: one dims the group that is
 * shown, the other moves on to the next and brings it in. `showElementNum` is the group in turn.
 */
#include "widgets/figures/change_alternately_anime.h"

#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"
#include "platform/ui/canvas.h"

namespace Korvath {

namespace {

constexpr float kHalfFaded = 0.5f;
constexpr float kSecondsToLeave = 0.2f;

const platform::Part<ChangeAlternatelyAnime> part;

}  // namespace

void ChangeAlternatelyAnime::OnCreated() {
  childList = object.Children();
  // With fewer than two groups no timer starts, so the remainder in `FadeIn` never divides by
  // zero.
  if (childList.size() < 2) return;
  for (std::size_t i = 1; i < childList.size(); ++i) childList[i]->GetOrAdd<ui::CanvasGroup>()->alpha = 0;
  platform::After(this, changeMin, [this] { FadeOut(); });
}

void ChangeAlternatelyAnime::FadeOut() {
  platform::tween::Alpha(*childList[showElementNum], kHalfFaded, changeMin);
  platform::After(this, changeMin, [this] { FadeIn(); });
}

void ChangeAlternatelyAnime::FadeIn() {
  // Three groups go 0, 1, 2 and 0 again.
  showElementNum = (showElementNum + 1) % childList.size();
  for (std::size_t i = 0; i < childList.size(); ++i) {
    if (i == showElementNum) {
      platform::tween::Alpha(*childList[i], 1, changeMin).From(kHalfFaded);
    } else {
      // The last group is still half seen here and goes quickly.
      platform::tween::Alpha(*childList[i], 0, kSecondsToLeave);
    }
  }
  platform::After(this, changeMin, [this] { FadeOut(); });
}

}  // namespace Korvath
