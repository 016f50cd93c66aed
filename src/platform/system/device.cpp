#include "platform/system/device.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "platform/log.h"
#include "platform/objects/step.h"
#include "platform/outside/mailbox.h"
#include "platform/system/clock.h"
#include "platform/system/files.h"

extern char** environ;

namespace platform::device {

namespace {

constexpr const char* kUnknown = "N/A";

std::string FirstLine(const std::string& path) {
  std::ifstream file(path);
  std::string line;
  std::getline(file, line);
  return line;
}

// The value behind `key` in a file of lines such as NAME="value" or "name : value".
std::string Value(const std::string& path, std::string_view key) {
  std::ifstream file(path);
  for (std::string line; std::getline(file, line);) {
    if (!line.starts_with(key)) continue;
    const std::size_t begin = line.find_first_not_of("\t :=\"", key.size());
    if (begin == std::string::npos) return {};
    return line.substr(begin, line.find_last_not_of('"') + 1 - begin);
  }
  return {};
}

std::string OrUnknown(std::string text) {
  return text.empty() ? kUnknown : text;
}

bool IsAddress(std::string_view address, std::string_view storeScheme) {
  const std::size_t end = address.find("://");
  if (end == std::string_view::npos || address.size() == end + 3) return false;
  if (std::any_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 0x7f; })) {
    return false;
  }
  std::string scheme(address.substr(0, end));
  for (char& c : scheme) c = c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c;
  return scheme == "http" || scheme == "https" || (!storeScheme.empty() && scheme == storeScheme);
}

bool recording = false;
std::vector<std::string> recorded;

constexpr float kOpenerPatience = 10;  // whatever ends later has shown something

Step Watch(pid_t opener) {
  const double start = Clock::UnscaledTime();
  int status = 0;
  co_await Until([&] { return waitpid(opener, &status, WNOHANG) != 0; });
  const bool failed = !WIFEXITED(status) || WEXITSTATUS(status) != 0;
  if (failed && Clock::UnscaledTime() - start < kOpenerPatience) NothingOpened()();
}

}  // namespace

const char* WhyNotClaimed(const std::string& folder) {
  return files::HasRoom(folder) ? "ゲームはすでに起動しています。"
                                : "ゲームデータを保存できません。\n"
                                  "保存先の書き込み権限と空き容量を確認して下さい。";
}

std::string OperatingSystem() {
  utsname kernel;
  const std::string system = Value("/etc/os-release", "PRETTY_NAME");
  if (uname(&kernel) != 0) return OrUnknown(system);
  const std::string name = std::string(kernel.sysname) + " " + kernel.release;
  return system.empty() ? name : system + ", " + name;
}

std::string Model() {
  return OrUnknown(FirstLine("/sys/class/dmi/id/product_name"));
}
std::string Processor() {
  return OrUnknown(Value("/proc/cpuinfo", "model name"));
}
std::string GraphicsDevice() {
  return OrUnknown(Value("/sys/class/drm/card0/device/uevent", "DRIVER"));
}

std::int32_t SystemMemoryMegabytes() {
  const std::int64_t pages = sysconf(_SC_PHYS_PAGES), size = sysconf(_SC_PAGESIZE);
  return pages > 0 && size > 0 ? static_cast<std::int32_t>(pages * size >> 20) : 0;
}

std::int32_t GraphicsMemoryMegabytes() {
  const std::string text = FirstLine("/sys/class/drm/card0/device/mem_info_vram_total");
  std::int64_t bytes = 0;
  std::from_chars(text.data(), text.data() + text.size(), bytes);
  return static_cast<std::int32_t>(bytes >> 20);
}

std::int64_t UsedMemoryBytes() {
  std::int64_t size = 0, resident = 0;  // in pages
  std::ifstream("/proc/self/statm") >> size >> resident;
  return resident * sysconf(_SC_PAGESIZE);
}

bool IsNetworkReachable() {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first) != 0) return false;
  bool reachable = false;
  for (const ifaddrs* one = first; one; one = one->ifa_next) {
    const bool carriesAddresses =
        one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    const unsigned state = one->ifa_flags & (IFF_UP | IFF_RUNNING | IFF_LOOPBACK);
    if (carriesAddresses && state == (IFF_UP | IFF_RUNNING)) reachable = true;
  }
  freeifaddrs(first);
  return reachable;
}

Event<>& NothingOpened() {
  static Event<> event;
  return event;
}

bool OpenAddress(const std::string& address, std::string_view storeScheme) {
  if (!IsAddress(address, storeScheme)) {
    log::Warning("refused to open what is no web address");
    return false;
  }
  if (recording) {
    recorded.push_back(address);
    return true;
  }
  std::string program = "xdg-open", argument = address;
  char* const arguments[] = {program.data(), argument.data(), nullptr};
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  // A browser that outlives the game must not hold its sockets open.
  posix_spawn_file_actions_addclosefrom_np(&actions, 3);
  // Nor does it end with the game's terminal.
  posix_spawnattr_t attributes;
  posix_spawnattr_init(&attributes);
  posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSID);
  pid_t opener = 0;
  const int error = posix_spawnp(&opener, program.c_str(), &actions, &attributes, arguments, environ);
  posix_spawnattr_destroy(&attributes);
  posix_spawn_file_actions_destroy(&actions);
  if (error != 0) {
    log::Warning("this system has no xdg-open to show a web page with");
    Mailbox::Post(Callback<void()>::Outliving([] { NothingOpened()(); }));
    return true;
  }
  Start(Watch(opener));
  return true;
}

void RecordAddresses(bool on) {
  recording = on;
  recorded.clear();
}

const std::vector<std::string>& RecordedAddresses() {
  return recorded;
}

}  // namespace platform::device
