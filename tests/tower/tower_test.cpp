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

}  // namespace

}  // namespace Korvath
