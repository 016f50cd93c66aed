#include "platform/system/disk_cache.h"

#include <filesystem>

#include "platform/log.h"
#include "platform/system/files.h"

namespace platform {

namespace {

constexpr std::size_t kDigestSize = 32;

// Both come from outside, so a digest of them names the file.
std::string NameOf(std::string_view download, const Hash128& version) {
  return ToHex(Sha256(std::string(download) + '\n' + ToText(version)));
}

bool IsName(std::string_view name) {
  return name.size() == 2 * kDigestSize &&
         name.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

// The file's own time carries the order of use to the next start.
void MarkUsed(const std::string& path) {
  std::error_code ignored;
  std::filesystem::last_write_time(path, std::filesystem::file_time_type::clock::now(), ignored);
}

}  // namespace

DiskCache::DiskCache(std::string folder) : folder_(std::move(folder)) {
  std::multimap<std::filesystem::file_time_type, std::string> namesByUse;
  std::error_code error;
  for (std::filesystem::directory_iterator one(folder_, error), end; !error && one != end;
       one.increment(error)) {
    const std::string name = one->path().filename();
    if (IsName(name)) namesByUse.emplace(one->last_write_time(error), name);
  }
  for (const auto& [time, name] : namesByUse) {
    const std::uint64_t size = std::filesystem::file_size(PathOf(name), error);
    if (error) continue;
    entries_[name] = {size, ++uses_};
    size_ += size;
  }
  ready_ = true;
}

void DiskCache::SetCap(std::uint64_t bytes) {
  cap_ = bytes;
  MakeRoom(0);
}

std::optional<std::string> DiskCache::Read(std::string_view download, const Hash128& version) {
  const auto entry = entries_.find(NameOf(download, version));
  if (entry == entries_.end()) return {};
  const std::string path = PathOf(entry->first);
  std::optional<std::string> content = files::Read(path);
  if (content && content->size() >= kDigestSize) {
    const std::string digest = content->substr(content->size() - kDigestSize);
    content->resize(content->size() - kDigestSize);
    if (Sha256(*content) == digest) {
      entry->second.lastUse = ++uses_;
      MarkUsed(path);
      return content;
    }
  }
  log::Warning("dropped a damaged download from the cache");
  Remove(entry);
  return {};
}

void DiskCache::Store(std::string_view download, const Hash128& version, std::string_view content) {
  Drop(download, version);
  const std::uint64_t size = content.size() + kDigestSize;
  if (size > cap_) return;
  std::error_code error;
  const auto disk = std::filesystem::space(folder_, error);
  if (!error && disk.available < size + leavesFree) return;
  MakeRoom(size);
  // Not waited for: what a crash cuts off is noticed by its digest.
  const std::string name = NameOf(download, version), path = PathOf(name);
  if (files::Delete(path) && files::Append(path, content) && files::Append(path, Sha256(content))) {
    entries_[name] = {size, ++uses_};
    size_ += size;
    MarkUsed(path);
  } else {
    files::Delete(path);
  }
}

void DiskCache::Drop(std::string_view download, const Hash128& version) {
  const auto entry = entries_.find(NameOf(download, version));
  if (entry != entries_.end()) Remove(entry);
}

void DiskCache::Clear() {
  while (!entries_.empty()) Remove(entries_.begin());
}

void DiskCache::Remove(Entries::iterator entry) {
  files::Delete(PathOf(entry->first));
  size_ -= entry->second.size;
  entries_.erase(entry);
}

void DiskCache::MakeRoom(std::uint64_t bytes) {
  while (size_ + bytes > cap_ && !entries_.empty()) {
    Remove(std::ranges::min_element(entries_, {}, [](const auto& entry) { return entry.second.lastUse; }));
  }
}

}  // namespace platform
