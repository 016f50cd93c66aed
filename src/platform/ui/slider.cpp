/*
 * Lets a press or a drag along a bar choose a number from a range, or only shows it as a gauge
 * when its image takes no touches. Press and drag both end in Follow, which turns the pointer's
 * place into a value for SetValue; that fits it to the range, updates the look through Show and
 * fires changed. Show moves the fill and the handle where there are any, while DrawFace paints the
 * plain look.
 */
#include "platform/ui/slider.h"

#include <cmath>

namespace ui {

namespace look = platform::look;
using platform::Rect;
using platform::Ref;
using platform::Vec2;

namespace {

constexpr Vec2 kPlainSize{240, 44};

float Fitted(float value, float min, float max) {
  // Not a number gives min. Unlike std::clamp this is also defined where max lies below min, and
  // then gives min too.
  return std::isnan(value) ? min : std::max(min, std::min(value, max));
}

// Room for the knob at both ends.
Rect Bar(const Rect& rect, float height, float knob) {
  // With a rect 240 wide and a knob of 30 the bar begins 15 further in and is 210 wide, so the
  // knob's middle reaches both ends without the knob leaving the rect.
  return {rect.x + knob / 2, rect.Center().y - height / 2, std::max(0.0f, rect.width - knob), height};
}

}  // namespace

Slider::Slider() {
  value_ = Fitted(value_, min_, max_);
  if (platform::detail::FieldValue("fill")) fill = static_cast<Ref<Image>>(scene["fill"]);
  if (!fill && image && image->track) fill = image;
  if (platform::detail::FieldValue("handle")) handle = static_cast<Ref<platform::Object>>(scene["handle"]);
}

void Slider::SetValue(float value) {
  value = Fitted(value, min_, max_);
  if (value == value_) return;
  value_ = value;
  Show();
  changed(value);
}

void Slider::SetRange(float min, float max) {
  min_ = min;
  max_ = max;
  SetValue(value_);
  // SetValue stops early when the value still fits, yet its place has changed: 5 is half of 0 to
  // 10 but a quarter of 0 to 20.
  Show();
}

float Slider::Part() const {
  return max_ > min_ ? (value_ - min_) / (max_ - min_) : 0;
}

void Slider::Show() {
  if (fill) fill->fillAmount = Part();
  if (handle) handle->SetAnchors({Part(), handle->AnchorMin().y}, {Part(), handle->AnchorMax().y});
}

bool Slider::IsGauge() const {
  return image && image->takesTouches == false;
}

float Slider::KnobWidth() const {
  if (handle) return handle->Size().x;
  return IsPlain() && !IsGauge() ? look::Get(look::Part::SliderKnob)->NativeSize().x : 0;
}

float Slider::KnobX() const {
  // A handle moves by its anchors over the full width, so no room is left for it here.
  const Rect bar = Bar(object.LocalRect(), 0, handle ? 0 : KnobWidth());
  return bar.x + bar.width * Part();
}

void Slider::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  grip_ = KnobX() - object.WorldMap().Inverse().Apply(event.World()).x;
  // Beside the knob it jumps to the finger; on it the distance is kept.
  if (std::abs(grip_) > KnobWidth() / 2) grip_ = 0;
  Follow(event);
}

void Slider::OnDrag(PointerEvent& event) {
  Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
  if (!Reacts()) return;
  const Rect bar = Bar(object.LocalRect(), 0, handle ? 0 : KnobWidth());
  const float x = object.WorldMap().Inverse().Apply(event.World()).x + grip_;
  // SetValue cuts what lies beyond the ends of the bar.
  if (bar.width > 0) SetValue(min_ + (max_ - min_) * (x - bar.x) / bar.width);
}

void Slider::OnCreated() {
  Selectable::OnCreated();
  Show();
}

Vec2 Slider::PlainSize() const {
  return IsPlain() ? kPlainSize : Vec2{};
}

void Slider::OnCopied(const Component& from) {
  const Slider& other = static_cast<const Slider&>(from);
  Selectable::OnCopied(from);
  min_ = other.min_;
  max_ = other.max_;
  // Set directly, so copying does not fire changed.
  value_ = other.value_;
  Show();
}

// What only shows something can be read also while nothing can be pressed.
void Slider::ShowState(WidgetState state, bool atOnce) {
  Selectable::ShowState(IsGauge() ? WidgetState::Normal : state, atOnce);
}

void Slider::DrawFace(platform::Painter& painter, const Rect& rect, bool isPlain) {
  if (!isPlain) return;
  constexpr float kEdge = 2;
  const float height = look::Get(look::Part::SliderBar)->NativeSize().y;
  const Rect track = Bar(rect, height, KnobWidth());
  const bool isAsleep = State() == WidgetState::Disabled && !IsGauge();
  const platform::Color color{1, 1, 1, isAsleep ? 0.35f : 1.0f};
  DrawPart(painter, look::Part::SliderBar, track, color);
  if (!fill && Part() > 0) {
    const look::Part colored = IsGauge() && Part() < 1 ? look::Part::GaugeFill : look::Part::SliderFill;
    const float room = track.width - 2 * kEdge, thickness = height - 2 * kEdge;
    // Never narrower than it is thick: with a thickness of 8 and room for 200, one hundredth would
    // be 2 and is drawn as 8.
    DrawPart(painter, colored,
             {track.x + kEdge, track.y + kEdge, std::max(thickness, room * Part()), thickness}, color);
  }
  if (handle || IsGauge()) return;
  const Vec2 size = look::Get(look::Part::SliderKnob)->NativeSize();
  DrawPart(painter, look::Part::SliderKnob,
           {KnobX() - size.x / 2, rect.Center().y - size.y / 2, size.x, size.y}, color);
}

}  // namespace ui
