#include "platform/outside/movie_player.h"

#include "platform/frame.h"
#include "platform/outside/mailbox.h"

namespace platform {

void MoviePlayerStandIn::Play(const std::string& address) {
  Record("Play", address);
  Mailbox::Post(Callback<void()>::Outliving([] {
    Frame::Pause(true);
    Mailbox::Post(Callback<void()>::Outliving([] { Frame::Pause(false); }));
  }));
}

std::unique_ptr<MoviePlayer> MoviePlayer::MakeUsual() {
  return std::make_unique<MoviePlayerStandIn>();
}

}  // namespace platform
