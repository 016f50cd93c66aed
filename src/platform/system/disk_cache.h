#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "platform/system/crypto.h"

namespace platform {

// Downloads by name and version, up to a size; the least recently used go first. What no longer is as it
// was stored is dropped, never handed out.
class DiskCache {
 public:
  static constexpr std::uint64_t kUsualCap = std::uint64_t{1} << 30;
  // The last of the disk is for the player's own files.
  static inline std::uint64_t leavesFree = 16 << 20;

  // The folder holds nothing else.
  explicit DiskCache(std::string folder);

  // Whether the folder has been looked through.
  bool IsReady() const { return ready_; }
  void SetCap(std::uint64_t bytes);
  std::uint64_t Size() const { return size_; }

  std::optional<std::string> Read(std::string_view download, const Hash128& version);
  void Store(std::string_view download, const Hash128& version, std::string_view content);
  void Drop(std::string_view download, const Hash128& version);
  void Clear();

 private:
  struct Entry {
    std::uint64_t size = 0;
    std::uint64_t lastUse = 0;
  };
  using Entries = std::map<std::string, Entry>;

  void Remove(Entries::iterator entry);
  void MakeRoom(std::uint64_t bytes);
  std::string PathOf(const std::string& name) const { return folder_ + "/" + name; }

  std::string folder_;
  std::uint64_t cap_ = kUsualCap;
  std::uint64_t size_ = 0;
  std::uint64_t uses_ = 0;
  Entries entries_;
  bool ready_ = false;
};

}  // namespace platform
