#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/system/crypto.h"

namespace AssetBundleManager {

struct SimpleManifest {
  std::string HashString;
  // The bundle's version; all zero when the text is none.
  platform::Hash128 Hash() const { return platform::ParseHash(HashString).value_or(platform::Hash128()); }
};

// What the client keeps of an index file.
struct SimpleAssetIndex {
  struct File {
    std::string bundle;
    std::size_t order;  // in the file
  };
  std::map<std::string, SimpleManifest, std::less<>> Index;  // by bundle name
  std::map<std::string, File, std::less<>> FileIndex;        // by asset path; empty unless asked for
};

// An index file as the asset server publishes it.
class AssetIndex {
 public:
  struct Manifest {
    std::string Name;
    std::string FileName;
    std::string HashString;
    std::vector<std::string> AssetPaths;
    std::vector<std::string> Dependensies;
  };
  std::vector<Manifest> List;

  // Nothing when the key or the vector has a wrong length.
  static std::optional<std::string> ConvertToByte(const AssetIndex& index, bool encrypt);
  // Takes a file as it is published, or stored without cipher and packing. A file that names a bundle twice,
  // or a path where paths are kept, is refused as a whole.
  static std::optional<SimpleAssetIndex> ConvertByEncryptByte(std::string_view file, bool useFileIndex);
};

}  // namespace AssetBundleManager
