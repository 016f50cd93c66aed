#include "platform/drawing/font.h"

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
  static std::map<std::string, std::string> families{{"serif", "Noto Serif CJK JP"}};
  return families;
}

std::map<std::tuple<std::string, bool, bool>, std::unique_ptr<Font>>& Faces() {
  static std::map<std::tuple<std::string, bool, bool>, std::unique_ptr<Font>> faces;
  return faces;
}

std::vector<std::vector<Vec2>>& AllCopies() {
  static std::vector<std::vector<Vec2>> all{{{0, 0}}};
  return all;
}

struct File {
  std::string path;
  int index = 0;
};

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
  FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result;
  if (FcPattern* found = FcFontMatch(nullptr, wanted, &result)) {
    FcChar8* path = nullptr;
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
    Glyph glyph{page, {x_ * unit, 1 - (y_ + height) * unit, width * unit, height * unit}, {}};
    x_ += width;
    rowHeight_ = std::max(rowHeight_, height);
    return glyph;
  }
  bool AreFull() const { return pages_.size() >= kMaxPages; }
  void Clear() { pages_.clear(); }

 private:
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

// The shape of one letter, cut to its size. Its corner is counted from the pen's place, y down.
struct Ink {
  int left = 0, top = 0, width = 0, height = 0;
  std::vector<float> alpha;

  float At(int x, int y) const {
    return x < 0 || y < 0 || x >= width || y >= height ? 0 : alpha[static_cast<std::size_t>(y) * width + x];
  }
};

Ink ReadInk(TTF_Font* font, char32_t letter) {
  SDL_Surface* surface = TTF_RenderGlyph32_Blended(font, letter, {255, 255, 255, 255});
  if (!surface) return {};
  const auto alphaAt = [&](int x, int y) {
    const auto* row =
        static_cast<const std::uint8_t*>(surface->pixels) + static_cast<std::size_t>(y) * surface->pitch;
    return reinterpret_cast<const std::uint32_t*>(row)[x] >> 24;
  };
  int left = surface->w, right = 0, top = surface->h, bottom = 0;
  for (int y = 0; y < surface->h; ++y) {
    for (int x = 0; x < surface->w; ++x) {
      if (alphaAt(x, y) == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, y);
      bottom = y + 1;
    }
  }
  Ink ink;
  if (left < right) {
    int minX = 0;
    TTF_GlyphMetrics32(font, letter, &minX, nullptr, nullptr, nullptr, nullptr);
    // The surface begins at the pen, or at the letter where that reaches further left.
    ink = {left + std::min(minX, 0), top - TTF_FontAscent(font), right - left, bottom - top, {}};
    for (int y = top; y < bottom; ++y) {
      for (int x = left; x < right; ++x) ink.alpha.push_back(static_cast<float>(alphaAt(x, y)) / 255);
    }
  }
  SDL_FreeSurface(surface);
  return ink;
}

// Copies of the ink at all offsets (y up), as if drawn one over the other. An empty rim keeps neighbours out
// when it is drawn between pixels.
Ink Copied(const Ink& ink, const std::vector<Vec2>& offsets) {
  if (ink.alpha.empty()) return {};
  Vec2 low, high;
  for (Vec2 offset : offsets) {
    low = {std::min(low.x, offset.x), std::min(low.y, -offset.y)};
    high = {std::max(high.x, offset.x), std::max(high.y, -offset.y)};
  }
  const int left = static_cast<int>(std::floor(low.x)) - 1, right = static_cast<int>(std::ceil(high.x)) + 1;
  const int top = static_cast<int>(std::floor(low.y)) - 1, bottom = static_cast<int>(std::ceil(high.y)) + 1;
  Ink result{ink.left + left, ink.top + top, ink.width + right - left, ink.height + bottom - top, {}};
  // What each copy leaves free. Copies that lie alike between the pixels are worked out once.
  result.alpha.assign(static_cast<std::size_t>(result.width) * result.height, 1);
  std::map<std::pair<float, float>, std::vector<float>> moved;
  const int width = ink.width + 1, height = ink.height + 1;
  for (Vec2 offset : offsets) {
    const float x0 = offset.x - static_cast<float>(left), y0 = -offset.y - static_cast<float>(top);
    const int wholeX = static_cast<int>(x0), wholeY = static_cast<int>(y0);
    const float partX = x0 - static_cast<float>(wholeX), partY = y0 - static_cast<float>(wholeY);
    std::vector<float>& free = moved[{partX, partY}];
    if (free.empty()) {
      free.reserve(static_cast<std::size_t>(width) * height);
      for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
          const float above = ink.At(x, y - 1) * (1 - partX) + ink.At(x - 1, y - 1) * partX;
          const float here = ink.At(x, y) * (1 - partX) + ink.At(x - 1, y) * partX;
          free.push_back(1 - (here * (1 - partY) + above * partY));
        }
      }
    }
    for (int y = 0; y < height; ++y) {
      float* to = &result.alpha[static_cast<std::size_t>(y + wholeY) * result.width + wholeX];
      const float* from = &free[static_cast<std::size_t>(y) * width];
      for (int x = 0; x < width; ++x) to[x] *= from[x];
    }
  }
  for (float& alpha : result.alpha) alpha = 1 - alpha;
  return result;
}

bool IsWide(char32_t letter) {
  return letter >= 0x1100 && !(letter >= 0xff61 && letter <= 0xffdc);
}

}  // namespace

struct Font::Inner {
  TTF_Font* measure = nullptr;
  TTF_Font* draw = nullptr;
  int drawSize = 0;
  bool bold = false, italic = false;
  std::unordered_map<char32_t, float> advances;
  std::unordered_map<std::uint64_t, Glyph> glyphs;

  Glyph Make(char32_t letter, int pixels, int copies);
};

Font& Font::Get(const std::string& name, bool bold, bool italic) {
  const auto known = Families().find(name);
  const std::string family = known == Families().end() ? std::string() : known->second;
  std::unique_ptr<Font>& face = Faces()[{family, bold, italic}];
  if (!face) face = std::make_unique<Font>(family, bold, italic);
  return *face;
}

int Font::CopiesAt(const std::vector<Vec2>& offsets) {
  const auto same = std::find(AllCopies().begin(), AllCopies().end(), offsets);
  if (same == AllCopies().end()) {
    AllCopies().push_back(offsets);
    return static_cast<int>(AllCopies().size()) - 1;
  }
  return static_cast<int>(same - AllCopies().begin());
}

Font::Font(const std::string& family, bool bold, bool italic) : inner_(std::make_unique<Inner>()) {
  inner_->bold = bold;
  inner_->italic = italic;
  const File file = FindFile(family, bold);
  if (!TTF_WasInit()) TTF_Init();
  if (!file.path.empty()) {
    inner_->measure = TTF_OpenFontIndex(file.path.c_str(), kMeasuredAt, file.index);
    inner_->draw = TTF_OpenFontIndex(file.path.c_str(), 20, file.index);
  }
  if (IsMissing()) {
    log::Warning(
        "no font can be used, so texts are drawn as boxes; install a Japanese font such as fonts-noto-cjk");
    return;
  }
  TTF_SetFontHinting(inner_->measure, TTF_HINTING_NONE);
  TTF_SetFontHinting(inner_->draw, TTF_HINTING_LIGHT);
  if (italic) TTF_SetFontStyle(inner_->draw, TTF_STYLE_ITALIC);
}

Font::~Font() {
  if (!TTF_WasInit()) return;
  if (inner_->measure) TTF_CloseFont(inner_->measure);
  if (inner_->draw) TTF_CloseFont(inner_->draw);
}

bool Font::IsMissing() const {
  return !inner_->measure || !inner_->draw;
}

bool Font::WritesJapanese() {
  const Font& font = Get({}, false, false);
  return !font.IsMissing() && TTF_GlyphIsProvided32(font.inner_->measure, U'あ');
}

float Font::Advance(char32_t letter) {
  const auto known = inner_->advances.find(letter);
  if (known != inner_->advances.end()) return known->second;
  int advance = 0;
  if (IsMissing() ||
      TTF_GlyphMetrics32(inner_->measure, letter, nullptr, nullptr, nullptr, nullptr, &advance)) {
    advance = IsWide(letter) ? kMeasuredAt : kMeasuredAt * 11 / 20;
  }
  return inner_->advances[letter] = static_cast<float>(advance) / kMeasuredAt;
}

Font& Font::For(char32_t letter) {
  if (IsMissing() || TTF_GlyphIsProvided32(inner_->measure, letter)) return *this;
  return Get({}, inner_->bold, inner_->italic);
}

const Glyph& Font::Draw(char32_t letter, int pixels, int copies) {
  if (SharedPages().AreFull()) {
    SharedPages().Clear();
    for (auto& [key, face] : Faces()) face->inner_->glyphs.clear();
  }
  const std::uint64_t key =
      static_cast<std::uint64_t>(copies) << 40 | static_cast<std::uint64_t>(pixels) << 24 | letter;
  const auto [place, isNew] = inner_->glyphs.try_emplace(key);
  if (isNew) place->second = inner_->Make(letter, pixels, copies);
  return place->second;
}

Glyph Font::Inner::Make(char32_t letter, int pixels, int copies) {
  if (!draw) return {};
  if (drawSize != pixels) {
    TTF_SetFontSize(draw, pixels);
    drawSize = pixels;
  }
  const Ink ink = Copied(ReadInk(draw, letter), AllCopies()[copies]);
  if (ink.alpha.empty() || ink.width > kPageSize || ink.height > kPageSize) return {};
  std::vector<std::uint8_t> texels(ink.alpha.size() * 4, 255);
  for (std::size_t i = 0; i < ink.alpha.size(); ++i) {
    texels[i * 4 + 3] = static_cast<std::uint8_t>(ink.alpha[i] * 255 + 0.5f);
  }
  Glyph glyph = SharedPages().Add(ink.width, ink.height, texels.data());
  glyph.place = {static_cast<float>(ink.left), static_cast<float>(-ink.top - ink.height),
                 static_cast<float>(ink.width), static_cast<float>(ink.height)};
  return glyph;
}

}  // namespace platform
