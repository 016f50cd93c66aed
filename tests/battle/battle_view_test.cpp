#include "battle_client.h"

namespace Korvath::Battle {

namespace {

class BattleViewTest : public BattleClient {};

TEST_F(BattleViewTest, PlaysToItsVictory) {
  Enter(101105);
  OpenBattle();
  for (int i = 0; i < 40 && Top() != "TalkView"; ++i) {
    TakePicture("battle_" + std::to_string(i));
    Wait(0.5);
  }
  WaitUntil([&] { return Top() == "TalkView"; });
  EXPECT_EQ(Top(), "TalkView");
}

}  // namespace

}  // namespace Korvath::Battle
