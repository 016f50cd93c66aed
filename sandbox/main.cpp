// The local game server as a program. It ends with the client that it starts:
//   sandbox_server BUNDLES CLIENT [ARGUMENT...]
// Players are kept where the client keeps its own data, so that both know the same ones.
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <vector>

#include "platform/system/clock.h"
#include "platform/system/content.h"
#include "platform/system/device.h"
#include "platform/system/files.h"
#include "platform/system/window.h"
#include "sandbox/http_front.h"

namespace {

constexpr double kPatience = 2, kRoadPatience = 60;

// The machine's time, moved to noon: no day and no week turns while a road is played.
class Noon : public platform::TimeSource {
 public:
  double Seconds() const override {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  }
  double UnixTime() const override {
    return static_cast<double>(noon - platform::DateTime() - zone) + Seconds();
  }
  platform::DateTime ToLocal(std::int64_t unixSeconds) const override {
    return platform::DateTime() + unixSeconds + zone;
  }

 private:
  const std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
  const std::int64_t now = platform::Clock::UnixSeconds();
  const platform::DateTime today = platform::Clock::ToLocal(now);
  const platform::DateTime noon{today.Year(), today.Month(), today.Day(), 12};
  const std::int64_t zone = today - platform::DateTime() - now;
};

pid_t child = 0;

// Whatever is to end the server goes to the game that it has started, too.
void PassOn(int signal) {
  if (child > 0) kill(child, signal);
}

int Run(char** command) {
  for (const int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, PassOn);
  if (posix_spawn(&child, command[0], nullptr, nullptr, command, environ) != 0) {
    throw std::runtime_error(std::string("cannot start ") + command[0]);
  }
  int status = 0;
  while (waitpid(child, &status, 0) < 0 && errno == EINTR) continue;
  return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

// Who plays here is left alone, also by a picture, and by a road, which finds each time what the tables tell.
std::string StateFolder(const std::vector<std::string>& words) {
  const std::string usual = platform::files::DataFolder();
  if (words.size() == 3 && words[0] == "--road") {
    const std::string folder = words[2] + "/player-server";
    std::error_code error;
    std::filesystem::remove_all(folder, error);
    return folder;
  }
  return usual + (!words.empty() && words[0] == "--show" ? "/shown/server" : "/server");
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 3) {
    std::fprintf(stderr, "usage: %s BUNDLES CLIENT [ARGUMENT...]\n", arguments[0]);
    return 2;
  }
  const std::vector<std::string> words(arguments + 3, arguments + count);
  const std::string state = StateFolder(words);
  // A road or a picture waits until its turn comes.
  if (!platform::files::Claim(state, words.empty() ? kPatience : kRoadPatience)) {
    platform::Window::Tell(platform::device::kProductName, platform::device::WhyNotClaimed(state));
    return 1;
  }
  try {
    sandbox::GameServer server({.answers = SANDBOX_ANSWERS,
                                .bundles = arguments[1],
                                .content = platform::Content::Folder(),
                                .state = state});
    const std::string option = words.empty() ? "" : words[0];
    const Noon noon;
    if (option == "--road") platform::Clock::Use(&noon);
    server.opensTools = option == "--tools" || option == "--road";
    const sandbox::HttpFront front(server, state);
    setenv("KORVATH_SERVER", front.Address().c_str(), true);
    setenv("KORVATH_SOCKET", front.Socket().c_str(), true);
    return Run(arguments + 2);
  } catch (const std::exception& failure) {
    platform::Window::Tell(platform::device::kProductName,
                           std::string("ゲームを始められません。\n\n") + failure.what() +
                               "\n\nファイルの所有者が変わっている時は、元に戻して下さい。");
    return 1;
  }
}
