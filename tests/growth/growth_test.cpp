#include "contexts/growth.h"

#include "contexts/roster.h"
#include "net/commands/heroes.h"
#include "records/card_box_all.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class GrowthTest : public PlayerClient {
 protected:
  Shared<Models::Card> Hero(i64 id) {
    return New<Models::Card>(Call(Commands::CardBox::GetCard(id)).Dictionary());
  }
  static bool Knows(const Models::Card& hero, std::string_view skill) {
    return !hero.skillList.Where([&](const auto& known) { return known->Name() == skill; }).empty();
  }
  template <class Context>
  void OpenFor(i64 id) {
    const auto context = std::make_shared<Context>();
    context->cardBoxAll = New<Models::CardBoxAll>(Call(Commands::CardBox::GetAll()).Dictionary());
    context->cardInfo = Hero(id);
    Open(context);
    Wait(0.5);
  }
  void OpenHero(i64 id) {
    const auto box = New<Models::CardBoxAll>(Call(Commands::CardBox::GetAll()).Dictionary());
    const auto hero = box->cards.Where([id](const auto& card) { return card->cardSeqId == id; })[0];
    Open(AllUnitInfoViewContext::InList(box, hero, AllUnitCardType::Card));
    Wait(0.5);
  }
  // The way of a player: from the hero's own screen.
  void Enter(i64 id, const char* button) {
    OpenHero(id);
    Tap(button);
    WaitUntil([&] { return Top() == "ClassUpView" || Top() == "RarityUpView"; });
    Wait(0.5);
  }
  // As a finger shows it: what is held down explains itself.
  void Hold(std::string_view field, const std::string& picture = "") {
    hand.Press(*Find(field));
    Wait(0.2);
    if (!picture.empty()) TakePicture(picture);
  }
  void LetGo() {
    hand.Release();
    Wait(0.1);
  }
};

TEST_F(GrowthTest, LeadsAHeroToHisHigherJob) {
  Enter(1003, "classUpButton");
  TakePicture("class_up");
  const auto before = Hero(1003);
  const i64 money = UserService::Instance()->resource->money,
            papers = std::stoll(Text("itemSet1.quantityText"));
  EXPECT_EQ(Text("charAbility.before[1]"), std::to_string(before->str));
  const std::string promised = Text("charAbility.after[1]");
  Hold("skillSetIconTemplate[0]", "class_up_skill");
  EXPECT_TRUE(IsShown("charSkill.tooltip"));
  LetGo();
  EXPECT_FALSE(IsShown("charSkill.tooltip"));
  Tap("classUpLawButton");
  hand.Tap(*Find("classUpLawButton"));  // one who cannot wait pays no more
  WaitUntil([&] { return Top() == "ClassUpEffectView"; });
  Wait(1.8);
  TakePicture("class_up_light");
  Wait(2.5);
  TakePicture("class_up_effect");
  TapAt({512, 288});
  Wait(0.6);
  EXPECT_FALSE(IsShown("talkFrame")) << "no touch hurries him";
  WaitUntil([&] { return IsShown("talkFrame"); });
  TakePicture("class_up_words");
  Tap("nextButton");
  WaitUntil([&] { return Top() == "ClassUpResultView"; });
  Wait(1.5);
  TakePicture("class_up_result");
  EXPECT_EQ(Text("jobNameText"), "侍大将");

  const auto after = Hero(1003);
  EXPECT_EQ(after->jobRank, 2);
  EXPECT_GT(after->str, before->str);
  EXPECT_EQ(std::to_string(after->str), promised);
  EXPECT_TRUE(Knows(*before, "侍の心得") && !Knows(*after, "侍の心得") && Knows(*after, "侍大将の心得"));
  EXPECT_EQ(UserService::Instance()->resource->money, money - 52000);
  Tap("closeButton");
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
  EXPECT_FALSE(Get<ui::Button>("classUpButton")->IsInteractable());  // it knows the hero as he is now
  OpenFor<ClassUpViewContext>(1012);
  EXPECT_EQ(std::stoll(Text("itemSet1.quantityText")), papers - 3);
}

TEST_F(GrowthTest, LeadsAHeroIntoTheDark) {
  OpenFor<ClassUpViewContext>(1012);
  EXPECT_FALSE(IsShown("classUpLawButton"));
  EXPECT_EQ(Text("afterJobNameText"), "無月の忍");
  TakePicture("class_up_dark");
  Tap("classUpChaosButton");
  WaitUntil([&] { return Top() == "ClassUpEffectView"; });
  Wait(4.5);
  TakePicture("class_up_dark_effect");
  WaitUntil([&] { return IsShown("talkFrame"); });
  Tap("nextButton");
  WaitUntil([&] { return Top() == "ClassUpResultView"; });
}

TEST_F(GrowthTest, AHerosScreenSaysWhatItsSleepingButtonsWaitFor) {
  OpenHero(1009);
  const auto expect = [&](const std::string& button, const char* obstacle) {
    ASSERT_FALSE(Get<ui::Button>(button)->IsInteractable()) << button;
    Hold(button, "hero_" + button);
    EXPECT_TRUE(IsShown(button + ".tooltipText"));
    EXPECT_EQ(Text(button + ".tooltipText"), obstacle);
    LetGo();
  };
  expect("classUpButton", "図鑑の贈物で陽の道が定まると転身できます（0/100）");
  OpenHero(1001);
  expect("rarityUpButton", "これ以上の覚醒はできません");  // and no higher job would change that
  expect("saleButton", "お伽番とは別れられません");
}

TEST_F(GrowthTest, SaysWhatKeepsAHeroFromAHigherJob) {
  OpenFor<ClassUpViewContext>(1009);  // he has no way yet
  EXPECT_FALSE(Get<ui::Button>("classUpLawButton")->IsInteractable());
  EXPECT_FALSE(IsShown("classUpLawButton.tooltipText"));
  Hold("classUpLawButton", "class_up_asleep");
  EXPECT_TRUE(IsShown("classUpLawButton.tooltipText"));
  LetGo();
}

TEST_F(GrowthTest, WakesWhatSleepsInAHero) {
  Enter(1005, "rarityUpButton");
  TakePicture("rarity_up");
  const i64 bells = std::stoll(Text("itemSet2.quantityText"));
  Tap("okButton");
  WaitUntil([&] { return Top() == "RarityUpCheckView"; });
  Wait(0.4);
  TakePicture("rarity_up_check");
  Tap("okButton");
  WaitUntil([&] { return Top() == "RarityUpEffectView"; });
  Wait(3);
  TakePicture("rarity_up_shadows");
  TapAt({512, 288});
  Wait(1.6);
  TakePicture("rarity_up_effect");
  EXPECT_FALSE(IsShown("closeButton")) << "no touch brings it earlier";
  WaitUntil([&] { return IsShown("closeButton"); });
  Tap("closeButton");
  WaitUntil([&] { return Top() == "RarityUpResultView"; });
  Wait(2);
  TakePicture("rarity_up_result");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
  EXPECT_EQ(Hero(1005)->rarity, 5);
  EXPECT_TRUE(Knows(*Hero(1005), "角の目覚め"));
  OpenFor<RarityUpViewContext>(1014);
  EXPECT_EQ(std::stoll(Text("itemSet2.quantityText")), bells - 3);
}

TEST_F(GrowthTest, SaysWhatKeepsAHeroAsleep) {
  const std::map<i64, std::string> reasons = {{1003, "陰陽転身後に覚醒可能になります"},
                                              {1006, "覚醒素材が不足しております"},
                                              {1014, "英傑Lv.45で覚醒可能になります"}};
  for (const auto& [hero, reason] : reasons) {
    OpenFor<RarityUpViewContext>(hero);
    EXPECT_FALSE(Get<ui::Button>("okButton")->IsInteractable());
    EXPECT_EQ(Text("okButton.tooltipText"), reason);
  }
  EXPECT_EQ(Text("levelText"), "Lv.36(必要Lv.45)");
  Hold("okButton", "rarity_up_asleep");
  LetGo();
}

}  // namespace

}  // namespace Korvath
