#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class AssetKind : std::uint8_t { Picture = 1, Sound, Text, Movie, Scene, Template };

// Assets by path and kind in one piece of memory, read where they lie.
class Bundle {
 public:
  struct Asset {
    std::string_view path;
    AssetKind kind;
    std::string_view content;
  };

  // Nothing for a file that is no bundle, is cut off or was altered.
  static std::shared_ptr<const Bundle> Open(std::string file);

  // Lasts as long as the bundle.
  std::optional<std::string_view> Find(AssetKind kind, std::string_view path) const;
  // In the order of their paths.
  const std::vector<Asset>& Assets() const { return assets_; }
  const std::string& File() const { return file_; }

 private:
  Bundle() = default;
  bool ReadAssets();

  std::string file_;
  std::vector<Asset> assets_;
};

struct NewAsset {
  AssetKind kind;
  std::string content;
};
std::string BuildBundle(const std::map<std::string, NewAsset>& assetsByPath);

}  // namespace platform
