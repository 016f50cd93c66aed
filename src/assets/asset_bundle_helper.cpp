#include "assets/asset_bundle_helper.h"

#include "platform/system/crypto.h"

namespace AssetBundleManager {

std::string AssetBundleHelper::ComplementBasePath(std::string_view subPath) {
  if (subPath.starts_with('/')) return std::string(subPath);
  return std::string(AssetBundleBasePath).append(subPath);
}

std::string_view AssetBundleHelper::RemoveBasePath(std::string_view path) {
  if (path.starts_with(AssetBundleBasePath)) path.remove_prefix(AssetBundleBasePath.size());
  return path;
}

std::string AssetBundleHelper::ComputeHash(std::string_view text) {
  return platform::Sha512Hex(text);
}

std::string AssetBundleHelper::PathToAssetBundleName(std::string_view path, std::string_view prefix,
                                                     bool hashing) {
  // A backslash shows as a yen sign on Japanese systems, and some tools write it so.
  constexpr std::string_view kYenSigns = "¥¥";
  std::string slashes(path);
  for (std::size_t at = 0; (at = slashes.find(kYenSigns, at)) != std::string::npos; ++at) {
    slashes.replace(at, kYenSigns.size(), "/");
  }
  std::ranges::replace(slashes, '\\', '/');

  std::string name(RemoveBasePath(slashes));
  std::ranges::replace(name, '/', '-');
  if (hashing) name = ComputeHash(name);
  if (!prefix.empty()) name = std::string(prefix) + (prefix.ends_with('/') ? "" : "/") + name;
  for (char& c : name) c = c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c;
  return name;
}

}  // namespace AssetBundleManager
