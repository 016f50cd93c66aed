#include "contexts/growth.h"
#include "contexts/roster.h"
#include "net/commands/heroes.h"
#include "services/user_service.h"
#include "support/player_client.h"
#include "widgets/heroes/card_icon.h"

namespace Korvath {

namespace {

// Stands for the hero's own screen, and tells what it was opened with.
class Detail : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<AllUnitInfoViewContext>();
    co_return;
  }
  std::shared_ptr<AllUnitInfoViewContext> context;
};

class SynthesisTest : public PlayerClient {
 protected:
  SynthesisTest() { StandIn<Detail>("AllUnitInfoView"); }

  Shared<Models::Card> Hero(i64 id) {
    return New<Models::Card>(Call(Commands::CardBox::GetCard(id)).Dictionary());
  }
  void OpenFor(i64 id) {
    const auto context = std::make_shared<SynthesisViewContext>();
    context->cardInfo = Hero(id);
    Open(context);
    Wait(0.5);
  }
  // The first hero of the page whom nobody needs.
  std::string FreeHero() {
    for (int at = 0;; ++at) {
      const std::string tile = "cardTemplate[" + std::to_string(at) + "]";
      if (!Get<CardIcon2>(tile)->IsNoSelect()) return tile;
    }
  }
};

TEST_F(SynthesisTest, MakesAHeroStrongerAndUsesOthersUp) {
  OpenFor(1003);
  const Shared<Models::Card> before = Hero(1003);
  const i64 money = UserService::Instance()->resource->money;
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
  const i64 less = std::stoll(Text("moneyText"));
  EXPECT_LT(less, cost);
  hand.Press(*Find("skillSetIconTemplate[0]"));
  Wait(0.2);
  TakePicture("synthesis_skill");
  hand.Release();
  Tap("okButton");
  WaitUntil([&] { return Top() == "SynthesisCheckView"; });
  Wait(0.4);
  TakePicture("synthesis_check");
  Tap("synthesisButton");
  hand.Tap(*Find("synthesisButton"));  // one who cannot wait pays no more
  WaitUntil([&] { return Top() == "SynthesisEffectView"; });
  Wait(1.3);
  TakePicture("synthesis_giver");
  Wait(1.4);
  TakePicture("synthesis_effect");
  TapAt({512, 288});
  Wait(0.5);
  EXPECT_FALSE(IsShown("talkFrame")) << "no touch hurries him";
  WaitUntil([&] { return IsShown("talkFrame"); });
  TakePicture("synthesis_words");
  Tap("nextButton");
  WaitUntil([&] { return Top() == "SynthesisResultView"; });
  EXPECT_NEAR(Get<ui::Slider>("expGauge")->Value(), 0, 0.05) << "it fills from the beginning";
  Wait(1);
  const Shared<Models::Card> after = Hero(1003);
  EXPECT_NEAR(Get<ui::Slider>("expGauge")->Value(),
              static_cast<double>(after->exp - after->startExp) /
                  static_cast<double>(after->nextExp - after->startExp),
              0.01);
  TakePicture("synthesis_result");
  EXPECT_GT(after->exp, before->exp);
  EXPECT_EQ(UserService::Instance()->resource->money, money - less);
  Tap("closeButton");
  WaitUntil([&] { return Top() == "SynthesisView"; });
  EXPECT_EQ(UserService::Instance()->status->crowCount, 14);
}

TEST_F(SynthesisTest, TellsOfLevelsAndSkillsThatRose) {
  OpenFor(1024);
  const std::string free = FreeHero() + ".button";
  Tap(free);
  Wait(0.5);
  Tap("okButton");
  WaitUntil([&] { return Top() == "SynthesisCheckView"; });
  Wait(0.4);
  TakePicture("synthesis_check_hero");
  Tap("synthesisButton");
  WaitUntil([&] { return Top() == "SynthesisEffectView"; });
  WaitUntil([&] { return IsShown("talkFrame"); });
  Tap("nextButton");
  WaitUntil([&] { return Top() == "SynthesisResultView"; });
  Wait(1);
  TakePicture("synthesis_level_up");
  EXPECT_EQ(Text("panel.levelText"), std::to_string(Hero(1024)->level));
  EXPECT_GT(Hero(1024)->level, 12);
  WaitUntil([&] { return Top() == "LapisLazuliGetView"; });
  Wait(0.5);
  TakePicture("lapis_lazuli_get");
}

TEST_F(SynthesisTest, KeepsWhoIsLockedMeanwhile) {
  OpenFor(1003);
  const std::string free = FreeHero() + ".button";
  Tap(free);
  Wait(0.5);
  EXPECT_TRUE(Get<ui::Button>("okButton")->IsInteractable());
  hand.Press(*Find(free));
  Wait(1);
  hand.Release();
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
  const Ref<Detail> detail = ViewService::GetView<Detail>();
  const auto locked = New<Models::Card>(*detail->context->selectCard);
  locked->locked = true;
  const auto robbed = Hero(1003);  // of his weapon, by the other
  robbed->attack = 1;
  detail->context->closeWindow(List<Models::Card>::Of({locked, robbed}), true);
  ViewService::Instance()->RemoveView(detail);
  Wait(0.5);
  EXPECT_EQ(Text("moneyText"), "--");
  EXPECT_FALSE(Get<ui::Button>("okButton")->IsInteractable());
  Tap(free);
  Wait(0.5);
  EXPECT_EQ(Text("moneyText"), "--");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
  EXPECT_EQ(ViewService::GetView<Detail>()->context->selectCard->attack, 1);
}

}  // namespace

}  // namespace Korvath
