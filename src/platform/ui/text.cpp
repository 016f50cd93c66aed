#include "platform/ui/text.h"

#include "platform/drawing/look.h"
#include "platform/drawing/painter.h"

namespace ui {

using platform::Vec2;

Text::Text() : Graphic(platform::look::kText), laidOut_(platform::detail::IsLaidOut()) {
  style.font = scene("font", style.font);
  style.size = scene("fontSize", style.size);
  style.align = scene("align", style.align);
  style.bold = scene("bold", style.bold);
  style.italic = scene("italic", style.italic);
  style.markup = scene("markup", style.markup);
  style.wrap = scene("wrap", style.wrap);
  style.overflow = scene("overflow", style.overflow);
  style.lineSpacing = scene("lineSpacing", style.lineSpacing);
  style.bestFit = scene("bestFit", style.bestFit);
  style.minSize = scene("minSize", style.minSize);
  style.maxSize = scene("maxSize", style.maxSize);
}

Vec2 Text::Measure(const std::string& shown, float width) const {
  if (!measured_ || measured_->text != shown || measured_->style != style || measured_->width != width) {
    const Vec2 size{std::ceil(platform::PreferredWidth(shown, style)),
                    std::ceil(platform::PreferredHeight(shown, style, width))};
    measured_ = std::make_unique<Measured>(Measured{shown, style, width, size});
  }
  return measured_->size;
}

Vec2 Text::PreferredSize() const {
  return Measure(text, object.Size().x);
}

// It stands where the words would.
platform::Rect Text::PlateIn(const platform::Rect& rect) const {
  const float room = style.wrap ? rect.width - 2 * platePadding.x : 0;
  const Vec2 words = Measure(text, room);
  const float width =
      std::max(plateSize.x, (room > 0 ? std::min(words.x, room) : words.x) + 2 * platePadding.x);
  const float height = std::max(plateSize.y, words.y + 2 * platePadding.y);
  const int place = static_cast<int>(style.align);
  return {rect.x + (rect.width - width) * static_cast<float>(place % 3) / 2,
          rect.y + (rect.height - height) * static_cast<float>(2 - place / 3) / 2, width, height};
}

void Text::Draw(platform::Painter& painter, const platform::Rect& rect) {
  if (!object.IsPlaced() && (!measured_ || measured_->text != (text.empty() ? object.name : text))) {
    object.ArrangeLater();
  }
  if (painter.IsHidden()) return;
  if (text.empty()) {
    if (laidOut_) return;
    layout_.Set(object.name, style, {rect.width, rect.height});
    layout_.Draw(painter, {rect.x, rect.y}, platform::look::kText.WithAlpha(0.6f));
    return;
  }
  std::vector<platform::TextEffect> effects;
  for (const Component* component : object.Components()) {
    if (component->role == platform::Role::TextEffect && component->IsEnabled()) {
      effects.push_back(static_cast<const TextEffect*>(component)->Settings());
    }
  }
  if (!plate) {
    layout_.Set(text, style, {rect.width, rect.height});
    return layout_.Draw(painter, {rect.x, rect.y}, color, effects);
  }
  const platform::Rect below = PlateIn(rect);
  painter.Image(plate, below, {1, 1, 1, color.a});
  const Vec2 room = Vec2{below.width, below.height} - platePadding * 2;
  platform::TextStyle centred = style;
  const bool isOneLine = Measure(text, style.wrap ? room.x : 0).y < 2 * style.size;
  centred.align = isOneLine ? platform::TextAlign::MiddleCenter : platform::TextAlign::MiddleLeft;
  layout_.Set(text, centred, room);
  layout_.Draw(painter, Vec2{below.x, below.y} + platePadding, color, effects);
}

// Code gives most texts their words later: there is room for some from the start.
Vec2 Text::PlainSize() const {
  constexpr float kNarrowest = 120, kWidest = 480;
  const std::string& shown = text.empty() ? object.name : text;
  const Vec2 size = Measure(shown, kWidest);
  return {std::clamp(size.x, kNarrowest, kWidest), size.y};
}

void Text::OnCopied(const Component& from) {
  const Text& other = static_cast<const Text&>(from);
  Graphic::OnCopied(from);
  text = other.text;
  style = other.style;
  plate = other.plate;
  plateSize = other.plateSize;
  platePadding = other.platePadding;
}

void TextEffect::OnCopied(const Component& from) {
  const TextEffect& other = static_cast<const TextEffect&>(from);
  color = other.color;
  distance = other.distance;
  useTextAlpha = other.useTextAlpha;
}

}  // namespace ui
