#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/geometry.h"

namespace platform {

class Picture;
class PicturePixels;
class Sprite;
class Material;
using PicturePtr = std::shared_ptr<Picture>;
using SpritePtr = std::shared_ptr<const Sprite>;
using MaterialPtr = std::shared_ptr<Material>;

enum class Filter : std::uint8_t { Smooth, Point };

// A picture in memory, uploaded when it is first drawn. Pixels are red, green, blue, alpha, the top row
// first.
class Picture {
 public:
  // PNG, JPEG or WebP; nothing when the bytes are none of these.
  static PicturePtr Decode(std::string_view bytes, std::string name = {});
  // Nothing when the sizes are not positive or do not fit the pixels.
  static PicturePtr Make(int width, int height, const std::vector<std::uint8_t>& pixels);
  // From and to colours that are already multiplied by their alpha, as painters use them.
  static PicturePtr MakeMultiplied(int width, int height, std::vector<std::uint32_t> texels);
  const std::uint32_t* Texels() const;

  Picture(const Picture&) = delete;
  Picture& operator=(const Picture&) = delete;
  ~Picture();

  int Width() const { return width_; }
  int Height() const { return height_; }
  std::vector<std::uint8_t> Pixels() const;
  Color At(int x, int y) const;  // from the upper left corner; outside it is transparent

  // Replaces a part of the pixels. What lies outside is cut off.
  void Paste(int x, int y, int width, int height, const std::uint8_t* pixels);

  std::string EncodePng() const;
  bool SavePng(const std::string& path) const;

  Filter filter = Filter::Smooth;
  // What a sprite of the whole picture has. 200 for a PNG that says 144 dots an inch: it is drawn twice as
  // large as it is shown, to be sharp on a large screen.
  float pixelsPerUnit = 100;

  // For developers who look for what fills the memory.
  static std::vector<const Picture*> Every();  // in the order of their making
  int Id() const { return id_; }
  const std::string& Name() const { return name_; }  // where it came from; empty for those made here
  std::size_t Bytes() const;                         // none until it is decoded

 private:
  friend class PictureStore;
  struct Uploaded;
  struct Copies;
  Picture(int width, int height, PicturePixels pixels);

  const int id_;
  std::string name_;
  int width_, height_;
  const std::unique_ptr<PicturePixels> pixels_;
  std::unique_ptr<Uploaded> uploaded_;
  std::unique_ptr<Copies> copies_;
};

// A part of a picture, counted in pixels from its upper left corner.
struct Cut {
  int x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(const Cut&, const Cut&) = default;
};

// The edges that keep their size when a sprite is stretched, in pixels.
struct Border {
  float left = 0, bottom = 0, right = 0, top = 0;
  friend bool operator==(const Border&, const Border&) = default;
  bool IsEmpty() const { return *this == Border(); }
};

class Sprite {
 public:
  // The whole picture with the pivot in its middle; nothing for no picture.
  static SpritePtr Whole(PicturePtr picture);
  // The cut is kept inside the picture.
  static SpritePtr Make(PicturePtr picture, Cut cut, Vec2 pivot = {0.5f, 0.5f}, Border border = {},
                        float pixelsPerUnit = 100, float overhang = 0);

  const PicturePtr& Texture() const { return picture_; }
  const Cut& Pixels() const { return cut_; }
  Vec2 Pivot() const { return pivot_; }  // parts of the size, from the lower left corner
  const Border& Edges() const { return border_; }
  float PixelsPerUnit() const { return pixelsPerUnit_; }
  // How far it reaches beyond the box that it is drawn in, on all sides: its shadow or its light.
  float Overhang() const { return overhang_; }

  // In layout units: a picture with 100 pixels per unit is shown pixel by pixel.
  Vec2 NativeSize() const {
    return Vec2(cut_.width, cut_.height) * (100 / pixelsPerUnit_) - Vec2{2 * overhang_, 2 * overhang_};
  }
  // The cut as texture coordinates: 0 to 1 from the lower left corner of the picture.
  Rect TextureRect() const;

 private:
  Sprite() = default;
  PicturePtr picture_;
  Cut cut_;
  Vec2 pivot_;
  Border border_;
  float pixelsPerUnit_ = 100, overhang_ = 0;
};

// How a picture is coloured while it is drawn. A widget changes only its own copy.
class Material {
 public:
  enum class Look : std::uint8_t {
    Picture,  // `tint` multiplies, alpha included; `additive` is added; `subTexture` lies over the picture
    Grey,     // the same without colours
    Figure,   // `tint` is added, black changes nothing; `subTexture` glows in `subColor` on the figure and
              // fades upwards by `decay`
  };

  explicit Material(Look look = Look::Picture);
  // "picture", "grey" or "figure"; nothing for any other name.
  static MaterialPtr Named(std::string_view name);
  MaterialPtr Copy() const { return std::make_shared<Material>(*this); }

  Look look;
  Color color;  // multiplies in every look
  Color tint, additive, subColor;
  PicturePtr subTexture;
  float decay = 0;
};

}  // namespace platform
