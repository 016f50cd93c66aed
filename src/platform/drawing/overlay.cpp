/*
 * Listeners of one shared event draw developer figures through an Overlay that lasts for a single
 * Draw call. Each text takes the next layout from a list shared by all frames, so the order of the
 * calls decides which layout is used again. Once the listeners are done, Draw drops the layouts
 * this frame did not need.
 */
#include "platform/drawing/overlay.h"

#include "platform/drawing/look.h"
#include "platform/drawing/painter.h"

namespace platform {

namespace {

constexpr Color kGround{0, 0, 0, 0.7f}, kFrame{1, 1, 1, 0.4f}, kText{1, 1, 1, 1};

// The n-th text of a frame is mostly the n-th of the last one.
std::vector<TextLayout>& Layouts() {
  static std::vector<TextLayout> layouts;
  return layouts;
}

// Turns the rectangle from upper left, y down, to middle, y up: {10, 5, 400, 30} becomes {-502,
// 253, 400, 30}, whose y is the lower edge.
Rect OnPicture(const Rect& rect) {
  return {rect.x - kLayoutWidth / 2, kLayoutHeight / 2 - rect.y - rect.height, rect.width, rect.height};
}

}  // namespace

Event<Overlay&>& Overlay::Drawing() {
  static Event<Overlay&> event;
  return event;
}

void Overlay::Draw(Painter& painter) {
  Overlay overlay(painter);
  Drawing()(overlay);
  if (Layouts().size() > overlay.texts_) Layouts().resize(overlay.texts_);
}

void Overlay::Box(const Rect& rect) {
  painter_.Fill(OnPicture(rect), kGround);
  painter_.Frame(OnPicture(rect), 1, kFrame);
}

void Overlay::Label(const Rect& rect, const std::string& text, float size) {
  Write(rect, text, {.size = size, .wrap = false});
}

void Overlay::TextArea(const Rect& rect, const std::string& text, float size) {
  constexpr float kEdge = 6;
  Box(rect);
  // Ends the clip with this text area, so that later figures are not cut by it.
  const Painter::Scope scope(painter_);
  painter_.Clip(OnPicture(rect));
  Write({rect.x + kEdge, rect.y + kEdge, rect.width - 2 * kEdge, rect.height - 2 * kEdge}, text,
        {.size = size});
}

void Overlay::Write(const Rect& rect, const std::string& text, const TextStyle& style) {
  if (texts_ == Layouts().size()) Layouts().emplace_back();
  TextLayout& layout = Layouts()[texts_++];
  const Rect place = OnPicture(rect);
  layout.Set(text, style, {place.width, place.height});
  layout.Draw(painter_, {place.x, place.y}, kText);
}

}  // namespace platform
