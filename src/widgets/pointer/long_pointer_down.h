#pragma once
#include <optional>

#include "platform/base.h"
#include "platform/ui/pointer.h"

namespace Korvath {

// Calls when it is pressed, and again and again, faster and faster, while the press lasts. Game time does not
// matter to it.
class ObservableLongPointerDownTrigger : public Component,
                                         public ui::PointerDownHandler,
                                         public ui::PointerUpHandler {
 public:
  static constexpr float LongPressSecond = 0.5f;  // the interval of those who want a long press

  bool FirstPress = scene("firstPress", true);    // calls at once
  bool RepeatPress = scene("repeatPress", true);  // and more than once later
  float IntervalSecond = 0.2f;                    // until the first repetition

  Event<>& OnLongPointerDownAsObservable() { return onLongPointerDown; }

  void OnPointerDown(ui::PointerEvent&) override;
  void OnPointerUp(ui::PointerEvent&) override { raiseTime.reset(); }
  // The finger may never be seen to leave.
  void OnHidden() override { raiseTime.reset(); }
  void OnPaused(bool) override { raiseTime.reset(); }
  void OnUpdate() override;

 private:
  Event<> onLongPointerDown;
  std::optional<double> raiseTime;  // real time of the next call
  float nextIntervalSecond = 0;
};

}  // namespace Korvath
