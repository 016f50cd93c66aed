#include "contexts/growth.h"

#include "battle/battle_client.h"
#include "net/commands/heroes.h"

namespace Korvath {

namespace {

class GrowthTest : public Battle::BattleClient {
 protected:
  GrowthTest() { StandIn("AllUnitInfoView"); }

  Shared<Models::Card> Hero(i64 id) {
    return New<Models::Card>(Call(Commands::CardBox::GetCard(id)).Dictionary());
  }
  template <class Context>
  void OpenFor(i64 id) {
    const auto context = std::make_shared<Context>();
    context->cardBoxAll = New<Models::CardBoxAll>(Call(Commands::CardBox::GetAll()).Dictionary());
    context->cardInfo = Hero(id);
    Open(context);
    Wait(0.5);
  }
};

TEST_F(GrowthTest, LeadsAHeroToHisHigherJob) {
  OpenFor<ClassUpViewContext>(1003);
  TakePicture("class_up");
  const i64 strength = Hero(1003)->str;
  Tap("classUpButton");
  WaitUntil([&] { return Top() == "ClassUpEffectView"; });
  Wait(3);
  TakePicture("class_up_effect");
  Wait(4);
  TakePicture("class_up_words");
  Tap("nextButton");
  WaitUntil([&] { return Top() == "ClassUpResultView"; });
  Wait(0.5);
  TakePicture("class_up_result");
  const auto hero = Hero(1003);
  EXPECT_EQ(hero->jobRank, 2);
  EXPECT_GT(hero->str, strength);
  Tap("closeButton");
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
}

// The dark way needs what the player does not own, and a hero without a way has none to go.
TEST_F(GrowthTest, SaysWhatKeepsAHeroFromAHigherJob) {
  OpenFor<ClassUpViewContext>(1009);
  EXPECT_FALSE(Get<ui::Button>("classUpButton")->IsInteractable());
  EXPECT_TRUE(IsShown("hintText"));
}

TEST_F(GrowthTest, WakesWhatSleepsInAHero) {
  OpenFor<RarityUpViewContext>(1005);
  TakePicture("rarity_up");
  Tap("okButton");
  WaitUntil([&] { return Top() == "RarityUpCheckView"; });
  Wait(0.4);
  TakePicture("rarity_up_check");
  Tap("okButton");
  WaitUntil([&] { return Top() == "RarityUpEffectView"; });
  Wait(3.2);
  TakePicture("rarity_up_effect");
  Wait(0.5);
  Tap("nextButton");
  Wait(0.5);
  Tap("nextButton");
  WaitUntil([&] { return Top() == "RarityUpResultView"; });
  Wait(0.5);
  TakePicture("rarity_up_result");
  EXPECT_EQ(Hero(1005)->rarity, 5);
}

}  // namespace

}  // namespace Korvath
