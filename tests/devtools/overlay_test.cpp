#include "core/config_service.h"
#include "devtools/development_debug_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

class OverlayTest : public Client {
 protected:
  ~OverlayTest() override { General().IsDevelopment = false; }
  static Configs::General& General() { return ConfigService::Instance().General; }
  void SwitchOn() {
    platform::FindAnywhere<Development::DevelopmentDebugService>()->Toggle();
    NextFrame();
  }
};

TEST_F(OverlayTest, IsSeenInDevelopmentBuildsOnly) {
  const auto picture = TakePicture("overlay-off");
  SwitchOn();
  EXPECT_EQ(TakePicture("overlay-off")->Pixels(), picture->Pixels());
  General().IsDevelopment = true;
  SwitchOn();  // off
  SwitchOn();
  EXPECT_NE(TakePicture("overlay-on")->Pixels(), picture->Pixels());
}

TEST_F(OverlayTest, KeepsTheFirstFailure) {
  General().IsDevelopment = true;
  SwitchOn();
  ExpectError("the first");
  platform::log::Write(platform::LogType::Exception, "the first", "somewhere");
  const auto first = TakePicture("overlay-failure");
  ExpectError("the second");
  platform::log::Write(platform::LogType::Exception, "the second, which is much longer", "elsewhere");
  const auto second = TakePicture("overlay-failure");
  // The figures above it may have changed.
  for (int y = 230; y < first->Height() * 3 / 4; y += 3) {
    for (int x = 20; x < first->Width() / 3; x += 3) ASSERT_EQ(first->At(x, y), second->At(x, y));
  }
}

}  // namespace
}  // namespace Korvath
