#pragma once
#include <vector>

#include "platform/component.h"

namespace platform {
class Painter;
}

namespace ui {

// What stands in a canvas is drawn, and hit, with it: lower orders first, then by the order of the tree.
class Canvas : public platform::Component {
 public:
  int sortOrder = scene("sortOrder", 0);
};

// Lets a whole part of the tree fade, or let touches through.
class CanvasGroup : public platform::Component {
 public:
  float alpha = scene("alpha", 1.0f);
  bool interactable = scene("interactable", true);    // widgets below react
  bool blocksTouches = scene("blocksTouches", true);  // graphics below catch touches
};

// The whole picture, canvas by canvas.
class Stage {
 public:
  static void Draw(platform::Painter& painter);
  // The objects whose graphics take touches at a point of the UI's world, the topmost first.
  static std::vector<platform::Ref<platform::Object>> At(platform::Vec2 point);
};

}  // namespace ui
