#pragma once
#include "core/singleton.h"
#include "platform/outside/offer_wall.h"

namespace Korvath {

// Keeps the client connected with the offer wall, so that what partners pay for reaches the right player.
class KorvathOrvaneHandler : public SingletonComponent<KorvathOrvaneHandler> {
 public:
  // At the title. What the player has earned is reported to the game server.
  void DelayConnectionAndCommit();
  bool IsConnected() const { return isConnected; }

  // The id under which the offer wall knows the player.
  static std::string GetGuid();

  void OnPaused(bool paused) override;

 private:
  static constexpr int kMostRetries = 3;

  Step ConnectLater();
  void Connect(platform::OfferWall::Answer onCommit = {});
  void ConnectCallback(platform::OfferWall::Result result);
  void CommitCallback(platform::OfferWall::Result result);
  static Step SendCommitLog();

  inline static bool isConnected = false;  // also through a restart of the game
  int orvaneRetryCount = 0;                // since the main scene was made
};

}  // namespace Korvath
