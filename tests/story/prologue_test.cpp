#include "contexts/story.h"
#include "platform/ui/button.h"
#include "stage/modal_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class PrologueTest : public PlayerClient, public platform::Living {
 protected:
  PrologueTest() {
    LoadBundles({"Lwf"});
    StandIn("GachaSelectGeneration1View");
    StandIn("HomeView");
  }
};

TEST_F(PrologueTest, IsToldToItsEndAndLeadsIntoTheFirstBattles) {
  Open("PrologueView");
  const std::pair<double, const char*> moments[] = {
      {6, "prologue_1"},   {11, "prologue_2"}, {11, "prologue_3"}, {8, "prologue_4"},
      {8.5, "prologue_5"}, {5, "prologue_6"},  {6, "prologue_7"}};
  for (const auto& [seconds, name] : moments) {
    Wait(seconds);
    TakePicture(name);
  }
  WaitUntil([&] { return Top() == "TalkView"; });
  Wait(2);
  TakePicture("prologue_8");
  Tap("optionButtonManager.fastPlayButton");
  for (int battle = 1; battle <= 2; ++battle) {
    WaitUntil([&] { return Top() == "BattleView"; });
    Wait(8);
    TakePicture("prologue_battle_" + std::to_string(battle));
    WaitUntil([&] { return Top() == "TalkView"; });
  }
  WaitUntil([&] { return Top() == "GachaSelectGeneration1View"; });
}

TEST_F(PrologueTest, SeenAgainItEndsInTheCollection) {
  const auto again = std::make_shared<PrologueViewContext>();
  again->isDemoCollection = true;
  Open(again);
  WaitUntil([&] { return IsShown("skipButton"); });
  Settle();
  Tap("skipButton");
  Get<ui::Button>("skipButton")->pressed();  // it is left once
  WaitUntil([&] { return Top() == "TalkView"; });
  Settle();
  Wait(1);
  ModalService::Instance()->SkipPrologueClick();
  WaitUntil([&] { return Top() == "MovieView"; });
  for (const auto& [seconds, name] : {std::pair(9.0, "film_1"), {7.4, "film_2"}, {3.2, "film_3"}}) {
    Wait(seconds);
    TakePicture(name);
  }
  WaitUntil([&] { return Top() == "ScenarioCollectionMainView"; });
}

TEST_F(PrologueTest, ATouchEndsTheFilmOnce) {
  int ends = 0;
  const auto film = std::make_shared<MovieViewContext>();
  film->onCloseEvent = {this, [&] { ++ends; }};
  Open(film);
  Wait(2);
  EXPECT_EQ(ends, 0);
  for (int tap = 0; tap < 2; ++tap) {
    TapAt({500, 300});
    Wait(0.2);
  }
  EXPECT_EQ(ends, 1);
}

}  // namespace

}  // namespace Korvath
