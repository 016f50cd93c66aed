#include "platform/look.h"

#include <array>
#include <cmath>

namespace platform::look {

namespace {

// Parts are drawn at twice their size, so that they stay sharp in larger windows.
constexpr int kDensity = 2;

struct Shape {
  int size;      // width and height in layout units
  float radius;  // of the corners
  Color fill, line;
  float lineWidth = 1;
};

float Mix(float a, float b, float part) {
  return a + (b - a) * part;
}

SpritePtr Rounded(const Shape& shape) {
  const int size = shape.size * kDensity;
  const float half = size / 2.0f, radius = shape.radius * kDensity, edge = shape.lineWidth * kDensity;
  std::vector<std::uint8_t> pixels;
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      const float dx = std::max(std::abs(x + 0.5f - half) - (half - radius), 0.0f);
      const float dy = std::max(std::abs(y + 0.5f - half) - (half - radius), 0.0f);
      const float inside = radius - std::hypot(dx, dy);  // distance to the edge
      const float alpha = std::clamp(inside + 0.5f, 0.0f, 1.0f);
      const float line = edge > 0 ? std::clamp(edge - inside + 0.5f, 0.0f, 1.0f) : 0;
      const Color color{Mix(shape.fill.r, shape.line.r, line), Mix(shape.fill.g, shape.line.g, line),
                        Mix(shape.fill.b, shape.line.b, line), Mix(shape.fill.a, shape.line.a, line) * alpha};
      for (float part : {color.r, color.g, color.b, color.a}) {
        pixels.push_back(static_cast<std::uint8_t>(std::lround(part * 255)));
      }
    }
  }
  const float border = std::ceil(shape.radius + shape.lineWidth) * kDensity;
  return Sprite::Make(Picture::Make(size, size, std::move(pixels)), {0, 0, size, size}, {0.5f, 0.5f},
                      {border, border, border, border}, 100.0f * kDensity);
}

SpritePtr Make(Part part) {
  switch (part) {
    case Part::Panel:
      return Rounded({24, 8, kPanel, kLine});
    case Part::Button:
      return Rounded({20, 6, kAccent, kAccent});
    default:
      return Rounded({20, 6, kPanel, kLine});
  }
}

}  // namespace

SpritePtr Get(Part part) {
  static std::array<SpritePtr, static_cast<std::size_t>(Part::Missing) + 1> parts;
  SpritePtr& sprite = parts.at(static_cast<std::size_t>(part));
  if (!sprite) sprite = Make(part);
  return sprite;
}

}  // namespace platform::look
