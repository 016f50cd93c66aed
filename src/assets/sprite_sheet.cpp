#include "assets/sprite_sheet.h"

// An atlas holds its frames by name, and the size of the texture:
//
//   {
//     "fs": {
//       "0001": {
//         "f": {"x": 2, "y": 2, "w": 120, "h": 310},     where it lies, from the upper left corner
//         "r": false,                                    whether it lies there turned to the right
//         "ss": {"w": 360, "h": 500},                    its size before it was trimmed
//         "sss": {"x": 118, "y": 90, "w": 120, "h": 310} what was left of it
//       }
//     },
//     "m": {"si": {"w": 1024, "h": 1024}}
//   }

namespace Korvath {

namespace {

using platform::Rect;
using platform::Vec2;

constexpr float kUnitsPerPixel = 0.001f;

float Number(const JsonObject& object, std::string_view key) {
  return static_cast<float>(object[key].As<double>());
}

Rect Box(const JsonObject& object) {
  return {Number(object, "x"), Number(object, "y"), Number(object, "w"), Number(object, "h")};
}

SpriteData ReadFrame(const JsonObject& frame, Vec2 texture) {
  const Rect place = Box(frame["f"]), kept = Box(frame["sss"]), whole = Box(frame["ss"]);
  const bool turned = frame["r"].As<bool>();
  const float width = (turned ? place.height : place.width) / texture.x;
  const float height = (turned ? place.width : place.height) / texture.y;
  const float left = place.x / texture.x, top = 1 - place.y / texture.y;
  const platform::Corners corners = platform::CornersOf({left, top - height, width, height});
  SpriteData data;
  // Its lower left corner is then the upper left one of the place.
  for (std::size_t i = 0; i < corners.size(); ++i) data.uv[i] = corners[(i + turned) % corners.size()];
  data.offset = Vec2(kept.x - (whole.width - kept.width) / 2, (whole.height - kept.height) / 2 - kept.y) *
                kUnitsPerPixel;
  data.scale = Vec2(kept.width, kept.height) * kUnitsPerPixel;
  return data;
}

}  // namespace

std::vector<SpriteData> SpriteSheet::ReadFrames(const JsonObject& atlas) {
  const Vec2 texture(Number(atlas["m"]["si"], "w"), Number(atlas["m"]["si"], "h"));
  std::vector<SpriteData> frames;
  if (texture.x <= 0 || texture.y <= 0) return frames;
  for (const auto& [name, frame] : atlas["fs"].Dictionary()) frames.push_back(ReadFrame(frame, texture));
  return frames;
}

}  // namespace Korvath
