#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/bytes.h"

namespace platform {

enum class AssetKind : std::uint8_t { Picture = 1, Sound, Text, Movie, Scene, Template };

// Assets by path and kind in one piece of memory, read where they lie.
class Bundle {
 public:
  struct Asset {
    std::string_view path;
    AssetKind kind;
    ByteView content;
  };

  // Nothing for a file that is no bundle, is cut off or was altered.
  static std::shared_ptr<const Bundle> Open(Bytes file);

  // Lasts as long as the bundle.
  std::optional<ByteView> Find(AssetKind kind, std::string_view path) const;
  // In the order of their paths.
  const std::vector<Asset>& Assets() const { return assets_; }

 private:
  Bundle() = default;
  bool ReadAssets();

  Bytes file_;
  std::vector<Asset> assets_;
};

struct NewAsset {
  AssetKind kind;
  Bytes content;
};
Bytes BuildBundle(const std::map<std::string, NewAsset>& assetsByPath);

}  // namespace platform
