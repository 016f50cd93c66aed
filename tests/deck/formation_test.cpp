#include "battle/battle_client.h"
#include "contexts/deck.h"
#include "core/save_data_service.h"
#include "widgets/deck/formation_widgets.h"
#include "widgets/scroll_pager.h"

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

TEST_F(FormationTest, KeepsGuestsFromLeadingTheFirstDeck) {
  const Ref<ScrollPager> pager = Get<ScrollPager>("cardScrollPager");
  for (int page = pager->GetMaxPageNum(); page > 0; --page) pager->SetPage(page);
  const auto cards = Find("cardScrollPager")->AllBelow<FormationCard>();
  const auto guest =
      std::ranges::find_if(cards, [](const auto& card) { return card->GetCardInfo()->provisional; });
  ASSERT_NE(guest, cards.end());
  const Ref<ui::Button> button = (*guest)->object.AllBelow<ui::Button>().front();
  EXPECT_TRUE(button->IsInteractable());
  Tap("panels[1].button");
  EXPECT_FALSE(button->IsInteractable());
  Tap("panels[1].button");
  EXPECT_TRUE(button->IsInteractable());
}

TEST_F(FormationTest, ChangesLeaderAndStrategy) {
  // Where strategies are learnt, the player looks at a few alone.
  SaveDataService::Instance()->SetValue(SaveDataKeys::SelectFilterSortStrategy, 4000);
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
  EXPECT_TRUE(Find("strategies.strategyScrollRect.strategyIcon[5]"));
  Tap("strategies.strategyScrollRect.strategyIcon[0]");
  Wait(0.3);
  TakePicture("form_strategies");
  EXPECT_EQ(Calls("Deck.set_strategy"), 1);
}

}  // namespace

}  // namespace Korvath
