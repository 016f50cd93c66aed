#include "battle/battle_client.h"
#include "contexts/deck.h"

namespace Korvath {

namespace {

class FormationTest : public Battle::BattleClient {
 protected:
  FormationTest() {
    StandIn("HomeView");
    Open("FormationView");
    Wait(0.6);
  }
  i64 Calls(std::string_view command) const {
    return std::ranges::count_if(server.calls,
                                 [&](const std::string& call) { return call.starts_with(command); });
  }
};

TEST_F(FormationTest, MovesHeroesByTwoTaps) {
  TakePicture("form");
  Tap("panels[1].button");
  Wait(0.2);
  TakePicture("form_chosen");
  Tap("panels[4].button");
  Wait(0.4);
  EXPECT_EQ(Calls("Deck.set_slot[0,4,"), 1);
  Tap("panels[4].button");
  Tap("deckTabs.tabs[1]");
  Tap("panels[0].button");
  Wait(0.4);
  EXPECT_EQ(Calls("Deck.move_between_decks[0,4,1,0]"), 1);
  TakePicture("form_second");
}

TEST_F(FormationTest, ChangesLeaderAndStrategy) {
  Tap("deckDetailButton");
  WaitUntil([&] { return Top() == "DeckDetailView"; });
  Wait(0.3);
  TakePicture("form_skills");
  Tap("tabs.tabs[1]");
  TakePicture("form_leaders");
  Tap("leaders.leaderPrefab[0].button");
  Wait(0.3);
  EXPECT_EQ(Calls("Deck.set_leader"), 1);
  Tap("tabs.tabs[0]");
  Tap("strategyPager.strategyButton[0]");
  Wait(0.3);
  TakePicture("form_strategies");
  EXPECT_EQ(Calls("Deck.set_strategy"), 1);
}

}  // namespace

}  // namespace Korvath
