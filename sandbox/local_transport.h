#pragma once
#include "platform/system/http.h"
#include "sandbox/game_server.h"

namespace sandbox {

// Carries requests to a server in the same process, on the game's clock: a test runs hours in milliseconds.
//
//   sandbox::GameServer& server = platform::Transport::Use<sandbox::LocalTransport>(folders).server;
class LocalTransport : public platform::Transport {
 public:
  explicit LocalTransport(GameServer::Folders folders) : server(std::move(folders)) {}

  std::unique_ptr<platform::Transfer> Start(platform::TransferRequest request) override;
  void Pump(double seconds) override;

  GameServer server;
  // For measurements: the seconds that this thread has worked, and those of them that went into answers.
  static double ThreadSeconds();
  inline static double worked = 0;

 private:
  struct Answering {
    platform::Ref<platform::Transfer> transfer;
    Answer answer;
    double due;
  };
  std::vector<Answering> answering_;
};

}  // namespace sandbox
