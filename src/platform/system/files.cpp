#include "platform/system/files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <set>
#include <thread>

#include "platform/log.h"

namespace platform::files {

namespace {

constexpr const char* kFolderName = "korvath";
constexpr const char* kUnfinished = ".unfinished-";  // until it takes the place of the file
constexpr mode_t kOwnerOnly = 0600;
constexpr std::size_t kTrialSize = 512 << 10;  // the largest file that is kept, and its copy

std::string& ChosenFolder() {
  static std::string folder;
  return folder;
}

std::string HomeFolder() {
  if (const char* home = std::getenv("HOME"); home && *home == '/') return home;
  const passwd* user = getpwuid(getuid());
  return user && user->pw_dir ? user->pw_dir : ".";
}

std::string DesktopFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  const std::string base = data && *data == '/' ? data : HomeFolder() + "/.local/share";
  return base + "/" + kFolderName;
}

bool Failed(std::string_view what, const std::string& path) {
  const int error = errno;
  log::Warning("cannot " + std::string(what) + " " + path + ": " + std::strerror(error));
  return false;
}

class Descriptor {
 public:
  explicit Descriptor(int number) : number_(number) {}
  Descriptor(const Descriptor&) = delete;
  ~Descriptor() { Close(); }
  explicit operator bool() const { return number_ >= 0; }
  int Number() const { return number_; }
  bool Close() {
    const int number = std::exchange(number_, -1);
    return number < 0 || close(number) == 0;
  }

 private:
  int number_;
};

bool WriteAll(const Descriptor& file, std::string_view content) {
  while (!content.empty()) {
    const ssize_t count = write(file.Number(), content.data(), content.size());
    if (count < 0 && errno == EINTR) continue;
    if (count <= 0) return false;
    content.remove_prefix(count);
  }
  return true;
}

// What a program that was ended while it wrote has left.
void RemoveUnfinished(const std::string& folder) {
  std::error_code error;
  for (std::filesystem::directory_iterator one(folder, error), end; !error && one != end;
       one.increment(error)) {
    if (one->path().filename().string().find(kUnfinished) != std::string::npos) unlink(one->path().c_str());
  }
}

std::string FolderOf(const std::string& path) {
  const std::size_t slash = path.rfind('/');
  return slash == std::string::npos ? "." : path.substr(0, std::max<std::size_t>(slash, 1));
}

}  // namespace

const std::string& DataFolder() {
  std::string& folder = ChosenFolder();
  if (folder.empty()) folder = DesktopFolder();
  MakeFolder(folder);
  return folder;
}

std::string CacheFolder() {
  if (!ChosenFolder().empty() && ChosenFolder() != DesktopFolder()) return ChosenFolder() + "/cache";
  const char* cache = std::getenv("XDG_CACHE_HOME");
  const std::string base = cache && *cache == '/' ? cache : HomeFolder() + "/.cache";
  // Another game that runs with a data folder of its own may have it.
  const std::string folder = base + "/" + kFolderName;
  return Claim(folder, 0) ? folder : DataFolder() + "/cache";
}

void SetDataFolder(std::string folder) {
  ChosenFolder() = std::move(folder);
}

std::optional<std::string> Read(const std::string& path) {
  const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
  if (!file) {
    if (errno != ENOENT) Failed("open", path);
    return {};
  }
  struct stat facts;
  if (fstat(file.Number(), &facts) != 0 || !S_ISREG(facts.st_mode)) {
    log::Warning("not a file: " + path);
    return {};
  }
  std::string content(facts.st_size, '\0');
  std::size_t size = 0;
  while (size < content.size()) {
    const ssize_t count = read(file.Number(), content.data() + size, content.size() - size);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) {
      Failed("read", path);
      return {};
    }
    if (count == 0) break;
    size += count;
  }
  content.resize(size);
  return content;
}

bool Replace(const std::string& path, std::string_view content) {
  const std::string folder = FolderOf(path);
  if (!MakeFolder(folder)) return false;
  std::string aside = path + kUnfinished + "XXXXXX";
  Descriptor file(mkostemp(aside.data(), O_CLOEXEC));
  if (!file) return Failed("write", path);
  if (!WriteAll(file, content) || fsync(file.Number()) != 0 || !file.Close() ||
      rename(aside.c_str(), path.c_str()) != 0) {
    Failed("write", path);
    unlink(aside.c_str());
    return false;
  }
  const Descriptor place(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
  if (place) fsync(place.Number());
  return true;
}

bool Append(const std::string& path, std::string_view content) {
  if (!MakeFolder(FolderOf(path))) return false;
  Descriptor file(open(path.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, kOwnerOnly));
  if (!file || !WriteAll(file, content) || !file.Close()) return Failed("append to", path);
  return true;
}

bool Exists(const std::string& path) {
  return access(path.c_str(), F_OK) == 0 || (errno != ENOENT && errno != ENOTDIR);
}

bool Delete(const std::string& path) {
  return unlink(path.c_str()) == 0 || errno == ENOENT || Failed("delete", path);
}

bool SetAside(const std::string& path, const std::string& why) {
  std::string aside = path + "." + why;
  // Where nothing can be looked at, no name would be free; the renaming tells.
  for (int i = 2; access(aside.c_str(), F_OK) == 0; ++i) aside = path + "." + why + std::to_string(i);
  if (rename(path.c_str(), aside.c_str()) != 0) return Failed("set aside", path);
  log::Warning("kept the " + why + " " + path + " as " + aside);
  return true;
}

bool MakeFolder(const std::string& path) {
  std::error_code error;
  if (std::filesystem::is_directory(path, error)) return true;
  const std::string above = FolderOf(path);
  if (above != path && above != "." && !MakeFolder(above)) return false;
  return mkdir(path.c_str(), 0700) == 0 || errno == EEXIST || Failed("make the folder", path);
}

bool HasRoom(const std::string& folder) {
  const std::string trial = folder + "/room";
  return Replace(trial, std::string(kTrialSize, '-')) && Delete(trial);
}

bool Claim(const std::string& folder, double patience) {
  static std::set<std::string> claimed;
  if (claimed.contains(folder)) return true;
  if (!MakeFolder(folder)) return false;
  // Stays open: the system gives the folder back when the program ends, however it does.
  const int file = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, kOwnerOnly);
  if (file < 0) return Failed("claim", folder);
  using Clock = std::chrono::steady_clock;
  const auto end = Clock::now() + std::chrono::duration<double>(patience);
  while (flock(file, LOCK_EX | LOCK_NB) != 0) {
    if (errno != EWOULDBLOCK && errno != EINTR) return true;  // a file system that knows no locks
    if (Clock::now() >= end) {
      close(file);
      return false;
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  }
  claimed.insert(folder);
  RemoveUnfinished(folder);
  return true;
}

}  // namespace platform::files
