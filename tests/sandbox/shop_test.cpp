#include <gtest/gtest.h>

#include "sandbox/feature.h"
#include "sandbox/prices.h"

namespace sandbox {
namespace {

JsonObject Ask(Town& town, const char* command, const char* args) {
  const std::string name = command;
  const JsonCollection list = Json::Deserialize(args).Collection();
  Call call{name, list, town, {}, {}};
  return Commands::Find(command)(call);
}

TEST(Shop, RefusesWhatCannotBeBoughtSoldOrUsed) {
  Town town(Town::Begin());
  constexpr const char* refused[][2] = {
      {"ItemShop.buy", R"([2003, 0, {"money": 0}])"},          // none
      {"ItemShop.buy", R"([2003, -1, {"money": -1200}])"},     // fewer than none
      {"ItemShop.buy", R"([2001, 2, {"magic": 40}])"},         // only one is sold
      {"ItemShop.buy", R"([2003, 1, {"money": 1}])"},          // another price
      {"ItemShop.buy", R"([4003, 1, {"battle_coin": 300}])"},  // too dear
      {"ItemShop.buy", R"([4005, 1, {"battle_coin": 150}])"},  // owned already
      {"ItemShop.buy", R"([9999, 1, {"money": 1}])"},          // nobody sells it
      {"ItemBox.sale", "[[10010001], 13]"},                    // there are twelve
      {"ItemBox.sale", "[[10010001], -1]"},
      {"ItemBox.sale", "[[17010001], 1]"},  // nobody buys it
      {"ItemBox.use", "[33010001, 49]"},
      {"ItemBox.use", "[50030001, 1]"},  // only at a birth
  };
  for (const auto& [command, args] : refused)
    EXPECT_THROW(Ask(town, command, args), Refused) << command << args;
  EXPECT_NO_THROW(Ask(town, "ItemBox.sale", "[[10010001], 12]"));
  EXPECT_EQ(town.Quantity(10010001), 0);
}

TEST(Shop, AnOlderTownKeepsWhatTheTablesNoLongerKnow) {
  Town town(Town::Begin());
  town.List("items").AddObject(JsonDictionary::Of({{"item_id", 34040001}, {"quantity", 24}, {"new", true}}));
  const JsonCollection shown = Ask(town, "ItemBox.get_supply_items_all", "[true]").Collection();
  EXPECT_GT(shown.Count(), 0u);
  EXPECT_TRUE(FindIn(shown, "item_id", 34040001).IsNothing());
}

// The number on the shop's button, and the badges of its shelves.
TEST(Shop, CountsWhatIsNewOnItsShelvesUntilTheyWereSeen) {
  Town town(Town::Begin("new_player"));
  const auto news = [&] { return town.UserBlock().GetObject("status")["new_item_count"].As<i64>(); };
  const auto badges = [&] {
    return Ask(town, "ItemShop.get_all_lineup", "[]")["item_shop_badges"].Collection().Count();
  };
  const i64 before = news();
  EXPECT_GT(before, 0);
  EXPECT_EQ(badges(), 4u) << "also where nothing is new";
  town.GainItem(38020001, 1);
  EXPECT_EQ(news(), before) << "what the player owns is not the shop's";
  Ask(town, "ItemShop.reset_news", R"([{"categories": [1, 2]}])");
  EXPECT_LT(news(), before);
  EXPECT_EQ(badges(), 2u);
  Ask(town, "ItemShop.reset_news", R"([{"categories": [3, 4]}])");
  EXPECT_EQ(news(), 0);
}

TEST(Shop, BringsBeadsAndThePrizesOfTheWeekOnce) {
  Town town(Town::Begin());
  const i64 beads = Number(town.Resources(), "magic"), candles = town.Quantity(50010005);
  const char* paid =
      R"(["order", "jp.co.halvex.games.sunderwick.magic_60", "120", "{}", "play money", "JPY"])";
  for (int time = 0; time < 2; ++time)
    EXPECT_EQ(Ask(town, "MagicShop.finish_googleplay", paid)["status_code"].As<i64>(), 1);
  EXPECT_EQ(Number(town.Resources(), "magic"), beads + 60);
  EXPECT_EQ(BeadsBought(town), 60);
  EXPECT_EQ(town.Quantity(50010005), candles + 1);
  EXPECT_EQ(Ask(town, "MagicShop.get_week_prizes", "[]")["prizes"].Collection().Count(), 0u);
  Ask(town, "MagicShop.finish_googleplay", R"(["another", "jp.co.halvex.games.sunderwick.magic_first"])");
  EXPECT_EQ(BeadsBought(town), 60 + 1080) << "a bargain counts with all that it brings";
}

TEST(Shop, SellsHeroesAndBladesAndPlacesForThem) {
  Town town(Town::Begin());
  town.Resources().Set("battle_coin", 999);
  Member(town.state, "tower").Set("amulets_count", 2000);
  const std::size_t blades = town.List("equipments").Count(), presents = town.List("mails").Count(),
                    heroes = town.List("cards").Count();
  Ask(town, "ItemShop.buy", R"([2015, 1, {"battle_coin": 240}])");
  EXPECT_EQ(town.List("equipments").Count(), blades + 1);

  const JsonObject shelf = Ask(town, "BattleTower.get_lineup", "[2]");
  const JsonDictionary offer = FindIn(shelf.Collection(), "item_shop_id", 5217);
  EXPECT_EQ(Number(offer, "category"), 6);
  town.Status().Set("max_card_count", heroes);
  Ask(town, "BattleTower.buy", R"([5217, 1, {}])");
  EXPECT_EQ(town.List("cards").Count(), heroes);
  EXPECT_EQ(town.List("mails").Count(), presents + 1) << "who finds no room waits among the presents";

  const std::size_t decks = Ask(town, "Deck.get_all", "[]").Collection().Count();
  Ask(town, "Facility.expand_deck_capacity", "[]");
  EXPECT_EQ(Ask(town, "Deck.get_all", "[]").Collection().Count(), decks + 1);
  town.Gain(JsonDictionary::Of({{"magic", 1000}}));
  while (Ask(town, "Deck.get_all", "[]").Collection().Count() < 9)
    Ask(town, "Facility.expand_deck_capacity", "[]");
  EXPECT_THROW(Ask(town, "Facility.expand_deck_capacity", "[]"), Refused)
      << "no screen has a tab for a tenth";
  const i64 spirits = Number(town.Status(), "max_crow_count");
  Ask(town, "Facility.expand_card_capacity", "[]");
  EXPECT_GT(Number(town.Status(), "max_crow_count"), spirits) << "the places are for heroes and spirits";
}

}  // namespace
}  // namespace sandbox
