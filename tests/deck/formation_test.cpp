#include "contexts/deck.h"
#include "net/commands/heroes.h"
#include "support/player_client.h"
#include "widgets/deck/formation_widgets.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

namespace {

class FormationTest : public PlayerClient {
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

// The first deck would be left to guests.
TEST_F(FormationTest, KeepsTheLastLeaderFromChangingPlacesWithAGuest) {
  const JsonCollection heroes = Call(Commands::CardBox::GetCardsAll()).Collection();
  const auto guest = std::ranges::find_if(heroes, [](const JsonObject& hero) {
    return hero["provisional"].As<bool>() && hero["location"].As<i64>() == 0;
  });
  ASSERT_NE(guest, heroes.end());
  Call(Commands::Deck::UnsetAll(0));
  Call(Commands::Deck::UnsetAll(1));
  Call(Commands::Deck::SetSlot(1, 2, (*guest)["card_seq_id"].As<i64>()));
  Open("FormationView");
  Wait(0.6);
  const i64 leader = Call(Commands::Deck::Get(0))["cards"][0]["slot"].As<i64>();
  Tap("panels[" + std::to_string(leader) + "].button");
  Tap("deckTabs.tabs[1]");
  EXPECT_FALSE(Get<ui::Button>("panels[2].button")->IsInteractable());
}

// The list follows without being read again.
TEST_F(FormationTest, TakesWhatTheServerAnswers) {
  const i64 before = Calls("CardBox.get_cards_all");
  Tap("panels[1].button");
  Tap("removeMemberButton");
  Wait(0.4);
  Tap("panels[1].button");
  EXPECT_FALSE(Get<ui::Button>("characterDetailButton")->IsInteractable()) << "nobody stands there now";
  Tap("cardScrollPager.cardTemplate[1].button");
  Wait(0.4);
  Tap("panels[1].button");
  EXPECT_TRUE(Get<ui::Button>("characterDetailButton")->IsInteractable());
  EXPECT_EQ(Calls("Deck.set_slot"), 1);
  EXPECT_EQ(Calls("CardBox.get_cards_all"), before);
}

TEST_F(FormationTest, AllLeaveAtThePress) {
  Tap("removeAllButton");
  Wait(0.4);
  EXPECT_EQ(Calls("Deck.unset_all[0]"), 1);
  EXPECT_EQ(Get<ui::Text>("deckLevelSum")->text, Get<ui::Text>("deckLevelAvg")->text) << "the leader stays";
}

TEST_F(FormationTest, SaysHowALockedDeckOpens) {
  Tap("deckTabs.deckPagerLeft");
  Wait(0.6);
  EXPECT_FALSE(IsShown("tooltipText"));
  Tap("deckTabs.tabs[6]");
  EXPECT_TRUE(IsShown("tooltipText"));
}

TEST_F(FormationTest, TakesOutWhoRests) {
  Call({"Facility.start_soul_recovery", JsonCollection::Of({4, 1002})});
  Open("FormationView");
  Wait(0.6);
  Tap("panels[4].button");
  Tap("removeMemberButton");
  Wait(0.4);
  Tap("panels[4].button");
  EXPECT_FALSE(Get<ui::Button>("characterDetailButton")->IsInteractable()) << "nobody stands there now";
}

TEST_F(FormationTest, ShowsWhoIsAwayAndLeavesThemThere) {
  Tap("deckTabs.tabs[2]");
  Tap("figures.area[0].button");
  EXPECT_TRUE(Get<ui::Button>("characterDetailButton")->IsInteractable());
  EXPECT_FALSE(Get<ui::Button>("removeMemberButton")->IsInteractable());
  Tap("panels[4].button");
  EXPECT_EQ(Calls("Deck.set_slot"), 0);
}

TEST_F(FormationTest, TellsThatASixthFindsNoRoom) {
  Call(Commands::Deck::SetSlot(0, 2, 1003));
  Open("FormationView");
  Wait(0.6);
  EXPECT_FALSE(IsShown("deckFullImage"));
  Tap("cardScrollPager.cardTemplate[0].button");
  EXPECT_TRUE(IsShown("deckFullImage"));
  TakePicture("form_full");
  ui::Hand(ui::Hand::With::Mouse).MoveTo(ui::Hand::MiddleOf(*Find("panels[1]")));
  NextFrame();
  EXPECT_FALSE(IsShown("deckFullImage")) << "there the hero is told whose place it would be";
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
  Tap("strategies.filterButton");
  WaitUntil([&] { return Top() == "FilterStrategyView"; });
  Tap("buttonGrid.choicePrefab[3]");
  Tap("decideButton");
  WaitUntil([&] { return Top() == "DeckDetailView"; });
  EXPECT_EQ(Get<ui::Button>("strategies.filterButton")->text, "悪霊系");
  EXPECT_FALSE(Find("strategies.strategyScrollRect.strategyIcon[1]"));
  Tap("strategies.strategyScrollRect.strategyIcon[0]");
  Wait(0.3);
  TakePicture("form_strategies");
  EXPECT_EQ(Calls("Deck.set_strategy"), 1);
}

}  // namespace

}  // namespace Korvath
