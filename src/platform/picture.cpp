#include "platform/picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <fstream>

#include "platform/log.h"
#include "platform/picture_store.h"

namespace platform {

namespace {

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

struct Pixel {
  std::uint8_t r, g, b, a;
};

std::uint8_t Scale(int value, int by) {
  return static_cast<std::uint8_t>((value * by + 127) / 255);
}

template <class Change>
PicturePtr Processed(const Picture& picture, Change change) {
  std::vector<std::uint8_t> pixels = picture.Pixels();
  for (std::size_t i = 0; i < pixels.size(); i += 4) {
    Pixel pixel;
    std::memcpy(&pixel, &pixels[i], 4);
    pixel = change(pixel);
    std::memcpy(&pixels[i], &pixel, 4);
  }
  PicturePtr result = Picture::Make(picture.Width(), picture.Height(), std::move(pixels));
  result->filter = picture.filter;
  return result;
}

// `change` also gets the pixel of `other` that lies there when both are stretched to one size.
template <class Change>
PicturePtr Combined(const Picture& picture, const Picture& other, Change change) {
  std::size_t i = 0;
  return Processed(picture, [&](Pixel pixel) {
    const int x = static_cast<int>(i % picture.Width()), y = static_cast<int>(i / picture.Width());
    ++i;
    const std::size_t there =
        static_cast<std::size_t>(y) * other.Height() / picture.Height() * other.Width() +
        static_cast<std::size_t>(x) * other.Width() / picture.Width();
    Pixel second;
    std::memcpy(&second, &other.Pixels()[there * 4], 4);
    return change(pixel, second);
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

struct Picture::Copies {
  PicturePtr grey, white, premultiplied;
  struct Pair {
    std::weak_ptr<Picture> other;
    PicturePtr result;
  };
  std::vector<Pair> covered, glow;
};

Picture::Picture(int width, int height, std::vector<std::uint8_t> pixels)
    : width_(width), height_(height), pixels_(std::move(pixels)) {}

Picture::~Picture() = default;

PicturePtr Picture::Decode(std::string_view bytes) {
  SurfacePtr loaded = LoadSurface(bytes);
  if (!loaded) return nullptr;
  const SurfacePtr surface(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0));
  if (!surface) return nullptr;
  std::vector<std::uint8_t> pixels(static_cast<std::size_t>(surface->w) * surface->h * 4);
  for (int y = 0; y < surface->h; ++y) {
    std::memcpy(
        &pixels[static_cast<std::size_t>(y) * surface->w * 4],
        static_cast<const std::uint8_t*>(surface->pixels) + static_cast<std::size_t>(y) * surface->pitch,
        static_cast<std::size_t>(surface->w) * 4);
  }
  return Make(surface->w, surface->h, std::move(pixels));
}

PicturePtr Picture::Make(int width, int height, std::vector<std::uint8_t> pixels) {
  if (width <= 0 || height <= 0 || pixels.size() != static_cast<std::size_t>(width) * height * 4)
    return nullptr;
  return PicturePtr(new Picture(width, height, std::move(pixels)));
}

Color Picture::At(int x, int y) const {
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return {0, 0, 0, 0};
  const std::uint8_t* p = &pixels_[(static_cast<std::size_t>(y) * width_ + x) * 4];
  return {p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, p[3] / 255.0f};
}

void Picture::Paste(int x, int y, int width, int height, const std::uint8_t* pixels) {
  const int left = std::max(x, 0), top = std::max(y, 0);
  const int right = std::min(x + width, width_), bottom = std::min(y + height, height_);
  if (left >= right || top >= bottom) return;
  for (int row = top; row < bottom; ++row) {
    std::memcpy(&pixels_[(static_cast<std::size_t>(row) * width_ + left) * 4],
                pixels + (static_cast<std::size_t>(row - y) * width + (left - x)) * 4,
                static_cast<std::size_t>(right - left) * 4);
  }
  copies_.reset();
  if (!uploaded_) return;
  const SDL_Rect area{left, top, right - left, bottom - top};
  SDL_UnionRect(&uploaded_->changed, &area, &uploaded_->changed);
}

std::string Picture::EncodePng() const {
  const SurfacePtr surface(SDL_CreateRGBSurfaceWithFormatFrom(
      const_cast<std::uint8_t*>(pixels_.data()), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_RGBA32));
  // Larger than any PNG of this size: the pixels uncompressed, with room for headers.
  std::string bytes(pixels_.size() + pixels_.size() / 8 + height_ * 16 + 4096, '\0');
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
    fresh.filter = picture.filter;
    SDL_SetTextureScaleMode(fresh.texture,
                            picture.filter == Filter::Point ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
  }
  Picture::Uploaded& uploaded = *picture.uploaded_;
  if (!uploaded.texture) return nullptr;
  if (uploaded.changed.w > 0) {
    const SDL_Rect& area = uploaded.changed;
    SDL_UpdateTexture(uploaded.texture, &area,
                      &picture.pixels_[(static_cast<std::size_t>(area.y) * picture.width_ + area.x) * 4],
                      picture.width_ * 4);
    uploaded.changed = {};
  }
  if (uploaded.filter != picture.filter) {
    uploaded.filter = picture.filter;
    SDL_SetTextureScaleMode(uploaded.texture,
                            picture.filter == Filter::Point ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
  }
  return uploaded.texture;
}

PicturePtr PictureStore::Grey(const PicturePtr& picture) {
  if (!picture->copies_) picture->copies_ = std::make_unique<Picture::Copies>();
  PicturePtr& grey = picture->copies_->grey;
  if (!grey) {
    grey = Processed(*picture, [](Pixel p) {
      const auto light = static_cast<std::uint8_t>((p.r * 77 + p.g * 150 + p.b * 29) >> 8);
      return Pixel{light, light, light, p.a};
    });
  }
  return grey;
}

PicturePtr PictureStore::White(const PicturePtr& picture) {
  if (!picture->copies_) picture->copies_ = std::make_unique<Picture::Copies>();
  PicturePtr& white = picture->copies_->white;
  if (!white) white = Processed(*picture, [](Pixel p) { return Pixel{255, 255, 255, p.a}; });
  return white;
}

PicturePtr PictureStore::Premultiplied(const PicturePtr& picture) {
  if (!picture->copies_) picture->copies_ = std::make_unique<Picture::Copies>();
  PicturePtr& premultiplied = picture->copies_->premultiplied;
  if (!premultiplied) {
    premultiplied = Processed(*picture, [](Pixel p) {
      return Pixel{Scale(p.r, p.a), Scale(p.g, p.a), Scale(p.b, p.a), p.a};
    });
  }
  return premultiplied;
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

PicturePtr PictureStore::Covered(const PicturePtr& picture, const PicturePtr& cover) {
  if (!picture->copies_) picture->copies_ = std::make_unique<Picture::Copies>();
  return Paired(picture->copies_->covered, cover, [&] {
    return Combined(*picture, *cover, [](Pixel below, Pixel above) {
      const int under = Scale(below.a, 255 - above.a), alpha = above.a + under;
      if (alpha == 0) return below;
      const auto mix = [&](int a, int b) {
        return static_cast<std::uint8_t>((a * above.a + b * under + alpha / 2) / alpha);
      };
      return Pixel{mix(above.r, below.r), mix(above.g, below.g), mix(above.b, below.b),
                   static_cast<std::uint8_t>(alpha)};
    });
  });
}

PicturePtr PictureStore::Glow(const PicturePtr& picture, const PicturePtr& light) {
  if (!picture->copies_) picture->copies_ = std::make_unique<Picture::Copies>();
  return Paired(picture->copies_->glow, light, [&] {
    return Combined(*picture, *light, [](Pixel shape, Pixel light) {
      return Pixel{light.r, light.g, light.b, Scale(shape.a, light.a)};
    });
  });
}

SpritePtr Sprite::Whole(PicturePtr picture) {
  if (!picture) return nullptr;
  const Cut all{0, 0, picture->Width(), picture->Height()};
  return Make(std::move(picture), all);
}

SpritePtr Sprite::Make(PicturePtr picture, Cut cut, Vec2 pivot, Border border, float pixelsPerUnit) {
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
