#include "battle/battle_client.h"
#include "contexts/shop.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

class MagicViewTest : public Battle::BattleClient {};

TEST_F(MagicViewTest, SellsBeads) {
  LoadBundles({"Lwf"});
  Open("MagicView");
  Settle();
  Wait(1);
  TakePicture("magic");
  Tap("magicObject.magicTemplate[2].changeButton");
  WaitUntil([&] { return Top() == "MagicCompPopUp"; });
  Settle();
  TakePicture("magic_bought");
}

}  // namespace

}  // namespace Korvath
