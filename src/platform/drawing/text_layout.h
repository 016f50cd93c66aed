#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/geometry.h"

namespace platform {

class Painter;

enum class TextAlign : std::uint8_t {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight,
};

// #RRGGBB, #RRGGBBAA or a name such as red; nothing for anything else.
std::optional<Color> ParseColor(std::string_view text);

// Copies of the text below it. Each effect works on the result of the ones before it.
struct TextEffect {
  enum class Kind : std::uint8_t { Shadow, Outline, Outline8 };
  Kind kind = Kind::Outline;
  Color color{0, 0, 0, 1};
  Vec2 distance{1, -1};
  bool useTextAlpha = true;
  friend bool operator==(const TextEffect&, const TextEffect&) = default;
};

// What decides where the letters stand. Colour and effects do not, so they are given while drawing.
struct TextStyle {
  std::string font;  // resource name; an unknown one is the default font
  float size = 20;   // layout units from line to line are 1.2 times this
  TextAlign align = TextAlign::UpperLeft;
  bool bold = false, italic = false;
  bool markup = true;    // <b>, <i>, <size=n>, <color=…>; unknown tags stand as they are written
  bool wrap = true;      // at the width of the box
  bool phrases = true;   // lines end where phrases do; off for a text that grows letter by letter
  bool overflow = true;  // lines below the box are drawn as well
  float lineSpacing = 1;
  bool bestFit = false;             // the largest whole size that fits the box
  float minSize = 10, maxSize = 0;  // for best fit; 0: up to `size`
  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// A text set in a box. Setting what is already there costs a comparison.
class TextLayout {
 public:
  TextLayout();
  ~TextLayout();
  TextLayout(TextLayout&&) noexcept;
  TextLayout& operator=(TextLayout&&) noexcept;

  void Set(std::string_view text, const TextStyle& style, Vec2 box);

  // `lowerLeft` is the corner of the box.
  void Draw(Painter& painter, Vec2 lowerLeft, Color color, std::span<const TextEffect> effects = {}) const;

  Vec2 Size() const;       // of the letters as they stand
  float FontSize() const;  // after best fit
  int LineCount() const;

  // For text fields. Positions count bytes of the text without markup; places are measured from the lower
  // left corner of the box.
  Rect Caret(std::size_t position) const;
  std::size_t PositionAt(Vec2 place) const;

 private:
  struct Inner;
  std::unique_ptr<Inner> inner_;
};

// The width without wrapping, and the height when wrapped at `width` (0: not wrapped).
float PreferredWidth(std::string_view text, const TextStyle& style);
float PreferredHeight(std::string_view text, const TextStyle& style, float width);

}  // namespace platform
