#include "contexts/bonds.h"
#include "contexts/story.h"
#include "platform/ui/button.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

using CollectionType = CollectionTalkViewContext::CollectionType;

class CollectionTest : public PlayerClient {
 protected:
  CollectionTest() {
    StandIn("CollectionView");
    LoadBundles({"Characters/chara_r_m"});
  }
  void Press(std::string_view field, const std::string& next) {
    Tap(field);
    WaitUntil([&] { return Top() == next; });
    Settle();
    Wait(0.3);
  }
  // To the end of what is told, in a hurry.
  void Read(const std::string& next) {
    WaitUntil([&] { return Top() == "TalkView"; });
    Settle();
    Wait(1);
    Tap("optionButtonManager.fastPlayButton");
    WaitUntil([&] { return Top() == next; });
    Settle();
  }
};

TEST_F(CollectionTest, AStoryOfEachKindIsReadAgainAndLeadsBackToItsList) {
  Open("ScenarioCollectionView");
  TakePicture("collection_1");
  Press("mainQuestButton", "ScenarioCollectionMainView");
  TakePicture("collection_2");
  Press("partIconTemplate[1]", "ScenarioCollectionSelectChapterView");
  TakePicture("collection_3");
  Press("chapterIconTemplate[2]", "ScenarioCollectionSelectStoryView");
  TakePicture("collection_4");
  EXPECT_EQ(Text("description"), "一章 「灯火の町」\nもう一度見たい本編の話を選択してください");
  Tap("storyIconTemplate[4]");
  Read("ScenarioCollectionSelectStoryView");
  Press("backButton", "ScenarioCollectionSelectChapterView");
  Press("backButton", "ScenarioCollectionMainView");
  Press("backButton", "ScenarioCollectionView");

  Press("cardQuestButton", "ScenarioCollectionCardQuestView");
  TakePicture("collection_5");
  EXPECT_EQ(Text("cardQuantity"), "英傑数 23/23");
  EXPECT_EQ(Text("page"), "1/2頁");
  Tap("pagerLeft");
  EXPECT_EQ(Text("page"), "2/2頁");
  EXPECT_FALSE(IsShown("cards[8]"));
  Press("cards[0].button", "ScenarioCollectionSelectCardQuestView");
  TakePicture("collection_6");
  Tap("cardQuestIconTemplate[0]");
  Read("ScenarioCollectionSelectCardQuestView");
  Press("backButton", "ScenarioCollectionCardQuestView");
  Press("backButton", "ScenarioCollectionView");

  Press("festivalQuestButton", "FestivalQuestView");
  TakePicture("collection_7");
  Press("festivalPartIconTemplate[0]", "FestivalQuestSelectStoryView");
  Tap("festivalStoryIconTemplate[0]");
  Read("FestivalQuestSelectStoryView");
  Press("backButton", "FestivalQuestView");
  Press("backButton", "ScenarioCollectionView");

  Press("couplingQuestButton", "ScenarioCollectionSelectCouplingView");
  TakePicture("collection_8");
  Press("couplingCardIconTemplate[0]", "ScenarioCollectionSelectCouplingQuestView");
  TakePicture("collection_9");
  Tap("couplingQuestIconTemplate[0]");
  Read("ScenarioCollectionSelectCouplingQuestView");
  Press("backButton", "ScenarioCollectionSelectCouplingView");
  Press("backButton", "ScenarioCollectionView");
  Press("backButton", "CollectionView");
}

// A pair's own story, for the first time: the server hears whether it was heard to its end.
TEST_F(CollectionTest, APairsStoryIsFinishedOrGivenUp) {
  StandIn("CardLoveView");
  const auto open = [&] {
    Open(std::make_shared<CollectionTalkViewContext>(CollectionType::CardLove, "500201",
                                                     std::make_shared<CardLoveViewContext>()));
    WaitUntil([&] { return Top() == "TalkView"; });
    Settle();
    Wait(1);
  };
  open();
  Tap("optionButtonManager.fastPlayButton");
  WaitUntil([&] { return Top() == "CardLoveView"; });
  EXPECT_EQ(std::ranges::count(server.calls, "CouplingQuest.finish[]"), 1);
  open();
  Tap("optionButtonManager.endButton");
  WaitUntil([&] { return Top() == "EndConfirmView"; });
  Settle();
  TakePicture("end_question");
  Tap("EndButton");
  WaitUntil([&] { return Top() == "CardLoveView"; });
  EXPECT_EQ(std::ranges::count(server.calls, "CouplingQuest.give_up[]"), 1);
}

// Nobody could end the story of the next quest otherwise.
TEST_F(CollectionTest, AStoryThatAnErrorBreaksOffLeavesNothingBehind) {
  StandIn("HomeView");
  Open(
      std::make_shared<CollectionTalkViewContext>(CollectionType::ScenarioCollectionMain, "101101", nullptr));
  WaitUntil([&] { return Top() == "TalkView"; });
  EXPECT_TRUE(TalkViewContext::state.isCollection);
  Open("HomeView");
  EXPECT_FALSE(TalkViewContext::state.isCollection);
}

TEST_F(CollectionTest, WhatHasNoStoriesIsAsleep) {
  server.SetAnswer(
      "ScenarioCollection.get_scenario_collections",
      Json::Deserialize(R"({"body": {"main_quests": {}, "event_quests": [], "coupling_quests": {}}})"));
  Open("ScenarioCollectionView");
  EXPECT_TRUE(Get<ui::Button>("mainQuestButton")->IsInteractable());
  for (const char* asleep : {"cardQuestButton", "festivalQuestButton", "couplingQuestButton"}) {
    EXPECT_FALSE(Get<ui::Button>(asleep)->IsInteractable()) << asleep;
  }
}

}  // namespace

}  // namespace Korvath
