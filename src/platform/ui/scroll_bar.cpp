/*
 * Shows which stretch of a longer whole is visible, and lets a press or a drag move it. Show takes
 * the state from outside and tells nobody; the pointer handlers go through MoveTo, which calls
 * Show and then fires changed. The knob is the handle of the layout, moved by its anchors, or else
 * one that DrawFace paints on a plain bar.
 */
#include "platform/ui/scroll_bar.h"

namespace ui {

namespace look = platform::look;
using platform::Rect;
using platform::Vec2;

ScrollBar::ScrollBar() {
  if (platform::detail::FieldValue("handle")) {
    handle = static_cast<platform::Ref<platform::Object>>(scene["handle"]);
  }
}

void ScrollBar::Show(float value, float part) {
  value_ = std::clamp(value, 0.0f, 1.0f);
  part_ = std::clamp(part, 0.05f, 1.0f);
  if (!handle) return;
  // The value spreads over what the knob leaves free: 0.5 with a part of 0.2 gives 0.4 to 0.6.
  const float start = value_ * (1 - part_), end = start + part_;
  const Vec2 low = handle->AnchorMin(), high = handle->AnchorMax();
  if (vertical_) {
    handle->SetAnchors({low.x, start}, {high.x, end});
  } else {
    handle->SetAnchors({start, low.y}, {end, high.y});
  }
}

float ScrollBar::PlaceOf(const PointerEvent& event) const {
  const Rect rect = object.LocalRect();
  const Vec2 at = object.WorldMap().Inverse().Apply(event.World());
  const float length = vertical_ ? rect.height : rect.width;
  return length > 0 ? (vertical_ ? at.y - rect.y : at.x - rect.x) / length : 0;
}

void ScrollBar::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  const float at = PlaceOf(event), start = value_ * (1 - part_);
  const bool onKnob = at >= start && at <= start + part_;
  // Beside the knob the press takes it by its middle, so it jumps there; on the knob the distance
  // is kept.
  grip_ = onKnob ? at - start : part_ / 2;
  MoveTo(at - grip_);
}

void ScrollBar::OnDrag(PointerEvent& event) {
  MoveTo(PlaceOf(event) - grip_);
}

void ScrollBar::MoveTo(float start) {
  // With a part of 1 the division below would be by zero.
  if (!Reacts() || part_ >= 1) return;
  const float value = std::clamp(start / (1 - part_), 0.0f, 1.0f);
  if (value == value_) return;
  Show(value, part_);
  changed(value);
}

Vec2 ScrollBar::PlainSize() const {
  if (!IsPlain()) return {};
  return vertical_ ? Vec2{12, 160} : Vec2{160, 12};
}

void ScrollBar::DrawFace(platform::Painter& painter, const Rect& rect, bool isPlain) {
  if (!isPlain || part_ >= 1) return;
  DrawPart(painter, look::Part::ScrollBar, rect);
  if (handle) return;
  Rect knob = rect;
  (vertical_ ? knob.height : knob.width) *= part_;
  (vertical_ ? knob.y : knob.x) += value_ * (1 - part_) * (vertical_ ? rect.height : rect.width);
  DrawPart(painter, look::Part::ScrollKnob, knob);
}

}  // namespace ui
