/*
 * Checks how the handler connects the offer wall, tells it who plays and reports to the game
 * server. The order of the calls matters, so wall and transport both keep lists.
 */
#include "services/orvane_handler.h"

#include <gmock/gmock.h>

#include "core/config_service.h"
#include "platform/objects/frame.h"
#include "services/guest_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Listening : sandbox::LocalTransport {
  using LocalTransport::LocalTransport;
  // Has to note the request before it is moved on.
  std::unique_ptr<platform::Transfer> Start(platform::TransferRequest request) override {
    sent.push_back(request.address + " " + request.body.value_or(""));
    return LocalTransport::Start(std::move(request));
  }
  std::vector<std::string> sent;
};

class OrvaneHandlerTest : public Client {
 protected:
  OrvaneHandlerTest() { ConfigService::Instance().SetupUri("http://game", "", "", ""); }
  ~OrvaneHandlerTest() override { platform::OfferWall::UseUsual(); }

  platform::OfferWall& wall = platform::OfferWall::Use<platform::OfferWall>();
  Listening& web = platform::Transport::Use<Listening>(sandbox::GameServer::Folders{});
  KorvathOrvaneHandler& handler = *KorvathOrvaneHandler::Instance();
};

TEST_F(OrvaneHandlerTest, TellsTheWallWhoPlaysAndTheGameServerWhatWasCommitted) {
  // The space in the id shows the difference: the wall gets it as it is, the server form-encoded
  // as "g+7".
  GuestService::Instance()->Save({"g 7", "token", "code"});
  handler.DelayConnectionAndCommit();
  Wait(0.4);
  EXPECT_THAT(wall.calls, ElementsAre("Suspend()"));
  Wait(1);
  EXPECT_THAT(wall.calls, ElementsAre("Suspend()", "Resume()", "Connect(, )", "SetPlayerId(g 7)"));
  EXPECT_TRUE(handler.IsConnected());
  EXPECT_THAT(web.sent, ElementsAre("http://game/android/orvane guest_id=g+7&login_token=token"));

  wall.calls.clear();
  web.sent.clear();
  // Coming back from a pause connects again, but sends the server nothing.
  platform::Frame::Pause(true);
  platform::Frame::Pause(false);
  Wait(1);
  EXPECT_THAT(wall.calls,
              ElementsAre("CloseBanner()", "Suspend()", "Resume()", "Connect(, )", "SetPlayerId(g 7)"));
  EXPECT_THAT(web.sent, IsEmpty());
}

// Four attempts are the first and three retries. Coming back adds one, not another four, and
// without a connection nothing is committed.
TEST_F(OrvaneHandlerTest, GivesUpAfterThreeRetries) {
  wall.connected = 1;
  handler.DelayConnectionAndCommit();
  Wait(10);
  EXPECT_EQ(std::ranges::count(wall.calls, "Connect(, )"), 4);
  EXPECT_FALSE(handler.IsConnected());
  platform::Frame::Pause(false);
  Wait(10);
  EXPECT_EQ(std::ranges::count(wall.calls, "Connect(, )"), 5);
  EXPECT_THAT(web.sent, IsEmpty());
}

}  // namespace
}  // namespace Korvath
