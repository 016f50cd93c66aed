#pragma once
#include <cstdint>
#include <vector>

#include "platform/drawing/painter.h"
#include "platform/objects/component.h"

namespace platform {

// Shows the layers that it names, in its part of the picture; hidden or switched off it shows them nowhere.
// Everything else stands in the picture as it is: one unit of the world for one of the layout, the origin in
// the middle. That is also what a camera sees that nobody has set up.
class Camera : public Component {
 public:
  float orthographicSize = scene("orthographicSize", 288.0f);  // half of the height that it sees
  float fieldOfView = scene("fieldOfView", 0.0f);  // from top to bottom in degrees; 0: without perspective
  float nearPlane = scene("near", 0.01f);          // these two matter in perspective only
  float farPlane = scene("far", 1e6f);
  Rect viewport = scene("viewport", Rect{0, 0, 1, 1});  // parts of the picture, from its lower left corner
  std::uint32_t layers = 0;                             // one bit each; "layers" in a layout is a list

  Camera();
  ~Camera() override;

  bool Shows(int layer) const { return layer >= 0 && layer < 32 && (layers >> layer & 1); }
  void Show(int layer) { layers |= 1u << (layer & 31); }

  // A point of the view has parts of it, from the lower left corner, and the distance from the camera.
  Vec3 WorldToViewport(Vec3 world) const;
  Vec3 ViewportToWorld(Vec3 view) const;
  // The same in layout units of the whole picture, as pointers are reported.
  Vec3 WorldToScreen(Vec3 world) const;
  Vec3 ScreenToWorld(Vec3 screen) const;
  Vec3 Forward() const;

  // Where something flat is drawn whose own map and distance from the picture's plane are these. False when
  // it lies outside what the camera sees.
  bool Place(Affine& map, float z) const;
  Rect Frame() const;  // its part of the picture, in the UI's world

  // Each call adds or removes one. What this camera shows is changed by them, with all that lies behind it;
  // a camera without layers of its own changes the whole picture.
  void AddFilter(ScreenFilter filter) { filters_.push_back(filter); }
  void RemoveFilter(ScreenFilter filter);
  const std::vector<ScreenFilter>& Filters() const { return filters_; }

  static const std::vector<Camera*>& Every();

 private:
  Vec2 HalfView(float distance) const;
  Vec3 Rotation() const;

  std::vector<ScreenFilter> filters_ = scene["filters"];
};

}  // namespace platform
