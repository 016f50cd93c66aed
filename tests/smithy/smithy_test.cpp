#include "battle/battle_client.h"
#include "contexts/equipment.h"
#include "contexts/shop.h"
#include "net/commands/heroes.h"
#include "platform/ui/button.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

class SmithyTest : public Battle::BattleClient {
 protected:
  SmithyTest() {
    for (const char* other : {"HomeView", "FacilityView"}) StandIn(other);
    Open("SmithyView");
    Settle();
  }
  void Arrive(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.4);
  }
  int Calls(std::string_view command) const {
    return static_cast<int>(std::ranges::count_if(
        server.calls, [&](const std::string& call) { return call.starts_with(command); }));
  }
  std::size_t Pieces(int part) {
    return Call(Commands::EquipmentBox::GetEquipmentsAtPart(part, false, true)).Collection().Count();
  }
  static const Models::UserResource& Own() { return *UserService::Instance()->resource; }
};

TEST_F(SmithyTest, MakesAPieceAndAnother) {
  TakePicture("smithy");
  const std::size_t pieces = Pieces(0);
  Tap("smithyButton");
  Arrive("SmithyDevisePopUp");
  TakePicture("smithy_recipes");
  const i64 rice = Own().resource1, need = std::stoll(Text("resourceField.resourceTexts[0]"));
  Tap("confirmButton");
  Arrive("SmithyConfirmationPopUp");
  TakePicture("smithy_confirm");
  Tap("confirmButton");
  WaitUntil([&] { return Top() == "SmithyAnimationPopUp"; });
  Settle();
  Wait(1);
  TakePicture("smithy_forge");
  Arrive("SmithyCompletionPopUp");  // by itself
  Wait(2);
  TakePicture("smithy_made");
  EXPECT_EQ(Own().resource1, rice - need);
  Tap("retryButton");
  Arrive("SmithyConfirmationPopUp");
  Tap("confirmButton");
  WaitUntil([&] { return Top() == "SmithyAnimationPopUp"; });
  Settle();
  Tap("closeButton");
  Arrive("SmithyCompletionPopUp");
  Tap("closeButton");
  Arrive("SmithyDevisePopUp");
  EXPECT_EQ(Calls("Facility.produce["), 2);
  EXPECT_EQ(Own().resource1, rice - 2 * need);
  EXPECT_EQ(Pieces(0), pieces + 2);
}

}  // namespace

}  // namespace Korvath
