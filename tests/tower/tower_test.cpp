#include "battle/battle_client.h"
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/ui/button.h"

namespace Korvath {

namespace {

class TowerTest : public Battle::BattleClient {
 protected:
  void See(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.4);
  }
  i64 Calls(std::string_view command) const {
    return std::ranges::count_if(server.calls,
                                 [&](const std::string& call) { return call.starts_with(command); });
  }
};

TEST_F(TowerTest, ACrewIsChosenForTheWeek) {
  Open("BattleTowerView");
  Wait(0.5);
  TakePicture("tower");
  EXPECT_EQ(Text("windowTitle"), "37階");
  Tap("startButton");
  See("BattleTowerSelectCardView");
  TakePicture("tower_crew");
  Tap("autoButton");
  Wait(0.5);
  TakePicture("tower_crew_full");
  Tap("okButton");
  See("BattleTowerCheckSelectCardView");
  TakePicture("tower_crew_check");
  Tap("okButton");
  See("BattleTowerFormationView");
  for (int hero = 0; hero < 5; ++hero) {
    Tap("slotPanels[" + std::to_string(hero == 1 ? 5 : hero) + "].button");
    Tap("scrollPager.cardPrefab[" + std::to_string(hero) + "].button");
    Wait(0.3);
  }
  TakePicture("tower_formation");
  Tap("startButton");
  WaitUntil([&] { return Top() == "TalkView"; });
  Wait(1);
  for (int tap = 0; tap < 40 && Top() == "TalkView"; ++tap) {
    TapAt({512, 200});
    Wait(0.5);
  }
  See("BattleTowerBattleView");
  Wait(3);
  TakePicture("tower_fight");
  Clock::SetTimeScale(2);
  for (int i = 0; i < 20 && Top() == "BattleTowerBattleView"; ++i) Wait(10);
  See("BattleTowerResultView");
  Wait(1);
  TakePicture("tower_result");
}

TEST_F(TowerTest, Pops) {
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
  for (const auto& floor : {6, 7}) {
    for (const auto& prize : enemies->info->towerList[floor]->prizeList) prizes->prizeList->push_back(prize);
  }
  int number = 0;
  for (const std::shared_ptr<ViewContext>& context : std::vector<std::shared_ptr<ViewContext>>{
           enemies, week, skip, prizes, std::make_shared<BattleTowerDailyResetPopUpContext>(),
           std::make_shared<BattleTowerTimeOverUpdateViewContext>(),
           std::make_shared<BattleTowerDescriptionPopUpContext>(), std::make_shared<BattleTowerNoticePopupContext>(),
           std::make_shared<BattleTowerBattleFailedViewContext>(),
           std::make_shared<NotClearBattleTowerPopUpContext>()}) {
    Open(context);
    Wait(0.5);
    TakePicture("towerpop_" + std::to_string(number++));
  }
}

}  // namespace

}  // namespace Korvath
