#include "contexts/facility.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class FacilityViewTest : public PlayerClient {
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

// Any scroll can hang there; that of the winter brings snow to the roofs.
TEST_F(FacilityViewTest, HangsUpItsScroll) {
  platform::SpritePtr summer;
  for (const i64 scroll : {32020000, 32020003, 3203004}) {
    server.spoil = [scroll](JsonObject& answer) {
      answer["user"]["status"].Dictionary().Set("background_2", scroll);
    };
    Open("FacilityView");
    Wait(0.5);
    TakePicture("town_" + std::to_string(scroll));
    const platform::SpritePtr land = Get<ui::Image>("backGroundImage")->sprite;
    EXPECT_TRUE(land && land != summer);
    if (!summer) summer = land;
  }
}

TEST_F(FacilityViewTest, TheStorehouseGrowsFromOutside) {
  Open("FacilityView");
  Tap("storageButton.buildingButton");
  WaitUntil([&] { return Top() == "FacilityBuildingLvUpPopUp"; });
  Settle();
  EXPECT_EQ(Text("titleText"), "蔵を改装する");
  EXPECT_FALSE(IsShown("closed"));
}

TEST_F(FacilityViewTest, FinishesARenovationAtOnce) {
  Open("FacilityView");
  Tap("strategyButton.buildingButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  EXPECT_EQ(Text("needText"), "11");
  const i64 before = UserService::Instance()->resource->magic;
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "FacilityView"; });
  Wait(0.5);
  EXPECT_EQ(UserService::Instance()->resource->magic, before - 11);
  EXPECT_TRUE(IsShown("strategyButton.information"));
  Tap("strategyButton.buildingButton");
  Wait(0.5);
  TakePicture("town_cheers");
  EXPECT_FALSE(IsShown("strategyButton.restTimeText"));
  Tap("strategyButton.buildingButton");
  WaitUntil([&] { return Top() == "StrategyView"; });
}

// An offer whose time is over is taken away unanswered, and the town is looked at anew.
TEST_F(FacilityViewTest, AsksAnewWhenTimeIsUp) {
  const i64 before = UserService::Instance()->resource->magic;
  Open("FacilityView");
  Tap("strategyButton.buildingButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  Settle();
  NextFrame(3725);
  WaitUntil([&] { return Top() == "MessageBoxView"; });
  EXPECT_EQ(Screens(), (std::vector<std::string>{"FacilityView", "MessageBoxView"}));
  EXPECT_TRUE(IsShown("closeButton"));
  Settle();
  Tap("closeButton");
  WaitUntil([&] { return Top() == "FacilityView"; });
  EXPECT_EQ(UserService::Instance()->resource->magic, before);
}

}  // namespace

}  // namespace Korvath
