#pragma once
#include <atomic>
#include <memory>
#include <mutex>
#include <thread>

#include "sandbox/game_server.h"

namespace httplib {
class Server;
}

namespace sandbox {

// Opens a game server to the programs on this machine, for as long as it lives.
class HttpFront {
 public:
  // Another port is taken where that one is not free.
  explicit HttpFront(GameServer& server, int port = 0);
  ~HttpFront();

  const std::string& Address() const { return address_; }

 private:
  std::unique_ptr<httplib::Server> http_;
  std::string address_;
  std::mutex turn_;  // the server hears one request at a time
  std::atomic<bool> stopping_ = false;
  std::thread thread_;
};

}  // namespace sandbox
