#pragma once
#include "platform/ui/graphic.h"

namespace ui {

// Lies behind a screen that has no layout, so that it can be read over the one below, and makes the screen
// small enough for all that it holds.
class Ground : public Graphic {
 public:
  void OnLateUpdate() override;
  void Draw(platform::Painter& painter, const platform::Rect& rect) override;
};

}  // namespace ui
