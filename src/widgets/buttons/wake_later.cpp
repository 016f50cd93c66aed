/*
 * Blocks a button through a canvas group and lifts the block after a delay.
 */
#include "widgets/buttons/wake_later.h"

#include "platform/objects/timer.h"
#include "platform/system/clock.h"
#include "platform/ui/canvas.h"

namespace Korvath {

void WakeLater(const Ref<ui::Button>& button) {
  constexpr float kRest = 0.5f;
  ui::CanvasGroup& group = button->object.Add<ui::CanvasGroup>();
  group.interactable = false;
  // At a time scale of 2 the delay is 1.0.
  platform::After(&group, kRest * Clock::TimeScale(), [&group] { group.interactable = true; });
}

}  // namespace Korvath
