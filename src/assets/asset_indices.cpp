/*
 * Answers lookups over several indices, kept in the order in which their names were first added. A
 * lookup walks them from the front and stops at the first index with a match.
 */
#include "assets/asset_indices.h"

namespace AssetBundleManager {

void AssetIndices::Add(const std::string& name, SimpleAssetIndex index) {
  const auto known = std::ranges::find(indices_, name, [](const auto& entry) { return entry.first; });
  if (known != indices_.end()) {
    // Replacing in place keeps the rank of the index; moving it to the end would let others win
    // over it.
    known->second = std::move(index);
  } else {
    indices_.emplace_back(name, std::move(index));
  }
}

const SimpleManifest* AssetIndices::GetManifestFromIndex(std::string_view bundleName) const {
  for (const auto& [name, index] : indices_) {
    if (const auto found = index.Index.find(bundleName); found != index.Index.end()) return &found->second;
  }
  return nullptr;
}

std::string AssetIndices::GetAssetBundleName(std::string_view assetPath) const {
  for (const auto& [name, index] : indices_) {
    if (const auto found = index.FileIndex.find(assetPath); found != index.FileIndex.end()) {
      return found->second.bundle;
    }
  }
  return {};
}

std::string AssetIndices::GetBundleNameFromFileIndex(std::string_view pathEnding) const {
  for (const auto& [name, index] : indices_) {
    const SimpleAssetIndex::File* first = nullptr;
    for (const auto& [path, file] : index.FileIndex) {
      // The map runs in the order of the path texts, so the lowest place in the file has to be
      // sought: of matches at 7 and 3, the one at 3 wins.
      if (path.ends_with(pathEnding) && (!first || file.order < first->order)) first = &file;
    }
    if (first) return first->bundle;
  }
  return {};
}

}  // namespace AssetBundleManager
