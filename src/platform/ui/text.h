#pragma once
#include "platform/drawing/text_layout.h"
#include "platform/ui/graphic.h"

namespace ui {

// A text in its own colour. One that no layout mentions shows its name until it is given something to say.
class Text : public Graphic {
 public:
  std::string text = scene("text", "");
  platform::TextStyle style;  // "fontSize", "align", "bold" … in a layout
  // Lies below the words and is as large as they need, at least so large: a title, a badge, a hint.
  platform::SpritePtr plate = scene("plate", platform::SpritePtr{});
  platform::Vec2 plateSize = scene("plateSize", platform::Vec2{});
  platform::Vec2 platePadding = scene("platePadding", platform::Vec2{});

  Text();

  // As wide as its longest line, and as high as its lines are when it is as wide as it stands now.
  platform::Vec2 PreferredSize() const override;

  void Draw(platform::Painter& painter, const platform::Rect& rect) override;
  platform::Vec2 PlainSize() const override;
  void OnCopied(const Component& from) override;

 private:
  platform::Vec2 Measure(const std::string& shown, float width) const;
  platform::Rect PlateIn(const platform::Rect& rect) const;

  bool laidOut_;
  platform::TextLayout layout_;
  // The last measurement.
  struct Measured {
    std::string text;
    platform::TextStyle style;
    float width;
    platform::Vec2 size;
  };
  mutable std::unique_ptr<Measured> measured_;
};

// Copies under the text of the same object; several work one after the other, in their order.
class TextEffect : public platform::Component {
 public:
  platform::Color color = scene("effectColor", platform::Color{0, 0, 0, 1});
  platform::Vec2 distance = scene("distance", platform::Vec2{1, -1});
  bool useTextAlpha = scene("useTextAlpha", true);

  platform::TextEffect Settings() const { return {kind_, color, distance, useTextAlpha}; }
  void OnCopied(const Component& from) override;

 protected:
  explicit TextEffect(platform::TextEffect::Kind kind) : Component(platform::Role::TextEffect), kind_(kind) {}

 private:
  const platform::TextEffect::Kind kind_;
};

// One copy.
class Shadow : public TextEffect {
 public:
  Shadow() : TextEffect(platform::TextEffect::Kind::Shadow) {}
};
// Four copies, towards the corners.
class Outline : public TextEffect {
 public:
  Outline() : TextEffect(platform::TextEffect::Kind::Outline) {}
};
// Eight copies all around.
class Outline8 : public TextEffect {
 public:
  Outline8() : TextEffect(platform::TextEffect::Kind::Outline8) {}
};

}  // namespace ui
