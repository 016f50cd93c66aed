#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "platform/base.h"
#include "platform/drawing/picture.h"

namespace Korvath {

// Where movies come from: the bundles that are loaded, and what development tools have downloaded.
class LWFBundleLoader {
 public:
  // While it is above 0, every skill looks like this one. For development tools.
  inline static std::int64_t skillId = -1;

  // Makes all movies come from here.
  static void Install();
  // Takes over the address of downloads when that is known.
  static void SetupUri();

  // Nothing when there is no such file.
  static std::optional<std::string> DataLoader(const std::string& fileName);
  static platform::PicturePtr TextureLoader(const std::string& fileName);

  // A file is asked for once; a failure is only logged.
  static Step LoadBytes(std::string fileName);
  static Step LoadTexture(std::string fileName);

  static std::string GetSkillLwfPath(std::int64_t skillId);
  static std::string GetSkillTexturePath(std::int64_t skillId);
  static std::string GetUri(const std::string& fileName);
};

}  // namespace Korvath
