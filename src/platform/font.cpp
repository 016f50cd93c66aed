/*
 * Turns single letters into small pictures and reports how far each one moves the pen. Fontconfig
 * chooses a file, SDL_ttf opens it once for measuring and once for drawing, and the finished
 * pixels go into pages shared by all faces. Each face remembers its own glyphs, so when the pages
 * are thrown away the glyphs of all faces in the shared map must go with them. For that reason a
 * reference returned by `Draw` holds only until a later `Draw` empties the pages. A family must be
 * set before the first `Get` of a face, since the constructor looks it up just once.
 */
#include "platform/font.h"

#include <SDL_ttf.h>
#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>
#include <tuple>
#include <unordered_map>

#include "platform/log.h"

namespace platform {

namespace {

constexpr int kMeasuredAt = 256;  // pixels: large enough for exact widths
constexpr int kPageSize = 1024, kMaxPages = 8;

std::map<std::string, std::string>& Families() {
  static std::map<std::string, std::string> families;
  return families;
}

std::map<std::tuple<std::string, bool, bool>, std::unique_ptr<Font>>& Faces() {
  static std::map<std::tuple<std::string, bool, bool>, std::unique_ptr<Font>> faces;
  return faces;
}

struct File {
  std::string path;
  int index = 0;
};

// The named family comes first and sans-serif second, so fontconfig can still offer its nearest
// font when the named one is not installed. An empty path means that nothing matched.
File FindFile(const std::string& family, bool bold) {
  File file;
  FcPattern* wanted = FcPatternCreate();
  if (!family.empty()) {
    FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
  }
  FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>("sans-serif"));
  FcPatternAddString(wanted, FC_LANG, reinterpret_cast<const FcChar8*>("ja"));
  FcPatternAddInteger(wanted, FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
  FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
  // Both substitutions have to be done before `FcFontMatch`, which expects a completed pattern.
  FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result;
  if (FcPattern* found = FcFontMatch(nullptr, wanted, &result)) {
    FcChar8* path = nullptr;
    // The string belongs to the pattern, so it is copied before the pattern is destroyed.
    if (FcPatternGetString(found, FC_FILE, 0, &path) == FcResultMatch)
      file.path = reinterpret_cast<char*>(path);
    FcPatternGetInteger(found, FC_INDEX, 0, &file.index);
    FcPatternDestroy(found);
  }
  FcPatternDestroy(wanted);
  return file;
}

// Letters of all faces share a few large pictures, so that whole screens of text are drawn in few calls.
class Pages {
 public:
  // Finds room and copies the pixels there.
  Glyph Add(int width, int height, const std::uint8_t* pixels) {
    // Rows fill from left to right, each as high as its tallest letter, and earlier pages are not
    // revisited. The caller must keep both sides within `kPageSize`, because even a new page has
    // no more room.
    if (pages_.empty() || !Fits(width, height)) {
      pages_.push_back(
          Picture::Make(kPageSize, kPageSize, std::vector<std::uint8_t>(kPageSize * kPageSize * 4)));
      x_ = y_ = rowHeight_ = 0;
    }
    if (x_ + width > kPageSize) {
      y_ += rowHeight_;
      x_ = rowHeight_ = 0;
    }
    const PicturePtr& page = pages_.back();
    page->Paste(x_, y_, width, height, pixels);
    const float unit = 1.0f / kPageSize;
    // Rows count down from the top but texture places count up from the bottom: a letter 32 high
    // in the first row starts at 1 - 32/1024 = 0.96875.
    Glyph glyph{page, {x_ * unit, 1 - (y_ + height) * unit, width * unit, height * unit}, {}};
    x_ += width;
    rowHeight_ = std::max(rowHeight_, height);
    return glyph;
  }
  // Counts pages begun, not room left: it is true as soon as the eighth page exists.
  bool AreFull() const { return pages_.size() >= kMaxPages; }
  // The position may stay as it is, since `Add` resets it along with the first new page.
  void Clear() { pages_.clear(); }

 private:
  // Foresees the row break in `Add`: at x 1000 a letter 40 wide would end at 1040, so its height
  // is tested below the current row.
  bool Fits(int width, int height) const {
    if (x_ + width <= kPageSize) return y_ + height <= kPageSize;
    return y_ + rowHeight_ + height <= kPageSize;
  }
  std::vector<PicturePtr> pages_;
  int x_ = 0, y_ = 0, rowHeight_ = 0;
};

Pages& SharedPages() {
  static Pages pages;
  return pages;
}

bool IsWide(char32_t letter) {
  return letter >= 0x1100 && !(letter >= 0xff61 && letter <= 0xffdc);
}

}  // namespace

// Two handles let measuring stay at one size while drawing changes its own. Advances do not depend
// on the pages and outlive a clearing; `plain` and `stamped` do not.
struct Font::Inner {
  TTF_Font* measure = nullptr;
  TTF_Font* draw = nullptr;
  int drawSize = 0;
  std::unordered_map<char32_t, float> advances;
  using Key = std::tuple<char32_t, int, std::vector<std::pair<float, float>>>;
  std::unordered_map<std::uint64_t, Glyph> plain;
  std::map<Key, Glyph> stamped;

  Glyph Make(char32_t letter, int pixels, const std::vector<Vec2>* offsets);
};

Font& Font::Get(const std::string& name, bool bold, bool italic) {
  std::unique_ptr<Font>& face = Faces()[{name, bold, italic}];
  if (!face) face = std::make_unique<Font>(name, bold, italic);
  return *face;
}

void Font::SetFamily(const std::string& name, const std::string& family) {
  Families()[name] = family;
}

Font::Font(const std::string& name, bool bold, bool italic) : inner_(std::make_unique<Inner>()) {
  const auto family = Families().find(name);
  const File file = FindFile(family == Families().end() ? std::string() : family->second, bold);
  if (!TTF_WasInit()) TTF_Init();
  if (!file.path.empty()) {
    inner_->measure = TTF_OpenFontIndex(file.path.c_str(), kMeasuredAt, file.index);
    // The 20 is only a start: `drawSize` is still 0, so `Make` sets the wanted size before the
    // first letter.
    inner_->draw = TTF_OpenFontIndex(file.path.c_str(), 20, file.index);
  }
  if (IsMissing()) {
    log::Warning(
        "no font can be used, so texts are drawn as boxes; install a Japanese font such as "
        "fonts-noto-cjk");
    return;
  }
  // Hinting would bend the outlines to the pixel grid at 256, and the widths would no longer scale
  // evenly to other sizes.
  TTF_SetFontHinting(inner_->measure, TTF_HINTING_NONE);
  TTF_SetFontHinting(inner_->draw, TTF_HINTING_LIGHT);
  if (italic) TTF_SetFontStyle(inner_->draw, TTF_STYLE_ITALIC);
}

Font::~Font() {
  // Faces are destroyed at program exit, perhaps after SDL_ttf was shut down, and fonts must not
  // be closed then.
  if (!TTF_WasInit()) return;
  if (inner_->measure) TTF_CloseFont(inner_->measure);
  if (inner_->draw) TTF_CloseFont(inner_->draw);
}

bool Font::IsMissing() const {
  return !inner_->measure || !inner_->draw;
}

float Font::Advance(char32_t letter) {
  const auto known = inner_->advances.find(letter);
  if (known != inner_->advances.end()) return known->second;
  int advance = 0;
  if (IsMissing() ||
      TTF_GlyphMetrics32(inner_->measure, letter, nullptr, nullptr, nullptr, nullptr, &advance)) {
    // Without a usable measurement a wide letter advances 1, others 140/256, about 0.55, as the
    // division drops the remainder.
    advance = IsWide(letter) ? kMeasuredAt : kMeasuredAt * 11 / 20;
  }
  return inner_->advances[letter] = static_cast<float>(advance) / kMeasuredAt;
}

const Glyph& Font::Draw(char32_t letter, int pixels, const std::vector<Vec2>* offsets) {
  // Emptying comes before the lookup, so the glyph returned below always lies in a current page.
  if (SharedPages().AreFull()) {
    SharedPages().Clear();
    for (auto& [key, face] : Faces()) {
      face->inner_->plain.clear();
      face->inner_->stamped.clear();
    }
  }
  if (!offsets) {
    // The letter fills the upper 32 bits and the size the lower: 0x41 at 20 gives 0x4100000014. A
    // negative size would overwrite the letter's bits. Empty glyphs are kept too, so a failed
    // letter is not tried on every call.
    const auto [place, isNew] = inner_->plain.try_emplace(static_cast<std::uint64_t>(letter) << 32 | pixels);
    if (isNew) place->second = inner_->Make(letter, pixels, nullptr);
    return place->second;
  }
  Inner::Key key{letter, pixels, {}};
  for (Vec2 offset : *offsets) std::get<2>(key).emplace_back(offset.x, offset.y);
  const auto [place, isNew] = inner_->stamped.try_emplace(std::move(key));
  if (isNew) place->second = inner_->Make(letter, pixels, offsets);
  return place->second;
}

Glyph Font::Inner::Make(char32_t letter, int pixels, const std::vector<Vec2>* offsets) {
  if (!draw) return {};
  if (drawSize != pixels) {
    TTF_SetFontSize(draw, pixels);
    drawSize = pixels;
  }
  SDL_Surface* surface = TTF_RenderGlyph32_Blended(draw, letter, {255, 255, 255, 255});
  if (!surface) return {};
  int minX = 0;
  TTF_GlyphMetrics32(draw, letter, &minX, nullptr, nullptr, nullptr, nullptr);
  // The surface is widened when a letter reaches left of the pen; `originX` is the pen's column
  // inside it.
  const int originX = std::max(0, -minX), baseline = TTF_FontAscent(draw);

  float left = 0, right = 0, down = 0, up = 0;
  if (offsets) {
    for (Vec2 offset : *offsets) {
      left = std::min(left, offset.x);
      right = std::max(right, offset.x);
      down = std::min(down, offset.y);
      up = std::max(up, offset.y);
    }
  }
  // One empty pixel around it keeps neighbours out when the picture is drawn between pixels.
  const int padLeft = static_cast<int>(std::ceil(-left)) + 1,
            padRight = static_cast<int>(std::ceil(right)) + 1;
  // Offsets count y upwards, so `up` widens the top. With the offset (1.5, -1) the pads are left
  // 1, right 3, top 1 and bottom 2.
  const int padTop = static_cast<int>(std::ceil(up)) + 1, padBottom = static_cast<int>(std::ceil(-down)) + 1;
  const int width = surface->w + padLeft + padRight, height = surface->h + padTop + padBottom;
  if (width > kPageSize || height > kPageSize) {
    SDL_FreeSurface(surface);
    return {};
  }
  const auto alphaAt = [&](int x, int y) -> float {
    if (x < 0 || y < 0 || x >= surface->w || y >= surface->h) return 0;
    const auto* row = static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch;
    return static_cast<float>(reinterpret_cast<const std::uint32_t*>(row)[x] >> 24) / 255;
  };
  std::vector<float> covered(static_cast<std::size_t>(width) * height);
  const std::vector<Vec2> itself{{0, 0}};
  // Without offsets there is one copy in place; an empty list makes no copy and leaves the glyph
  // blank.
  for (Vec2 offset : offsets ? *offsets : itself) {
    const float dx = padLeft + offset.x, dy = padTop - offset.y;
    // An offset of -0.5 gives `padLeft` 2 and `dx` 1.5, so each pixel is shared equally between
    // two columns.
    const int wholeX = static_cast<int>(std::floor(dx)), wholeY = static_cast<int>(std::floor(dy));
    const float partX = dx - wholeX, partY = dy - wholeY;
    // Runs one past the edge because a split pixel spills into the next column or row. `alphaAt`
    // gives 0 there, and the padding keeps the index in range.
    for (int y = 0; y <= surface->h; ++y) {
      for (int x = 0; x <= surface->w; ++x) {
        float alpha = alphaAt(x, y) * (1 - partX) * (1 - partY);
        if (partX > 0) alpha += alphaAt(x - 1, y) * partX * (1 - partY);
        if (partY > 0) alpha += alphaAt(x, y - 1) * (1 - partX) * partY;
        if (partX > 0 && partY > 0) alpha += alphaAt(x - 1, y - 1) * partX * partY;
        if (alpha <= 0) continue;
        float& sum = covered[static_cast<std::size_t>(y + wholeY) * width + x + wholeX];
        // Overlapping copies approach 1 without passing it: 0.5 over 0.5 gives 0.75.
        sum = 1 - (1 - sum) * (1 - alpha);
      }
    }
  }
  SDL_FreeSurface(surface);

  // Colour stays white even where alpha is 0, so blending between pixels does not darken the
  // edges.
  std::vector<std::uint8_t> result(covered.size() * 4, 255);
  for (std::size_t i = 0; i < covered.size(); ++i) {
    result[i * 4 + 3] = static_cast<std::uint8_t>(std::lround(covered[i] * 255));
  }
  Glyph glyph = SharedPages().Add(width, height, result.data());
  // The lower edge is measured from the baseline: ascent 18, top pad 1 and height 26 give -7.
  glyph.place = {static_cast<float>(-originX - padLeft), static_cast<float>(baseline + padTop - height),
                 static_cast<float>(width), static_cast<float>(height)};
  return glyph;
}

}  // namespace platform
