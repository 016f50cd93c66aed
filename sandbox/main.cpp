// The local game server as a program:
//   sandbox_server BUNDLES [STATE]
// Prints its address when it is ready; where the usual port is taken, another one. Players are kept where the
// client keeps its own data, so that both know the same ones.
#include <cstdio>

#include "core/config_service.h"
#include "platform/content.h"
#include "platform/files.h"
#include "sandbox/http_front.h"

namespace {

int PortOf(const std::string& address) {
  int port = 80;
  const std::size_t colon = address.rfind(':');
  if (colon != address.npos) std::from_chars(&address[colon] + 1, address.data() + address.size(), port);
  return port;
}

std::unique_ptr<sandbox::HttpFront> Open(sandbox::GameServer& server, int port) {
  try {
    return std::make_unique<sandbox::HttpFront>(server, port);
  } catch (const std::runtime_error&) {
    return std::make_unique<sandbox::HttpFront>(server, 0);
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2 || count > 3) {
    std::fprintf(stderr, "usage: %s BUNDLES [STATE]\n", arguments[0]);
    return 2;
  }
  try {
    const std::string& content = platform::Content::Folder();
    sandbox::GameServer server(
        {.answers = SANDBOX_ANSWERS,
         .bundles = arguments[1],
         .content = content,
         .state = count > 2 ? arguments[2] : platform::files::DataFolder() + "/server"});
    const auto front = Open(server, PortOf(Korvath::ConfigService::Instance().General.InitializeUri));
    std::printf("The game server is ready: http://127.0.0.1:%d\n", front->Port());
    std::fflush(stdout);
    front->Listen();
    return 0;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "The game server does not start: %s.\n", failure.what());
    return 1;
  }
}
