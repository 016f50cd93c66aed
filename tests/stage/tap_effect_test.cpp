#include "platform/ui/canvas.h"
#include "stage/tap_effect_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

class TapEffectTest : public Client {
 protected:
  std::size_t Marks() { return service.object.ChildCount(); }
  TapEffectService& service = *TapEffectService::Instance();
};

TEST_F(TapEffectTest, EveryTapIsMarkedWhereItWas) {
  TapAt({812, 100});
  EXPECT_EQ(service.object.ChildAt(0).WorldPosition().Flat(), (platform::Vec2{300, -188}));
  Wait(0.1);
  TapAt({200, 100});
  EXPECT_EQ(Marks(), 2u);
  Wait(0.15);
  TakePicture("taps");
  Wait(1);
  EXPECT_EQ(Marks(), 1u) << "one stays for the next tap";
  TapAt({5, 5});
  EXPECT_EQ(Marks(), 1u);

  service.IsEnable = false;
  Wait(0.1);
  TapAt({200, 100});
  EXPECT_EQ(Marks(), 1u);
}

}  // namespace
}  // namespace Korvath
