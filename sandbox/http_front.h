#pragma once
#include <atomic>
#include <memory>
#include <mutex>

#include "sandbox/game_server.h"

namespace httplib {
class Server;
}

namespace sandbox {

// Opens a game server to clients on this machine.
class HttpFront {
 public:
  // Port 0 takes a free one.
  HttpFront(GameServer& server, int port);
  ~HttpFront();

  int Port() const { return port_; }
  void Listen();  // returns after Stop
  void Stop();    // from any thread

 private:
  std::unique_ptr<httplib::Server> http_;
  std::mutex turn_;  // the server hears one request at a time
  std::atomic<bool> stopping_ = false;
  int port_;
};

}  // namespace sandbox
