#pragma once
#include <vector>

#include "platform/objects/component.h"

namespace platform {
class Camera;
}

namespace ui {

// A graphic or a renderer as it is drawn now.
struct Drawn {
  platform::Component* component;
  platform::Affine map;  // from its own space into the picture, whose origin is in the middle
  platform::Rect clip;   // in the picture
  float alpha;
  int order;
  bool touchable;  // as far as the groups above allow it
  const platform::Camera* camera;

  bool Catches(platform::Vec2 point) const;  // a touch there
};

// All that is shown, the lowest first.
std::vector<Drawn> EverythingDrawn();

}  // namespace ui
