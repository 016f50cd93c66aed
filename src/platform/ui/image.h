#pragma once
#include <memory>

#include "platform/drawing/painter.h"
#include "platform/drawing/text_layout.h"
#include "platform/ui/graphic.h"

namespace ui {

// Stands for a picture of which no layout says anything: a small frame with the object's name.
class NamedFrame {
 public:
  void Draw(platform::Painter& painter, const platform::Rect& rect, const std::string& name,
            platform::Color color);
  static constexpr platform::Vec2 kSize{96, 32};

 private:
  std::unique_ptr<platform::TextLayout> text_;
};

// A picture, or a filled box in its colour where it has none. Where the layout gives neither, nothing is
// painted until code does: such an image only catches touches.
class Image : public Graphic {
 public:
  // "border" in a layout gives it slices: pixels from the left, bottom, right and top.
  platform::SpritePtr sprite = scene("picture", platform::SpritePtr{});
  platform::SpritePtr stateSprite;                 // shown instead while a widget's state asks for it
  bool simple = scene("simple", false);            // stretched as a whole, without slices
  bool keepsAspect = scene("keepsAspect", false);  // as large as fits
  // Only this part is shown, measured from one side.
  float fillAmount = scene("fillAmount", 1.0f);
  platform::FillFrom fillFrom = scene("fillFrom", platform::FillFrom::Left);
  // A gauge lies in its track, and has another colour once it is full.
  platform::SpritePtr track = scene("track", platform::SpritePtr{});
  platform::SpritePtr fullSprite = scene("full", platform::SpritePtr{});

  Image();
  void SetNativeSize();
  const platform::SpritePtr& Shown() const { return stateSprite ? stateSprite : sprite; }
  // Without a picture or a colour in its layout it leaves the room to a widget's plain look.
  void LeaveRoom() { leavesRoom_ = true; }
  bool IsRoomLeft() const { return leavesRoom_ && !sprite && !stateSprite && !isBox_; }

  void Draw(platform::Painter& painter, const platform::Rect& rect) override;
  platform::Vec2 PreferredSize() const override;
  platform::Vec2 PlainSize() const override;
  void OnCopied(const Component& from) override;

 private:
  platform::Rect Filled(platform::Rect rect) const;

  bool laidOut_, isBox_, leavesRoom_ = false;
  NamedFrame frame_;
};

// A part of a texture as it is.
class RawImage : public Graphic {
 public:
  platform::PicturePtr texture = scene("picture", platform::PicturePtr{});
  // 0 to 1 from the lower left corner.
  platform::Rect textureRect = scene("textureRect", platform::Rect{0, 0, 1, 1});

  RawImage();

  void Draw(platform::Painter& painter, const platform::Rect& rect) override;
  platform::Vec2 PreferredSize() const override;
  platform::Vec2 PlainSize() const override;
  void OnCopied(const Component& from) override;

 private:
  bool laidOut_;
  NamedFrame frame_;
};

}  // namespace ui
