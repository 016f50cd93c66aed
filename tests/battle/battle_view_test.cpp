#include "platform/ui/button.h"
#include "records/battle_unit.h"
#include "services/user_service.h"
#include "support/player_client.h"
#include "widgets/buttons/buttons.h"

namespace Korvath::Battle {

namespace {

class BattleViewTest : public PlayerClient {
 protected:
  void SetUp() override {
    for (const char* screen : {"TalkView", "QuestView", "QuestFailedPopup"}) StandIn(screen);
    Enter(101304);
    OpenBattle();
  }
  void WaitForButton(std::string_view button) {
    WaitUntil([&] { return Top() == "BattleView" && Get<ui::Button>(button)->Reacts(); });
  }
  void See(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Wait(0.6);
  }
  i64 Calls(std::string_view command) const {
    return std::ranges::count_if(server.calls,
                                 [&](const std::string& call) { return call.starts_with(command); });
  }

  static constexpr const char* kSkills = "engine.battleUI.skillButton.button";
  static constexpr const char* kRow = "engine.battleUI.allyPanels.button";
  static constexpr const char* kFlag = "engine.battleUI.giveupButton";
};

TEST_F(BattleViewTest, GoesOnWhereThePlayerStoppedIt) {
  WaitForButton(kRow);
  TakePicture("battle");
  Tap(kRow);
  See("BattleSituationView");
  TakePicture("battle_situation");
  const Shared<Models::Unit> hero = Engine().unitManager.Get(0).model;
  hero->buffDetails = Models::Unit::Details::Of();
  for (int i = 0; i < 9; ++i) hero->buffDetails->push_back(New<Models::BattleSituationBuffDetail>());
  const auto states = std::make_shared<BattleSituationConditionDetailViewContext>();
  states->unit = hero;
  Add(states);
  Wait(0.4);
  TakePicture("battle_states");
  EXPECT_FALSE(Press("detailPrefab[8]"));  // it has to be pulled up
  Tap("closeButton");
  Tap("tabs.tabs[2]");
  Tap("attributeInfoButton");
  See("BattleSituationAttributeInfoView");
  TakePicture("battle_book");
  Tap("closeButton");
  See("BattleSituationView");
  Tap("closeButton");
  WaitForButton(kFlag);
  Tap(kFlag);
  See("BattleGiveupView");
  TakePicture("battle_giveup");
  Tap("cancelButton");

  // With enough power a hero's special skill takes the place of what was to come.
  WaitUntil([&] { return Engine().Vitality() >= 50; });
  WaitForButton(kSkills);
  Tap(kSkills);
  See("BattleSituationView");
  TakePicture("battle_skills");
  for (int look = 0; look < 2; ++look) {  // each time it leads back to the skills
    Tap("contentParent.recoveryButton");
    See("BattleRecoveryVitalView");
    TakePicture("battle_recovery");
    Tap("cancelButton");
    See("BattleSituationView");
    EXPECT_EQ(Get<TabRow>("tabs")->Chosen(), 0);
  }
  Tap("contentParent.layout.cardPrefab[1]");
  WaitUntil([&] { return Engine().isSpecialSkillUsed; });
  Wait(1.5);
  TakePicture("battle_special");
  EXPECT_LT(Engine().Vitality(), 70);
  WaitUntil([&] { return Top() == "TalkView"; });
  EXPECT_EQ(Calls("Quest.player_skill"), 1);
  EXPECT_EQ(Calls("Quest.next"), 2);  // this stage has two battles
  EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST_F(BattleViewTest, ManyStatesStayBesideTheirHero) {
  WaitForButton(kRow);
  const Shared<Models::Unit> hero = Engine().unitManager.Get("right", 0)->model;
  const Ref<UnitStatusPanel> panel = Engine().battleUI->GetPanel(*hero);
  for (const int count : {2, 6}) {
    hero->buffs = List<std::string>::Of(std::vector<std::string>(count, "attack"));
    panel->UpdateState(*hero);
    NextFrame();
    const Ref<StatesIndicator> row = panel->object.GetBelow<StatesIndicator>();
    const Object& last = row->icons.back()->object;
    EXPECT_LE(last.WorldMap().Apply({last.LocalRect().Right(), 0}).x,
              row->object.WorldMap().Apply({row->object.LocalRect().Right(), 0}).x + 0.1f);
  }
  TakePicture("battle_many_states");
}

// Beads fill the gauge and bring back what was used; for neither nobody pays.
TEST_F(BattleViewTest, PowerIsSoldWhereItChangesSomething) {
  const struct {
    int power, left;
    bool isSold;
  } cases[] = {{100, 1, false}, {99, 1, true}, {100, 0, true}};
  for (const auto& one : cases) {
    WaitForButton(kSkills);
    Engine().SetVitality(one.power);
    Engine().shared->SetSpecialSkills(JsonDictionary::Of({{"0", one.left}, {"1", 1}}));
    Tap(kSkills);
    See("BattleSituationView");
    EXPECT_EQ(Get<ui::Button>("contentParent.recoveryButton")->IsInteractable(), one.isSold)
        << one.power << ", " << one.left;
    Tap("closeButton");
  }
}

// The last blows still land while the council sits.
TEST_F(BattleViewTest, PowerThatComesLateCountsAtOnce) {
  WaitForButton(kSkills);
  Engine().SetVitality(0);
  Tap(kSkills);
  See("BattleSituationView");
  constexpr const char* kCard = "contentParent.layout.cardPrefab[0]";
  EXPECT_FALSE(Get<ui::Button>(kCard)->IsInteractable());
  Engine().SetVitality(100);
  NextFrame();
  EXPECT_TRUE(Get<ui::Button>(kCard)->IsInteractable());
}

TEST_F(BattleViewTest, ASecondSpecialSkillInARoundIsNotOnOffer) {
  WaitForButton(kRow);
  Engine().isSpecialSkillUsed = true;
  Tap(kRow);
  See("BattleSituationView");
  for (const char* tab : {"tabs.tabs[2]", "tabs.tabs[1]"}) {
    Tap(tab);
    EXPECT_FALSE(Get<ui::Button>("tabs.tabs[0]")->IsInteractable()) << "after " << tab;
  }
}

// A new round wakes the buttons while the first press still waits for its turn to end.
TEST_F(BattleViewTest, StopsOnceForOneWindow) {
  WaitForButton(kRow);
  for (int press = 0; press < 2; ++press) {
    Engine().battleUI->ClickSkillButtonEvent();
    Get<ui::Button>(kRow)->pressed();
  }
  for (int window = 0; window < 2; ++window) {
    See("BattleSituationView");
    Tap("closeButton");
    Wait(0.6);
  }
  Wait(2);
  EXPECT_EQ(Top(), "BattleView");
}

TEST_F(BattleViewTest, CanBeGivenUp) {
  WaitForButton(kRow);
  Tap(kFlag);
  See("BattleGiveupView");
  Tap("decideButton");
  WaitUntil([&] { return Top() == "QuestView"; });
  EXPECT_EQ(Calls("Quest.give_up"), 1);
}

TEST_F(BattleViewTest, GoesOnAfterADefeatThatIsPaidFor) {
  WaitForButton(kRow);
  Engine().FinishEvent(JsonDictionary::Of({{"win", false}}));
  See("BattleContinueView");
  TakePicture("battle_continue");
  EXPECT_EQ(Text("nextValueText"), "150");
  Tap("decideButton");
  WaitForButton(kRow);
  Wait(1);
  EXPECT_EQ(Get<ui::CanvasGroup>("engine.battleUI")->alpha, 1);
  WaitUntil([&] { return Top() == "TalkView"; });
  EXPECT_EQ(Calls("Quest.retry"), 1);
}

TEST_F(BattleViewTest, SaysWhatIsMissingToGoOn) {
  WaitForButton(kRow);
  const auto offer = std::make_shared<BattleContinueViewContext>();
  offer->Need = static_cast<int>(UserService::Instance()->resource->magic) + 30;
  Add(offer);
  See("BattleContinueView");
  TakePicture("battle_lacking");
  EXPECT_EQ(Text("nextValueText"), "不足 30");
  EXPECT_FALSE(Get<ui::Button>("decideButton")->IsInteractable());
}

// What is bought and spent in the middle of a round is still so in the next one.
TEST_F(PlayerClient, PowerIsCountedOnce) {
  Enter(102203);
  Call(Commands::Quest::Battle());
  Call(Commands::Quest::StartRound());
  Call(Commands::Quest::RecoverVitality(2));
  const JsonObject rest = Call(Commands::Quest::PlayerSkill(1, 2));
  i64 power = rest["before_vitality"].As<i64>();
  EXPECT_EQ(power, 50);
  for (const JsonObject& turn : rest["turns"]["children"].Collection())
    power += turn["add_vitality"].As<i64>();
  ASSERT_FALSE(Call(Commands::Quest::EndRound()).Dictionary().ContainsKey("win"));
  EXPECT_EQ(Call(Commands::Quest::StartRound())["before_vitality"].As<i64>(), std::min<i64>(power, 100));
}

// The program ended in the middle of a battle. Its story is not told again, nor is it fought twice.
TEST_F(PlayerClient, ARestartLeadsOnBehindTheBattle) {
  Enter(102203);
  Call(Commands::Quest::Battle());
  EXPECT_TRUE(Call(Commands::Quest::Restore())["is_battle"].As<bool>());
  Win();
  const Models::QuestShared resumed(Call(Commands::Quest::Restore()).Dictionary());
  EXPECT_GT(resumed.Boxes.at(1), 0) << "the chests of the first battle are still there";
  const JsonObject rest = Call(Commands::Quest::Next());
  for (const JsonObject& line : rest["commands"].Collection())
    EXPECT_NE(line["command"].ToString(), "battle");
}

}  // namespace

}  // namespace Korvath::Battle
