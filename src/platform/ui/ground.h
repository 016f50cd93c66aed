#pragma once
#include "platform/ui/graphic.h"

namespace ui {

// Lies behind a screen that has no layout, so that it can be read over the one below.
class Ground : public Graphic {
 public:
  void Draw(platform::Painter& painter, const platform::Rect& rect) override;
};

}  // namespace ui
