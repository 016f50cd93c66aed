#include "platform/outside/movie_player.h"

#include "platform/objects/frame.h"
#include "platform/outside/mailbox.h"

namespace platform {

namespace {

// A desktop has none of its own.
class NoMoviePlayer : public MoviePlayer {
 public:
  bool Play(const std::string&) override { return false; }
};

}  // namespace

bool MoviePlayerStandIn::Play(const std::string& address) {
  Record("Play", address);
  Mailbox::Post(Callback<void()>::Outliving([] {
    Frame::Pause(true);
    Mailbox::Post(Callback<void()>::Outliving([] { Frame::Pause(false); }));
  }));
  return true;
}

std::unique_ptr<MoviePlayer> MoviePlayer::MakeUsual() {
  return std::make_unique<NoMoviePlayer>();
}

}  // namespace platform
