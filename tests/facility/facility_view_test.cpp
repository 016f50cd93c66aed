#include "battle/battle_client.h"
#include "contexts/facility.h"

namespace Korvath {

namespace {

class FacilityViewTest : public Battle::BattleClient {
 protected:
  FacilityViewTest() {
    for (const char* other : {"HomeView", "SmithyView", "WorshipView", "PavilionView", "HistoryView"})
      StandIn(other);
  }
};

// The strategy hall grows for a bit more than an hour; the keepers of the smithy have come back.
TEST_F(FacilityViewTest, ShowsWhatGoesOnInTheTown) {
  Open("FacilityView");
  Wait(0.5);
  TakePicture("town");
  EXPECT_EQ(Text("strategyButton.restTimeText").substr(0, 3), "01:");
  EXPECT_TRUE(IsShown("smithyButton.information"));
  EXPECT_FALSE(IsShown("gardenButton.restTimeText"));
  Tap("helpButton");
  Wait(0.2);
  TakePicture("town_help");
  Tap("helpImageButton");
  Tap("gardenButton.buildingButton");
  WaitUntil([&] { return Top() == "GardenView"; });
}

TEST_F(FacilityViewTest, FinishesARenovationAtOnce) {
  Open("FacilityView");
  Tap("strategyButton.buildingButton");
  WaitUntil([&] { return Top() == "PayMagicView"; });
  EXPECT_EQ(Text("needText"), "11");
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "FacilityView"; });
  Wait(0.5);
  EXPECT_TRUE(IsShown("strategyButton.information"));
  Tap("strategyButton.buildingButton");
  Wait(0.5);
  EXPECT_FALSE(IsShown("strategyButton.restTimeText"));
  Tap("strategyButton.buildingButton");
  WaitUntil([&] { return Top() == "StrategyView"; });
}

}  // namespace

}  // namespace Korvath
