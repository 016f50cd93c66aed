#include "contexts/quest.h"
#include "contexts/story.h"
#include "net/commands/inventory.h"
#include "platform/objects/frame.h"
#include "records/quest_stage.h"
#include "services/user_service.h"
#include "support/player_client.h"
#include "support/standing_clock.h"

namespace Korvath {

namespace {

class QuestViewTest : public PlayerClient {
 protected:
  QuestViewTest() {
    LoadBundles({"Lwf"});
    StandIn("HomeView");
    StandIn("DeckSelectView");
  }
};

TEST_F(QuestViewTest, AClosedGateSaysWhenItOpens) {
  UserService::Instance()->status->isExpeditionOpened = false;
  Open("QuestSelectView");
  EXPECT_FALSE(IsShown("expeditionButton.tooltipText"));
  hand.Press(*Find("expeditionButton"));
  Wait(0.2);
  EXPECT_TRUE(IsShown("expeditionButton.tooltipText"));
  EXPECT_EQ(Text("expeditionButton.tooltipText"), "1部1章4話突破で開放");
  TakePicture("gate_closed");
}

TEST_F(QuestViewTest, LeadsFromTheGateToAStageAndBack) {
  Open("QuestSelectView");
  Wait(0.5);
  TakePicture("quest_select");
  Tap("questButton");
  WaitUntil([&] { return Top() == "QuestView"; });
  Wait(0.6);
  TakePicture("quest_parts");
  Tap("partWindow.scrollPager.scroll[1].button");
  Wait(0.3);
  TakePicture("quest_chapters");
  Tap("chapterWindow.scrollPager.scroll[1].button");
  Wait(0.6);
  TakePicture("quest_stages");
  Tap("informationWindow.targetButton");
  Wait(0.2);
  TakePicture("quest_targets");
  Tap("informationWindow.getItemButton");
  Wait(0.2);
  TakePicture("quest_drops");
  Tap("informationWindow.getItemButton");
  Tap("informationWindow.unitButton");
  WaitUntil([&] { return Top() == "DeckSelectView"; });
}

// Each kind of quests leads to its own decks, and remembers where the player was.
TEST_F(QuestViewTest, RemembersEachTab) {
  Open("QuestView");
  Tap("tabs[2]");
  Wait(0.3);
  TakePicture("quest_festival");
  EXPECT_TRUE(IsShown("eventPointsManager.eventPoint"));
  EXPECT_TRUE(IsShown("partWindow.scrollPager.scroll[0].timeText"));
  Tap("partWindow.scrollPager.scroll[0].button");
  Wait(0.2);
  EXPECT_FALSE(IsShown("chapterWindow.scrollPager.scroll[1].timeText"));  // only the whole festival runs out
  Tap("chapterWindow.scrollPager.scroll[1].button");
  Wait(0.5);
  TakePicture("quest_festival_stages");
  const std::string title = Text("stageWindow.titleMainText");
  Tap("tabs[1]");
  Wait(0.3);
  TakePicture("quest_week");
  EXPECT_FALSE(IsShown("eventPointsManager"));
  Tap("backButton");
  WaitUntil([&] { return Top() == "QuestSelectView"; });
  Open("QuestView");
  Tap("tabs[2]");
  EXPECT_EQ(Text("stageWindow.titleMainText"), title);
  Tap("tabs[2]");
  Tap("tabs[2]");
  EXPECT_TRUE(IsShown("partWindow"));
}

// Weekdays have no chapters, though the results of their stages name one.
TEST_F(QuestViewTest, IsOneStepFromAWeekdaysStageToTheWeek) {
  const auto map = std::make_shared<QuestViewContext>();
  for (const JsonObject& row : Call(Commands::Quest::DailyQuests()).Collection()) {
    const Models::QuestStage stage(row.Dictionary());
    if (stage.isDisable || map->memory) continue;
    map->memory = {.selectIdType = 2,
                   .partId = std::to_string(stage.partId),
                   .chapterId = std::to_string(stage.chapterId),
                   .questId = stage.questId,
                   .tabId = 1};
  }
  Open(map);
  EXPECT_TRUE(IsShown("stageWindow"));
  Tap("backButton");
  EXPECT_TRUE(IsShown("partWindow"));
}

// A stage without a battle is only read, and leads back to the map.
TEST_F(QuestViewTest, TellsAStoryWithoutABattle) {
  Call(Commands::Quest::MainEnter(102203, 0, true, 0, 0, 0, true));  // the one before it
  const auto map = std::make_shared<QuestViewContext>();
  map->memory = {.selectIdType = 2, .partId = "2", .chapterId = "2", .stageId = "4", .questId = "102204"};
  Open(map);
  Wait(0.5);
  TakePicture("quest_story");
  EXPECT_EQ(Get<ui::Button>("informationWindow.unitButton")->text, "物語を読む");
  Tap("informationWindow.unitButton");
  WaitUntil([&] { return Top() == "TalkView"; });
  Wait(3);
  TapAt({20, 300});
  Wait(1);
  TakePicture("quest_story_told");
  Tap("optionButtonManager.fastPlayButton");
  WaitUntil([&] { return Top() == "QuestView"; });
  Wait(0.5);
  TakePicture("quest_story_over");
}

// Some festivals are opened by the player, for a while and a few times.
TEST_F(QuestViewTest, OpensAFestivalForAWhile) {
  const std::string scroll = "partWindow.scrollPager.scroll[3]";
  Open("QuestView");
  Tap("tabs[2]");
  Wait(0.3);
  TakePicture("quest_locked");
  EXPECT_EQ(Text(scroll + ".countText"), "あと 3 回");
  Tap(scroll + ".button");
  WaitUntil([&] { return Top() == "QuestOpenPopUp"; });
  Wait(0.3);
  TakePicture("quest_open");
  Tap("okButton");
  WaitUntil([&] { return Top() == "QuestView" && IsShown(scroll + ".timeText"); });
  Wait(0.3);
  TakePicture("quest_opened");
  Tap(scroll + ".button");
  EXPECT_FALSE(IsShown("partWindow"));
}

TEST_F(QuestViewTest, AVictoryLeadsOnceADayToAStageThatIsSoonGone) {
  time.SetLocal(test::Friday());  // an hour before midnight the next day would come in between
  const auto found = [&] {
    return Call(Commands::Quest::MainEnter(101105, 0, true, 0, 0, 0, true))["limit_time_quest_id"].As<i64>();
  };
  const auto isThere = [&] {
    const JsonCollection stages = Call(Commands::Quest::EventQuests()).Collection();
    return std::ranges::any_of(stages,
                               [](const JsonObject& stage) { return stage["quest_id"].As<i64>() == 434101; });
  };
  EXPECT_FALSE(isThere());
  EXPECT_EQ(found(), 434101);
  EXPECT_TRUE(isThere());
  NextFrame(3600);
  EXPECT_FALSE(isThere());
  EXPECT_EQ(found(), 0);
}

TEST_F(QuestViewTest, SendsShipsOutAndWelcomesThem) {
  const auto map = std::make_shared<QuestViewContext>();
  map->eStartWindow = QuestViewContext::StartWindowType::Expedition;
  Open(map);
  Wait(0.5);
  TakePicture("ship_out");
  Tap("cards[1].button");  // it is back
  WaitUntil([&] { return static_cast<bool>(Find("expeditionAnimation.animatorPrefab")); });
  Wait(0.6);
  TakePicture("ship_home");
  WaitUntil([&] { return Top() == "ExpeditionResultView"; });
  Wait(0.5);
  TakePicture("ship_result");
  Tap("nextButton");
  WaitUntil([&] { return Top() == "QuestResultDeckView"; });
  Tap("nextButton");
  WaitUntil([&] { return Top() == "QuestResultLevelUpView"; });
  Tap("closeButton");
  WaitUntil([&] { return Top() == "DeckSelectExpeditionView"; });
  Wait(0.5);
  EXPECT_TRUE(Get<ui::Image>("titleImage")->sprite);
  TakePicture("ship_deck");
  Tap("startButton");
  WaitUntil([&] { return Top() == "QuestView"; });
  Wait(0.3);
  Tap("cards[1].button");
  Tap("immediateButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  Wait(0.3);
  TakePicture("ship_pay");
  Tap("decisionButton");
  Wait(0.5);
  EXPECT_EQ(Text("cards[1].stateText"), "遠征完了");
  Tap("tabRow.tabs[2]");
  Tap("scrollPager.expeditionButton[1].button");
  Wait(0.2);
  ui::Hand(ui::Hand::With::Mouse).MoveTo(ui::Hand::MiddleOf(*Find("rewardPrefab[0]")));
  NextFrame();
  EXPECT_TRUE(IsShown("rewardPrefab[0].itemOnFrame"));
  TakePicture("ship_detail");
}

TEST_F(QuestViewTest, TellsWhenTheLastShipIsBack) {
  const auto map = std::make_shared<QuestViewContext>();
  map->eStartWindow = QuestViewContext::StartWindowType::Expedition;
  Open(map);
  Wait(0.5);
  Tap("cards[0].button");
  EXPECT_TRUE(Get<ui::Button>("stopButton")->IsInteractable());
  time.Advance(4 * 3600);
  WaitUntil([&] { return Top() == "MessageBoxView"; });
  Tap("closeButton");
  WaitUntil([&] { return Top() == "QuestView"; });
  Wait(0.3);
  EXPECT_FALSE(Get<ui::Button>("stopButton")->IsInteractable());
  EXPECT_EQ(Text("cards[0].stateText"), "遠征完了");
}

// An offer to hurry would be for a time that is over.
TEST_F(QuestViewTest, AsksAnewWhenThePlayerComesBack) {
  const auto map = std::make_shared<QuestViewContext>();
  map->eStartWindow = QuestViewContext::StartWindowType::Expedition;
  Open(map);
  Wait(0.5);
  for (const auto& [button, question] :
       {std::pair("immediateButton", "PayHurryView"), {"stopButton", "LossQuestionView"}}) {
    Tap("cards[0].button");
    Tap(button);
    WaitUntil([&] { return Top() == question; });
    platform::Frame::Pause(true);
    platform::Frame::Pause(false);
    WaitUntil([&] { return Top() == "MessageBoxView"; });
    Tap("closeButton");
    WaitUntil([&] { return Top() == "QuestView"; });
    Wait(0.3);
  }
}

// Only a pass leads there, also when the map is opened anew.
TEST_F(QuestViewTest, APassOpensAPartForAnHour) {
  constexpr i64 kPass = 36010001;
  Call(Commands::ItemBox::Use(kPass, 1));
  const auto map = std::make_shared<QuestViewContext>();
  map->memory = {.selectIdType = 1, .partId = "36", .chapterId = "1", .tabId = 2};
  UserService::Instance()->status->isEventQuest = false;
  Open(map);
  Wait(0.5);
  TakePicture("quest_pass");
  EXPECT_TRUE(IsShown("tabs[2]"));
  EXPECT_TRUE(IsShown("chapterWindow"));
}

TEST_F(QuestViewTest, EventsHangTheirSignsAtTheGates) {
  StandIn("Event17051102MainPageView");
  Open("QuestSelectView");
  Wait(0.5);
  TakePicture("quest_event");
  Tap("eventButtonPrefab[0].button");
  WaitUntil([&] { return Top() == "Event17051102MainPageView"; });
}

TEST_F(QuestViewTest, BringsBackWhatWasInterrupted) {
  StandIn("TalkView");
  Enter(101102);
  Add(std::make_shared<NotClearInformationPopUpContext>());
  Wait(0.4);
  TakePicture("quest_interrupted");
  Tap("replayButton");
  WaitUntil([&] { return Top() == "TalkView"; });
  Add(std::make_shared<QuestFailedPopupContext>());
  Wait(0.4);
  TakePicture("quest_failed");
  const auto limited = std::make_shared<QuestLimitOpenConfirmPopupContext>();
  bool isAgreed = false;
  limited->okAction = {&listener, [&] { isAgreed = true; }};
  Add(limited);
  Wait(0.4);
  TakePicture("quest_limited");
  Tap("okButton");
  EXPECT_TRUE(isAgreed);
}

// A hero tells one story after the other.
TEST_F(QuestViewTest, HeroesTellTheirOwnStories) {
  const auto stories = std::make_shared<QuestViewContext>();
  stories->eStartWindow = QuestViewContext::StartWindowType::Lore;
  StandIn("DeckSelectLoreView");
  Open(stories);
  Wait(1);
  TakePicture("lore_heroes");
  Tap("loreWindow.listWindow.cardPrefab[0].cardButton");
  WaitUntil([&] { return IsShown("loreWindow.storyWindow"); });
  Wait(0.5);
  TakePicture("lore_stories");
  EXPECT_TRUE(Get<ui::Button>("loreWindow.storyWindow.informationWindow.unitButton")->IsInteractable());
  Tap("loreWindow.storyWindow.stageButton[1].button");
  TakePicture("lore_closed");
  EXPECT_FALSE(Get<ui::Button>("loreWindow.storyWindow.informationWindow.unitButton")->IsInteractable());
  Tap("backButton");
  EXPECT_TRUE(IsShown("loreWindow.listWindow"));
  ViewService::GetView<ViewBase>("QuestView")->OnUpdateByMailBox({});
  Wait(0.5);
  EXPECT_TRUE(IsShown("loreWindow.listWindow.cardPrefab[0]"));
  Tap("backButton");
  WaitUntil([&] { return Top() == "QuestSelectView"; });
}

// Even where nobody fights, that hero has to be there.
TEST_F(QuestViewTest, AHerosStoryAlwaysNeedsADeck) {
  const auto stories = std::make_shared<QuestViewContext>();
  stories->eStartWindow = QuestViewContext::StartWindowType::Lore;
  stories->memory = {.loreCardId = "10135002"};
  StandIn("DeckSelectLoreView");
  Open(stories);
  WaitUntil([&] { return IsShown("loreWindow.storyWindow"); });
  Wait(0.3);
  Tap("loreWindow.storyWindow.informationWindow.unitButton");
  WaitUntil([&] { return Top() == "DeckSelectLoreView"; });
}

TEST_F(QuestViewTest, AHerosStoryLeadsBackToTheHero) {
  Call(Commands::Quest::CardEnter(301101, 0, true));
  Win();
  const auto told = New<Models::QuestShared>(Json::Deserialize(R"({"commands": []})").Dictionary(), true, 0);
  told->IsTalkOnly = true;
  Open(std::make_shared<TalkViewContext>(told));
  WaitUntil([&] { return Top() == "QuestView" && IsShown("loreWindow.storyWindow"); });
  EXPECT_EQ(Text("loreWindow.storyWindow.titleMainText"), "灯火の剣士 ハヤテ");
}

}  // namespace

}  // namespace Korvath
