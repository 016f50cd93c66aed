/*
 * Fills convex polygons into premultiplied 32-bit pixels held in memory. Draw turns away wild
 * coordinates and describes texture place and colour as linear functions of x and y, for the whole
 * polygon or triangle by triangle. DrawFlat then goes down the rows: it finds where the polygon
 * crosses the middle of a row, gets as many source texels, straight from the texture or through
 * the row buffer span_, and blends them into the target. The blends work on two pixels at once in
 * 16-bit lanes, whose values must be back within 255 before they are stored.
 */
#include "platform/drawing/raster.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

namespace platform {

namespace {

using Pixel = std::uint32_t;

// Two pixels with room for products; compilers turn this into the vector instructions of any processor.
using Words = std::uint16_t __attribute__((vector_size(16)));
using Bytes = std::uint8_t __attribute__((vector_size(8)));

// Takes exactly two pixels from any address, aligned or not, so a lone last pixel must be padded
// first, as in MixRow.
Words Load(const Pixel* two) {
  Bytes bytes;
  std::memcpy(&bytes, two, 8);
  return __builtin_convertvector(bytes, Words);
}

// Narrowing keeps only the low byte of a lane: 256 would be stored as 0.
void Store(Pixel* two, Words words) {
  const Bytes bytes = __builtin_convertvector(words, Bytes);
  std::memcpy(two, &bytes, 8);
}

// 0…255 to 0…256, so that a full value changes nothing.
Words Full(Words value) {
  // 255 becomes 256 and 128 becomes 129, while values below 128 stay.
  return value + (value >> 7);
}
// Rounded, so that white under a thin veil of white stays white.
Words Times(Words value, Words full) {
  // The largest product, 255 · 256 + 128 = 65408, still fits a lane. White under white of alpha
  // 128: (255 · 127 + 128) >> 8 = 127, and 127 + 128 = 255; without rounding it would be 254.
  return (value * full + 128) >> 8;
}
Words Alpha(Words value) {
  return __builtin_shufflevector(value, value, 3, 3, 3, 3, 7, 7, 7, 7);
}
Words Limit(Words sum) {
  // The comparison fills a lane with ones where it holds: 300 becomes 65535, and & 255 leaves 255.
  return (sum | reinterpret_cast<Words>(sum > 255)) & 255;
}

template <class Mix>
void MixRow(Pixel* to, const Pixel* from, int count, Words color, Mix mix) {
  int i = 0;
  for (; i + 1 < count; i += 2) Store(to + i, mix(Times(Load(from + i), color), Load(to + i)));
  // An odd last pixel goes through padded pairs, so that nothing beyond the row is read or
  // written.
  if (i < count) {
    const Pixel source[2] = {from[i], 0};
    Pixel target[2] = {to[i], 0};
    Store(target, mix(Times(Load(source), color), Load(target)));
    to[i] = target[0];
  }
}

// Most of a picture is opaque or empty, and neither needs mixing.
template <class Mix>
void CoverRow(Pixel* to, const Pixel* from, int count, Pixel color, Words by, Mix mix) {
  constexpr int kRun = 8;
  const bool isPlain = color == 0xffffffff;
  int i = 0;
  for (; i + kRun <= count; i += kRun) {
    // `common` keeps alpha 255 only if all eight pixels are opaque, and `any` is 0 only if all are
    // wholly empty. Colour counts too, since a pixel of alpha 0 with colour still adds light.
    Pixel common = 0xffffffff, any = 0;
    for (int k = 0; k < kRun; ++k) {
      common &= from[i + k];
      any |= from[i + k];
    }
    if (isPlain && common >> 24 == 255) {
      std::memcpy(to + i, from + i, kRun * sizeof(Pixel));
    } else if (any) {
      MixRow(to + i, from + i, kRun, by, mix);
    }
  }
  MixRow(to + i, from + i, count - i, by, mix);
}

void BlendRow(Pixel* to, const Pixel* from, int count, Pixel color, Blend blend) {
  const Pixel two[2] = {color, color};
  const Words by = Full(Load(two));
  switch (blend) {
    case Blend::Normal:
    case Blend::Layer:
      // The sum needs no Limit as long as no colour exceeds its alpha, in picture and tint alike:
      // Times(255, 256 - Full(a)) is 255 - a, which leaves room for a.
      CoverRow(to, from, count, color, by,
               [](Words s, Words t) { return s + Times(t, 256 - Full(Alpha(s))); });
      break;
    case Blend::Add:
      MixRow(to, from, count, by, [](Words s, Words t) { return Limit(s + t); });
      break;
    case Blend::Multiply:
      MixRow(to, from, count, by,
             [](Words s, Words t) { return Limit(Times(t, Full(s)) + Times(t, 256 - Full(Alpha(s)))); });
      break;
    case Blend::Screen:
      MixRow(to, from, count, by, [](Words s, Words t) { return Limit(s + Times(t, 256 - Full(s))); });
      break;
    case Blend::Subtract: {
      // The zeros make the factor of the alpha lanes 256, so alpha stays while white turns the
      // colours black.
      const Words colors{1, 1, 1, 0, 1, 1, 1, 0};
      MixRow(to, from, count, by, [&](Words s, Words t) { return Times(t, 256 - Full(s) * colors); });
      break;
    }
    case Blend::Erase:
      MixRow(to, from, count, by, [](Words s, Words t) { return Times(t, 256 - Full(Alpha(s))); });
      break;
    case Blend::Mask:
      MixRow(to, from, count, by, [](Words s, Words t) { return Times(t, Full(Alpha(s))); });
      break;
  }
}

// One colour over all.
void CoverEvenly(Pixel* to, int count, Pixel color) {
  if (color >> 24 == 255) {
    std::fill_n(to, count, color);
    return;
  }
  const Pixel two[2] = {color, color};
  const Words source = Load(two), rest = 256 - Full(Alpha(source));
  int i = 0;
  for (; i + 1 < count; i += 2) Store(to + i, source + Times(Load(to + i), rest));
  if (i < count) {
    Pixel last[2] = {to[i], 0};
    Store(last, source + Times(Load(last), rest));
    to[i] = last[0];
  }
}

Pixel Pack(const std::array<float, 4>& color) {
  Pixel result = 0;
  for (int i = 0; i < 4; ++i) {
    // Alpha goes into the top byte, where Alpha() looks for it. Clamping keeps a value from
    // spilling into its neighbour.
    result |= static_cast<Pixel>(std::clamp(color[i], 0.0f, 1.0f) * 255 + 0.5f) << (8 * i);
  }
  return result;
}

// Texels along a line through a picture, in 16.16.
struct Walk {
  std::int64_t s, t, ds, dt;
};

void ReadNearest(const Picture& picture, Walk at, Pixel* to, int count) {
  const int width = picture.Width(), height = picture.Height();
  for (int i = 0; i < count; ++i, at.s += at.ds, at.t += at.dt) {
    // The shift rounds down, below zero too, and the clamp repeats the edge. The picture needs at
    // least one texel.
    const auto x = std::clamp<std::int64_t>(at.s >> 16, 0, width - 1);
    const auto y = std::clamp<std::int64_t>(at.t >> 16, 0, height - 1);
    to[i] = picture.Texels()[y * width + x];
  }
}

// Between two neighbours: `part` of 256 lies on the right one.
Pixel MixSides(Words two, std::uint16_t part) {
  const std::uint16_t rest = 256 - part;
  // The weights add up to 256, so the sum of both products stays within 65280. Left 100, right
  // 200, part 64: (100 · 192 + 200 · 64) >> 8 = 125.
  const Words parts = two * Words{rest, rest, rest, rest, part, part, part, part};
  Pixel result[2];
  Store(result, (parts + __builtin_shufflevector(parts, parts, 4, 5, 6, 7, 0, 1, 2, 3)) >> 8);
  return result[0];
}

Words MixRows(Words above, Words below, std::uint16_t part) {
  return (above * static_cast<std::uint16_t>(256 - part) + below * part) >> 8;
}

void ReadSmooth(const Picture& picture, Walk at, Pixel* to, int count) {
  const std::int64_t width = picture.Width(), height = picture.Height();
  const Pixel* texels = picture.Texels();
  for (int i = 0; i < count; ++i, at.s += at.ds, at.t += at.dt) {
    const std::int64_t x = at.s >> 16, y = at.t >> 16;
    // The upper 8 bits of the fraction are the weight. At -0.25, x is -1 and partX is 192.
    const std::uint16_t partX = at.s >> 8 & 255, partY = at.t >> 8 & 255;
    if (x >= 0 && y >= 0 && x + 1 < width && y + 1 < height) {
      const Pixel* above = texels + y * width + x;
      to[i] = MixSides(MixRows(Load(above), Load(above + width), partY), partX);
    } else {
      const std::int64_t left = std::clamp<std::int64_t>(x, 0, width - 1);
      const std::int64_t right = std::clamp<std::int64_t>(x + 1, 0, width - 1);
      const Pixel* above = texels + std::clamp<std::int64_t>(y, 0, height - 1) * width;
      const Pixel* below = texels + std::clamp<std::int64_t>(y + 1, 0, height - 1) * width;
      const Pixel high[2] = {above[left], above[right]}, low[2] = {below[left], below[right]};
      to[i] = MixSides(MixRows(Load(high), Load(low), partY), partX);
    }
  }
}

// The same along a row of the picture: its two rows are mixed once for all pixels. `room` is lent for that.
void ReadSmoothRow(const Picture& picture, Walk at, Pixel* to, int count, std::vector<Pixel>& room) {
  // Needs a walk with dt 0. Rows are mixed before sides, as in ReadSmooth, so both ways give the
  // same pixels.
  const std::int64_t width = picture.Width(), height = picture.Height();
  const std::int64_t end = at.s + at.ds * (count - 1);
  const std::int64_t first = std::min(at.s, end) >> 16, last = (std::max(at.s, end) >> 16) + 1;
  // `mixed` has room for one repeated texel on either side; a walk that goes farther out takes the
  // general way.
  if (first < -1 || last > width) return ReadSmooth(picture, at, to, count);
  const std::int64_t y = at.t >> 16;
  const Pixel* above = picture.Texels() + std::clamp<std::int64_t>(y, 0, height - 1) * width;
  const Pixel* below = picture.Texels() + std::clamp<std::int64_t>(y + 1, 0, height - 1) * width;
  const std::uint16_t partY = at.t >> 8 & 255;
  // One texel more on both sides, where the edge is repeated.
  room.resize(std::max<std::size_t>(room.size(), width + 3));
  Pixel* mixed = room.data() + 1;
  const std::int64_t from = std::max<std::int64_t>(first, 0), until = std::min(last, width - 1);
  std::int64_t x = from;
  for (; x < until; x += 2) Store(mixed + x, MixRows(Load(above + x), Load(below + x), partY));
  // A single texel remains, and loading a pair here could read past the end of the picture.
  if (x == until) {
    const Pixel high[2] = {above[x], 0}, low[2] = {below[x], 0};
    Store(mixed + x, MixRows(Load(high), Load(low), partY));
  }
  mixed[-1] = mixed[0];
  if (last == width) mixed[width] = mixed[width - 1];
  for (int i = 0; i < count; ++i, at.s += at.ds) {
    to[i] = MixSides(Load(mixed + (at.s >> 16)), at.s >> 8 & 255);
  }
}

}  // namespace

// How a value changes over a flat polygon: value = at + x·dx + y·dy.
struct Raster::Plane {
  struct Slope {
    double at, dx, dy;
    double At(double x, double y) const { return at + x * dx + y * dy; }
  };
  std::array<Slope, 6> values;  // u, v, r, g, b, a

  // The order must match `values`, which DrawFlat unpacks by position.
  static std::array<float, 6> Of(const Corner& c) { return {c.u, c.v, c.r, c.g, c.b, c.a}; }

  // False when the three corners lie on a line.
  bool Fit(const Corner& p, const Corner& q, const Corner& r) {
    const double qx = q.x - p.x, qy = q.y - p.y, rx = r.x - p.x, ry = r.y - p.y;
    // Twice the signed area of the triangle; the test below refuses NaN as well. Corners (0,0),
    // (10,0), (0,10) with u 0, 1, 0 give det 100 and a u slope of 1 · 10 / 100 = 0.1 along x.
    const double det = qx * ry - rx * qy;
    if (!(std::abs(det) > 1e-6)) return false;
    const auto a = Of(p), b = Of(q), c = Of(r);
    for (int i = 0; i < 6; ++i) {
      const double db = b[i] - a[i], dc = c[i] - a[i];
      Slope& slope = values[i];
      slope.dx = (db * ry - dc * qy) / det;
      slope.dy = (dc * qx - db * rx) / det;
      slope.at = a[i] - p.x * slope.dx - p.y * slope.dy;
    }
    return true;
  }
  bool Meets(const Corner& corner) const {
    const auto wanted = Of(corner);
    for (int i = 0; i < 6; ++i) {
      if (std::abs(values[i].At(corner.x, corner.y) - wanted[i]) > 1e-4) return false;
    }
    return true;
  }
};

// span_ holds one full row, which is enough because DrawFlat clips each row to the width. room_
// grows when first used.
Raster::Raster(int width, int height)
    : width_(width), height_(height), pixels_(static_cast<std::size_t>(width) * height), span_(width) {}

void Raster::Draw(const Picture* texture, std::span<const Corner> corners, const PixelArea& clip,
                  Blend blend) {
  for (const Corner& corner : corners) {
    for (float value : {corner.x, corner.y, corner.u, corner.v}) {
      // One bad corner drops the whole polygon. NaN and infinity fail here too; converting them to
      // int later would be undefined.
      if (!(std::abs(value) < 1e6f)) return;
    }
  }
  Plane plane;
  if (corners.size() >= 3 && plane.Fit(corners[0], corners[1], corners[2]) &&
      std::all_of(corners.begin() + 3, corners.end(), [&](const Corner& c) { return plane.Meets(c); })) {
    DrawFlat(texture, corners, plane, clip, blend);
    return;
  }
  // Corners that share no plane are drawn as a fan of triangles around the first, which covers a
  // convex polygon.
  for (std::size_t i = 2; i < corners.size(); ++i) {
    const std::array<Corner, 3> part{corners[0], corners[i - 1], corners[i]};
    if (plane.Fit(part[0], part[1], part[2])) DrawFlat(texture, part, plane, clip, blend);
  }
}

namespace {

// The first pixel whose middle is not before this place.
int FirstPixel(float place) {
  // Rounds up by way of truncation: 2.6 gives 2.1, then 2 + 1 = 3, while 2.5 gives 2. Used for the
  // start and the excluded end alike, it leaves a pixel on a shared edge to one neighbour only.
  const float from = place - 0.5f;
  const int whole = static_cast<int>(from);
  return whole + (static_cast<float>(whole) < from);
}

std::int64_t Fixed(double value) {
  return static_cast<std::int64_t>(value * 65536 + (value < 0 ? -0.5 : 0.5));
}

struct Reach {
  // Begins inside out, so that a row without a crossing fails from < to.
  float from = INFINITY, to = -INFINITY;
};

Reach Cross(std::span<const Corner> corners, float y) {
  Reach reach;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Corner* p = &corners[i];
    const Corner* q = &corners[i + 1 == corners.size() ? 0 : i + 1];
    if (p->y > q->y) std::swap(p, q);  // neighbours find the same place for a shared edge
    // An edge includes its upper end and excludes its lower one. Level edges thus drop out, and
    // the division below never meets 0.
    if (p->y > y || q->y <= y) continue;
    const float x = p->x + (q->x - p->x) * ((y - p->y) / (q->y - p->y));
    reach.from = std::min(reach.from, x);
    reach.to = std::max(reach.to, x);
  }
  return reach;
}

bool IsUpright(std::span<const Corner> c) {
  return c.size() == 4 && c[0].x == c[1].x && c[1].y == c[2].y && c[2].x == c[3].x && c[3].y == c[0].y;
}

}  // namespace

void Raster::DrawFlat(const Picture* texture, std::span<const Corner> corners, const Plane& plane,
                      const PixelArea& clip, Blend blend) {
  const auto [lowest, highest] = std::minmax_element(
      corners.begin(), corners.end(), [](const Corner& a, const Corner& b) { return a.y < b.y; });
  const int top = std::max({FirstPixel(lowest->y), clip.top, 0});
  const int bottom = std::min({FirstPixel(highest->y), clip.bottom, height_});
  const auto& [u, v, r, g, b, a] = plane.values;
  const bool even =
      r.dx == 0 && r.dy == 0 && g.dx == 0 && g.dy == 0 && b.dx == 0 && b.dy == 0 && a.dx == 0 && a.dy == 0;
  const auto colorAt = [&](double x, double y) {
    return Pack({static_cast<float>(r.At(x, y)), static_cast<float>(g.At(x, y)),
                 static_cast<float>(b.At(x, y)), static_cast<float>(a.At(x, y))});
  };
  const Pixel color = colorAt(corners[0].x, corners[0].y);

  const int width = texture ? texture->Width() : 1, height = texture ? texture->Height() : 1;
  const bool smooth = texture && texture->filter == Filter::Smooth;
  // The middle of texel 0, at u · width = 0.5, becomes 0, which ReadSmooth returns unmixed.
  const double shift = smooth ? 0.5 : 0;  // smooth pictures are read between the middles of their texels
  Walk walk{0, 0, Fixed(u.dx * width), Fixed(v.dx * height)};
  // Up to this much beside the middle of a texel counts as its middle.
  constexpr std::int64_t kHair = 1024;
  // The drift from one texel per pixel, taken over the full width of the raster, must stay below
  // 1/64 of a texel.
  const bool unscaled = std::abs(walk.ds - 65536) * width_ < kHair && std::abs(walk.dt) * width_ < kHair;

  const bool upright = IsUpright(corners);
  // The rows of an upright rectangle share their ends, so one crossing at half height serves all.
  Reach reach = upright ? Cross(corners, (lowest->y + highest->y) / 2) : Reach();
  for (int y = top; y < bottom; ++y) {
    if (!upright) reach = Cross(corners, static_cast<float>(y) + 0.5f);
    if (!(reach.from < reach.to)) continue;
    const int left = std::max({FirstPixel(reach.from), clip.left, 0});
    const int right = std::min({FirstPixel(reach.to), clip.right, width_});
    const int count = right - left;
    if (count <= 0) continue;

    Pixel* target = &pixels_[static_cast<std::size_t>(y) * width_ + left];
    if (!texture && even && blend == Blend::Normal) {
      CoverEvenly(target, count, color);
      continue;
    }
    const double x0 = left + 0.5, y0 = y + 0.5;
    const Pixel* source = span_.data();
    if (texture) {
      walk.s = Fixed(u.At(x0, y0) * width - shift);
      walk.t = Fixed(v.At(x0, y0) * height - shift);
      // With kHair added, a place just below a whole texel, such as 65535, counts as texel 1
      // instead of 0.
      const std::int64_t first = (walk.s + kHair) >> 16, row = (walk.t + kHair) >> 16;
      const bool exact =
          !smooth || (((walk.s + kHair) & 0xffff) < 2 * kHair && ((walk.t + kHair) & 0xffff) < 2 * kHair);
      // Where texels fall on pixels one to one, they are blended straight from the picture. The
      // whole run must lie inside, since only the readers repeat the edge.
      if (exact && unscaled && first >= 0 && first + count <= width && row >= 0 && row < height) {
        source = texture->Texels() + row * width + first;
      } else if (smooth && walk.dt == 0) {
        ReadSmoothRow(*texture, walk, span_.data(), count, room_);
      } else if (smooth) {
        ReadSmooth(*texture, walk, span_.data(), count);
      } else {
        ReadNearest(*texture, walk, span_.data(), count);
      }
    } else if (y == top || !upright) {
      // White takes on the colour in BlendRow. The rows of an upright shape are equally long, so
      // the first one fills the buffer for all.
      std::fill_n(span_.data(), count, 0xffffffff);
    }
    if (even) {
      BlendRow(target, source, count, color, blend);
    } else {
      for (int i = 0; i < count; ++i) BlendRow(target + i, source + i, 1, colorAt(x0 + i, y0), blend);
    }
  }
}

}  // namespace platform
