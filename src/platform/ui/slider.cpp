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
  return std::isnan(value) ? min : std::max(min, std::min(value, max));
}

// Room for the knob at both ends.
Rect Bar(const Rect& rect, float height, float knob) {
  return {rect.x + knob / 2, rect.Center().y - height / 2, std::max(0.0f, rect.width - knob), height};
}

}  // namespace

Slider::Slider() {
  value_ = Fitted(value_, min_, max_);
  if (platform::detail::FieldValue("fill")) fill = static_cast<Ref<Image>>(scene["fill"]);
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
  Show();
}

float Slider::Part() const {
  return max_ > min_ ? (value_ - min_) / (max_ - min_) : 0;
}

void Slider::Show() {
  if (fill) fill->fillAmount = Part();
  if (handle) handle->SetAnchors({Part(), handle->AnchorMin().y}, {Part(), handle->AnchorMax().y});
}

float Slider::KnobWidth() const {
  if (handle) return handle->Size().x;
  return IsPlain() ? look::Get(look::Part::SliderKnob)->NativeSize().x : 0;
}

float Slider::KnobX() const {
  const Rect bar = Bar(object.LocalRect(), 0, handle ? 0 : KnobWidth());
  return bar.x + bar.width * Part();
}

void Slider::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  grip_ = KnobX() - object.WorldMap().Inverse().Apply(event.World()).x;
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
  value_ = other.value_;
  Show();
}

void Slider::DrawFace(platform::Painter& painter, const Rect& rect, bool isPlain) {
  if (!isPlain) return;
  const platform::SpritePtr bar = look::Get(look::Part::SliderBar), knob = look::Get(look::Part::SliderKnob);
  const float height = bar->NativeSize().y;
  const Rect whole = Bar(rect, height, knob->NativeSize().x);
  DrawPart(painter, look::Part::SliderBar, whole);
  if (!fill) {
    const platform::Color color{1, 1, 1, State() == WidgetState::Disabled ? 0.6f : 1.0f};
    DrawPart(painter, look::Part::SliderFill, {whole.x, whole.y, whole.width * Part(), height}, color);
  }
  // One that cannot be pulled is a gauge.
  if (handle || State() == WidgetState::Disabled) return;
  const Vec2 size = knob->NativeSize();
  DrawPart(painter, look::Part::SliderKnob,
           {KnobX() - size.x / 2, rect.Center().y - size.y / 2, size.x, size.y});
}

}  // namespace ui
