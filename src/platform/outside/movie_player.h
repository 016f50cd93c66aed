#pragma once
#include <string>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// Plays a film over the whole screen, on black, until it ends or is touched. Meanwhile the program is paused:
// every component hears when it begins and when it is over.
class MoviePlayer : public Replaceable<MoviePlayer> {
 public:
  // False where there is nothing that plays films.
  virtual bool Play(const std::string& address) = 0;

  static std::unique_ptr<MoviePlayer> MakeUsual();
};

// Its films are over at once.
class MoviePlayerStandIn : public MoviePlayer, public StandIn {
 public:
  bool Play(const std::string& address) override;
};

}  // namespace platform
