/*
 * Turns shapes in layout units into pixels, either as batches of triangles for SDL or through a
 * Raster in memory. Quads and polygons meet in Inner::Draw, which applies the current map, colour,
 * clip and blend, drops what cannot be seen and either draws at once or adds to the batch. A batch
 * has one picture, one clip and one mode; a change of these, Show or Capture sends it off. Begin
 * has to come before drawing, since it makes the target and the map to pixels, and Show ends the
 * frame.
 */
#include "platform/drawing/painter.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "platform/drawing/picture_store.h"
#include "platform/drawing/raster.h"
#include "platform/log.h"

namespace platform {

namespace {

using Colors = std::array<Color, 4>;

// A fade may run past either end; two of them must not make each other visible.
Color Limit(Color color) {
  // The test is written so that a value that is not a number ends as 0 too.
  const auto limit = [](float value) { return value > 0 ? std::min(value, 1.0f) : 0; };
  return {limit(color.r), limit(color.g), limit(color.b), limit(color.a)};
}

bool IsBlack(Color color) {
  return color.r <= 0 && color.g <= 0 && color.b <= 0;
}

// Colours are multiplied by their alpha everywhere, so normal drawing and adding light are one mode and one
// batch: light has colour and no alpha.
SDL_BlendMode ModeOf(Blend blend) {
  // Colour and alpha share their factors, as the colour already contains the alpha.
  const auto make = [](SDL_BlendFactor source, SDL_BlendFactor target) {
    return SDL_ComposeCustomBlendMode(source, target, SDL_BLENDOPERATION_ADD, source, target,
                                      SDL_BLENDOPERATION_ADD);
  };
  switch (blend) {
    case Blend::Multiply:
      return make(SDL_BLENDFACTOR_DST_COLOR, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);
    case Blend::Screen:
      return make(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_COLOR);
    case Blend::Subtract:
      return make(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE_MINUS_SRC_COLOR);
    case Blend::Erase:
      return make(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);
    case Blend::Mask:
      // Keeps of the target only as much as the source's alpha: 1 leaves it as it is, 0 wipes it.
      return make(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA);
    default:
      return make(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);
  }
}

// Setting a composed mode is part of the test: a renderer that refuses it could not draw the
// blends above, so drawing goes to memory instead.
bool IsHardware(SDL_Renderer* renderer) {
  SDL_RendererInfo info;
  return renderer && SDL_GetRendererInfo(renderer, &info) == 0 && !(info.flags & SDL_RENDERER_SOFTWARE) &&
         (info.flags & SDL_RENDERER_TARGETTEXTURE) &&
         SDL_SetRenderDrawBlendMode(renderer, ModeOf(Blend::Normal)) == 0;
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
    PixelArea clip;
    Blend blend = Blend::Normal;
  };

  SDL_Renderer* renderer = nullptr;
  bool hardware = false;
  // Stands for the present graphics device when PictureStore is asked for a texture. It is renewed
  // when the device is lost.
  LifeTag device = LifeTag::Begin();
  SDL_Texture* canvas = nullptr;
  std::unique_ptr<Raster> raster;  // where hardware does not draw
  int width = 0, height = 0;
  Affine toPixels;
  State state;
  // The stack behind Scope. Open empties it, so no Scope may be alive across a Begin.
  std::vector<State> saved;
  bool records = false;  // what is kept must be drawn

  // What the hardware draws in one call.
  std::vector<SDL_Vertex> vertices;
  // Three for each triangle, pointing into vertices. Empty means that nothing waits to be drawn.
  std::vector<int> indices;
  PicturePtr texture;
  PixelArea clip;
  SDL_BlendMode mode = SDL_BLENDMODE_NONE;

  ~Inner() {
    device.End();
    if (canvas) SDL_DestroyTexture(canvas);
  }

  // Starts a new picture and throws away any batch that was not sent. The target is kept while its
  // size stays the same.
  void Open(int newWidth, int newHeight, float unitsWide, float unitsHigh, bool opaque) {
    vertices.clear();
    indices.clear();
    saved.clear();
    if (width != newWidth || height != newHeight || !(canvas || raster)) Resize(newWidth, newHeight);
    // Puts the origin in the middle and turns y round. With 2048 by 1152 pixels for 1024 by 576
    // units the scale is 2 and -2, and the upper left corner (-512, 288) lands on pixel (0, 0).
    toPixels = {width / unitsWide, 0, 0, -height / unitsHigh, width / 2.0f, height / 2.0f};
    state = {};
    state.clip = {0, 0, width, height};
    if (raster) {
      std::fill(raster->Pixels().begin(), raster->Pixels().end(), opaque ? 0xff000000 : 0);
    } else {
      // Only a painter with hardware gets here, and Record's has none, so the ground is opaque
      // here in every case.
      SDL_SetRenderTarget(renderer, canvas);
      SDL_RenderSetClipRect(renderer, nullptr);
      SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
      SDL_RenderClear(renderer);
    }
  }

  void Resize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    raster.reset();
    if (canvas) SDL_DestroyTexture(canvas);
    canvas = nullptr;
    if (renderer) {
      // With hardware the canvas is drawn into; otherwise it only carries the raster's pixels to
      // the window in Show.
      canvas =
          SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32,
                            hardware ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STREAMING, width, height);
      if (canvas) {
        // The finished picture replaces what is on the window, whatever alpha it was left with.
        SDL_SetTextureBlendMode(canvas, SDL_BLENDMODE_NONE);
      } else {
        log::Warning("the window cannot be drawn: " + std::string(SDL_GetError()));
      }
    }
    // When the canvas could not be made, drawing still works in memory and Capture can read it,
    // but Show has nothing to put on the window. Another attempt follows when the size changes or
    // the textures are forgotten.
    if (!hardware || !canvas) raster = std::make_unique<Raster>(width, height);
  }

  // Sends the batch. If its picture gets no texture, the batch is dropped rather than drawn as
  // plain colour.
  void Flush() {
    if (indices.empty()) return;
    SDL_Texture* uploaded = texture ? PictureStore::Texture(*texture, renderer, device) : nullptr;
    if (!texture || uploaded) {
      const SDL_Rect area{clip.left, clip.top, clip.right - clip.left, clip.bottom - clip.top};
      SDL_RenderSetClipRect(renderer, &area);
      if (uploaded) {
        // SDL takes the mode from the texture if there is one and from the renderer if not, so it
        // is set in a different place for each.
        SDL_SetTextureBlendMode(uploaded, mode);
      } else {
        SDL_SetRenderDrawBlendMode(renderer, mode);
      }
      SDL_RenderGeometry(renderer, uploaded, vertices.data(), static_cast<int>(vertices.size()),
                         indices.data(), static_cast<int>(indices.size()));
    }
    vertices.clear();
    indices.clear();
  }

  // Needs a colour for each point, and a place in the picture for each unless there are no places
  // at all. The order of the tests matters: shapes outside the clip go first, before a smaller
  // picture is made for them.
  void Draw(PicturePtr picture, std::span<const Vec2> points, std::span<const Vec2> places,
            std::span<const Color> colors) {
    if (state.clip.IsEmpty() || points.size() < 3) return;
    const Affine map = toPixels * state.map;
    corners.clear();
    for (std::size_t i = 0; i < points.size(); ++i) {
      const Vec2 pixel = map.Apply(points[i]);
      const Color color = Limit(colors[i]) * state.color;
      const Vec2 place = places.empty() ? Vec2{} : places[i];
      // Half transparent red becomes (0.5, 0, 0, 0.5), or (0.5, 0, 0, 0) when it is added as
      // light. The place's y is turned round because it counts from the bottom, while picture rows
      // count from the top.
      corners.push_back({pixel.x, pixel.y, place.x, 1 - place.y, color.r * color.a, color.g * color.a,
                         color.b * color.a, state.blend == Blend::Add ? 0 : color.a});
    }
    if (IsOutside()) return;
    if (picture) picture = Shrunk(std::move(picture));
    // A rehearsal draws nothing but still asks for the texture, in the size that would be drawn.
    // This stands before the test for unseen things, so a picture whose own colour is transparent
    // is fetched as well.
    if (Rehearsal::isOn && !records) {
      if (picture && !raster) PictureStore::Texture(*picture, renderer, device);
      return;
    }
    if (IsUnseen()) return;
    if (raster) {
      raster->Draw(picture.get(), corners, state.clip, state.blend);
      return;
    }
    const SDL_BlendMode wanted = ModeOf(state.blend);
    // Comparing modes rather than blends lets Normal and Add share a batch. The old batch must go
    // out before the three fields below change, as Flush reads them.
    if (picture != texture || clip != state.clip || mode != wanted) Flush();
    texture = std::move(picture);
    clip = state.clip;
    mode = wanted;
    const int first = static_cast<int>(vertices.size());
    // Rounds to the nearest step, 0.5 to 128. Values must lie within 0 to 1, which Limit has seen
    // to.
    const auto channel = [](float value) { return static_cast<std::uint8_t>(value * 255 + 0.5f); };
    for (const Corner& c : corners) {
      vertices.push_back({{c.x, c.y}, {channel(c.r), channel(c.g), channel(c.b), channel(c.a)}, {c.u, c.v}});
    }
    // A fan round the first point: five points give the triangles 0 1 2, 0 2 3 and 0 3 4. This is
    // right only for convex shapes.
    for (int i = 2; i < static_cast<int>(points.size()); ++i) {
      indices.insert(indices.end(), {first, first + i - 1, first + i});
    }
  }

  // Most of a long list lies outside its mask.
  bool IsOutside() const {
    // All corners must lie beyond the same edge. A shape that passes a corner of the clip
    // slantwise is therefore kept, which costs time but loses nothing.
    const auto all = [&](auto test) { return std::all_of(corners.begin(), corners.end(), test); };
    const PixelArea& clip = state.clip;
    return all([&](const Corner& c) { return c.x <= static_cast<float>(clip.left); }) ||
           all([&](const Corner& c) { return c.x >= static_cast<float>(clip.right); }) ||
           all([&](const Corner& c) { return c.y <= static_cast<float>(clip.top); }) ||
           all([&](const Corner& c) { return c.y >= static_cast<float>(clip.bottom); });
  }

  // What has faded out is often left where it was, as large as the screen.
  bool IsUnseen() const {
    // A mask is the exception: where it is transparent it wipes the target, so it must be drawn.
    return state.blend != Blend::Mask && std::ranges::all_of(corners, [](const Corner& c) {
             return c.r == 0 && c.g == 0 && c.b == 0 && c.a == 0;
           });
  }

  // Pictures that are drawn much smaller than they are would flicker: take one of about the right size.
  PicturePtr Shrunk(PicturePtr picture) const {
    // Pictures with hard pixels are left as they are.
    if (picture->filter == Filter::Point) return picture;
    const Corner &a = corners[0], &b = corners[1], &c = corners[2];
    // Twice the area of the first triangle, in target pixels here and as a share of the picture
    // below. The factor cancels out when the two are compared.
    const float pixels = std::abs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y));
    const float part = std::abs((b.u - a.u) * (c.v - a.v) - (c.u - a.u) * (b.v - a.v));
    // A picture of 400 by 400 drawn whole on 100 by 100 pixels has 160000 of its own for 10000,
    // more than three times as many, so a smaller one is taken. One of 150 by 150 has 22500 and
    // stays.
    while (picture->Width() > 1 && picture->Height() > 1 &&
           part * picture->Width() * picture->Height() > pixels * 3) {
      picture = PictureStore::Half(*picture);
    }
    return picture;
  }

  // Filled anew by each Draw and read by the tests above. As a member it keeps its memory from
  // shape to shape.
  std::vector<Corner> corners;
};

Painter::Painter(SDL_Renderer* renderer) : inner_(std::make_unique<Inner>()) {
  inner_->renderer = renderer;
  inner_->hardware = IsHardware(renderer);
}

Painter::~Painter() = default;

Painter::Scope::Scope(Painter& painter) : painter_(painter) {
  painter.inner_->saved.push_back(painter.inner_->state);
}

// Takes the latest saved state, so scopes must end in the reverse order of their beginning.
Painter::Scope::~Scope() {
  painter_.inner_->state = painter_.inner_->saved.back();
  painter_.inner_->saved.pop_back();
}

void Painter::Begin(int width, int height) {
  inner_->Open(width, height, kLayoutWidth, kLayoutHeight, true);
}

void Painter::Show(int left, int top) {
  Inner& in = *inner_;
  // The last batch of the frame is still waiting, as nothing after it has forced it out.
  in.Flush();
  if (!in.renderer || !in.canvas) return;
  if (in.raster) SDL_UpdateTexture(in.canvas, nullptr, in.raster->Pixels().data(), in.width * 4);
  if (in.hardware) SDL_SetRenderTarget(in.renderer, nullptr);
  SDL_RenderSetClipRect(in.renderer, nullptr);
  // Leaves black margins where the picture does not cover the window.
  SDL_SetRenderDrawColor(in.renderer, 0, 0, 0, 255);
  SDL_RenderClear(in.renderer);
  const SDL_Rect place{left, top, in.width, in.height};
  SDL_RenderCopy(in.renderer, in.canvas, nullptr, &place);
  SDL_RenderPresent(in.renderer);
}

void Painter::ForgetTextures() {
  Inner& in = *inner_;
  in.device.End();
  in.device = LifeTag::Begin();
  // No picture is that small, so the next Begin makes a new canvas. Until then Capture returns
  // nothing.
  in.width = in.height = 0;
}

void Painter::Move(const Affine& map) {
  // The new map works inside the old one: after a scale of 2, a move by 10 shifts by 20 units.
  inner_->state.map = inner_->state.map * map;
}
void Painter::Multiply(Color color) {
  inner_->state.color = inner_->state.color * Limit(color);
}
void Painter::SetBlend(Blend blend) {
  inner_->state.blend = blend;
}
const Affine& Painter::Map() const {
  return inner_->state.map;
}

// The new clip is cut with the old one, so it can only get smaller. If they do not meet, the
// result is empty and nothing is drawn.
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
    // Huge or infinite bounds are held to a range that fits an int.
    return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f)));
  };
  PixelArea& clip = in.state.clip;
  clip = {std::max(clip.left, pixel(low.x)), std::max(clip.top, pixel(low.y)),
          std::min(clip.right, pixel(high.x)), std::min(clip.bottom, pixel(high.y))};
}

bool Painter::IsHidden() const {
  return !(inner_->state.color.a > 0) || inner_->state.clip.IsEmpty();
}

float Painter::PixelScale() const {
  // The root of the area's growth, so uneven scales are averaged: 2 across and 8 up give 4.
  return std::sqrt(std::abs((inner_->toPixels * inner_->state.map).Determinant()));
}

Vec2 Painter::Snap(Vec2 point) const {
  const Affine map = inner_->toPixels * inner_->state.map;
  const Vec2 pixel = map.Apply(point);
  return map.Inverse().Apply({std::round(pixel.x), std::round(pixel.y)});
}

// Draws the picture itself first, then on top of it the material's light and, for a figure, its
// glow.
void Painter::Quad(const PicturePtr& picture, const Corners& corners, const Corners& texture, Color color,
                   const Material* material) {
  if (!picture || IsHidden()) return;
  const PicturePtr cover = material ? material->subTexture : nullptr;
  if (!PictureStore::IsReady(*picture) || (cover && !PictureStore::IsReady(*cover))) {
    // Nothing is drawn until both pictures are ready. The flag tells whoever runs the rehearsal
    // that something was left out.
    Rehearsal::hasGaps = true;
    return;
  }
  Inner& in = *inner_;
  const auto draw = [&](const PicturePtr& shown, const Colors& colors) {
    in.Draw(shown, corners, texture, colors);
  };
  if (!material) {
    draw(picture, {color, color, color, color});
    return;
  }
  // A figure uses its material differently: the tint is added as light instead of multiplied, and
  // the second texture glows instead of covering.
  const bool figure = material->look == Material::Look::Figure;
  color = Limit(color) * Limit(material->color);
  if (!figure) color = color * Limit(material->tint);
  PicturePtr shown = picture;
  if (material->subTexture && !figure) shown = PictureStore::Covered(*shown, material->subTexture);
  if (material->look == Material::Look::Grey) shown = PictureStore::Grey(*shown);
  draw(shown, {color, color, color, color});

  Color light = material->additive;
  if (figure) light = {light.r + material->tint.r, light.g + material->tint.g, light.b + material->tint.b};
  const bool glows = figure && material->subTexture;
  if (IsBlack(light) && !glows) return;
  // The light is added whatever blend was set outside, and that blend is back afterwards.
  const Scope scope(*this);
  SetBlend(Blend::Add);
  // Draw multiplies light by its alpha, so it fades together with the picture.
  light.a = color.a;
  if (!IsBlack(light)) draw(PictureStore::Shape(*shown), {light, light, light, light});
  if (glows) {
    // The glow weakens towards the top, as the second and third corners are the upper ones. With
    // alphas of 1 and 0.5 and a decay of 0.25 it goes from 0.5 below to 0.375 above.
    const Color low = material->subColor.WithAlpha(material->subColor.a * color.a);
    const Color high = low.WithAlpha(low.a * (1 - material->decay));
    draw(PictureStore::Glow(*picture, material->subTexture), {low, high, high, low});
  }
}

void Painter::Image(const PicturePtr& picture, const Rect& to, Color color, const Material* material,
                    const Rect& texture) {
  Quad(picture, CornersOf(to), CornersOf(texture), color, material);
}

void Painter::Image(const SpritePtr& sprite, const Rect& box, Color color, const Material* material,
                    bool simple) {
  if (!sprite) return;
  const float over = sprite->Overhang();
  const Rect to{box.x - over, box.y - over, box.width + 2 * over, box.height + 2 * over};
  const Rect whole = sprite->TextureRect();
  const Border& border = sprite->Edges();
  if (simple || border.IsEmpty()) {
    Image(sprite->Texture(), to, color, material, whole);
    return;
  }
  // Borders shrink together when the place is too small for both.
  const float unit = 100 / sprite->PixelsPerUnit();
  // The four edges of three slices along one axis. Borders of 30 and 30 units in a place of 40
  // shrink by two thirds to 20 each, giving 0, 20, 20, 40 with no middle.
  const auto cuts = [&](float low, float high, float from, float size) {
    const float total = (low + high) * unit;
    const float fit = total > size && total > 0 ? size / total : 1;
    return std::array<float, 4>{from, from + low * unit * fit, from + size - high * unit * fit, from + size};
  };
  const std::array<float, 4> xs = cuts(border.left, border.right, to.x, to.width);
  const std::array<float, 4> ys = cuts(border.bottom, border.top, to.y, to.height);
  const float width = sprite->Texture()->Width(), height = sprite->Texture()->Height();
  // The cuts in the texture do not shrink, so a squeezed border still shows all of its drawing.
  const std::array<float, 4> us{whole.x, whole.x + border.left / width, whole.Right() - border.right / width,
                                whole.Right()};
  const std::array<float, 4> vs{whole.y, whole.y + border.bottom / height, whole.Top() - border.top / height,
                                whole.Top()};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const Rect part{xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
      // Slices without a border, or whose middle was squeezed out, have no area.
      if (part.width <= 0 || part.height <= 0) continue;
      Image(sprite->Texture(), part, color, material,
            {us[column], vs[row], us[column + 1] - us[column], vs[row + 1] - vs[row]});
    }
  }
}

void Painter::Filled(const SpritePtr& sprite, const Rect& to, FillFrom from, float amount, Color color,
                     const Material* material) {
  if (!sprite || !(amount > 0)) return;
  const bool isWide = from == FillFrom::Left || from == FillFrom::Right;
  const Border& edges = sprite->Edges();
  float part = std::min(amount, 1.0f);
  // A gauge keeps its round ends, however little is in it.
  const float ends = isWide ? edges.left + edges.right : edges.bottom + edges.top;
  // With ends of 40 pixels at 100 to the unit and a place 200 wide, the least part is 0.2, so an
  // amount of 0.05 is drawn as 0.2 and one of 0.5 stays.
  if (ends > 0)
    part = std::clamp(ends * 100 / sprite->PixelsPerUnit() / (isWide ? to.width : to.height), part, 1.0f);
  // Right and Top move the start so that the far edge stays: a quarter from the right of 0 to 100
  // is 75 to 100.
  const auto cut = [&](Rect rect) {
    if (from == FillFrom::Right) rect.x += rect.width * (1 - part);
    if (from == FillFrom::Top) rect.y += rect.height * (1 - part);
    (isWide ? rect.width : rect.height) *= part;
    return rect;
  };
  // With borders the whole sprite is fitted into the shorter place and only its middle gives way.
  // Without them the texture is cut by the same part, so the drawing is not squeezed.
  if (ends > 0) return Image(sprite, cut(to), color, material);
  Image(sprite->Texture(), cut(to), color, material, cut(sprite->TextureRect()));
}

void Painter::Fill(const Rect& rect, Color color) {
  Polygon(CornersOf(rect), color);
}

void Painter::Polygon(std::span<const Vec2> points, Color color) {
  Polygon(points, std::vector<Color>(points.size(), color));
}

void Painter::Polygon(std::span<const Vec2> points, std::span<const Color> colors) {
  // Draw reads one colour for each point, so lists of different length are refused.
  if (colors.size() != points.size() || IsHidden()) return;
  inner_->Draw(nullptr, points, {}, colors);
}

void Painter::Line(Vec2 from, Vec2 to, float width, Color color) {
  const Vec2 along = to - from;
  const float length = along.Length();
  // A line without length has no direction, and the division below would fail.
  if (!(length > 0)) return;
  // Half the width at right angles to the line: from (0, 0) to (10, 0) with width 4 it is (0, 2).
  const Vec2 side = Vec2{-along.y, along.x} * (width / 2 / length);
  Polygon(Corners{from - side, from + side, to + side, to - side}, color);
}

void Painter::Frame(const Rect& rect, float width, Color color) {
  Fill({rect.x, rect.y, rect.width, width}, color);
  Fill({rect.x, rect.Top() - width, rect.width, width}, color);
  // The upright bars stop short of the other two, so no corner is drawn twice and a transparent
  // frame is even all round.
  Fill({rect.x, rect.y + width, width, rect.height - 2 * width}, color);
  Fill({rect.Right() - width, rect.y + width, width, rect.height - 2 * width}, color);
}

PicturePtr Painter::Capture() {
  Inner& in = *inner_;
  if (in.width <= 0) return nullptr;
  in.Flush();
  std::vector<std::uint32_t> pixels;
  if (in.raster) {
    pixels = in.raster->Pixels();
  } else {
    pixels.resize(static_cast<std::size_t>(in.width) * in.height);
    // Show leaves the window as the target, so the canvas is chosen again before reading.
    SDL_SetRenderTarget(in.renderer, in.canvas);
    if (SDL_RenderReadPixels(in.renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), in.width * 4)) {
      log::Warning("the picture cannot be read: " + std::string(SDL_GetError()));
      return nullptr;
    }
  }
  // The result is always opaque. Where erasing left the target transparent, it looks as if it
  // stood on black.
  for (std::uint32_t& pixel : pixels) pixel |= 0xff000000;
  return Picture::MakeMultiplied(in.width, in.height, std::move(pixels));
}

void Painter::Apply(ScreenFilter filter) {
  const PicturePtr before = Capture();
  if (!before) return;
  PicturePtr after;
  switch (filter) {
    case ScreenFilter::Grey:
      after = PictureStore::Grey(*before);
      break;
    case ScreenFilter::Sepia:
      after = PictureStore::Sepia(*before);
      break;
    case ScreenFilter::Blur:
      after = PictureStore::Blurred(*before);
      break;
  }
  const Scope scope(*this);
  // The changed picture must cover the whole target, whatever map, colour or clip is in force. The
  // scope brings those back.
  inner_->state = {};
  inner_->state.clip = {0, 0, inner_->width, inner_->height};
  Image(after, {-kLayoutWidth / 2, -kLayoutHeight / 2, kLayoutWidth, kLayoutHeight});
}

PicturePtr Painter::Record(Vec2 size, const std::function<void(Painter&)>& draw) {
  const float scale = inner_->width > 0 ? inner_->toPixels.a : 1;
  const auto pixels = [&](float units) {
    // Rounds up so that no part is lost: 101 units at a scale of 1.5 take 152 pixels. Open then
    // stretches the units over exactly that many.
    return std::clamp(static_cast<int>(std::ceil(units * scale)), 0, 4096);
  };
  const int width = pixels(size.x), height = pixels(size.y);
  if (width == 0 || height == 0) return nullptr;
  // Without a renderer it has a raster after Open, whose pixels can be handed over below. The
  // batch and target of this painter are not touched.
  Painter painter;
  // The picture is kept beyond a rehearsal, so it has to be drawn even during one.
  painter.inner_->records = true;
  painter.inner_->Open(width, height, size.x, size.y, false);
  draw(painter);
  return Picture::MakeMultiplied(width, height, std::move(painter.inner_->raster->Pixels()));
}

}  // namespace platform
