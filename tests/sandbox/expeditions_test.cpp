#include "sandbox/expeditions.h"

#include <gtest/gtest.h>

#include "support/in_town.h"

namespace sandbox {
namespace {

// Only decks 2 and 3 are away in this town, from the first two stages.
class ExpeditionsTest : public testing::Test, protected test::InTown {
 protected:
  i64 LocationOf(i64 deckIndex) const {
    return Number(town.Hero(town.Deck(deckIndex).GetObject("cards").Collection().At(0)), "location");
  }
};

TEST_F(ExpeditionsTest, TheSameVoyageFromTwoStagesAreTwo) {
  Ask("Expedition.depart", {"302", 0});
  Ask("Expedition.depart", {"402", 1});
  EXPECT_THROW(Ask("Expedition.depart", {"303", 4}), Refused) << "that ship is out";
  Ask("Expedition.force_return", {"302"});
  EXPECT_EQ(LocationOf(0), 1);
  EXPECT_EQ(LocationOf(1), 7);
  EXPECT_THROW(Ask("Expedition.force_return", {"302"}), Refused);
  Ask("Expedition.skip_wait", {"402", 0});
  EXPECT_EQ(Ask("Expedition.complete", {"402"})["result"]["deck_index"].As<i64>(), 1);
  EXPECT_EQ(LocationOf(1), 1);
  EXPECT_EQ(town.List("expeditions").Count(), 2u);
}

TEST_F(ExpeditionsTest, TheirConditionsCount) {
  constexpr i64 kDeck = 0, kLikely = 3, kGamble = 1;
  const auto chance = [&] {
    return Ask("Expedition.estimate_probability", {"101", kDeck})["probability"].As<i64>();
  };
  EXPECT_EQ(chance(), kLikely);
  JsonDictionary deck = town.Deck(kDeck);
  deck.Set("cards", JsonCollection::Of({deck.GetObject("cards").Collection().At(0)}));
  EXPECT_EQ(chance(), kGamble) << "it asks for three heroes";
}

TEST_F(ExpeditionsTest, WhoeverSailsTogetherHasTheSameLuck) {
  const std::pair<const char*, i64> ships[] = {{"101", 0}, {"301", 1}, {"401", 4}};  // all very likely
  std::map<i64, i64> brought;
  Ask("Expedition.force_return", {"103"});
  town.Resources().Set("magic", 10'000);
  for (int voyage = 0; voyage < 9; ++voyage) {
    for (const auto& [offer, deck] : ships) Ask("Expedition.depart", {offer, deck});
    for (const auto& [offer, deck] : ships) {
      Ask("Expedition.skip_wait", {offer, 0});
      brought[deck] += Ask("Expedition.complete", {offer})["result"]["result_id"].As<i64>();
    }
  }
  EXPECT_EQ(brought[0], brought[1]);
  EXPECT_EQ(brought[0], brought[4]);
}

TEST_F(ExpeditionsTest, WhatLooksWellNeverComesToNothing) {
  constexpr i64 kDeck = 0, kWell = 2;
  town.Resources().Set("magic", 10'000);
  for (int voyage = 0; voyage < 6; ++voyage) {
    for (const JsonObject& id : town.Deck(kDeck).GetObject("cards").Collection()) {
      town.Hero(id).Set("exp", 0);
      town.SetLevel(town.Hero(id), 5);
    }
    ASSERT_EQ(Ask("Expedition.estimate_probability", {"301", kDeck})["probability"].As<i64>(), kWell);
    Ask("Expedition.depart", {"301", kDeck});
    Ask("Expedition.skip_wait", {"301", 0});
    EXPECT_GE(Ask("Expedition.complete", {"301"})["result"]["result_id"].As<i64>(), kWell) << voyage;
  }
}

TEST_F(ExpeditionsTest, WhoHasNoShipStandsInTheDeckAgain) {
  for (const JsonObject& id : town.Deck(0).GetObject("cards").Collection()) town.Hero(id).Set("location", 7);
  WelcomeTheLost(town);
  EXPECT_EQ(LocationOf(0), 1);
  EXPECT_EQ(LocationOf(2), 7);
}

}  // namespace
}  // namespace sandbox
