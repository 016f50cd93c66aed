#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"

namespace Korvath {

// Covers the screens while they change. It takes all touches from the moment it is made.
class TransitionEffect : public Component {
 public:
  float FadeTime = scene("FadeTime", 0.5f);
  Ref<ui::Image> background = scene["background"];

  // Closes from where it is: a change that takes over from another has less to wait, or nothing.
  virtual Step In();
  virtual Step Out();

 private:
  Step Fade(float from, float to, float seconds);
};

}  // namespace Korvath
