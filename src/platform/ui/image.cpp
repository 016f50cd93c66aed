/*
 * Paints pictures, filled boxes and parts of textures, and answers how large each would like to
 * be. At each draw an Image picks one sprite, or without one falls back on a box in its colour or
 * a small frame with its object's name. Both classes ask about their layout only while they are
 * constructed; Draw and PlainSize rely on that answer afterwards.
 */
#include "platform/ui/image.h"

#include <algorithm>
#include <cmath>

#include "platform/drawing/look.h"

namespace ui {

namespace look = platform::look;
using platform::Color;
using platform::Painter;
using platform::Rect;
using platform::Vec2;

void NamedFrame::Draw(Painter& painter, const Rect& rect, const std::string& name, Color color) {
  if (painter.IsHidden() || rect.width <= 0 || rect.height <= 0) return;
  // The line is one layout unit thick, or more where the scale is below 1: at 0.5 it takes 2
  // units.
  painter.Frame(rect, std::max(1.0f, 1 / painter.PixelScale()), look::kText.WithAlpha(0.25f) * color);
  // Made at the first drawing, so an image that has a picture carries no text layout.
  if (!text_) text_ = std::make_unique<platform::TextLayout>();
  const platform::TextStyle style{.size = 12,
                                  .align = platform::TextAlign::MiddleCenter,
                                  .markup = false,
                                  .wrap = false,
                                  .bestFit = true,
                                  .minSize = 7,
                                  .maxSize = 12};
  text_->Set(name, style, {rect.width - 4, rect.height - 4});
  text_->Draw(painter, {rect.x + 2, rect.y + 2}, look::kText.WithAlpha(0.6f) * color);
}

Image::Image() : laidOut_(platform::detail::IsLaidOut()), isBox_(platform::detail::FieldValue("color")) {
  const Rect border = scene("border", Rect{});
  if (!sprite || border == Rect{}) return;
  // The sprite has already been read from the layout when this body runs. It is rebuilt with the
  // same pixels and pivot but its own slices; the Rect's four fields carry left, bottom, right and
  // top here, not a place and a size.
  sprite = platform::Sprite::Make(sprite->Texture(), sprite->Pixels(), sprite->Pivot(),
                                  {border.x, border.y, border.width, border.height}, sprite->PixelsPerUnit());
}

void Image::SetNativeSize() {
  if (sprite) object.SetSize(PreferredSize());
}

Vec2 Image::PreferredSize() const {
  return sprite ? sprite->NativeSize() : Vec2{};
}

// The part of a box that `fillAmount` leaves.
Rect Image::Filled(Rect rect) const {
  // Clamping would let NaN through, so it counts as empty.
  const float amount = std::isnan(fillAmount) ? 0 : std::clamp(fillAmount, 0.0f, 1.0f);
  const bool across = fillFrom == platform::FillFrom::Left || fillFrom == platform::FillFrom::Right;
  const Vec2 size{across ? rect.width * amount : rect.width, across ? rect.height : rect.height * amount};
  // Right and top keep the far edge in place: a box at x 10, 100 wide and a quarter full from the
  // right, is 25 wide and begins at 85.
  if (fillFrom == platform::FillFrom::Right) rect.x = rect.Right() - size.x;
  if (fillFrom == platform::FillFrom::Top) rect.y = rect.Top() - size.y;
  return {rect.x, rect.y, size.x, size.y};
}

void Image::Draw(Painter& painter, const Rect& rect) {
  const bool isFull = fullSprite && fillAmount >= 1;
  // A widget's state goes before fullness, and fullness before the ordinary picture.
  const platform::SpritePtr& shown = stateSprite ? stateSprite : isFull ? fullSprite : sprite;
  if (IsRoomLeft()) return;
  if (!shown) {
    const bool isWhite = color.r == 1 && color.g == 1 && color.b == 1;
    // A box is painted when the layout gives a colour, or when the present colour is not white.
    // Alpha plays no part in this test.
    if (isBox_ || !isWhite) {
      // Fill is handed no material, so the material's colour and tint are multiplied in here.
      painter.Fill(Filled(rect), material ? color * material->color * material->tint : color);
    } else if (!laidOut_) {
      frame_.Draw(painter, rect, object.name, color);
    }
    return;
  }
  Rect to = rect;
  if (track) {
    constexpr float kEdge = 2;
    painter.Image(track, rect, color, material.get());
    // The track fills the whole rectangle and the gauge lies 2 units inside it: 100 by 20 leaves
    // 96 by 16.
    to = {rect.x + kEdge, rect.y + kEdge, rect.width - 2 * kEdge, rect.height - 2 * kEdge};
  }
  const Vec2 size = shown->NativeSize();
  if (keepsAspect && size.x > 0 && size.y > 0) {
    // The smaller ratio wins: a 200 by 100 sprite in a 100 by 100 rectangle is halved to 100 by 50
    // and centred. The test above keeps a size of zero out of the division.
    const Vec2 fitted = size * std::min(rect.width / size.x, rect.height / size.y);
    to = {rect.Center().x - fitted.x / 2, rect.Center().y - fitted.y / 2, fitted.x, fitted.y};
  }
  // NaN is not less than 1, so without the second test it would be painted as a whole picture.
  if (fillAmount < 1 || std::isnan(fillAmount)) {
    painter.Filled(shown, to, fillFrom, fillAmount, color, material.get());
  } else {
    painter.Image(shown, to, color, material.get(), simple);
  }
}

Vec2 Image::PlainSize() const {
  if (sprite) return PreferredSize();
  return laidOut_ || leavesRoom_ ? Vec2{} : NamedFrame::kSize;
}

void Image::OnCopied(const Component& from) {
  // The cast is unchecked: `from` has to be an Image. The sprite of a widget's state is not taken
  // over.
  const Image& other = static_cast<const Image&>(from);
  Graphic::OnCopied(from);
  sprite = other.sprite;
  simple = other.simple;
  keepsAspect = other.keepsAspect;
  fillAmount = other.fillAmount;
  fillFrom = other.fillFrom;
  track = other.track;
  fullSprite = other.fullSprite;
}

RawImage::RawImage() : laidOut_(platform::detail::IsLaidOut()) {}

Vec2 RawImage::PreferredSize() const {
  if (!texture) return {};
  // Half the width of a 256 by 128 texture, at full height, gives 128 by 128.
  return Vec2(texture->Width(), texture->Height()) * Vec2{textureRect.width, textureRect.height};
}

void RawImage::Draw(Painter& painter, const Rect& rect) {
  if (texture) {
    painter.Image(texture, rect, color, material.get(), textureRect);
  } else if (!laidOut_) {
    frame_.Draw(painter, rect, object.name, color);
  }
}

Vec2 RawImage::PlainSize() const {
  if (texture) return PreferredSize();
  return laidOut_ ? Vec2{} : NamedFrame::kSize;
}

void RawImage::OnCopied(const Component& from) {
  const RawImage& other = static_cast<const RawImage&>(from);
  Graphic::OnCopied(from);
  texture = other.texture;
  textureRect = other.textureRect;
}

}  // namespace ui
