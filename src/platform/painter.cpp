#include "platform/painter.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "platform/log.h"
#include "platform/picture_store.h"

namespace platform {

namespace {

constexpr Corners kWholeTexture{Vec2{0, 0}, Vec2{0, 1}, Vec2{1, 1}, Vec2{1, 0}};
using Colors = std::array<Color, 4>;

Colors Same(Color color) {
  return {color, color, color, color};
}

std::uint8_t Channel(float value) {
  return static_cast<std::uint8_t>(std::lround(std::clamp(std::isnan(value) ? 0 : value, 0.0f, 1.0f) * 255));
}

SDL_Color ToSdl(Color color) {
  return {Channel(color.r), Channel(color.g), Channel(color.b), Channel(color.a)};
}

bool IsBlack(Color color) {
  return color.r <= 0 && color.g <= 0 && color.b <= 0;
}

}  // namespace

Corners CornersOf(const Rect& rect) {
  return {Vec2{rect.x, rect.y}, Vec2{rect.x, rect.Top()}, Vec2{rect.Right(), rect.Top()},
          Vec2{rect.Right(), rect.y}};
}

struct Painter::Inner {
  struct State {
    Affine map;
    Color color;
    SDL_Rect clip{};
    Blend blend = Blend::Normal;
  };

  SDL_Renderer* renderer;
  LifeTag device = LifeTag::Begin();
  Affine toPixels;
  SDL_Rect picture{};
  State state;
  std::vector<State> saved;

  // The batch: everything that can be drawn in one call.
  std::vector<SDL_Vertex> vertices;
  std::vector<int> indices;
  PicturePtr texture;
  SDL_Rect clip{};
  Blend blend = Blend::Normal;

  void Use(const PicturePtr& next) {
    if (next != texture || !SDL_RectEquals(&clip, &state.clip) || blend != state.blend) Flush();
    texture = next;
    clip = state.clip;
    blend = state.blend;
  }

  void Flush() {
    if (!indices.empty() && renderer) {
      SDL_Texture* uploaded = texture ? PictureStore::Texture(*texture, renderer, device) : nullptr;
      if (!texture || uploaded) {
        const SDL_BlendMode mode = Mode();
        SDL_RenderSetClipRect(renderer, &clip);
        if (uploaded) {
          SDL_SetTextureBlendMode(uploaded, mode);
        } else {
          SDL_SetRenderDrawBlendMode(renderer, mode);
        }
        SDL_RenderGeometry(renderer, uploaded, vertices.data(), static_cast<int>(vertices.size()),
                           indices.data(), static_cast<int>(indices.size()));
      }
    }
    vertices.clear();
    indices.clear();
    texture = nullptr;
  }

  SDL_BlendMode Mode() const {
    switch (blend) {
      case Blend::Add:
      case Blend::Screen:
        return SDL_BLENDMODE_ADD;
      case Blend::Multiply:
        return SDL_BLENDMODE_MUL;
      default:
        return SDL_BLENDMODE_BLEND;
    }
  }

  void Add(const PicturePtr& picture, std::span<const Vec2> points, std::span<const Vec2> uvs,
           std::span<const Color> colors) {
    if (state.clip.w <= 0 || state.clip.h <= 0) return;
    Use(picture);
    const Affine map = toPixels * state.map;
    const int first = static_cast<int>(vertices.size());
    for (std::size_t i = 0; i < points.size(); ++i) {
      const Vec2 place = map.Apply(points[i]);
      const Vec2 uv = uvs.empty() ? Vec2{} : uvs[i];
      vertices.push_back({{place.x, place.y}, ToSdl(colors[i] * state.color), {uv.x, 1 - uv.y}});
    }
    for (int i = 2; i < static_cast<int>(points.size()); ++i) {
      indices.insert(indices.end(), {first, first + i - 1, first + i});
    }
  }
};

Painter::Painter(SDL_Renderer* renderer) : inner_(std::make_unique<Inner>()) {
  inner_->renderer = renderer;
}

Painter::~Painter() {
  inner_->device.End();
}

Painter::Scope::Scope(Painter& painter) : painter_(painter) {
  painter.inner_->saved.push_back(painter.inner_->state);
}

Painter::Scope::~Scope() {
  painter_.inner_->state = painter_.inner_->saved.back();
  painter_.inner_->saved.pop_back();
}

void Painter::Begin(int pixelWidth, int pixelHeight) {
  Inner& in = *inner_;
  in.vertices.clear();
  in.indices.clear();
  in.texture = nullptr;
  const float scale = std::min(pixelWidth / kLayoutWidth, pixelHeight / kLayoutHeight);
  const float left = std::floor((pixelWidth - kLayoutWidth * scale) / 2);
  const float top = std::floor((pixelHeight - kLayoutHeight * scale) / 2);
  in.toPixels = {scale, 0, 0, -scale, left + kLayoutWidth / 2 * scale, top + kLayoutHeight / 2 * scale};
  in.picture = {static_cast<int>(left), static_cast<int>(top),
                static_cast<int>(std::lround(kLayoutWidth * scale)),
                static_cast<int>(std::lround(kLayoutHeight * scale))};
  in.saved.clear();
  in.state = {};
  in.state.clip = in.picture;
  if (!in.renderer) return;
  SDL_RenderSetClipRect(in.renderer, nullptr);
  SDL_SetRenderDrawColor(in.renderer, 0, 0, 0, 255);
  SDL_RenderClear(in.renderer);
}

void Painter::Flush() {
  inner_->Flush();
}

void Painter::Move(const Affine& map) {
  inner_->state.map = inner_->state.map * map;
}
void Painter::Multiply(Color color) {
  inner_->state.color = inner_->state.color * color;
}
void Painter::SetBlend(Blend blend) {
  inner_->state.blend = blend;
}
const Affine& Painter::Map() const {
  return inner_->state.map;
}

void Painter::Clip(const Rect& rect) {
  Inner& in = *inner_;
  const Affine map = in.toPixels * in.state.map;
  Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
  for (Vec2 corner : CornersOf(rect)) {
    const Vec2 place = map.Apply(corner);
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  const auto pixel = [](float value) {
    return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f)));
  };
  const SDL_Rect area{pixel(low.x), pixel(low.y), pixel(high.x) - pixel(low.x), pixel(high.y) - pixel(low.y)};
  if (!SDL_IntersectRect(&in.state.clip, &area, &in.state.clip)) in.state.clip = {0, 0, 0, 0};
}

bool Painter::IsHidden() const {
  return inner_->state.color.a <= 0 || inner_->state.clip.w <= 0 || inner_->state.clip.h <= 0;
}

float Painter::PixelScale() const {
  return std::sqrt(std::abs((inner_->toPixels * inner_->state.map).Determinant()));
}

Vec2 Painter::Snap(Vec2 point) const {
  const Affine map = inner_->toPixels * inner_->state.map;
  const Vec2 pixel = map.Apply(point);
  return map.Inverse().Apply({std::round(pixel.x), std::round(pixel.y)});
}

void Painter::Quad(const PicturePtr& picture, const Corners& corners, const Corners& texture, Color color,
                   const Material* material) {
  if (!picture || IsHidden()) return;
  Inner& in = *inner_;
  if (!material) {
    in.Add(picture, corners, texture, Same(color));
    return;
  }
  const bool figure = material->look == Material::Look::Figure;
  color = color * material->color;
  if (!figure) color = color * material->tint;
  PicturePtr shown = picture;
  if (material->subTexture && !figure) shown = PictureStore::Covered(shown, material->subTexture);
  if (material->look == Material::Look::Grey) shown = PictureStore::Grey(shown);
  in.Add(shown, corners, texture, Same(color));

  const Blend blend = in.state.blend;
  const auto addLight = [&](const PicturePtr& shape, Color light, float top) {
    if (IsBlack(light)) return;
    in.state.blend = Blend::Add;
    const Color low = light.WithAlpha(color.a), high = light.WithAlpha(color.a * top);
    in.Add(shape, corners, texture, Colors{low, high, high, low});
    in.state.blend = blend;
  };
  Color light = material->additive;
  if (figure) light = {light.r + material->tint.r, light.g + material->tint.g, light.b + material->tint.b, 1};
  if (!IsBlack(light)) addLight(PictureStore::White(shown), light, 1);
  if (figure && material->subTexture) {
    addLight(PictureStore::Glow(picture, material->subTexture), material->subColor, 1 - material->decay);
  }
}

void Painter::Image(const PicturePtr& picture, const Rect& to, Color color, const Material* material,
                    const Rect& texture) {
  Quad(picture, CornersOf(to), CornersOf(texture), color, material);
}

void Painter::Image(const SpritePtr& sprite, const Rect& to, Color color, const Material* material,
                    bool simple) {
  if (!sprite) return;
  const Rect whole = sprite->TextureRect();
  const Border& border = sprite->Edges();
  if (simple || border.IsEmpty()) {
    Image(sprite->Texture(), to, color, material, whole);
    return;
  }
  // Borders shrink together when the place is too small for both.
  const float unit = 100 / sprite->PixelsPerUnit();
  const auto cuts = [&](float low, float high, float from, float size) {
    const float total = (low + high) * unit;
    const float fit = total > size && total > 0 ? size / total : 1;
    return std::array<float, 4>{from, from + low * unit * fit, from + size - high * unit * fit, from + size};
  };
  const std::array<float, 4> xs = cuts(border.left, border.right, to.x, to.width);
  const std::array<float, 4> ys = cuts(border.bottom, border.top, to.y, to.height);
  const float width = sprite->Texture()->Width(), height = sprite->Texture()->Height();
  const std::array<float, 4> us{whole.x, whole.x + border.left / width, whole.Right() - border.right / width,
                                whole.Right()};
  const std::array<float, 4> vs{whole.y, whole.y + border.bottom / height, whole.Top() - border.top / height,
                                whole.Top()};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const Rect part{xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
      if (part.width <= 0 || part.height <= 0) continue;
      Image(sprite->Texture(), part, color, material,
            {us[column], vs[row], us[column + 1] - us[column], vs[row + 1] - vs[row]});
    }
  }
}

void Painter::Filled(const SpritePtr& sprite, const Rect& to, FillFrom from, float amount, Color color,
                     const Material* material) {
  if (!sprite || !(amount > 0)) return;
  const float part = std::min(amount, 1.0f);
  const auto cut = [&](Rect rect) {
    if (from == FillFrom::Right) rect.x += rect.width * (1 - part);
    if (from == FillFrom::Top) rect.y += rect.height * (1 - part);
    (from == FillFrom::Left || from == FillFrom::Right ? rect.width : rect.height) *= part;
    return rect;
  };
  Image(sprite->Texture(), cut(to), color, material, cut(sprite->TextureRect()));
}

void Painter::Fill(const Rect& rect, Color color) {
  Polygon(CornersOf(rect), color);
}

void Painter::Gradient(const Rect& rect, Color top, Color bottom) {
  Polygon(CornersOf(rect), Colors{bottom, top, top, bottom});
}

void Painter::Polygon(std::span<const Vec2> points, Color color) {
  Polygon(points, std::vector<Color>(points.size(), color));
}

void Painter::Polygon(std::span<const Vec2> points, std::span<const Color> colors) {
  if (points.size() < 3 || colors.size() != points.size() || IsHidden()) return;
  inner_->Add(nullptr, points, {}, colors);
}

void Painter::Line(Vec2 from, Vec2 to, float width, Color color) {
  const Vec2 along = to - from;
  const float length = along.Length();
  if (!(length > 0)) return;
  const Vec2 side = Vec2{-along.y, along.x} * (width / 2 / length);
  Polygon(Corners{from - side, from + side, to + side, to - side}, color);
}

void Painter::Frame(const Rect& rect, float width, Color color) {
  Fill({rect.x, rect.y, rect.width, width}, color);
  Fill({rect.x, rect.Top() - width, rect.width, width}, color);
  Fill({rect.x, rect.y + width, width, rect.height - 2 * width}, color);
  Fill({rect.Right() - width, rect.y + width, width, rect.height - 2 * width}, color);
}

PicturePtr Painter::Capture() {
  Inner& in = *inner_;
  Flush();
  if (!in.renderer) return nullptr;
  std::vector<std::uint8_t> pixels(static_cast<std::size_t>(in.picture.w) * in.picture.h * 4);
  if (SDL_RenderReadPixels(in.renderer, &in.picture, SDL_PIXELFORMAT_RGBA32, pixels.data(),
                           in.picture.w * 4)) {
    log::Warning("the picture cannot be read: " + std::string(SDL_GetError()));
    return nullptr;
  }
  for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
  return Picture::Make(in.picture.w, in.picture.h, std::move(pixels));
}

void Painter::Apply(ScreenFilter) {}
PicturePtr Painter::Record(int, int, const std::function<void(Painter&)>&) {
  return nullptr;
}

}  // namespace platform
