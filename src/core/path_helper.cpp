#include "core/path_helper.h"

#include "core/config_service.h"

namespace Korvath {

std::string PathHelper::Join(std::initializer_list<std::string_view> pieces) {
  if (pieces.size() == 0) return {};
  if (pieces.size() == 1) return std::string(*pieces.begin());
  std::string path;
  for (std::string_view piece : pieces) {
    while (piece.starts_with('/')) piece.remove_prefix(1);
    while (piece.ends_with('/')) piece.remove_suffix(1);
    if (piece.empty()) continue;
    if (!path.empty()) path += '/';
    path += piece;
  }
  return path;
}

std::string PathHelper::GetAssetPath() {
  return Combine(ConfigService::Instance().General.AssetUri, "android");
}

std::string PathHelper::GetPathWithoutExtension(std::string_view path) {
  const std::size_t point = path.rfind('.');
  const bool isExtension = point != path.npos && path.find('/', point) == path.npos;
  return std::string(path.substr(0, isExtension ? point : path.size()));
}

}  // namespace Korvath
