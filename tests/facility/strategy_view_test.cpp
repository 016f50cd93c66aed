#include "contexts/facility.h"
#include "net/commands/facilities.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class StrategyViewTest : public PlayerClient {
 protected:
  StrategyViewTest() {
    for (const char* other : {"HomeView", "FacilityView", "FormationView"}) StandIn(other);
  }
};

TEST_F(StrategyViewTest, TeachesAStrategy) {
  Open("StrategyView");
  Wait(0.5);
  TakePicture("strategy_hall");
  EXPECT_EQ(Text("strategyPoint"), "6");
  Settle();
  Tap("strategyAddButton");
  WaitUntil([&] { return Top() == "StrategyAddStrategyPopUp"; });
  Settle();
  Tap("scrollPager.buttonPrefab[0].strategyButton");
  Wait(0.2);
  TakePicture("strategy_list");
  Tap("addButton");
  WaitUntil([&] { return Top() == "StrategyAddConfirmationPopUp"; });
  Settle();
  TakePicture("strategy_confirm");
  EXPECT_EQ(Text("afterPointText"), "1");
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "StrategyAddCompletionPopUp"; });
  Settle();
  TakePicture("strategy_learned");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "StrategyAddStrategyPopUp"; });
  Tap("closeButton");
  WaitUntil([&] { return Top() == "StrategyView"; });
  WaitUntil([&] { return Text("strategyPoint") == "1"; });
}

TEST_F(StrategyViewTest, MakesRoomForHeroes) {
  const i64 before = UserService::Instance()->status->maxCardCount;
  Open("StrategyView");
  Tap("addCardButton");
  WaitUntil([&] { return Top() == "PayMagicView"; });
  Settle();
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "FacilityExpandCompletionPopUp"; });
  EXPECT_EQ(Text("beforeCapacityText"), std::to_string(before));
  EXPECT_EQ(UserService::Instance()->status->maxCardCount, before + 10);
}

}  // namespace

}  // namespace Korvath
