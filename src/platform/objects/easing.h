#pragma once

namespace platform {

// How a tween runs from its start (0) to its end (1).
struct Ease {
  float (*curve)(float part, float overshoot);
  float overshoot = 0;
  float operator()(float part) const { return curve(part, overshoot); }
};

namespace ease {

extern const Ease Linear;
extern const Ease SineIn, SineOut, SineInOut;
extern const Ease CubicIn, CubicOut, CubicInOut;
extern const Ease QuinticOut;
extern const Ease ExponentialIn, ExponentialOut, ExponentialInOut;
extern const Ease CircularIn, CircularOut, CircularInOut;
// Goes back first, the further the greater the overshoot; with none it is CubicIn.
Ease BackIn(float overshoot = 1.70158f);

}  // namespace ease

}  // namespace platform
