#include "stage/transition_effect.h"

#include "platform/tween.h"

namespace Korvath {

Step TransitionEffect::In() {
  const float covered = std::clamp(background->color.a, 0.0f, 1.0f);
  const float seconds = FadeTime * (1 - covered);
  platform::tween::Alpha(*background, 1, seconds).From(covered).Ease(platform::ease::CubicInOut);
  co_await Seconds(seconds);
}

Step TransitionEffect::Out() {
  // To -1: the screen is clear after half of the time, and takes touches after the whole.
  platform::tween::Alpha(*background, -1, FadeTime).Ease(platform::ease::CubicInOut);
  co_await Seconds(FadeTime);
}

}  // namespace Korvath
