#include "facility/garden.h"

#include "contexts/facility.h"
#include "net/commands/facilities.h"
#include "platform/objects/frame.h"
#include "platform/text.h"
#include "services/user_service.h"
#include "support/player_client.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

namespace {

using platform::Format;

class GardenTest : public PlayerClient {
 protected:
  GardenTest() {
    for (const char* other : {"HomeView", "DailyTalkView"}) StandIn(other);
  }
  // Somebody in the list could bond with the one who has been chosen.
  void LookForPartner() {
    int hero = 0;
    for (; hero < 80; ++hero) {
      Get<ScrollPager>("scrollPager")->SetIndex(hero);
      if (IsShown(Format("scrollPager.cardPrefab[{0}].heart", hero))) break;
    }
    ASSERT_LT(hero, 80);
    Wait(0.7);
    TakePicture("keepers_one");
    Get<ScrollPager>("scrollPager")->SetForcePageOne();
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
  for (const char* field : {"0", "1", "2", "3"})
    Tap(std::string("resourceFields[") + field + "].limitButton");
  Wait(0.3);
  TakePicture("garden_seeds");
  Tap("startButton");
  WaitUntil([&] { return Top() == "GardenStartConfirmationPopUp"; });
  Settle();
  TakePicture("garden_confirm");
  EXPECT_EQ(Text("needResourceTexts[0]"), "300");
  Tap("okButton");
  WaitUntil([&] { return Top() == "GardenWindow" && IsShown("gardenAreas[1].restText"); });
  Wait(2);
  TakePicture("garden_shines");
  EXPECT_EQ(Text("gardenAreas[1].restText").substr(0, 6), "01:59:");
  EXPECT_TRUE(IsShown("gardenAreas[1].hearts")) << "a flower of the festival";
  EXPECT_FALSE(IsShown("gardenAreas[0].hearts"));
  Tap("gardenAreas[1].mainButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  const i64 before = Magic();
  server.spoil = [](JsonObject& answer) {
    const JsonObject body = answer["body"];
    if (!body["consume_magic"].IsNothing()) body.Dictionary().Set("estimate_magic", 30);
  };
  Wait(0.5);
  TakePicture("garden_hurry");
  Tap("decisionButton");
  WaitUntil([&] { return Magic() == before - 20; });
  WaitUntil([&] { return Top() == "ChangeNeedMagicWarningPopUp"; });
  Wait(0.5);
  TakePicture("garden_price");
  EXPECT_EQ(Text("beforeText") + " " + Text("afterText"), "30 20");
  server.spoil = nullptr;
  Tap("confirmButton");
  Settle();
  Tap("gardenAreas[1].mainButton");
  WaitUntil([&] { return Top() == "GardenHarvestCompletionPopUp"; });
  Settle();
  TakePicture("garden_harvest");
  EXPECT_EQ(Text("itemNameText"), "若草の霊薬×10");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "GardenWindow"; });
  EXPECT_FALSE(IsShown("gardenAreas[1].restText"));
}

// Somebody who comes back sees how things stand now, and no offer from before.
TEST_F(GardenTest, LooksAnewAfterAPause) {
  Open(std::make_shared<GardenWindowContext>());
  Tap("gardenAreas[0].mainButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  Settle();
  platform::Frame::Pause(true);
  platform::Frame::Pause(false);
  WaitUntil([&] { return Top() == "MessageBoxView"; });
  EXPECT_EQ(Screens(), (std::vector<std::string>{"GardenWindow", "MessageBoxView"}));
  Settle();
  Tap("closeButton");
  WaitUntil([&] { return Top() == "GardenWindow"; });
}

TEST_F(GardenTest, SellsABed) {
  Open(std::make_shared<GardenWindowContext>());
  const i64 before = Magic();
  Tap("gardenAreas[3].mainButton");
  WaitUntil([&] { return Top() == "PayMagicView"; });
  Settle();
  const i64 price = std::stoll(Text("needText"));
  Wait(0.5);
  TakePicture("garden_buy");
  EXPECT_EQ(Text("afterCapacityText"), "4(<color=#6C47FFFF>+1</color>)");
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "FacilityExpandCompletionPopUp"; });
  Wait(0.5);
  TakePicture("garden_more");
  EXPECT_EQ(Text("afterCapacityText"), "4(<color=#6C47FFFF>+1</color>)");
  EXPECT_EQ(Magic(), before - price);
  Settle();
  Tap("closeButton");
  WaitUntil([&] { return Top() == "GardenWindow"; });
  Settle();
  Tap("gardenAreas[3].mainButton");
  WaitUntil([&] { return Top() == "GardenSelectSeedPopUp"; });
}

// A seed need not have a picture of its own.
TEST_F(GardenTest, ShowsAnyPlant) {
  server.spoil = [](JsonObject& answer) {
    for (const JsonObject& bed : answer["body"].Collection()) {
      if (!bed["seed_item_id"].IsNothing()) bed.Dictionary().Set("seed_item_id", "18010199");
    }
  };
  Open(std::make_shared<GardenWindowContext>());
  Wait(0.5);
  TakePicture("garden_any_plant");
  EXPECT_TRUE(Get<ui::Image>("gardenAreas[0].scenery")->sprite);
}

// What is short is listed, and beads make up for it.
TEST_F(GardenTest, MakesUpForWhatIsShort) {
  const auto choice = std::make_shared<GardenSelectSeedPopUpContext>();
  choice->seedbedNumber = 2;
  // Every answer tells what the player really has.
  UserService::Instance()->resource->resource4 = 120;
  Open(choice);
  UserService::Instance()->resource->resource4 = 120;
  Tap("scrollPager.buttonPrefab[0].seedButton");
  Tap("resourceFields[3].limitButton");
  Wait(0.3);
  Tap("startButton");
  WaitUntil([&] { return Top() == "PayLackingView"; });
  Settle();
  TakePicture("garden_lacking");
  EXPECT_EQ(Text("lackingTexts[0]"), "0");
  EXPECT_EQ(Text("lackingTexts[3]"), "180");
}

// Two keepers go, come back, and are free again; nobody is in two places.
TEST_F(GardenTest, SendsKeepers) {
  Open("GardenView");
  Tap("panel.compButton");
  WaitUntil([&] { return Top() == "FacilityOniwabanWindow"; });
  Settle();
  // Two who are free, and no pair that would talk about it.
  for (int keeper = 0, hero = 8; keeper < 2; ++hero) {
    const std::string card = "scrollPager.cardPrefab[" + std::to_string(hero) + "].card";
    if (!IsShown(card)) break;
    Tap(card);
    Wait(0.2);
    keeper = IsShown("oniwabanAreas[1].card") ? 2 : IsShown("oniwabanAreas[0].card") ? 1 : 0;
    if (keeper == 1 && IsShown("oniwabanAreas[0].card")) LookForPartner();
  }
  Wait(1);
  TakePicture("keepers");
  const auto asked = [&] {
    return std::ranges::count_if(
        server.calls, [](const std::string& call) { return call.starts_with("CardLove.get_love"); });
  };
  EXPECT_EQ(asked(), 1);
  Tap("sortFilterButton.orderButton");
  Wait(0.5);
  const std::string first = Text("oniwabanAreas[0].card.soulText");
  Tap("oniwabanAreas[0].card");
  Tap("oniwabanAreas[1].card");
  EXPECT_EQ(Text("oniwabanAreas[1].card.soulText"), first);
  Wait(1);
  EXPECT_EQ(asked(), 1) << "it is the same pair";
  Tap("startButton");
  WaitUntil([&] { return Top() == "GardenView" && IsShown("panel.stopButton"); });
  Settle();
  TakePicture("garden_kept");
  EXPECT_EQ(Text("panel.infomationText"), "お庭番任務中");
  const JsonObject out = Call(Commands::Facility::GetBuilding("garden"));
  for (const JsonObject& keeper : out["guard"]["guard_cards"].Collection())
    EXPECT_EQ(keeper["location"].As<i64>(), 5);

  Tap("panel.compButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  Settle();
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "GardenView" && !IsShown("panel.stopButton"); });
  Settle();
  TakePicture("garden_back");
  Tap("panel.compButton");
  WaitUntil([&] { return Top() == "OniwabanRetryPopUp"; });
  Settle();
  TakePicture("keepers_again");
  EXPECT_FALSE(Text("nameTexts[1]").empty());
  Tap("retryButton");
  WaitUntil([&] { return Top() == "GardenView" && IsShown("panel.stopButton"); });
  // This time they are waited for.
  NextFrame(7200);
  WaitUntil([&] { return Top() == "MessageBoxView"; });
  Settle();
  Tap("closeButton");
  WaitUntil([&] { return Top() == "GardenView" && IsShown("panel.ready"); });
  Wait(0.5);  // the building is asked for once more
  Settle();
  Tap("panel.compButton");
  WaitUntil([&] { return Top() == "OniwabanRetryPopUp"; });
  Settle();
  Tap("retryButton");
  WaitUntil([&] { return Top() == "GardenView" && IsShown("panel.stopButton"); });
  Tap("panel.stopButton");
  WaitUntil([&] { return Top() == "LossQuestionView"; });
  Settle();
  Tap("okButton");
  WaitUntil([&] { return Top() == "GardenView" && !IsShown("panel.infomationText"); });
}

TEST_F(GardenTest, SaysWhyNobodyCanCome) {
  server.onBegin = [](sandbox::Town& town) {
    for (const JsonObject& hero : town.List("cards")) hero.Dictionary().Set("location", 1);
    for (const JsonObject& building : town.List("buildings"))
      building.Dictionary().Set("assign_cards", JsonCollection::Of({}));
  };
  server.Restart("");
  for (const auto& [button, window] : {std::pair("panel.compButton", "FacilityOniwabanWindow"),
                                       {"panel.changeButton", "FacilityAssignWindow"}}) {
    Open("GardenView");
    Tap(button);
    WaitUntil([&] { return Top() == window; });
    Settle();
    TakePicture(std::string(window) + "_nobody");
    EXPECT_EQ(Text("abilityText"), "部隊編成で外した英傑を選べます。") << window;
  }
}

TEST_F(GardenTest, TakesHeroesToWork) {
  Open("GardenView");
  Tap("panel.changeButton");
  WaitUntil([&] { return Top() == "FacilityAssignWindow"; });
  Settle();
  TakePicture("workers");
  const std::string first = Text("assignAreas[0].card.soulText");
  Tap("assignAreas[0].card");
  Tap("assignAreas[1].card");
  EXPECT_EQ(Text("assignAreas[1].card.soulText"), first);
  // With both places taken, the hero comes first and then the place; the list may be turned round meanwhile.
  const auto workers = [this] {
    const JsonObject garden = Call(Commands::Facility::GetBuilding("garden"));
    std::set<std::string> ids;
    for (const JsonObject& hero : garden["assign"]["assign_cards"].Collection())
      ids.insert(hero["card_seq_id"].ToString());
    return ids;
  };
  const std::set<std::string> before = workers();
  Tap("scrollPager.cardPrefab[3].card");
  Tap("sortFilterButton.orderButton");
  Wait(0.3);
  Tap("assignAreas[1].card");
  Wait(0.5);
  EXPECT_EQ(workers().size(), 2u);
  EXPECT_NE(workers(), before);
  ui::Hand mouse(ui::Hand::With::Mouse);
  mouse.MoveTo({110, 380});
  Wait(0.3);
  TakePicture("workers_hover");
  Tap("removeButtons[0]");
  WaitUntil([&] { return !IsShown("assignAreas[0].card"); });
  Wait(0.5);
  const JsonObject garden = Call(Commands::Facility::GetBuilding("garden"));
  EXPECT_EQ(garden["assign"]["assign_cards"].Collection().Count(), 1u);
  Settle();
  Tap("assignAreas[2].button");
  WaitUntil([&] { return Top() == "PayMagicView"; });
  Settle();
  EXPECT_EQ(Text("needText"), "100");
}

// Also in a town that was begun before levels counted.
TEST_F(GardenTest, TheStoreHoldsWhatItsLevelSays) {
  EXPECT_EQ(UserService::Instance()->resource->maxResource1, 16000);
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

  Open("GardenView");  // the menus lead here meanwhile
  Tap("panel.oniwabanCharas[0].button");
  Wait(0.5);
  EXPECT_EQ(Top(), "GardenView") << "nobody keeps a building site";
}

}  // namespace

}  // namespace Korvath
