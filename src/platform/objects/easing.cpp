#include "platform/objects/easing.h"

#include <cmath>
#include <numbers>

namespace platform::ease {

namespace {

using Curve = float (*)(float, float);

float Straight(float t, float) {
  return t;
}
float Sine(float t, float) {
  return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
}
float Cubic(float t, float) {
  return t * t * t;
}
float Quintic(float t, float) {
  return t * t * t * t * t;
}
float Exponential(float t, float) {
  return t <= 0 ? 0 : std::exp2(10 * (t - 1));
}
float Circular(float t, float) {
  return 1 - std::sqrt(1 - t * t);
}
float Back(float t, float overshoot) {
  return t * t * ((overshoot + 1) * t - overshoot);
}

// Every curve is given as the way in; the way out is the same seen from the end.
template <Curve in>
float Out(float t, float overshoot) {
  return 1 - in(1 - t, overshoot);
}
template <Curve in>
float InOut(float t, float overshoot) {
  return t < 0.5f ? in(2 * t, overshoot) / 2 : 1 - in(2 - 2 * t, overshoot) / 2;
}

}  // namespace

constinit const Ease Linear{Straight};
constinit const Ease SineIn{Sine}, SineOut{Out<Sine>}, SineInOut{InOut<Sine>};
constinit const Ease CubicIn{Cubic}, CubicOut{Out<Cubic>}, CubicInOut{InOut<Cubic>};
constinit const Ease QuinticOut{Out<Quintic>};
constinit const Ease ExponentialIn{Exponential}, ExponentialOut{Out<Exponential>},
    ExponentialInOut{InOut<Exponential>};
constinit const Ease CircularIn{Circular}, CircularOut{Out<Circular>}, CircularInOut{InOut<Circular>};
Ease BackIn(float overshoot) {
  return {Back, overshoot};
}

}  // namespace platform::ease
