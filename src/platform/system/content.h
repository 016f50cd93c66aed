#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "platform/drawing/picture.h"

namespace platform {

// What is shipped with the program: layouts, pictures, sounds and movies that must be there without a
// download. Some is written by hand, some is made while building (tools/make_content.py) and lies beside it
// in the same order. A path is relative to the content folder; it cannot lead out of it.
class Content {
 public:
  static void SetFolder(std::string folder);  // empty for the one that belongs to the program
  static const std::string& Folder();
  // Where to look for what belongs to a content folder, one after the other.
  static std::array<std::string, 2> Places(const std::string& folder) {
    return {folder, folder + "/../build/made"};
  }
  static std::optional<std::string> Read(std::string_view path);
  // Where in the content folder a layout stands, in whatever folder below layouts/; empty when there is none.
  static std::string LayoutFile(std::string_view name);
  // From here on layouts come from there.
  static void UseLayouts();
  // pictures/NAME.png, loaded once, or a downloaded one; nothing when it is missing.
  static SpritePtr Sprite(std::string_view name);
  // Frees the large ones that nobody shows any more.
  static void ForgetUnused();
  // animators/NAME.json or a downloaded one; empty when it is missing.
  static std::string Controller(std::string_view name);

  // Who is asked for pictures and controllers that are not shipped. Both give nothing for what is not there.
  struct Downloads {
    SpritePtr (*picture)(std::string_view name) = nullptr;
    std::string (*controller)(std::string_view name) = nullptr;
  };
  static void UseDownloads(Downloads downloads);
};

}  // namespace platform
