#include "widgets/pointer/long_pointer_down.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr float kFrictionCoefficient = 0.8f;  // of an interval is left for the next one
constexpr float kShortest = 0.02f;

const platform::Part<ObservableLongPointerDownTrigger> part;

}  // namespace

void ObservableLongPointerDownTrigger::OnPointerDown(ui::PointerEvent&) {
  nextIntervalSecond = IntervalSecond;
  raiseTime = Clock::RealTime() + nextIntervalSecond;
  if (FirstPress) onLongPointerDown();
}

void ObservableLongPointerDownTrigger::OnUpdate() {
  const double now = Clock::RealTime();
  if (!raiseTime || !platform::HavePassed(0, *raiseTime, now)) return;
  if (RepeatPress) {
    nextIntervalSecond *= kFrictionCoefficient;
    raiseTime = now + std::max(kShortest, nextIntervalSecond);
  } else {
    raiseTime.reset();
  }
  onLongPointerDown();
}

}  // namespace Korvath
