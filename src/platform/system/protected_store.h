#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Short secrets, enciphered and authenticated under a key of this device. What was altered, cut off, moved to
// another name or made on another device is refused.
class ProtectedStore {
 public:
  // Key and secrets lie in this folder, each in a file that only its owner reads.
  explicit ProtectedStore(std::string folder);
  // In the data folder.
  ProtectedStore();

  std::optional<std::string> Get(std::string_view name) const;
  [[nodiscard]] bool Set(std::string_view name, std::string_view secret);
  bool Delete(std::string_view name);

  // For a secret inside somebody else's file: a text that tells itself from a clear one, also when a few of
  // its bytes are damaged.
  static bool IsProtected(std::string_view text);
  std::optional<std::string> Protect(std::string_view name, std::string_view secret);
  std::optional<std::string> Reveal(std::string_view name, std::string_view text) const;

 private:
  std::string FileOf(std::string_view name) const;
  std::string CopyOfKey() const { return folder_ + "/device.key.copy"; }
  // The first is for new secrets. Older ones may open under the second only.
  std::vector<std::string> Keys() const;
  std::optional<std::string> KeyOrNew();

  std::string folder_;
};

}  // namespace platform
