#pragma once
#include <string>
#include <vector>

#include "platform/drawing/text_layout.h"
#include "platform/objects/callback.h"

namespace platform {

class Painter;

// Figures for developers, over everything else. Whoever shows some draws them anew in each frame:
//   Overlay::Drawing().Add(this, [](Overlay& overlay) { overlay.Label({10, 5, 400, 30}, "30 fps"); });
// Rectangles are measured from the upper left corner of the picture, to the right and down.
class Overlay {
 public:
  static Event<Overlay&>& Drawing();
  static void Draw(Painter& painter);

  void Box(const Rect& rect);
  void Label(const Rect& rect, const std::string& text, float size = 20);  // with markup
  void TextArea(const Rect& rect, const std::string& text, float size = 14);

 private:
  explicit Overlay(Painter& painter) : painter_(painter) {}
  void Write(const Rect& rect, const std::string& text, const TextStyle& style);

  Painter& painter_;
  std::size_t texts_ = 0;
};

}  // namespace platform
