/*
 * Serves the drawing side of pictures: decoding put off until it is needed, the SDL texture, and
 * altered copies. Texture creates the upload once for each device and afterwards sends just the
 * area that Paste has marked. Half, Grey, Shape, Covered and Glow keep their results in the Copies
 * of the picture, which Paste discards; Sepia and Blurred compute a new picture at each call. The
 * arithmetic works on channels multiplied by alpha, and its results have to stay so, with no
 * colour above its alpha.
 */
#include "platform/drawing/picture_store.h"

#include <algorithm>

#include "platform/drawing/picture_parts.h"
#include "platform/log.h"

namespace platform {

namespace {

// `value` times a fraction of 255, rounded: 255 leaves it as it is, and Part(128, 128) is 64.
int Part(int value, int of255) {
  return (value * of255 + 127) / 255;
}

// A picture of the same size; `change` gets each texel and its place.
template <class Change>
PicturePtr Processed(const Picture& picture, Change change) {
  const int width = picture.Width(), height = picture.Height();
  std::vector<std::uint32_t> texels(static_cast<std::size_t>(width) * height);
  const std::uint32_t* from = picture.Texels();
  std::size_t i = 0;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x, ++i) texels[i] = Pack(change(Unpack(from[i]), x, y));
  }
  PicturePtr result = Picture::MakeMultiplied(width, height, std::move(texels));
  // `result` is not null, since the size comes from an existing picture and the texels were
  // counted from it.
  result->filter = picture.filter;
  return result;
}

// `change` also gets the texel of `other` that lies there when both are stretched to one size.
template <class Change>
PicturePtr Combined(const Picture& picture, const Picture& other, Change change) {
  // The texels of `other` are fetched once, not for each texel of the picture.
  return Processed(picture, [&, texels = other.Texels()](Texel texel, int x, int y) {
    // Multiplied before it is divided, so the result stays below the height of `other`: row 99 of
    // 100 falls on row 49 of 50.
    const std::size_t row = static_cast<std::size_t>(y) * other.Height() / picture.Height();
    const std::size_t column = static_cast<std::size_t>(x) * other.Width() / picture.Width();
    return change(texel, Unpack(texels[row * other.Width() + column]));
  });
}

}  // namespace

PicturePtr PictureStore::DecodeLater(std::string bytes, std::string name) {
  const auto head = PictureHead::Read(bytes, name);
  if (!head) return nullptr;
  // The size is known from here on, while the pixels stay in the file until they are asked for.
  // Unlike with Picture::Decode, damage in them shows only then, as transparent texels and not as
  // null. `name` is copied here because the next line moves it.
  PicturePtr picture(new Picture(head->width, head->height, PicturePixels(std::move(bytes), *head, name)));
  picture->name_ = std::move(name);
  picture->pixelsPerUnit = head->pixelsPerUnit;
  return picture;
}

bool PictureStore::IsReady(const Picture& picture) {
  return picture.pixels_->AreReady();
}

SDL_Texture* PictureStore::Texture(Picture& picture, SDL_Renderer* renderer, const LifeTag& device) {
  const auto setFilter = [&](Picture::Uploaded& uploaded) {
    uploaded.filter = picture.filter;
    SDL_SetTextureScaleMode(uploaded.texture,
                            picture.filter == Filter::Point ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
  };
  // Once the device is gone its textures are gone too; the old Uploaded sees that from its tag and
  // does not destroy its texture again.
  if (!picture.uploaded_ || !picture.uploaded_->device.IsAlive()) {
    picture.uploaded_ = std::make_unique<Picture::Uploaded>();
    Picture::Uploaded& fresh = *picture.uploaded_;
    fresh.device = device;
    fresh.texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                      picture.width_, picture.height_);
    if (!fresh.texture) {
      log::Warning("a picture of " + std::to_string(picture.width_) + " × " +
                   std::to_string(picture.height_) + " cannot be drawn: " + SDL_GetError());
      // The Uploaded stays behind without a texture, so later calls return null below and neither
      // try nor warn again until the device changes.
      return nullptr;
    }
    // Marks everything as changed, so that the step below does the first upload as well.
    fresh.changed = {0, 0, picture.width_, picture.height_};
    setFilter(fresh);
  }
  Picture::Uploaded& uploaded = *picture.uploaded_;
  if (!uploaded.texture) return nullptr;
  if (!SDL_RectEmpty(&uploaded.changed)) {
    const SDL_Rect& area = uploaded.changed;
    // The source starts at the first changed texel, but its rows are those of the whole picture:
    // in one 10 wide, an area at x = 3, y = 2 starts 23 texels in.
    SDL_UpdateTexture(uploaded.texture, &area,
                      picture.Texels() + static_cast<std::size_t>(area.y) * picture.width_ + area.x,
                      picture.width_ * 4);
    uploaded.changed = {};
  }
  if (uploaded.filter != picture.filter) setFilter(uploaded);
  return uploaded.texture;
}

Picture::Copies& PictureStore::Copies(Picture& picture) {
  if (!picture.copies_) picture.copies_ = std::make_unique<Picture::Copies>();
  return *picture.copies_;
}

namespace {

PicturePtr MakeHalf(const Picture& picture) {
  // An odd last row or column is left out, 5 becoming 2, but a side never gets smaller than 1.
  const int width = std::max(picture.Width() / 2, 1), height = std::max(picture.Height() / 2, 1);
  std::vector<std::uint32_t> texels(static_cast<std::size_t>(width) * height);
  std::uint32_t* next = texels.data();
  for (int y = 0; y < height; ++y) {
    const std::uint32_t* above = picture.Texels() + static_cast<std::size_t>(y) * 2 * picture.Width();
    // A picture of one row has nothing below; the row counts twice, as the column does for a width
    // of 1.
    const std::uint32_t* below = picture.Height() > 1 ? above + picture.Width() : above;
    for (int x = 0; x < width; ++x) {
      const int left = x * 2, right = std::min(left + 1, picture.Width() - 1);
      // Two channels at a time.
      const auto mean = [&](int shift) {
        constexpr std::uint32_t kTwo = 0x00ff00ff;
        const auto of = [&](std::uint32_t texel) { return texel >> shift & kTwo; };
        // Each channel has 16 bits of room here, and four of them sum to at most 1020, so nothing
        // runs into the neighbour.
        const std::uint32_t sum = of(above[left]) + of(above[right]) + of(below[left]) + of(below[right]);
        // The 2 added to each channel rounds the mean: 10, 10, 11 and 11 give 44 / 4 = 11. The
        // mask removes the bits that the shift pushes from the upper channel into the lower.
        return (sum + 0x00020002) >> 2 & kTwo;
      };
      *next++ = mean(0) | mean(8) << 8;
    }
  }
  return Picture::MakeMultiplied(width, height, std::move(texels));
}

}  // namespace

// The reference points into the Copies of the picture and is void after a Paste; copy the pointer
// to keep it longer. The same goes for Grey and Shape.
const PicturePtr& PictureStore::Half(Picture& picture) {
  PicturePtr& half = Copies(picture).half;
  if (!half) half = MakeHalf(picture);
  return half;
}

const PicturePtr& PictureStore::Grey(Picture& picture) {
  PicturePtr& grey = Copies(picture).grey;
  if (!grey) {
    grey = Processed(picture, [](Texel t, int, int) {
      // The weights add up to 256, so white stays white and the light cannot exceed the alpha.
      const int light = (t.r * 77 + t.g * 150 + t.b * 29) >> 8;
      return Texel{light, light, light, t.a};
    });
  }
  return grey;
}

const PicturePtr& PictureStore::Shape(Picture& picture) {
  PicturePtr& shape = Copies(picture).shape;
  // Alpha in every channel is white in multiplied form: the outline of the picture without its
  // colours.
  if (!shape) shape = Processed(picture, [](Texel t, int, int) { return Texel{t.a, t.a, t.a, t.a}; });
  return shape;
}

PicturePtr PictureStore::Sepia(const Picture& picture) {
  return Processed(picture, [](Texel t, int, int) {
    const int light = (t.r * 77 + t.g * 150 + t.b * 29) >> 8;
    // Red is the one factor above 256 and could pass the alpha: a light of 250 gives 268, which is
    // held at 255 in an opaque texel.
    return Texel{std::min(light * 275 >> 8, t.a), light * 238 >> 8, light * 186 >> 8, t.a};
  });
}

PicturePtr PictureStore::Blurred(const Picture& picture) {
  // A quarter of the size makes a blur four times as wide for a sixteenth of the work.
  const PicturePtr half = MakeHalf(picture), small = MakeHalf(*half);
  const int width = small->Width(), height = small->Height();
  constexpr int kReach = 2;
  std::vector<std::uint32_t> from(small->Texels(),
                                  small->Texels() + static_cast<std::size_t>(width) * height);
  std::vector<std::uint32_t> to(from.size());
  // Every texel becomes the mean of its neighbours in a line; the sum moves along with it.
  const auto smooth = [&](int lines, int nextLine, int length, int next) {
    for (int line = 0; line < lines; ++line) {
      const std::size_t first = static_cast<std::size_t>(line) * nextLine;
      const auto at = [&](int i) {
        // Beyond the ends the outermost texel repeats, so the edges do not darken.
        return Unpack(from[first + static_cast<std::size_t>(std::clamp(i, 0, length - 1)) * next]);
      };
      Texel sum{};
      const auto add = [&](Texel t, int times) {
        sum = {sum.r + t.r * times, sum.g + t.g * times, sum.b + t.b * times, sum.a + t.a * times};
      };
      // The sum starts with the five texels around place 0, from -2 to 2.
      for (int i = -kReach; i <= kReach; ++i) add(at(i), 1);
      for (int i = 0; i < length; ++i) {
        constexpr int kCount = 2 * kReach + 1;
        to[first + static_cast<std::size_t>(i) * next] =
            Pack({sum.r / kCount, sum.g / kCount, sum.b / kCount, sum.a / kCount});
        // Moves the window on by one: after place 0, texel 3 comes in and -2 goes out. The work
        // for a texel thus does not grow with `kReach`.
        add(at(i + kReach + 1), 1);
        add(at(i - kReach), -1);
      }
    }
    // The latest result is always in `from`, for the next call and for the return at the end.
    from.swap(to);
  };
  // A second pass over the flat mean weights near texels more than far ones, which looks softer.
  for (int pass = 0; pass < 2; ++pass) {
    smooth(height, width, width, 1);
    smooth(width, 1, height, width);
  }
  return Picture::MakeMultiplied(width, height, std::move(from));
}

namespace {

// A face changes every few seconds; the copies of faces that are gone go too.
template <class Pairs, class Make>
PicturePtr Paired(Pairs& pairs, const PicturePtr& other, Make make) {
  std::erase_if(pairs, [](const auto& pair) { return pair.other.expired(); });
  for (const auto& pair : pairs) {
    // The pair holds `other` weakly, so a kept result does not keep the other picture alive.
    if (pair.other.lock() == other) return pair.result;
  }
  // At most four results are kept; the one made first gives way.
  if (pairs.size() >= 4) pairs.erase(pairs.begin());
  pairs.push_back({other, make()});
  return pairs.back().result;
}

}  // namespace

PicturePtr PictureStore::Covered(Picture& picture, const PicturePtr& cover) {
  return Paired(Copies(picture).covered, cover, [&] {
    return Combined(picture, *cover, [](Texel below, Texel above) {
      // What the cover leaves free lets the picture through. Half covered by red 128 at alpha 128,
      // an opaque red of 255 gives 128 + Part(255, 127) = 255.
      const int rest = 255 - above.a;
      return Texel{above.r + Part(below.r, rest), above.g + Part(below.g, rest),
                   above.b + Part(below.b, rest), above.a + Part(below.a, rest)};
    });
  });
}

PicturePtr PictureStore::Glow(Picture& picture, const PicturePtr& light) {
  return Paired(Copies(picture).glow, light, [&] {
    return Combined(picture, *light, [](Texel shape, Texel glow) {
      // The light shows only where the shape is opaque. All four channels shrink alike, so the
      // result is still multiplied by its alpha: a glow of 200 on a shape of alpha 128 gives 100.
      return Texel{Part(glow.r, shape.a), Part(glow.g, shape.a), Part(glow.b, shape.a),
                   Part(glow.a, shape.a)};
    });
  });
}

}  // namespace platform
