#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "platform/picture.h"

namespace platform {

// What is shipped with the program: layouts, pictures, sounds and movies that must be there without a
// download. A path is relative to the content folder; it cannot lead out of it.
class Content {
 public:
  static void SetFolder(std::string folder);  // empty for the one that belongs to the program
  static const std::string& Folder();
  static std::optional<std::string> Read(std::string_view path);
  // From here on layouts come from layouts/NAME.json.
  static void UseLayouts();
  // content/pictures/NAME.png; loaded once, nothing when it is missing.
  static SpritePtr Sprite(std::string_view name);
};

}  // namespace platform
