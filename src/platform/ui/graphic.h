#pragma once
#include "platform/component.h"
#include "platform/picture.h"

namespace platform {
class Painter;
}

namespace ui {

// Everything that is drawn inside a canvas.
class Graphic : public platform::Component {
 public:
  platform::Color color = scene("color", platform::Color{});
  bool takesTouches = scene("touch", true);
  platform::MaterialPtr material;  // this widget's own copy, or nothing for the plain look

  // `rect` is the object's rectangle in its own space, into which the painter has been moved.
  virtual void Draw(platform::Painter& painter, const platform::Rect& rect) = 0;
};

}  // namespace ui
