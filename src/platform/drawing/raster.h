#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "platform/drawing/painter.h"

namespace platform {

// One corner of what is drawn: pixels from the upper left, texture coordinates from the upper left, 0 to 1,
// and a colour that is already multiplied by its alpha, 0 to 1.
struct Corner {
  float x, y, u, v;
  float r, g, b, a;
};

struct PixelArea {
  int left = 0, top = 0, right = 0, bottom = 0;  // right and bottom excluded
  friend bool operator==(const PixelArea&, const PixelArea&) = default;
  bool IsEmpty() const { return left >= right || top >= bottom; }
};

// Draws into memory where no graphics hardware does it. SDL's own software renderer needs ten to twenty times
// as long and knows neither smooth turned pictures nor all blends.
class Raster {
 public:
  Raster(int width, int height);

  int Width() const { return width_; }
  int Height() const { return height_; }
  std::vector<std::uint32_t>& Pixels() { return pixels_; }  // premultiplied

  // A convex polygon; `texture` may be nothing.
  void Draw(const Picture* texture, std::span<const Corner> corners, const PixelArea& clip, Blend blend);

 private:
  struct Plane;
  void DrawFlat(const Picture* texture, std::span<const Corner> corners, const Plane& plane,
                const PixelArea& clip, Blend blend);
  int width_, height_;
  std::vector<std::uint32_t> pixels_;
  std::vector<std::uint32_t> span_, room_;  // one row each, kept between calls
};

}  // namespace platform
