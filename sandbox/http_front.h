#pragma once
#include <atomic>
#include <string>
#include <thread>

#include "sandbox/game_server.h"

namespace sandbox {

// Opens a game server to whoever knows its address, for as long as it lives. Everybody on this machine can
// reach the port, so the address has a random part; who does not begin with it is hung up on. A connection
// costs no thread: however many drip, the game is heard.
class HttpFront {
 public:
  // Another port is taken where that one is not free.
  explicit HttpFront(GameServer& server, int port = 0);
  ~HttpFront();

  const std::string& Address() const { return address_; }
  // Opens the web pages alone: a browser's command line is no secret.
  const std::string& Pages() const { return pages_; }

  inline static double longestRequest = 15;  // seconds, from its first byte to its last

 private:
  class Connection;
  void Serve();

  GameServer& server_;
  int listener_;
  std::string address_, pages_;
  std::atomic<bool> stopping_ = false;
  std::thread thread_;
};

}  // namespace sandbox
