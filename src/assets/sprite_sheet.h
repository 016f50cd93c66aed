#pragma once
#include <string>
#include <vector>

#include "core/json.h"
#include "platform/drawing/painter.h"

namespace Korvath {

// One frame of a sprite sheet. A thousand pixels make one unit.
struct SpriteData {
  platform::Corners uv;
  platform::Vec2 offset;  // of what was left after trimming, from the middle of the whole frame
  platform::Vec2 scale;
};

// The frames of a motion, packed in one texture, in the order in which they play.
struct SpriteSheet {
  platform::PicturePtr texture;
  std::vector<SpriteData> frames;
  std::string bundlePath;

  // Nothing when the atlas is no atlas.
  static std::vector<SpriteData> ReadFrames(const JsonObject& atlas);
};

}  // namespace Korvath
