#include "platform/ui/button.h"

#include "platform/ui/text.h"

namespace ui {

namespace look = platform::look;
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
}

void Button::DrawFace(platform::Painter& painter, const platform::Rect& rect, bool isPlain) {
  if (isPlain) DrawPart(painter, isChosen ? look::Part::ButtonChosen : Plate(State()), rect);
  const bool isNamed = isPlain && text.empty() && object.ChildCount() == 0;
  if ((text.empty() && !isNamed) || object.Get<Text>()) return;
  const platform::Rect inside{rect.x + kMargin / 2, rect.y, rect.width - kMargin, rect.height};
  DrawWords(painter, inside, isNamed ? object.name : text,
            isPlain && !isChosen && State() == WidgetState::Disabled ? look::kFaintText : look::kText);
}

}  // namespace ui
