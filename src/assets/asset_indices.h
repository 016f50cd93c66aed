#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "assets/asset_index.h"

namespace AssetBundleManager {

// The indices loaded so far. What several of them list, the first one decides.
class AssetIndices {
 public:
  // One that is loaded again takes its own place.
  void Add(const std::string& name, SimpleAssetIndex index);
  bool Valid() const { return !indices_.empty(); }
  std::size_t Count() const { return indices_.size(); }

  bool ContainsKey(std::string_view bundleName) const { return GetManifestFromIndex(bundleName) != nullptr; }
  // Nothing when no index lists the bundle. Good until the next index is added.
  const SimpleManifest* GetManifestFromIndex(std::string_view bundleName) const;

  // The bundle that holds the asset, or an empty text.
  std::string GetAssetBundleName(std::string_view assetPath) const;
  std::string GetBundleNameFromFileIndex(std::string_view pathEnding) const;

 private:
  std::vector<std::pair<std::string, SimpleAssetIndex>> indices_;
};

}  // namespace AssetBundleManager
