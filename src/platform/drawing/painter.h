#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string_view>

#include "platform/drawing/picture.h"
#include "platform/geometry.h"

struct SDL_Renderer;

namespace platform {

// The size of the picture in layout units; its origin is in the middle and y points up.
inline constexpr float kLayoutWidth = 1024, kLayoutHeight = 576;

// The numbers are those by which movies name them.
enum class Blend : std::uint8_t { Normal, Add, Layer, Erase, Mask, Multiply, Screen, Subtract };

enum class FillFrom : std::uint8_t { Left, Right, Bottom, Top };

enum class ScreenFilter : std::uint8_t { Sepia, Grey, Blur };

// Corners go round: lower left, upper left, upper right, lower right.
using Corners = std::array<Vec2, 4>;
Corners CornersOf(const Rect& rect);

// Draws in layout units into the current target. Pictures may be nothing: then nothing is drawn.
class Painter {
 public:
  // Without a renderer, or with one that knows too little, it draws into memory.
  explicit Painter(SDL_Renderer* renderer = nullptr);
  ~Painter();
  Painter(const Painter&) = delete;
  Painter& operator=(const Painter&) = delete;

  // Keeps map, colour, clip and blend, and puts them back at its end.
  class Scope {
   public:
    explicit Scope(Painter& painter);
    ~Scope();
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;

   private:
    Painter& painter_;
  };

  // These four last until the enclosing Scope ends.
  void Move(const Affine& inner);  // what is drawn next goes through `inner` first
  void Multiply(Color color);      // colour and alpha of all that is drawn next
  void Clip(const Rect& rect);     // only inside; a turned rectangle clips by its bounds
  void SetBlend(Blend blend);

  const Affine& Map() const;
  // Nothing drawn now could be seen: clipped away or transparent.
  bool IsHidden() const;
  // Target pixels for one unit here, for things that are made to measure.
  float PixelScale() const;
  // The nearest point that lies on a corner of a target pixel.
  Vec2 Snap(Vec2 point) const;

  void Quad(const PicturePtr& picture, const Corners& corners, const Corners& texture, Color color = {},
            const Material* material = nullptr);
  // `texture` is a part of the picture, 0 to 1 from the lower left corner.
  void Image(const PicturePtr& picture, const Rect& to, Color color = {}, const Material* material = nullptr,
             const Rect& texture = {0, 0, 1, 1});
  // Stretched over the box; a sprite with borders is drawn as nine slices unless `simple`.
  void Image(const SpritePtr& sprite, const Rect& box, Color color = {}, const Material* material = nullptr,
             bool simple = false);
  // Only the part `amount` of it, 0 to 1.
  void Filled(const SpritePtr& sprite, const Rect& to, FillFrom from, float amount, Color color = {},
              const Material* material = nullptr);

  void Fill(const Rect& rect, Color color);
  void Polygon(std::span<const Vec2> points, Color color);  // convex
  void Polygon(std::span<const Vec2> points, std::span<const Color> colors);
  void Line(Vec2 from, Vec2 to, float width, Color color);
  void Frame(const Rect& rect, float width, Color color);

  // What has been drawn so far, in the pixels of the target; nothing when it cannot be read.
  PicturePtr Capture();
  // Changes all that has been drawn so far.
  void Apply(ScreenFilter filter);
  // What `draw` draws on a transparent ground of this many units, with the origin in its middle. The picture
  // has the pixels that it needs to be drawn sharply in that size.
  PicturePtr Record(Vec2 size, const std::function<void(Painter&)>& draw);

 private:
  friend class Window;
  struct Inner;
  void Begin(int pixelWidth, int pixelHeight);  // clears the picture
  void Show(int left, int top);                 // puts it on the window
  void ForgetTextures();                        // after the graphics device was lost

  std::unique_ptr<Inner> inner_;
};

}  // namespace platform
