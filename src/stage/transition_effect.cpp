#include "stage/transition_effect.h"

#include "platform/objects/easing.h"
#include "platform/system/clock.h"

namespace Korvath {

Step TransitionEffect::In() {
  const float covered = std::clamp(background->color.a, 0.0f, 1.0f);
  co_await Fade(covered, 1, FadeTime * (1 - covered));
}

Step TransitionEffect::Out() {
  // To -1: the screen is clear after half of the time, and takes touches after the whole.
  co_await Fade(background->color.a, -1, FadeTime);
}

// In real time: whoever has stopped the game's clock must still get to another screen.
Step TransitionEffect::Fade(float from, float to, float seconds) {
  const double start = Clock::UnscaledTime();
  do {
    co_await NextFrame();
    const double gone = Clock::UnscaledTime() - start;
    const float part = seconds > 0 ? std::min(1.0f, static_cast<float>(gone) / seconds) : 1;
    background->color.a = from + (to - from) * platform::ease::CubicInOut(part);
  } while (!platform::HavePassed(seconds, start, Clock::UnscaledTime()));
  background->color.a = to;
}

}  // namespace Korvath
