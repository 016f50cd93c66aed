#pragma once
#include <vector>

#include "platform/objects/component.h"

namespace platform {
class Painter;
}

namespace ui {

// What stands in a canvas is drawn, and hit, with it: lower orders first, then by the order of the tree. A
// canvas inside another that has no order of its own stays in its place. Switched off it hides its content.
class Canvas : public platform::Component {
 public:
  Canvas() : Component(platform::Role::Canvas) {}
  int sortOrder = scene("sortOrder", 0);
};

// Lets a whole part of the tree fade, or let touches through.
class CanvasGroup : public platform::Component {
 public:
  CanvasGroup() : Component(platform::Role::CanvasGroup) {}
  float alpha = scene("alpha", 1.0f);
  bool interactable = scene("interactable", true);    // widgets below react
  bool blocksTouches = scene("blocksTouches", true);  // graphics below catch touches
};

// What stands below is neither seen nor hit outside the object's rectangle.
class Mask : public platform::Component {
 public:
  Mask() : Component(platform::Role::Mask) {}
};

// The whole picture, canvas by canvas.
class Stage {
 public:
  static void Draw(platform::Painter& painter);
  // The objects whose graphics take touches at a point of the UI's world, the topmost first.
  static std::vector<platform::Ref<platform::Object>> At(platform::Vec2 point);
};

}  // namespace ui
