#include "contexts/deck.h"
#include "net/commands/heroes.h"
#include "platform/outside/notifications.h"
#include "records/quest_stage.h"
#include "services/tutorial_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class DeckSelectTest : public PlayerClient {
 protected:
  DeckSelectTest() {
    StandIn("TalkView");
    StandIn("QuestView");
  }
  template <class Context>
  void Choose(const char* command, const char* questId, bool isRetry = false) {
    for (const JsonObject& row : Call({command, JsonCollection::Of({})}).Collection()) {
      if (row["quest_id"].ToString() == questId) stage = New<Models::QuestStage>(row.Dictionary());
    }
    const auto context = std::make_shared<Context>();
    context->data = stage;
    context->isRetry = isRetry;
    if (isRetry) stage->moneyQuestBetCount = 1, stage->boxQuestBetCount = 2;
    Open(context);
    Wait(0.6);
  }
  Shared<Models::QuestStage> stage;
};

TEST_F(DeckSelectTest, SendsADeckWithItsStakesOnce) {
  Choose<DeckSelectViewContext>("Quest.main_quests", "102202");
  TakePicture("deck_select");
  Tap("deckSelectJewel.riseMoneyRubys[1]");
  Tap("deckSelectJewel.riseGetRubys[0]");
  Tap("deckTabs.tabs[2]");
  Wait(0.3);
  TakePicture("deck_away");
  EXPECT_TRUE(IsShown("expeditionObject"));
  EXPECT_EQ(Text("warningText"), "遠征中の部隊です！");
  const platform::Vec2 strip = ui::Hand::MiddleOf(*Find("deckTabs.deckScrollRect"));
  hand.Drag(strip, strip - platform::Vec2{300, 0});
  Wait(0.5);
  Tap("deckTabs.tabs[4]");
  Tap("deckTabs.deckPagerLeft");
  Wait(0.3);
  Tap("deckTabs.tabs[0]");
  EXPECT_EQ(Text("warningText"), "制限レベルを超えています！");  // it may go
  ui::Hand mouse{ui::Hand::With::Mouse};
  mouse.MoveTo(Find("warningText")->WorldPosition().Flat() + platform::kPictureSize * 0.5f);
  NextFrame();
  EXPECT_TRUE(IsShown("tooltipShower.tooptipObject"));
  TakePicture("deck_limit");
  Tap("startButton");
  WaitUntil([&] { return Top() == "TalkView"; });
  EXPECT_EQ(std::ranges::count(server.calls, "Quest.main_enter[102202,0,false,1,0,1,false]"), 1);
}

TEST_F(DeckSelectTest, OffersNoStakeOnTreasureWhereThereAreNoTargets) {
  constexpr const char* kPlace = "deckSelectJewel.riseGetRubys[0]";
  Choose<DeckSelectViewContext>("Quest.main_quests", "102202");
  EXPECT_TRUE(IsShown(kPlace));
  const auto context = std::make_shared<DeckSelectViewContext>();
  context->data = stage;
  stage->targets = {};
  Open(context);
  EXPECT_FALSE(IsShown(kPlace));
  EXPECT_TRUE(IsShown("deckSelectJewel.riseMoneyRubys[0]"));
}

TEST_F(DeckSelectTest, BeginsWithADeckAtHomeAndLeadsToWhereAnEmptyOneIsFilled) {
  Choose<DeckSelectViewContext>("Quest.main_quests", "102202");
  Tap("deckTabs.tabs[2]");
  Choose<DeckSelectViewContext>("Quest.main_quests", "102202");
  EXPECT_FALSE(IsShown("expeditionObject"));
  EXPECT_FALSE(IsShown("formationButton"));
  Call(Commands::Deck::UnsetAll(1));
  Choose<DeckSelectViewContext>("Quest.main_quests", "102202");
  Tap("deckTabs.tabs[1]");
  Wait(0.3);
  TakePicture("deck_empty");
  Tap("formationButton");
  WaitUntil([&] { return Top() == "FormationView"; });
  Wait(0.5);
  Tap("cardTemplate[0]");
  Tap("panels[0].button");
  Wait(0.5);
  Tap("backButton");
  WaitUntil([&] { return Top() == "DeckSelectView"; });
  EXPECT_FALSE(IsShown("formationButton"));
  Wait(0.5);
  TakePicture("deck_filled");
}

TEST_F(DeckSelectTest, WhoseArmouryIsFullStaysAtHome) {
  constexpr i64 kSword = 10101101;
  server.onBegin = [](sandbox::Town& town) {
    for (int piece = 0; piece < 100; ++piece) town.GainEquipment(kSword);
  };
  server.Restart("");  // the town begins anew
  Choose<DeckSelectViewContext>("Quest.main_quests", "102203");
  Tap("startButton");
  WaitUntil([&] { return Top() == "QuestionView"; });
  Wait(0.5);
  TakePicture("deck_full_armoury");
  EXPECT_EQ(std::ranges::count(server.calls, "Quest.main_enter[102203,0,false,0,0,0,false]"), 0);
}

TEST_F(DeckSelectTest, StakesTheSameOnAnotherTry) {
  Choose<DeckSelectViewContext>("Quest.main_quests", "102203", true);
  Tap("deckSelectJewel.riseMoneyRubys[0]");
  Tap("deckTabs.tabs[1]");
  Tap("startButton");
  WaitUntil([&] { return Top() == "TalkView"; });
  EXPECT_EQ(std::ranges::count(server.calls, "Quest.main_enter[102203,1,false,1,0,2,false]"), 1);
}

TEST_F(DeckSelectTest, StakesWhatThePlayerSaysLastWhenNoJewelIsBought) {
  server.SetAnswer("Quest.get_quest_bet_status", Json::Deserialize(R"({"body": {"quest_bet_status": 72}})"));
  Choose<DeckSelectViewContext>("Quest.main_quests", "102203", true);
  Tap("deckSelectJewel.riseMoneyRubys[0]");
  Tap("deckSelectJewel.buyButton");
  WaitUntil([&] { return Top() == "BuyRubyPopUp"; });
  Tap("closeButton");
  WaitUntil([&] { return Top() == "DeckSelectView"; });
  Wait(0.5);
  Tap("startButton");
  WaitUntil([&] { return Top() == "TalkView"; });
  EXPECT_EQ(std::ranges::count(server.calls, "Quest.main_enter[102203,0,false,0,0,2,false]"), 1);
}

TEST_F(DeckSelectTest, TellsWhoHelpsAtAFestival) {
  Choose<DeckSelectFestivalViewContext>("Quest.event_quests", "444101");
  TakePicture("deck_festival");
  EXPECT_EQ(Text("specialEffectText"), "追憶の魂");
  EXPECT_EQ(Text("cardList.deckCard[1].effectText"), "追憶の魂\n1.3倍");
}

TEST_F(DeckSelectTest, TellsTheValuesOfWhoeverIsPointedAt) {
  Choose<DeckSelectViewContext>("Quest.main_quests", "102202");
  ui::Hand mouse{ui::Hand::With::Mouse};
  for (const char* hero : {"cardList.deckCard[0]", "deckSelect3D.area[0].button"}) {
    mouse.MoveTo(ui::Hand::MiddleOf(*Find(hero)));
    NextFrame();
    EXPECT_TRUE(IsShown("heroInfo")) << hero;
    TakePicture("deck_values");
    mouse.MoveTo({4, 4});
    NextFrame();
    EXPECT_FALSE(IsShown("heroInfo")) << hero;
  }
}

TEST_F(DeckSelectTest, KeepsBackHeroesWhomAStageDoesNotWant) {
  for (const char* stage : {"448103", "499104"}) {  // too many, and a demon
    Choose<DeckSelectFestivalViewContext>("Quest.event_quests", stage);
    EXPECT_EQ(Text("warningText"), "出撃条件を満たしていません！") << stage;
    EXPECT_TRUE(IsShown("formationButton")) << stage;
  }
  TakePicture("deck_unfit");
}

TEST_F(DeckSelectTest, SellsJewels) {
  Choose<DeckSelectWeekViewContext>("Quest.daily_quests", "201101");
  TakePicture("deck_week");
  Add(std::make_shared<BuyRubyPopUpContext>());
  Wait(0.4);
  TakePicture("deck_buy");
}

TEST_F(DeckSelectTest, HoldsAJewelUntilTheSortie) {
  platform::Notifications& device = platform::Notifications::Use<platform::Notifications>();
  server.SetAnswer("Quest.get_quest_bet_status", Json::Deserialize(R"({"body": {"quest_bet_status": 72}})"));
  Choose<DeckSelectViewContext>("Quest.main_quests", "102203");
  Tap("deckSelectJewel.riseMoneyRubys[0]");
  Tap("deckSelectJewel.buyButton");
  WaitUntil([&] { return Top() == "BuyRubyPopUp"; });
  ASSERT_FALSE(device.calls.empty());
  EXPECT_TRUE(device.calls.back().ends_with(", 1800)")) << "only one has to grow back";
  platform::Notifications::UseUsual();
}

// The guide fills them while the screen is open.
TEST_F(DeckSelectTest, ShowsTheJewelsThatALessonGivesBack) {
  server.SetAnswer("Quest.get_quest_bet_status", Json::Deserialize(R"({"body": {"quest_bet_status": 22}})"));
  Choose<DeckSelectViewContext>("Quest.main_quests", "102203");
  EXPECT_FALSE(IsShown("deckSelectJewel.jewelMaxWarningText"));
  server.SetAnswer("Quest.get_quest_bet_status", Json::Deserialize(R"({"body": {"quest_bet_status": 82}})"));
  TutorialService::Instance()->TutorialStart(Tutorial::IdTutorialQuestSelect);
  Wait(1);
  TutorialService::Instance()->OnClick();
  Wait(1);
  EXPECT_TRUE(IsShown("deckSelectJewel.jewelMaxWarningText"));
}

}  // namespace

}  // namespace Korvath
