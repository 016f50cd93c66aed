#include "battle/battle_client.h"
#include "contexts/growth.h"
#include "net/commands/heroes.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

class SynthesisTest : public Battle::BattleClient {
 protected:
  SynthesisTest() { StandIn("AllUnitInfoView"); }

  Shared<Models::Card> Hero(i64 id) {
    return New<Models::Card>(Call(Commands::CardBox::GetCard(id)).Dictionary());
  }
  void OpenFor(i64 id) {
    const auto context = std::make_shared<SynthesisViewContext>();
    context->cardInfo = Hero(id);
    Open(context);
    Wait(0.5);
  }
};

TEST_F(SynthesisTest, MakesAHeroStrongerAndUsesOthersUp) {
  OpenFor(1003);
  const i64 exp = Hero(1003)->exp, money = UserService::Instance()->resource->money;
  Tap("cardTemplate[0].button");  // he is needed elsewhere
  EXPECT_EQ(Text("moneyText"), "--");
  Tap("chooser.menuToggles.tabs[1]");
  Wait(0.2);
  EXPECT_EQ(Text("moneyText"), "--");
  for (const char* tile : {"cardTemplate[0].button", "cardTemplate[1].button", "cardTemplate[2].button"}) {
    Tap(tile);
    Wait(0.5);
  }
  TakePicture("synthesis");
  const i64 cost = std::stoll(Text("moneyText"));
  EXPECT_GT(cost, 0);
  Tap("saleFrames[1].cardButton");  // he stays
  Wait(0.5);
  EXPECT_LT(std::stoll(Text("moneyText")), cost);
  Tap("okButton");
  WaitUntil([&] { return Top() == "SynthesisCheckView"; });
  Wait(0.4);
  TakePicture("synthesis_check");
  Tap("synthesisButton");
  WaitUntil([&] { return Top() == "SynthesisEffectView"; });
  Wait(3);
  TakePicture("synthesis_effect");
  Tap("nextButton");  // no need to see it all
  Wait(0.5);
  TakePicture("synthesis_words");
  Tap("nextButton");
  WaitUntil([&] { return Top() == "SynthesisResultView"; });
  Wait(1);
  TakePicture("synthesis_result");
  EXPECT_GT(Hero(1003)->exp, exp);
  EXPECT_LT(UserService::Instance()->resource->money, money);
  Tap("closeButton");
  WaitUntil([&] { return Top() == "SynthesisView"; });
  EXPECT_EQ(UserService::Instance()->status->crowCount, 14);
}

}  // namespace

}  // namespace Korvath
