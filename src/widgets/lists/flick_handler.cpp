#include "widgets/lists/flick_handler.h"

#include <numbers>

#include "core/config_service.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr float kDegrees = 180 / std::numbers::pi_v<float>;

const platform::Part<FlickHandler> part;

}  // namespace

void FlickHandler::SetLister(OnFlickDelegate listener) {
  if (listener) m_onFlick = std::move(listener);
}

void FlickHandler::SetTurn(Callback<void(int)> turn) {
  SetLister({this, [turn = std::move(turn)](const Param& flick) {
               if (isLeft(flick, GestureAngle)) turn(1);
               if (isRight(flick, GestureAngle)) turn(-1);
             }});
}

void FlickHandler::OnBeginDrag(ui::PointerEvent& event) {
  m_startPosition = event.position;
  m_startTime = Clock::UnscaledTime();
}

void FlickHandler::OnEndDrag(ui::PointerEvent& event) {
  if (!m_onFlick || !IsPhone()) return;
  const platform::Vec2 way = event.position - m_startPosition;
  const float seconds = static_cast<float>(Clock::UnscaledTime() - m_startTime);
  if (way.Length() < distance || seconds > time) return;
  m_onFlick({way.Length(), seconds, std::atan2(way.y, way.x) * kDegrees, &object});
}

}  // namespace Korvath
