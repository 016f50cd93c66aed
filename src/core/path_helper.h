#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

namespace Korvath {

class PathHelper {
 public:
  // Joins pieces of an address or path with single slashes; empty pieces drop out.
  template <class... Pieces>
  static std::string Combine(const Pieces&... pieces) {
    return Join({std::string_view(pieces)...});
  }
  // The folder of this build's bundles and index files on the asset server.
  static std::string GetAssetPath();
  static std::string GetPathWithoutExtension(std::string_view path);

 private:
  static std::string Join(std::initializer_list<std::string_view> pieces);
};

}  // namespace Korvath
