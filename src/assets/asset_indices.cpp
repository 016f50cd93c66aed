#include "assets/asset_indices.h"

namespace AssetBundleManager {

const SimpleManifest* AssetIndices::GetManifestFromIndex(std::string_view bundleName) const {
  for (const SimpleAssetIndex& index : indices_) {
    if (const auto found = index.Index.find(bundleName); found != index.Index.end()) return &found->second;
  }
  return nullptr;
}

std::string AssetIndices::GetAssetBundleName(std::string_view assetPath) const {
  for (const SimpleAssetIndex& index : indices_) {
    if (const auto found = index.FileIndex.find(assetPath); found != index.FileIndex.end()) {
      return found->second.bundle;
    }
  }
  return {};
}

std::string AssetIndices::GetBundleNameFromFileIndex(std::string_view pathEnding) const {
  for (const SimpleAssetIndex& index : indices_) {
    const SimpleAssetIndex::File* first = nullptr;
    for (const auto& [path, file] : index.FileIndex) {
      if (path.ends_with(pathEnding) && (!first || file.order < first->order)) first = &file;
    }
    if (first) return first->bundle;
  }
  return {};
}

}  // namespace AssetBundleManager
