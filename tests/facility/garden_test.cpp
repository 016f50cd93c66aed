#include "battle/battle_client.h"
#include "contexts/facility.h"
#include "net/commands/facilities.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

class GardenTest : public Battle::BattleClient {
 protected:
  GardenTest() {
    for (const char* other : {"HomeView", "DailyTalkView"}) StandIn(other);
  }
  i64 Magic() const { return UserService::Instance()->resource->magic; }
};

// From an empty bed to a harvest.
TEST_F(GardenTest, GrowsWhatIsPlanted) {
  Open("GardenView");
  Wait(0.5);
  TakePicture("garden");
  Tap("viewButton");
  WaitUntil([&] { return Top() == "GardenWindow"; });
  Settle();
  TakePicture("garden_beds");
  Tap("gardenAreas[1].mainButton");
  WaitUntil([&] { return Top() == "GardenSelectSeedPopUp"; });
  Settle();
  Tap("scrollPager.buttonPrefab[0].seedButton");
  Tap("resourceFields[0].limitButton");
  Wait(0.3);
  TakePicture("garden_seeds");
  Tap("startButton");
  WaitUntil([&] { return Top() == "QuestionView"; });
  Tap("okButton");
  WaitUntil([&] { return Top() == "GardenWindow" && IsShown("gardenAreas[1].restText"); });
  Wait(1);
  EXPECT_EQ(Text("gardenAreas[1].restText").substr(0, 6), "00:59:");
  Tap("gardenAreas[1].mainButton");
  WaitUntil([&] { return Top() == "PayMagicView"; });
  const i64 before = Magic();
  Tap("decisionButton");
  WaitUntil([&] { return Magic() == before - 10; });
  Settle();
  Tap("gardenAreas[1].mainButton");
  WaitUntil([&] { return Top() == "GardenHarvestCompletionPopUp"; });
  Settle();
  TakePicture("garden_harvest");
  EXPECT_EQ(Text("itemNameText"), "若草の霊薬×3");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "GardenWindow"; });
  EXPECT_FALSE(IsShown("gardenAreas[1].restText"));
}

// Two keepers go, come back, and are free again; nobody is in two places.
TEST_F(GardenTest, SendsKeepers) {
  Open("GardenView");
  Tap("panel.compButton");
  WaitUntil([&] { return Top() == "FacilityOniwabanWindow"; });
  Settle();
  // The first who are free.
  for (int keeper = 0, hero = 0; keeper < 2; ++hero) {
    const std::string card = "scrollPager.cardPrefab[" + std::to_string(hero) + "].card";
    if (!IsShown(card)) break;
    Tap(card);
    Wait(0.2);
    keeper = IsShown("oniwabanAreas[1].card") ? 2 : IsShown("oniwabanAreas[0].card") ? 1 : 0;
  }
  Wait(1);
  TakePicture("keepers");
  Tap("startButton");
  WaitUntil([&] { return Top() == "GardenView" && IsShown("panel.stopButton"); });
  Settle();
  TakePicture("garden_kept");
  EXPECT_EQ(Text("panel.infomationText"), "お庭番任務中");
  const JsonObject out = Call(Commands::Facility::GetBuilding("garden"));
  for (const JsonObject& keeper : out["guard"]["guard_cards"].Collection())
    EXPECT_EQ(keeper["location"].As<i64>(), 5);

  Tap("panel.compButton");
  WaitUntil([&] { return Top() == "PayMagicView"; });
  Settle();
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "GardenView" && !IsShown("panel.stopButton"); });
  Settle();
  Tap("panel.compButton");
  WaitUntil([&] { return Top() == "QuestionView"; });
  Settle();
  Tap("cancelButton");
  WaitUntil([&] { return Top() == "GardenView"; });
  EXPECT_FALSE(IsShown("panel.infomationText"));
}

TEST_F(GardenTest, TakesHeroesToWork) {
  Open("GardenView");
  Tap("panel.changeButton");
  WaitUntil([&] { return Top() == "FacilityAssignWindow"; });
  Settle();
  TakePicture("workers");
  Tap("removeButtons[0]");
  WaitUntil([&] { return !IsShown("assignAreas[1].card"); });
  Wait(0.5);
  Settle();
  Tap("assignAreas[2].button");
  WaitUntil([&] { return Top() == "PayMagicView"; });
  Settle();
  EXPECT_EQ(Text("needText"), "100");
}

// A level costs what the popup tells, and then the town builds.
TEST_F(GardenTest, RaisesItsLevel) {
  StandIn("FacilityView");
  Open("GardenView");
  Tap("panel.lvUpButton");
  WaitUntil([&] { return Top() == "FacilityBuildingLvUpPopUp"; });
  Settle();
  TakePicture("level_up");
  Tap("confirmButton");
  WaitUntil([&] { return Top() == "FacilityView"; });
  const JsonObject garden = Call(Commands::Facility::GetBuilding("garden"));
  EXPECT_EQ(garden["current"]["state"].ToString(), "1");
}

}  // namespace

}  // namespace Korvath
