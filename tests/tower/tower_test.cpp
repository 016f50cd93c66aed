/*
 * Plays the tower through its views, from choosing a crew to climbing, skipping, losing and giving
 * up, and checks the texts shown and the commands the server received. Many tests first build
 * their state with direct commands, as ChooseDeck does, and then open the view they are about. See
 * waits for a view before the next tap, and Calls counts what has been sent so far. The clock
 * starts at Friday noon, so the weekly turn on Monday at 14 is met only by the test that moves the
 * clock.
 */
#include "contexts/tower.h"

#include "net/commands/account.h"
#include "net/commands/battle_tower.h"
#include "platform/ui/button.h"
#include "platform/ui/slider.h"
#include "services/save_data_service.h"
#include "support/player_client.h"
#include "support/standing_clock.h"

namespace Korvath {

namespace {

class TowerTest : public PlayerClient {
 protected:
  TowerTest() { time.SetLocal(test::Friday()); }

  // A second pointer beside the inherited hand: it can rest on something without pressing it.
  ui::Hand mouse{ui::Hand::With::Mouse};

  // Being on top is not enough for a tap, so the view also gets time to settle.
  void See(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.4);
  }
  // Through the story and the fight, up to what it brings.
  void Fight() {
    // Without this wait the loop below could end at once, because the view before the story is
    // still on top.
    WaitUntil([&] { return Top() == "TalkView"; });
    // The number of taps a story needs is not fixed, so it taps until the view changes. The limit
    // of 60 keeps a stuck story from looping forever.
    for (int tap = 0; tap < 60 && Top() == "TalkView"; ++tap) {
      TapAt({512, 200});
      Wait(0.5);
    }
    See("BattleTowerBattleView");
    // The fight runs without input here. After 300 waits the loop gives up, and See then decides
    // whether the result has come.
    for (int i = 0; i < 300 && Top() != "BattleTowerResultView"; ++i) Wait(1);
    See("BattleTowerResultView");
  }
  // Skips the views and does the same by commands: the crew is named first, then placed in order,
  // so slot 0 gets 1001 and slot 4 gets 1005.
  void ChooseDeck() {
    Call(Commands::BattleTower::SetCrew({1001, 1002, 1003, 1004, 1005}));
    for (int slot = 0; slot < 5; ++slot) Call(Commands::BattleTower::SetSlot(slot, 1001 + slot));
  }
  // Empties the deck and fills it with up to five heroes who have more than half of their health.
  // Doubling hp avoids a rounded division: 50 of 100 gives 100 > 100 and is left out, 51 is taken.
  // The slot advances only when a hero is placed, so there are no gaps; with fewer than five fit
  // heroes the last slots stay empty.
  void ReplaceWhoIsHurt() {
    Call(Commands::BattleTower::UnsetAll());
    int slot = 0;
    for (const JsonObject& hero : Call(Commands::BattleTower::GetCrewsAll()).Collection()) {
      if (slot < 5 && hero["hp"].As<i64>() * 2 > hero["max_hp"].As<i64>())
        Call(Commands::BattleTower::SetSlot(slot++, hero["card_seq_id"].As<i64>()));
    }
  }
  // Compares only the beginning of each recorded call, because the arguments follow the name.
  // Commands a test sends itself through Call are counted too, not just those caused by taps.
  i64 Calls(std::string_view command) const {
    return std::ranges::count_if(server.calls,
                                 [&](const std::string& call) { return call.starts_with(command); });
  }
};

TEST_F(TowerTest, ACrewClimbsFromFloorToFloor) {
  Call(Commands::BattleTower::GetInformation());  // not for the first time
  Open("BattleTowerView");
  Wait(0.5);
  TakePicture("tower");
  EXPECT_EQ(Text("windowTitle"), "37階");
  Tap("startButton");
  See("BattleTowerSelectCardView");
  // Resting the pointer on the icon is enough to fill the detail window. The frame after it lets
  // the movement be noticed.
  mouse.MoveTo(ui::Hand::MiddleOf(*Find("smallCardListImage.smallIcon[1]")));
  NextFrame();
  EXPECT_EQ(Text("cardDetailWindow.levelText"), "Lv.20");
  TakePicture("tower_crew");
  Tap("autoButton");
  Wait(0.5);
  EXPECT_EQ(Find("smallCardListImage")->ChildCount(), 20);
  Tap("scrollPager.cardIcon[2].button");  // a twenty-first
  EXPECT_EQ(Find("smallCardListImage")->ChildCount(), 20);
  TakePicture("tower_crew_full");
  Tap("okButton");
  See("BattleTowerCheckSelectCardView");
  TakePicture("tower_crew_check");
  Tap("okButton");
  See("BattleTowerFormationView");
  EXPECT_FALSE(Get<ui::Button>("startButton")->IsInteractable());
  for (const int hero : {0, 1, 2, 3, 4}) {
    // Hero 1 goes to panel 5 instead of panel 1, so panels 0, 2, 3, 4 and 5 are taken and panel 1
    // is the empty one that the checks below rely on.
    Tap("slotPanels[" + std::to_string(hero == 1 ? 5 : hero) + "].button");
    Tap("scrollPager.cardPrefab[" + std::to_string(hero) + "].button");
    Wait(0.3);
  }
  EXPECT_EQ(Calls("BattleTower.set_slot"), 5);
  TakePicture("tower_formation");

  // The deck is full: with a hero in hand the last place is closed, but another's can be taken.
  Tap("scrollPager.cardPrefab[5].button");
  EXPECT_FALSE(Get<ui::Button>("slotPanels[1].button")->IsInteractable());
  // After the turn the closed place is panel 4. Putting the hero in hand on the taken panel 5 ends
  // the choice, and panel 4 can be pressed again.
  Tap("rotateDeckButton");
  EXPECT_FALSE(Get<ui::Button>("slotPanels[4].button")->IsInteractable());
  Tap("slotPanels[5].button");
  Wait(0.3);
  EXPECT_TRUE(Get<ui::Button>("slotPanels[4].button")->IsInteractable());
  Tap("slotPanels[4].button");
  EXPECT_TRUE(IsShown("fullImage"));
  TakePicture("tower_formation_full");
  Tap("scrollPager.cardPrefab[7].button");  // a sixth is refused, and nothing else happens
  Wait(0.3);
  // Asks the server, since the view could refuse the sixth hero on screen and still have sent him.
  EXPECT_EQ(Call(Commands::BattleTower::GetDeck())["cards"].Collection().Count(), 5);
  Tap("deckDetailButton");
  See("BattleTowerDeckDetailView");
  TakePicture("tower_deck_strategy");
  Tap("tabs.tabs[1]");
  Tap("cardContainer.cardPrefab[3].button");
  Wait(0.5);
  TakePicture("tower_deck_leader");
  Tap("closeButton");
  See("BattleTowerFormationView");

  Tap("startButton");
  Fight();
  TakePicture("tower_result");
  EXPECT_EQ(Text("recordText"), "39階");
  // The first fight is already done, so floor counts fights from the second to the tenth. There
  // are three ways on: waiting out the countdown once, pressing next while a countdown is shown,
  // or going back to the gate to exchange the hurt when there is none.
  for (int floor = 2; floor <= 10; ++floor) {
    if (floor == 2) {
      Wait(11);  // it begins by itself, once
    } else if (IsShown("countDownFrame")) {
      Tap("nextButton");
    } else {
      Tap("topButton");
      See("BattleTowerView");
      ReplaceWhoIsHurt();
      Tap("startButton");
      See("BattleTowerFormationView");
      Tap("startButton");
    }
    Fight();
    // One enter for each fight: the first one plus this one make 2 at floor 2. A countdown that
    // also fired after a tap would make the count too high.
    EXPECT_EQ(Calls("BattleTower.enter"), floor);
  }
  TakePicture("tower_tenth");
  Tap("topButton");
  See("BattleTowerView");
  // The climb began at 37, and ten floors won lead to 47.
  EXPECT_EQ(Text("windowTitle"), "47階");
}

TEST_F(TowerTest, WhoHasWonAllFloorsStandsAtTheTop) {
  // Takes the server's own answer and changes only what matters here, so the remaining fields stay
  // as the view expects them. The changed answer has to be in place before the view opens.
  JsonDictionary info = Call(Commands::BattleTower::GetInformation()).Dictionary();
  for (const JsonObject& floor : info.GetObject("towers").Collection()) floor.Dictionary().Set("status", 2);
  info.Set("monster", nullptr);
  info.Set("initial_access", 0);
  server.SetAnswer("BattleTower.get_information", JsonDictionary::Of({{"body", info}}));
  Open("BattleTowerView");
  Wait(0.5);
  TakePicture("tower_all");
  EXPECT_EQ(Text("windowTitle"), "100階");
  EXPECT_EQ(Get<ui::Slider>("towerGuage.slider")->Value(), 1);
  EXPECT_FALSE(Get<ui::Button>("startButton")->IsInteractable());
}

TEST_F(TowerTest, StrongDecksPassFloorsWithoutAFight) {
  ChooseDeck();
  Open("BattleTowerFormationView");
  Tap("skipBattleToggle");
  Tap("startButton");
  See("BattleTowerSkipCheckPopUp");
  EXPECT_EQ(Text("detailText"), "39階まで、戦わずに進みます。");
  Tap("startButton");
  See("BattleTowerSkipAnimationView");
  Wait(0.5);
  TakePicture("tower_skip");
  Tap("skipButton");
  See("BattleTowerSkipPrizePopup");
  TakePicture("tower_skip_prizes");
  // Longer than the 11 after which the climb above goes on by itself. A countdown running behind
  // the prizes would show up as an enter.
  Wait(12);
  EXPECT_EQ(Calls("BattleTower.enter"), 0);  // the countdown waits
  Tap("closeButton");
  See("BattleTowerResultView");
  Tap("topButton");
  See("BattleTowerView");
  // The player was told that floors up to 39 are passed, so the next one to fight is 40.
  EXPECT_EQ(Text("windowTitle"), "40階");
}

TEST_F(TowerTest, WhoHasLostSomebodyIsNotSentOn) {
  ChooseDeck();
  const JsonCollection cards = Call(Commands::BattleTower::GetDeck())["cards"].Collection();
  // The first card has fallen, which matches is_dead_card in the result below.
  cards.At(0).Dictionary().Set("hp", 0);
  // The index counts from zero, so 99 is the hundredth floor, the one that follows tower_number
  // 99.
  const JsonObject top = Call(Commands::BattleTower::GetInformation())["towers"][99];
  const auto result = std::make_shared<BattleTowerResultViewContext>();
  // A next floor exists and is named, so the missing countdown cannot come from having nowhere to
  // go.
  result->resultInfo = JsonDictionary::Of({{"tower_number", 99},
                                           {"max_tower_number", 100},
                                           {"prizes", top["prizes"]},
                                           {"prize_campaign_flg", 1},
                                           {"is_dead_card", 1},
                                           {"is_next", 1},
                                           {"next_battle_tower_id", 1100},
                                           {"cards", cards}});
  Open(result);
  Wait(12);
  TakePicture("tower_hurt");
  EXPECT_FALSE(IsShown("countDownFrame"));
  EXPECT_EQ(Calls("BattleTower.enter"), 0);
  Tap("nextButton");  // whoever wants to may
  Wait(0.5);
  EXPECT_EQ(Calls("BattleTower.enter"), 1);
}

TEST_F(TowerTest, WhoIsHeldShowsHisValuesOnce) {
  ChooseDeck();
  const std::pair<const char*, const char*> tiles[] = {
      {"BattleTowerSelectCardView", "scrollPager.cardIcon[2].button"},
      {"BattleTowerSelectCardView", "smallCardListImage.smallIcon[1].cardButton"},
      {"BattleTowerFormationView", "scrollPager.cardPrefab[1].button"}};
  for (const auto& [view, tile] : tiles) {
    Open(view);
    Wait(0.5);
    // The press is held for 1.5 before it is let go, so that it counts as holding and not as a
    // tap.
    hand.Press(*Find(tile));
    Wait(1.5);
    hand.Release();
    See("AllUnitInfoView");
    // Compares the whole stack of screens: a hold that opened the values twice would leave a third
    // entry, which a look at the top alone would miss.
    EXPECT_EQ(Screens(), (std::vector<std::string>{view, "AllUnitInfoView"})) << tile;
    Tap("closeWindowButton");
    See(view);
  }
}

TEST_F(TowerTest, WhoTurnsBackBeforeTheFightStandsAtTheGateAgain) {
  StandIn("HomeView");
  ChooseDeck();
  // Enters without starting the battle, so the replay begins with the story. In the next test
  // Battle has been sent as well, and the replay goes straight to the fight.
  Call(Commands::BattleTower::Enter(1037));
  Open("NotClearBattleTowerPopUp");
  Tap("replayButton");
  See("TalkView");
  Tap("optionButtonManager.pulloutButton");
  See("PullOutConfirmView");
  Tap("PullOutButton");
  See("BattleTowerView");
  EXPECT_EQ(Calls("BattleTower.give_up"), 1);
}

TEST_F(TowerTest, AFightCanBeTakenUpAgainAndGivenUp) {
  StandIn("HomeView");
  ChooseDeck();
  EXPECT_TRUE(Call(Commands::BattleTower::Enter(1037)).IsDictionary());
  Call(Commands::BattleTower::Battle());
  EXPECT_TRUE(Call({"Home.get", JsonCollection::Of({})})["has_battle_tower"].As<bool>());
  Open("NotClearBattleTowerPopUp");
  Tap("replayButton");
  See("BattleTowerBattleView");
  // The button exists before it accepts a press, and a tap made too early would be lost.
  WaitUntil([&] { return Get<ui::Button>("engine.battleUI.giveupButton")->Reacts(); });
  // No special skills here, and no power for them to buy.
  WaitUntil([&] { return Get<ui::Button>("engine.battleUI.allyPanels.button")->Reacts(); });
  Tap("engine.battleUI.allyPanels.button");
  See("BattleSituationView");
  EXPECT_FALSE(IsShown("contentParent.cardPrefab[0].soul"));
  for (const char* tab : {"tabs.tabs[0]", "tabs.tabs[2]"})
    EXPECT_FALSE(Get<ui::Button>(tab)->IsInteractable()) << tab;
  Tap("closeButton");
  // Both conditions are needed: the fight must be on top again and its button must react. The
  // order matters too, as the button is looked up only once the view is back.
  WaitUntil([&] {
    return Top() == "BattleTowerBattleView" && Get<ui::Button>("engine.battleUI.giveupButton")->Reacts();
  });
  Tap("engine.battleUI.giveupButton");
  See("BattleTowerBattleGiveupView");
  TakePicture("tower_giveup");
  Tap("decideButton");
  See("BattleTowerView");
  EXPECT_EQ(Calls("BattleTower.give_up"), 1);
  EXPECT_EQ(Text("windowTitle"), "37階");
}

TEST_F(TowerTest, TheStoryBeforeAFightCanBeLeft) {
  ChooseDeck();
  // No fight is entered beforehand here: the formation view gets its floor from the context, and
  // its own start button leads into the story.
  const auto floor = std::make_shared<BattleTowerFormationViewContext>();
  floor->battleTowerId = 1037;
  Open(floor);
  Tap("startButton");
  See("TalkView");
  Tap("optionButtonManager.pulloutButton");
  See("PullOutConfirmView");
  Tap("PullOutButton");
  See("BattleTowerView");
}

TEST_F(TowerTest, TheEndOfTheWeekIsToldAndLeadsToANewCrew) {
  Call(Commands::User::SetGuestName("灯火の旅人"));
  ChooseDeck();
  Call(Commands::BattleTower::GetInformation());
  Open("BattleTowerView");
  Tap("startButton");
  See("BattleTowerFormationView");
  constexpr i64 kDay = 24 * 3600;
  // The clock jumps while the formation is open, from Friday 1 April to Friday 8 April, past
  // Monday's turn. The view still belongs to the old week, and the next start has to notice it.
  time.SetLocal(platform::Clock::Now() + 7 * kDay);
  Tap("startButton");
  See("BattleTowerTimeOverUpdateView");
  TakePicture("tower_over");
  Tap("closeButton");
  See("BattleTowerWeeklyResetPopUp");
  TakePicture("tower_week");
  EXPECT_EQ(Text("nameText"), "灯火の旅人");
  EXPECT_EQ(Text("rankText"), "128位");
  const platform::DateTime now = platform::Clock::Now();
  // Finds the last Monday at 14 that has already come. From Friday 8 April, noon, it steps back
  // from the 8th over the 7th, 6th and 5th to the 4th. The comparison with now matters on a Monday
  // before 14, when the search must go back a whole week.
  platform::DateTime turn(now.Year(), now.Month(), now.Day(), 14);
  while (turn.Weekday() != 1 || turn > now) turn = turn - kDay;
  EXPECT_EQ(Text("updateText"), turn.Format("更新日時yyyy年MM月dd日HH時"));
  EXPECT_EQ(Text("floorText"), "36階");
  Tap("okButton");
  See("BattleTowerSelectCardView");
}

TEST_F(TowerTest, TheFirstVisitIsExplainedBeforeAnythingCanBePressed) {
  // GetInformation is left out on purpose, unlike in other tests, so this counts as the first
  // visit and the explanations come up.
  Open("BattleTowerView");
  Wait(1);
  TakePicture("tower_opening");
  Wait(3.5);
  See("BattleTowerDescriptionPopUp");
  Tap("pages.pagerRight");
  Wait(0.3);
  Tap("pages.pagerRight");
  Wait(0.3);
  TakePicture("tower_rules");
  // Two steps lead to the last page, where there is nothing further to the right.
  EXPECT_FALSE(IsShown("pages.pagerRight"));
  Tap("closeButton");
  See("BattleTowerNoticePopup");
  Tap("closeButton");
  Wait(1);
  Tap("helpButton");
  See("BattleTowerDescriptionPopUp");
}

TEST_F(TowerTest, WhenNobodyCanFightThePlayerIsToldWhatHelps) {
  Call(Commands::BattleTower::GetInformation());  // not for the first time
  // A crew of one hero alone in the deck, so that a single defeat leaves nobody who can fight.
  Call(Commands::BattleTower::SetCrew({1036}));
  Call(Commands::BattleTower::SetSlot(0, 1036));
  const JsonObject floor = Call(Commands::BattleTower::Enter(1037));
  const auto shared = New<Models::QuestShared>(floor.Dictionary(), false, 0);
  shared->battleTowerId = 1037;
  shared->BackgroundName = "bg_dojo";
  Open(std::make_shared<BattleTowerBattleViewContext>(shared));
  // Waits in steps of 5, at most 20 times, for the fight to be lost.
  for (int i = 0; i < 20 && Top() != "BattleTowerBattleFailedView"; ++i) Wait(5);
  See("BattleTowerBattleFailedView");
  Tap("checkButton");
  Tap("closeButton");
  See("BattleTowerView");
  // The box ticked in the failure window must outlive the window, so the saved value is read.
  EXPECT_TRUE(SaveDataService::Instance()->GetValue(SaveDataKeys::BattleTowerBattleFailedSkip).As<bool>());
  Tap("startButton");
  See("BattleTowerFormationView");
  EXPECT_EQ(Text("alert"), "派遣隊が全て戦闘不能です（体力回復は毎日14時に行われます）");
  EXPECT_FALSE(Get<ui::Button>("startButton")->IsInteractable());
  mouse.MoveTo(ui::Hand::MiddleOf(*Find("startButton")));
  NextFrame();
  NextFrame();
  TakePicture("tower_fallen");
}

TEST_F(TowerTest, ItsSmallWindowsOpen) {
  const JsonObject info = Call(Commands::BattleTower::GetInformation());
  const auto enemies = std::make_shared<BattleTowerEnemyPopUpContext>();
  enemies->info = New<Models::BattleTowerTop>(info.Dictionary());
  const auto week = std::make_shared<BattleTowerWeeklyResetPopUpContext>();
  week->resultInfo = New<Models::BattleTowerTop::LastResult>(
      JsonDictionary::Of({{"rank", 128}, {"nickname", "遊び人の灯火"}, {"complete_tower_number", 39}}));
  week->resetAt = "2026-04-27 14:00:00";
  const auto skip = std::make_shared<BattleTowerSkipCheckPopUpContext>();
  skip->skipTowerNumber = 39;
  const auto prizes = std::make_shared<BattleTowerSkipPrizePopupContext>();
  prizes->towerNum = 38;
  prizes->prizeList = List<Models::Prize>::Of();
  // Skipping can pass several floors at once, so the prizes of two floors are joined into one
  // list.
  for (const auto& floor : {6, 7}) {
    for (const auto& prize : enemies->info->towerList[floor]->prizeList) prizes->prizeList->push_back(prize);
  }
  // Numbers the pictures by the order of the list, from towerpop_0 for the enemies to towerpop_9
  // for the unfinished fight. A window added in the middle would shift the names after it.
  int number = 0;
  for (const std::shared_ptr<ViewContext>& context : std::vector<std::shared_ptr<ViewContext>>{
           enemies, week, skip, prizes, std::make_shared<BattleTowerDailyResetPopUpContext>(),
           std::make_shared<BattleTowerTimeOverUpdateViewContext>(),
           std::make_shared<BattleTowerDescriptionPopUpContext>(),
           std::make_shared<BattleTowerNoticePopupContext>(),
           std::make_shared<BattleTowerBattleFailedViewContext>(),
           std::make_shared<NotClearBattleTowerPopUpContext>()}) {
    Open(context);
    Wait(0.5);
    TakePicture("towerpop_" + std::to_string(number++));
  }
}

}  // namespace

}  // namespace Korvath
