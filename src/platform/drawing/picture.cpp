#include "platform/drawing/picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstring>
#include <fstream>
#include <future>
#include <limits>
#include <map>
#include <optional>

#include "platform/drawing/picture_store.h"
#include "platform/log.h"
#include "platform/system/clock.h"
#include "platform/system/worker.h"

namespace platform {

namespace {

// Never destroyed: some pictures last until the exit.
std::map<int, const Picture*>& Pictures() {
  static auto& pictures = *new std::map<int, const Picture*>;
  return pictures;
}

int NextId() {
  static int last = 0;
  return ++last;
}

struct SurfaceCloser {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using SurfacePtr = std::unique_ptr<SDL_Surface, SurfaceCloser>;

SurfacePtr LoadSurface(std::string_view bytes) {
  SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  if (!source) return nullptr;
  SDL_Surface* surface = nullptr;
  if (IMG_isPNG(source)) {
    surface = IMG_LoadPNG_RW(source);
  } else if (IMG_isJPG(source)) {
    surface = IMG_LoadJPG_RW(source);
  } else if (IMG_isWEBP(source)) {
    surface = IMG_LoadWEBP_RW(source);
  }
  SDL_RWclose(source);
  return SurfacePtr(surface);
}

// Channels as painters use them: multiplied by alpha, red in the lowest byte.
struct Texel {
  int r, g, b, a;
};

Texel Unpack(std::uint32_t value) {
  return {static_cast<int>(value & 255), static_cast<int>(value >> 8 & 255),
          static_cast<int>(value >> 16 & 255), static_cast<int>(value >> 24)};
}

std::uint32_t Pack(Texel t) {
  return static_cast<std::uint32_t>(t.r) | static_cast<std::uint32_t>(t.g) << 8 |
         static_cast<std::uint32_t>(t.b) << 16 | static_cast<std::uint32_t>(t.a) << 24;
}

int Part(int value, int of255) {
  return (value * of255 + 127) / 255;
}

std::uint32_t Multiply(const std::uint8_t* pixel) {
  const int alpha = pixel[3];
  if (alpha == 0) return 0;
  if (alpha == 255) return Pack({pixel[0], pixel[1], pixel[2], alpha});
  return Pack({Part(pixel[0], alpha), Part(pixel[1], alpha), Part(pixel[2], alpha), alpha});
}

void Divide(std::uint32_t texel, std::uint8_t* pixel) {
  const Texel t = Unpack(texel);
  const auto whole = [&](int value) {
    return static_cast<std::uint8_t>(t.a == 0 ? 0 : std::min((value * 255 + t.a / 2) / t.a, 255));
  };
  pixel[0] = whole(t.r);
  pixel[1] = whole(t.g);
  pixel[2] = whole(t.b);
  pixel[3] = static_cast<std::uint8_t>(t.a);
}

// A picture of the same size; `change` gets each texel and its place.
template <class Change>
PicturePtr Processed(const Picture& picture, Change change) {
  const int width = picture.Width(), height = picture.Height();
  std::vector<std::uint32_t> texels(static_cast<std::size_t>(width) * height);
  std::size_t i = 0;
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x, ++i) texels[i] = Pack(change(Unpack(picture.Texels()[i]), x, y));
  }
  PicturePtr result = Picture::MakeMultiplied(width, height, std::move(texels));
  result->filter = picture.filter;
  return result;
}

// `change` also gets the texel of `other` that lies there when both are stretched to one size.
template <class Change>
PicturePtr Combined(const Picture& picture, const Picture& other, Change change) {
  return Processed(picture, [&](Texel texel, int x, int y) {
    const std::size_t row = static_cast<std::size_t>(y) * other.Height() / picture.Height();
    const std::size_t column = static_cast<std::size_t>(x) * other.Width() / picture.Width();
    return change(texel, Unpack(other.Texels()[row * other.Width() + column]));
  });
}

}  // namespace

struct Picture::Uploaded {
  SDL_Texture* texture = nullptr;
  LifeTag device;
  Filter filter = Filter::Smooth;
  SDL_Rect changed{};
  ~Uploaded() {
    if (texture && device.IsAlive()) SDL_DestroyTexture(texture);
  }
};

namespace {

struct Decoded {
  int width = 0, height = 0;
  std::vector<std::uint32_t> texels;
};

}  // namespace

struct Picture::Copies {
  std::string encoded;            // the picture itself, until it is decoded
  std::future<Decoded> decoding;  // while another thread does that
  PicturePtr half, grey, shape;
  struct Pair {
    std::weak_ptr<Picture> other;
    PicturePtr result;
  };
  std::vector<Pair> covered, glow;
};

Picture::Picture(int width, int height, std::vector<std::uint32_t> texels)
    : id_(NextId()), width_(width), height_(height), texels_(std::move(texels)) {
  Pictures().emplace(id_, this);
}

Picture::~Picture() {
  Pictures().erase(id_);
}

std::vector<const Picture*> Picture::Every() {
  std::vector<const Picture*> pictures;
  for (const auto& [id, picture] : Pictures()) pictures.push_back(picture);
  return pictures;
}

// 144 dots an inch, in dots a metre, as a PNG's "pHYs" has it before the pixels.
constexpr std::string_view kTwiceAsLarge("pHYs\0\0\x16\x25\0\0\x16\x25\1", 13);

namespace {

Decoded DecodeTexels(std::string_view bytes) {
  SurfacePtr surface = LoadSurface(bytes);
  if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
    surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
  }
  if (!surface) return {};
  Decoded decoded{surface->w, surface->h, {}};
  decoded.texels.resize(static_cast<std::size_t>(surface->w) * surface->h);
  std::uint32_t* next = decoded.texels.data();
  for (int y = 0; y < surface->h; ++y) {
    const auto* row =
        static_cast<const std::uint8_t*>(surface->pixels) + static_cast<std::size_t>(y) * surface->pitch;
    for (int x = 0; x < surface->w; ++x) *next++ = Multiply(row + x * 4);
  }
  return decoded;
}

float PixelsPerUnit(std::string_view bytes) {
  return bytes.substr(0, bytes.find("IDAT")).find(kTwiceAsLarge) == bytes.npos ? 100 : 200;
}

constexpr int kLargest = 4096;  // pixels a side; some files of a few KB ask for gigabytes

using Size = std::pair<int, int>;

// The number in some bytes, the highest first.
std::uint32_t Number(std::string_view bytes) {
  std::uint32_t value = 0;
  for (const char byte : bytes) value = value << 8 | static_cast<std::uint8_t>(byte);
  return value;
}

// The lowest first.
std::uint32_t NumberBackwards(std::string_view bytes) {
  return Number(std::string(bytes.rbegin(), bytes.rend()));
}

// The size that a JPEG tells in front of its pixels.
std::optional<Size> SizeOfJpeg(std::string_view bytes) {
  if (!bytes.starts_with("\xff\xd8\xff")) return std::nullopt;
  for (std::size_t at = 2; at + 9 < bytes.size(); at += 2 + Number(bytes.substr(at + 2, 2))) {
    const auto kind = static_cast<std::uint8_t>(bytes[at + 1]);
    if (bytes[at] != '\xff' || kind == 0xda) return std::nullopt;
    const bool isFrame = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
    if (isFrame) return Size(Number(bytes.substr(at + 7, 2)), Number(bytes.substr(at + 5, 2)));
  }
  return std::nullopt;
}

std::optional<Size> SizeOfPng(std::string_view bytes) {
  constexpr std::string_view kStart("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16);
  if (!bytes.starts_with(kStart) || bytes.size() < kStart.size() + 8) return std::nullopt;
  return Size(Number(bytes.substr(kStart.size(), 4)), Number(bytes.substr(kStart.size() + 4, 4)));
}

// Of the three kinds of WebP each has a place of its own for it.
std::optional<Size> SizeOfWebP(std::string_view bytes) {
  constexpr std::size_t kHead = 30;
  if (!bytes.starts_with("RIFF") || bytes.size() < kHead || bytes.substr(8, 4) != "WEBP") return std::nullopt;
  const std::string_view kind = bytes.substr(12, 4);
  if (kind == "VP8X")
    return Size(NumberBackwards(bytes.substr(24, 3)) + 1, NumberBackwards(bytes.substr(27, 3)) + 1);
  constexpr std::uint32_t kSide = (1 << 14) - 1;
  if (kind == "VP8L") {
    const std::uint32_t sides = NumberBackwards(bytes.substr(21, 4));
    return Size((sides & kSide) + 1, (sides >> 14 & kSide) + 1);
  }
  return Size(NumberBackwards(bytes.substr(26, 2)) & kSide, NumberBackwards(bytes.substr(28, 2)) & kSide);
}

std::optional<Size> SizeIn(std::string_view bytes) {
  if (const auto size = SizeOfPng(bytes)) return size;
  if (const auto size = SizeOfJpeg(bytes)) return size;
  return SizeOfWebP(bytes);
}

bool IsTooLarge(const Size& size) {
  const auto fits = [](int side) { return side > 0 && side <= kLargest; };
  return !fits(size.first) || !fits(size.second);
}

// Whether the file ends as a PNG or a JPEG does.
bool IsWhole(std::string_view bytes) {
  return bytes.ends_with(bytes.starts_with("\xff") ? std::string_view("\xff\xd9")
                                                   : std::string_view("IEND\xae\x42\x60\x82"));
}

// The worker and the frames would set the library up at the same time.
std::future<Decoded> DecodeBeside(std::string bytes) {
  [[maybe_unused]] static const int known = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_WEBP);
  static Worker worker;
  return worker.Run([bytes = std::move(bytes)] { return DecodeTexels(bytes); });
}

constexpr int kLarge = 1 << 17;  // pixels; about two milliseconds

double decodingTime = std::numeric_limits<double>::infinity();  // of each frame
double spent = 0;                                               // in this one
std::uint64_t spendingFrame = 0;

}  // namespace

PicturePtr Picture::Decode(std::string_view bytes, std::string name) {
  if (const auto size = SizeIn(bytes); size && IsTooLarge(*size)) {
    log::Warning("the picture " + name + " is too large");
    return nullptr;
  }
  Decoded decoded = DecodeTexels(bytes);
  PicturePtr picture = MakeMultiplied(decoded.width, decoded.height, std::move(decoded.texels));
  if (!picture) return nullptr;
  picture->name_ = std::move(name);
  picture->pixelsPerUnit = PixelsPerUnit(bytes);
  return picture;
}

PicturePtr PictureStore::DecodeLater(std::string bytes, std::string name) {
  const auto size = SizeIn(bytes);
  if (!size || IsTooLarge(*size) || !IsWhole(bytes)) return Picture::Decode(bytes, std::move(name));
  PicturePtr picture(new Picture(size->first, size->second, {}));
  picture->name_ = std::move(name);
  picture->pixelsPerUnit = PixelsPerUnit(bytes);
  Copies(*picture).encoded = std::move(bytes);
  return picture;
}

bool PictureStore::IsDecoded(const Picture& picture) {
  return !picture.copies_ || (picture.copies_->encoded.empty() && !picture.copies_->decoding.valid());
}

void PictureStore::Finish(const Picture& picture) {
  if (IsDecoded(picture)) return;
  Picture::Copies& copies = *picture.copies_;
  Decoded decoded =
      copies.decoding.valid() ? copies.decoding.get() : DecodeTexels(std::exchange(copies.encoded, {}));
  auto& texels = const_cast<Picture&>(picture).texels_;
  texels = std::move(decoded.texels);
  if (decoded.width == picture.width_ && decoded.height == picture.height_) return;
  log::Warning("the picture " + picture.name_ + " is damaged");
  texels.assign(static_cast<std::size_t>(picture.width_) * picture.height_, 0);
}

bool PictureStore::IsReady(const Picture& picture) {
  if (IsDecoded(picture)) return true;
  Picture::Copies& copies = *picture.copies_;
  if (copies.decoding.valid()) {
    if (!Worker::IsDone(copies.decoding)) return false;
    Finish(picture);
    return true;
  }
  if (Worker::isWanted && picture.width_ * picture.height_ > kLarge) {
    copies.decoding = DecodeBeside(std::exchange(copies.encoded, {}));
    return false;
  }
  if (std::exchange(spendingFrame, Clock::FrameCount()) != Clock::FrameCount()) spent = 0;
  if (spent > 0 && spent >= decodingTime) return false;
  const auto start = std::chrono::steady_clock::now();
  Finish(picture);
  spent += std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  return true;
}

void PictureStore::SetDecodingTime(double seconds) {
  decodingTime = seconds;
  Worker::isWanted = !std::isinf(seconds);
}

PicturePtr Picture::Make(int width, int height, const std::vector<std::uint8_t>& pixels) {
  if (width <= 0 || height <= 0 || pixels.size() != static_cast<std::size_t>(width) * height * 4)
    return nullptr;
  std::vector<std::uint32_t> texels(pixels.size() / 4);
  for (std::size_t i = 0; i < texels.size(); ++i) texels[i] = Multiply(&pixels[i * 4]);
  return MakeMultiplied(width, height, std::move(texels));
}

PicturePtr Picture::MakeMultiplied(int width, int height, std::vector<std::uint32_t> texels) {
  if (width <= 0 || height <= 0 || texels.size() != static_cast<std::size_t>(width) * height) return nullptr;
  return PicturePtr(new Picture(width, height, std::move(texels)));
}

std::vector<std::uint8_t> Picture::Pixels() const {
  PictureStore::Finish(*this);
  std::vector<std::uint8_t> pixels(texels_.size() * 4);
  for (std::size_t i = 0; i < texels_.size(); ++i) Divide(texels_[i], &pixels[i * 4]);
  return pixels;
}

Color Picture::At(int x, int y) const {
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return {0, 0, 0, 0};
  PictureStore::Finish(*this);
  std::uint8_t pixel[4];
  Divide(texels_[static_cast<std::size_t>(y) * width_ + x], pixel);
  return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Picture::Paste(int x, int y, int width, int height, const std::uint8_t* pixels) {
  const int left = std::max(x, 0), top = std::max(y, 0);
  const int right = std::min(x + width, width_), bottom = std::min(y + height, height_);
  if (left >= right || top >= bottom) return;
  PictureStore::Finish(*this);
  for (int row = top; row < bottom; ++row) {
    const std::uint8_t* from = pixels + (static_cast<std::size_t>(row - y) * width + (left - x)) * 4;
    std::uint32_t* to = &texels_[static_cast<std::size_t>(row) * width_ + left];
    for (int column = left; column < right; ++column, from += 4) *to++ = Multiply(from);
  }
  copies_.reset();
  if (!uploaded_) return;
  const SDL_Rect area{left, top, right - left, bottom - top};
  SDL_UnionRect(&uploaded_->changed, &area, &uploaded_->changed);
}

std::string Picture::EncodePng() const {
  std::vector<std::uint8_t> pixels = Pixels();
  const SurfacePtr surface(SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width_, height_, 32, width_ * 4,
                                                              SDL_PIXELFORMAT_RGBA32));
  // Room for the worst case: nothing compressed, with a head for every block.
  std::string bytes(pixels.size() + pixels.size() / 8 + height_ * 16 + 4096, '\0');
  SDL_RWops* target = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
  if (!surface || !target || IMG_SavePNG_RW(surface.get(), target, 0) != 0) bytes.clear();
  if (target) {
    if (!bytes.empty()) bytes.resize(static_cast<std::size_t>(SDL_RWtell(target)));
    SDL_RWclose(target);
  }
  return bytes;
}

bool Picture::SavePng(const std::string& path) const {
  const std::string bytes = EncodePng();
  std::ofstream file(path, std::ios::binary);
  file.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush();
  return !bytes.empty() && file.good();
}

SDL_Texture* PictureStore::Texture(Picture& picture, SDL_Renderer* renderer, const LifeTag& device) {
  const auto setFilter = [&](Picture::Uploaded& uploaded) {
    uploaded.filter = picture.filter;
    SDL_SetTextureScaleMode(uploaded.texture,
                            picture.filter == Filter::Point ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
  };
  if (!picture.uploaded_ || !picture.uploaded_->device.IsAlive()) {
    picture.uploaded_ = std::make_unique<Picture::Uploaded>();
    Picture::Uploaded& fresh = *picture.uploaded_;
    fresh.device = device;
    fresh.texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                      picture.width_, picture.height_);
    if (!fresh.texture) {
      log::Warning("a picture of " + std::to_string(picture.width_) + " × " +
                   std::to_string(picture.height_) + " cannot be drawn: " + SDL_GetError());
      return nullptr;
    }
    fresh.changed = {0, 0, picture.width_, picture.height_};
    setFilter(fresh);
  }
  Picture::Uploaded& uploaded = *picture.uploaded_;
  if (!uploaded.texture) return nullptr;
  if (!SDL_RectEmpty(&uploaded.changed)) {
    const SDL_Rect& area = uploaded.changed;
    SDL_UpdateTexture(uploaded.texture, &area,
                      &picture.texels_[static_cast<std::size_t>(area.y) * picture.width_ + area.x],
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
  const int width = std::max(picture.Width() / 2, 1), height = std::max(picture.Height() / 2, 1);
  std::vector<std::uint32_t> texels(static_cast<std::size_t>(width) * height);
  std::uint32_t* next = texels.data();
  for (int y = 0; y < height; ++y) {
    const std::uint32_t* above = picture.Texels() + static_cast<std::size_t>(y) * 2 * picture.Width();
    const std::uint32_t* below = picture.Height() > 1 ? above + picture.Width() : above;
    for (int x = 0; x < width; ++x) {
      const int left = x * 2, right = std::min(left + 1, picture.Width() - 1);
      // Two channels at a time.
      const auto mean = [&](int shift) {
        constexpr std::uint32_t kTwo = 0x00ff00ff;
        const auto of = [&](std::uint32_t texel) { return texel >> shift & kTwo; };
        const std::uint32_t sum = of(above[left]) + of(above[right]) + of(below[left]) + of(below[right]);
        return (sum + 0x00020002) >> 2 & kTwo;
      };
      *next++ = mean(0) | mean(8) << 8;
    }
  }
  return Picture::MakeMultiplied(width, height, std::move(texels));
}

}  // namespace

const PicturePtr& PictureStore::Half(Picture& picture) {
  PicturePtr& half = Copies(picture).half;
  if (!half) half = MakeHalf(picture);
  return half;
}

const PicturePtr& PictureStore::Grey(Picture& picture) {
  PicturePtr& grey = Copies(picture).grey;
  if (!grey) {
    grey = Processed(picture, [](Texel t, int, int) {
      const int light = (t.r * 77 + t.g * 150 + t.b * 29) >> 8;
      return Texel{light, light, light, t.a};
    });
  }
  return grey;
}

const PicturePtr& PictureStore::Shape(Picture& picture) {
  PicturePtr& shape = Copies(picture).shape;
  if (!shape) shape = Processed(picture, [](Texel t, int, int) { return Texel{t.a, t.a, t.a, t.a}; });
  return shape;
}

PicturePtr PictureStore::Sepia(const Picture& picture) {
  return Processed(picture, [](Texel t, int, int) {
    const int light = (t.r * 77 + t.g * 150 + t.b * 29) >> 8;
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
        return Unpack(from[first + static_cast<std::size_t>(std::clamp(i, 0, length - 1)) * next]);
      };
      Texel sum{};
      const auto add = [&](Texel t, int times) {
        sum = {sum.r + t.r * times, sum.g + t.g * times, sum.b + t.b * times, sum.a + t.a * times};
      };
      for (int i = -kReach; i <= kReach; ++i) add(at(i), 1);
      for (int i = 0; i < length; ++i) {
        constexpr int kCount = 2 * kReach + 1;
        to[first + static_cast<std::size_t>(i) * next] =
            Pack({sum.r / kCount, sum.g / kCount, sum.b / kCount, sum.a / kCount});
        add(at(i + kReach + 1), 1);
        add(at(i - kReach), -1);
      }
    }
    from.swap(to);
  };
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
    if (pair.other.lock() == other) return pair.result;
  }
  if (pairs.size() >= 4) pairs.erase(pairs.begin());
  pairs.push_back({other, make()});
  return pairs.back().result;
}

}  // namespace

PicturePtr PictureStore::Covered(Picture& picture, const PicturePtr& cover) {
  return Paired(Copies(picture).covered, cover, [&] {
    return Combined(picture, *cover, [](Texel below, Texel above) {
      const int rest = 255 - above.a;
      return Texel{above.r + Part(below.r, rest), above.g + Part(below.g, rest),
                   above.b + Part(below.b, rest), above.a + Part(below.a, rest)};
    });
  });
}

PicturePtr PictureStore::Glow(Picture& picture, const PicturePtr& light) {
  return Paired(Copies(picture).glow, light, [&] {
    return Combined(picture, *light, [](Texel shape, Texel glow) {
      return Texel{Part(glow.r, shape.a), Part(glow.g, shape.a), Part(glow.b, shape.a),
                   Part(glow.a, shape.a)};
    });
  });
}

SpritePtr Sprite::Whole(PicturePtr picture) {
  if (!picture) return nullptr;
  const Cut all{0, 0, picture->Width(), picture->Height()};
  const float pixelsPerUnit = picture->pixelsPerUnit;
  return Make(std::move(picture), all, {0.5f, 0.5f}, {}, pixelsPerUnit);
}

SpritePtr Sprite::Make(PicturePtr picture, Cut cut, Vec2 pivot, Border border, float pixelsPerUnit,
                       float overhang) {
  if (!picture) return nullptr;
  const int left = std::clamp(cut.x, 0, picture->Width()), top = std::clamp(cut.y, 0, picture->Height());
  const int right = std::clamp(cut.x + cut.width, left, picture->Width());
  const int bottom = std::clamp(cut.y + cut.height, top, picture->Height());
  std::shared_ptr<Sprite> sprite(new Sprite);
  sprite->picture_ = std::move(picture);
  sprite->cut_ = {left, top, right - left, bottom - top};
  sprite->pivot_ = pivot;
  sprite->border_ = border;
  sprite->pixelsPerUnit_ = pixelsPerUnit > 0 ? pixelsPerUnit : 100;
  sprite->overhang_ = overhang;
  return sprite;
}

Rect Sprite::TextureRect() const {
  const float width = picture_->Width(), height = picture_->Height();
  return {cut_.x / width, 1 - (cut_.y + cut_.height) / height, cut_.width / width, cut_.height / height};
}

Material::Material(Look look)
    : look(look), tint(look == Look::Figure ? Color{0, 0, 0, 1} : Color{}), additive{0, 0, 0, 0} {}

MaterialPtr Material::Named(std::string_view name) {
  if (name == "picture") return std::make_shared<Material>(Look::Picture);
  if (name == "grey") return std::make_shared<Material>(Look::Grey);
  if (name == "figure") return std::make_shared<Material>(Look::Figure);
  return nullptr;
}

namespace {

template <class M>
auto ColorSlot(M& material, std::string_view name) -> decltype(&material.color) {
  if (name == "_Color") return &material.color;
  if (name == "_Tint") return &material.tint;
  if (name == "_Additive") return &material.additive;
  if (name == "_SubColor") return &material.subColor;
  return nullptr;
}

template <class M>
auto NumberSlot(M& material, std::string_view name) -> decltype(&material.decay) {
  if (name == "_Decay") return &material.decay;
  if (name == "_Position") return &material.position;
  return nullptr;
}

void WarnOfName(std::string_view name) {
  log::Warning([&] { return "no material has a value " + std::string(name); });
}

}  // namespace

void Material::SetColor(std::string_view name, Color value) {
  if (Color* slot = ColorSlot(*this, name)) {
    *slot = value;
  } else {
    WarnOfName(name);
  }
}

Color Material::GetColor(std::string_view name) const {
  const Color* slot = ColorSlot(*this, name);
  return slot ? *slot : Color{};
}

void Material::SetTexture(std::string_view name, PicturePtr value) {
  if (name == "_SubTex") {
    subTexture = std::move(value);
  } else {
    WarnOfName(name);
  }
}

PicturePtr Material::GetTexture(std::string_view name) const {
  return name == "_SubTex" ? subTexture : nullptr;
}

void Material::SetNumber(std::string_view name, float value) {
  if (float* slot = NumberSlot(*this, name)) {
    *slot = value;
  } else {
    WarnOfName(name);
  }
}

float Material::GetNumber(std::string_view name) const {
  const float* slot = NumberSlot(*this, name);
  return slot ? *slot : 0;
}

}  // namespace platform
