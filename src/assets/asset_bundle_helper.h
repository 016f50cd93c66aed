#pragma once
#include <string>
#include <string_view>

namespace AssetBundleManager {

// How bundles are named and the assets in them spelt.
class AssetBundleHelper {
 public:
  enum class Platforms : int { OSX = 0, Win = 1, WebGL = 2, iOS = 3, Android = 4 };

  static constexpr std::string_view AssetBundleBasePath = "Assets/Bundles/";

  static std::string ComplementBasePath(std::string_view subPath);
  static std::string_view RemoveBasePath(std::string_view path);
  static std::string ComputeHash(std::string_view text);
  // "Views/Title" and "Assets/Bundles/Views/Title" lie in the bundle "views-title".
  static std::string PathToAssetBundleName(std::string_view path, std::string_view prefix = {},
                                           bool hashing = false);
};

}  // namespace AssetBundleManager
