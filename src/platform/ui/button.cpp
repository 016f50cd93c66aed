#include "platform/ui/button.h"

#include "platform/log.h"
#include "platform/ui/text.h"

namespace ui {

namespace look = platform::look;
using platform::Rect;
using platform::Vec2;

namespace {

constexpr Vec2 kSmallest{120, 44};
constexpr float kMargin = 12;

look::Part Plate(WidgetState state) {
  switch (state) {
    case WidgetState::Highlighted:
      return look::Part::ButtonHighlighted;
    case WidgetState::Pressed:
      return look::Part::ButtonPressed;
    case WidgetState::Disabled:
      return look::Part::ButtonDisabled;
    default:
      return look::Part::Button;
  }
}

}  // namespace

Button::Button() = default;

void Button::OnPointerClick(PointerEvent&) {
  if (Reacts()) pressed();
}

Vec2 Button::PlainSize() const {
  if (!IsPlain()) return {};
  const float width = platform::PreferredWidth(text.empty() ? object.name : text,
                                               {.size = look::kTextSize, .markup = true, .wrap = false});
  return {std::clamp(std::ceil(width) + 2 * kMargin, kSmallest.x, 3 * kSmallest.x), kSmallest.y};
}

void Button::OnCopied(const Component& from) {
  Selectable::OnCopied(from);
  const Button& other = static_cast<const Button&>(from);
  text = other.text;
  isChosen = other.isChosen;
  sign = other.sign;
  bold_ = other.bold_;
  signSize_ = other.signSize_;
  align_ = other.align_;
}

// Gives the place where the words begin.
float Button::DrawSign(platform::Painter& painter, const Rect& inside, const std::string& words) const {
  constexpr float kGap = 6;
  const platform::TextStyle style{.size = WordsSize(), .bold = bold_, .wrap = false};
  const float width = words.empty() ? 0 : kGap + platform::PreferredWidth(words, style);
  const Vec2 whole = sign->NativeSize();
  const Vec2 size = whole * (signSize_ / std::max({whole.x, whole.y, 1.0f}));
  const bool isAside = align_ == platform::TextAlign::MiddleLeft;
  const float left = isAside ? inside.x : std::max(inside.x, inside.Center().x - (size.x + width) / 2);
  const platform::Color color{1, 1, 1, State() == WidgetState::Disabled && !isChosen ? 0.5f : 1.0f};
  painter.Image(sign, {left, inside.Center().y - size.y / 2, size.x, size.y}, color);
  return left + size.x + kGap;
}

void Button::DrawFace(platform::Painter& painter, const Rect& rect, bool isPlain) {
  const look::Part plate = isChosen ? look::Part::ButtonChosen : Plate(State());
  if (isPlain) DrawPart(painter, plate, rect);
  // Developers read the field's name.
  const bool isNamed =
      platform::log::IsEnabled() && isPlain && text.empty() && !sign && object.ChildCount() == 0;
  const std::string& words = isNamed ? object.name : text;
  if ((words.empty() && !sign) || object.Get<Text>()) return;
  // The words stand in the middle of the upper face, not on the lip below it.
  const platform::SpritePtr shown = isPlain ? look::Get(plate) : image ? image->Shown() : nullptr;
  const float lip = shown ? (shown->Edges().bottom - shown->Edges().top) * 50 / shown->PixelsPerUnit() : 0;
  Rect inside{rect.x + kMargin / 2, rect.y + lip, rect.width - kMargin, rect.height};
  platform::TextAlign align = align_;
  if (sign) {
    const float start = DrawSign(painter, inside, words);
    inside = {start, inside.y, inside.Right() - start, inside.height};
    align = platform::TextAlign::MiddleLeft;
  }
  if (!words.empty())
    DrawWords(painter, inside, words, WordsColor(), align,
              isChosen || (bold_ && State() != WidgetState::Disabled));
}

}  // namespace ui
