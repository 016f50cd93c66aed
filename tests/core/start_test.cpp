#include "account/guest_service.h"
#include "core/config_service.h"
#include "core/engine.h"
#include "core/save_data_service.h"
#include "platform/layout.h"
#include "records/user_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

// The whole way from the first frame on.
class StartTest : public Client {
 protected:
  void Boot() {
    platform::Layouts::Set("Engine", "{}");
    Engine::IsFirst = true;
    Engine::Restart(false);
    NextFrame();
  }
  void WaitFor(const std::string& screen) {
    WaitUntil([&] { return Top() == screen; });
    Settle();
  }
};

TEST_F(StartTest, ANewPlayerComesFromTheFirstFrameToTheLoadingScreen) {
  StandIn("HomeView");
  Boot();
  WaitFor("WarningView");
  TakePicture("warning");
  Wait(3);
  TakePicture("voice");
  Tap("voiceButton");
  WaitFor("TitleView");
  Wait(4);
  TakePicture("title");
  Tap("startButton");
  WaitFor("GuestNameView");
  Tap("codeField");
  hand.Type("灯火");
  Wait(0.2);
  TakePicture("name");
  Tap("submitButton");
  WaitFor("GuestRestoreView");
  TakePicture("restore");
  Tap("agreeToggle");
  Wait(0.1);
  Tap("startButton");
  WaitFor("LoadingView");
  TakePicture("loading");
  WaitFor("HomeView");
}

}  // namespace
}  // namespace Korvath
