#include "contexts/results.h"

#include "records/expedition.h"
#include "sandbox/stages.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

// A stage has just been won, as fast as the server allows.
class ResultsTest : public PlayerClient {
 protected:
  JsonObject Win(i64 questId) {
    LoadBundles({"Characters/chara_r_l", "Lwf"});
    StandIn("QuestView");
    return Call(Commands::Quest::MainEnter(questId, 0, true, 1, 2, 1, true));
  }
  void See(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Wait(0.6);
  }
};

TEST_F(ResultsTest, ToldInOrderAndOneStepFurther) {
  Open(std::make_shared<QuestResultViewContext>(Win(102203)));
  Wait(0.5);
  TakePicture("result");
  Wait(4);
  TakePicture("result_all");
  EXPECT_EQ(Text("titleText"), "灯籠の町の夜");
  Tap("nextButton");
  See("QuestResultDeckView");
  Wait(1);
  TakePicture("result_deck");
  Tap("nextButton");
  See("QuestResultLevelUpView");
  Tap("closeButton");
  See("DailyTalkView");
  Wait(3.4);
  TakePicture("result_newcomer");
  EXPECT_EQ(Text("nameText"), "シラユキ") << "all others are here";
  Tap("nextButton");
  See("QuestResultFirstClearView");
  Wait(2);
  TakePicture("result_next");
  Tap("nextButton");
  See("QuestView");  // which is a story
}

TEST_F(ResultsTest, WhoeverWasMetOnTheWaySaysSo) {
  LoadBundles({"Characters/chara_r_l", "Lwf"});
  sandbox::Town town(sandbox::Town::Begin());
  const auto context = std::make_shared<QuestResultDeckViewContext>();
  context->expeditionFinishInfo = New<Models::ExpeditionFinish>(
      JsonDictionary::Of({{"expedition_id", "101"}, {"drop_card", sandbox::Newcomer(town, 10234001, 20)}}));
  Open(context);
  Tap("nextButton");
  See("DailyTalkView");
  Wait(3.4);
  TakePicture("result_met_on_the_way");
  EXPECT_TRUE(Text("messageText").starts_with("迎えが来る"));
}

TEST_F(ResultsTest, TheNextQuestIsOfTheSameKind) {
  LoadBundles({"Characters/chara_r_l", "Lwf"});
  StandIn("DeckSelectFestivalView");
  const auto context = std::make_shared<QuestResultDeckViewContext>();
  context->questFinishInfo =
      New<Models::QuestFinish>(Json::Deserialize(R"({"quest_type": 3, "popup_type": 1, "first_attained": true,
                            "next_quest": {"quest_id": "7", "part_id": 1}})")
                                   .Dictionary());
  Open(context);
  Tap("nextButton");
  See("QuestResultFirstClearView");
  Tap("nextButton");
  See("DeckSelectFestivalView");
}

// An event's points have brought one thing, and there will be a story.
TEST_F(ResultsTest, AnEventsPrizeIsSeenAndTheNextOneToo) {
  const auto popup = std::make_shared<QuestResultGetEventPrizePopupContext>();
  popup->EventPointPrize = New<Models::EventPointPrize>(
      Json::Deserialize(
          R"({"prize_type": 1, "item_icon_id": 38020004, "item_name": "修練の巻物", "quantity": 3,
                            "next_prize": {"prize_type": 4, "quest_name": "幼い日の約束", "total_point": 2000}})")
          .Dictionary());
  StandIn("HomeView");
  Open("HomeView");
  Add(popup);
  Wait(0.4);
  TakePicture("result_event_prize");
  EXPECT_TRUE(IsShown("fields[0].icon.icon"));
  EXPECT_EQ(Text("fields[1].scenarioText"), "幼い日の約束");
  Tap("closeButton");
  EXPECT_EQ(Top(), "HomeView");
}

TEST_F(ResultsTest, ANewcomerHasAWindowToo) {
  const auto notice = std::make_shared<QuestResultDropCardViewContext>();
  notice->dropCardInfo = New<Models::DropCard>(
      Json::Deserialize(
          R"({"card_id": 10836002, "card_name": "宵闇の射手 ヨゾラ", "drop_message": "流れ星は、もう射ちません。"})")
          .Dictionary());
  StandIn("HomeView");
  Open("HomeView");
  Add(notice);
  Wait(1);
  TakePicture("result_drop_card");
  EXPECT_EQ(Text("cardNameText"), "宵闇の射手 ヨゾラ");
  EXPECT_EQ(Text("messageText"), "流れ星は、もう射ちません。");
  Tap("closeButton");
  EXPECT_EQ(Top(), "HomeView");
}

}  // namespace

}  // namespace Korvath
