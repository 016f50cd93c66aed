/*
 * Buys from the tower's shop and reads its ranking through taps, then checks the screen and in
 * places the server as well, since a right text alone does not prove that a change was stored. The
 * fixture sets the clock to Friday noon, and one test moves it to Monday, 4 April, before it opens
 * the ranking.
 */
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/ui/button.h"
#include "platform/ui/drop_down.h"
#include "support/player_client.h"
#include "support/standing_clock.h"
#include "widgets/buttons/buttons.h"

namespace Korvath {

namespace {

class TowerPrizesTest : public PlayerClient {
 protected:
  TowerPrizesTest() { time.SetLocal(test::Friday()); }

  // A view can be on top before it has come to rest, so this also settles and waits a little
  // before the next tap.
  void See(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.4);
  }
  void OpenTower() {
    Call(Commands::BattleTower::GetInformation());  // not for the first time
    Open("BattleTowerView");
    Wait(0.5);
  }
};

TEST_F(TowerPrizesTest, AmuletsAreExchanged) {
  OpenTower();
  Tap("shopButton");
  See("BattleTowerShopView");
  TakePicture("tower_shop");
  EXPECT_EQ(Text("havingPointText"), "120");
  const std::string table = "scrollPager.itemPrefab[1].";
  // Values count from zero: 3 means four pieces, and at 40 each that is 160 against 120 points.
  // Value 1 means two pieces for 80, which leaves 40.
  Get<ui::DropDown>(table + "dropDown")->SetValue(3);
  EXPECT_FALSE(Get<ui::Button>(table + "changeButton")->IsInteractable()) << "four cost 160";
  Get<ui::DropDown>(table + "dropDown")->SetValue(1);
  Tap(table + "changeButton");
  See("BattleTowerShopBuyItemCheckPopUp");
  TakePicture("tower_shop_check");
  EXPECT_EQ(Text("needMoneyText"), "80");
  Tap("changeButton");
  See("ShopBuyItemCompletionPopUp");
  Tap("completionButton");
  See("BattleTowerShopView");
  EXPECT_EQ(Text("havingPointText"), "40");
  EXPECT_EQ(Text(table + "stockText"), "残り 3");
  EXPECT_EQ(Call(Commands::BattleTower::GetInformation())["amulets_count"].As<i64>(), 40);

  Tap("tabRow.tabs[2]");
  Wait(1);
  TakePicture("tower_shop_backgrounds");
  EXPECT_FALSE(Get<ui::Button>("scrollPager.backgroundPrefab[1].changeButton")->IsInteractable());
  Tap("closeButton");
  See("BattleTowerView");
  // back() is the last command received, so this also fails if the return to the tower sends
  // another one after it.
  EXPECT_EQ(server.calls.back(), R"(BattleTower.reset_news[{"categories":[3,4]}])");
  EXPECT_EQ(Text("pointText"), "40");
}

TEST_F(TowerPrizesTest, TheRankingTellsOfThePlayerAndOfTheBest) {
  OpenTower();
  Call(Commands::BattleTower::SetCrew({1001, 1002, 1003, 1004, 1005}));
  Tap("rankingButton");
  See("BattleTowerRankingPopUp");
  TakePicture("tower_ranking");
  EXPECT_EQ(Text("rankingText"), "128位");
  EXPECT_EQ(Text("scrollPager.rankingFieldPrefab[4].charaNameText"), "匿名");
  Tap("detailButton");
  See("BattleTowerUserInfoPopUp");
  EXPECT_EQ(Text("completeNumberText"), "36階");
  EXPECT_EQ(Find("cardSetGrid")->ChildCount(), 5);
  Tap("checkAnonymousButton.anonymousButton");
  Wait(0.5);
  TakePicture("tower_ranking_own");
  Tap("closeButton");
  See("BattleTowerRankingPopUp");
  EXPECT_TRUE(Get<CheckBoxButton>("checkAnonymousButton.anonymousButton")->Checked());
  // The ranking is asked for anew, so the flag must have reached the server and not just the check
  // box.
  EXPECT_TRUE(Call(Commands::BattleTower::GetRanking())["my_rank"]["anonymous_flag"].As<bool>());
  Tap("scrollPager.rankingFieldPrefab[0].detailButton");
  See("BattleTowerUserInfoPopUp");
  TakePicture("tower_ranking_best");
  EXPECT_EQ(Text("rankText"), "1位");
  EXPECT_FALSE(IsShown("checkAnonymousButton"));
}

TEST_F(TowerPrizesTest, WhileTheRanksAreCountedThereIsNoList) {
  // Twenty minutes after the weekly turn on Monday at 14. The clock has to be moved before the
  // window opens.
  time.SetLocal(platform::DateTime(2016, 4, 4, 14, 20));
  Open(std::make_shared<BattleTowerRankingPopUpContext>());
  Wait(0.5);
  TakePicture("tower_ranking_none");
  EXPECT_EQ(Text("rankingText"), "--位");
  EXPECT_TRUE(IsShown("informationText"));
  EXPECT_FALSE(Get<ui::Button>("detailButton")->IsInteractable());
}

}  // namespace

}  // namespace Korvath
