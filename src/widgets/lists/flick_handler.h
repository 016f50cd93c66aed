#pragma once
#include "platform/base.h"
#include "platform/ui/pointer.h"

namespace Korvath {

// Tells one listener of short, fast drags. Only phones have them.
class FlickHandler : public Component, public ui::DragHandler {
 public:
  static constexpr float GestureAngle = 30;  // how far from a direction still counts

  struct Param {
    float distance = 0;
    float time = 0;
    float angle = 0;  // degrees from the right, counter-clockwise, −180 to 180
    Ref<Object> flickObj;
  };
  using OnFlickDelegate = Callback<void(Param)>;

  // No listener leaves the one that is there.
  void SetLister(OnFlickDelegate listener);
  // Like pages of a book: 1 for the next, −1 for the one before.
  void SetTurn(Callback<void(int)> turn);
  void CleanLister() { m_onFlick = {}; }
  bool IsHeard() const { return static_cast<bool>(m_onFlick); }

  static bool isLeft(const Param& flick, float tolerance) { return 180 - std::abs(flick.angle) <= tolerance; }
  static bool isRight(const Param& flick, float tolerance) { return std::abs(flick.angle) <= tolerance; }
  static bool isUp(const Param& flick, float tolerance) { return std::abs(90 - flick.angle) <= tolerance; }
  static bool isDown(const Param& flick, float tolerance) { return std::abs(-90 - flick.angle) <= tolerance; }

  void OnBeginDrag(ui::PointerEvent& event) override;
  void OnEndDrag(ui::PointerEvent& event) override;

 private:
  float distance = scene("distance", 50.0f);  // at least
  float time = scene("time", 0.5f);           // seconds at most
  platform::Vec2 m_startPosition;
  double m_startTime = 0;
  OnFlickDelegate m_onFlick;
};

}  // namespace Korvath
