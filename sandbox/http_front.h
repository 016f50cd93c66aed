#pragma once
#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>

#include "sandbox/game_server.h"

struct MHD_Daemon;

namespace sandbox {

// The two doors of a game server, for as long as it lives. The game's is a socket file that only this user
// can reach. The browser's is a port, open to everybody on this machine: there are the web pages, and nothing
// else.
class HttpFront {
 public:
  // `folder`: the server's own, which no other server uses.
  explicit HttpFront(GameServer& server, const std::string& folder = {});
  ~HttpFront();

  // Of the port. The game uses the same addresses, and goes through the socket (`platform::UseSocket`).
  const std::string& Address() const { return address_; }
  const std::string& Socket() const { return socket_; }

 private:
  int OpenSocket(const std::string& folder);

  struct Exchange;
  using Door = std::unique_ptr<MHD_Daemon, void (*)(MHD_Daemon*)>;

  GameServer& server_;
  std::mutex turn_;  // one request after the other
  std::condition_variable end_;
  bool isEnding_ = false;
  std::string socket_, address_;
  std::string made_;  // the socket's folder, unless it is the server's own
  Door pages_, game_;
};

}  // namespace sandbox
