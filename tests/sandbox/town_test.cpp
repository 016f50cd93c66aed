#include <gtest/gtest.h>

#include <set>

#include "platform/system/clock.h"
#include "sandbox/feature.h"
#include "sandbox/game_server.h"
#include "sandbox/goods.h"
#include "sandbox/pavilion.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

class TownTest : public testing::Test, protected test::StandingClock, protected test::InTown {};

TEST_F(TownTest, WhatIsWornChangesTheHeroAndComesOffAgain) {
  const JsonDictionary hero = town.Hero(1001), before = town.HeroRecord(hero);
  const JsonCollection worn = Copy(hero).GetObject("equipments").Collection();
  ASSERT_GT(worn.Count(), 0u);
  for (const JsonObject& id : worn) town.TakeOff(town.Equipment(id));
  EXPECT_LT(Number(town.HeroRecord(hero), "attack"), Number(before, "attack"));
  EXPECT_EQ(hero.GetObject("equipments").Collection().Count(), 0u);
  for (const JsonObject& id : worn)
    town.Equip(hero, town.Equipment(id), Number(town.Equipment(id), "part_slot"));
  EXPECT_EQ(Number(town.HeroRecord(hero), "attack"), Number(before, "attack"));
}

TEST_F(TownTest, PaysAllOrNothing) {
  const i64 money = Number(town.Resources(), "money");
  EXPECT_THROW(town.Pay(JsonDictionary::Of({{"money", 10}, {"magic", 1'000'000}})), Refused);
  EXPECT_EQ(Number(town.Resources(), "money"), money);
  town.Pay(JsonDictionary::Of({{"money", 10}, {"magic", 310}}));
  EXPECT_EQ(Number(town.Resources(), "money"), money - 10);
  EXPECT_EQ(Number(town.Resources(), "free"), 0) << "what was given goes before what was bought";
  EXPECT_EQ(Number(town.Resources(), "pay"), Number(town.Resources(), "magic"));
}

TEST_F(TownTest, WhatWasBoughtBeyondALimitStays) {
  town.Resources().Set("resource_1", 12000);
  town.Gain(JsonDictionary::Of({{"resource_1", 50}, {"resource_2", 1'000'000}}));
  EXPECT_EQ(Number(town.Resources(), "resource_1"), 12000);
  EXPECT_EQ(Number(town.Resources(), "resource_2"), Number(town.Resources(), "max_resource_2"));
}

TEST_F(TownTest, AFullBoxIsTold) {
  constexpr i64 kSword = 10101101;
  const auto status = [&] { return town.UserBlock().GetObject("status"); };
  for (const char* box :
       {"card", "crow", "weapon", "armor", "accessory", "material", "supply", "furniture", "booster"})
    EXPECT_FALSE(status()[std::string("is_over_") + box + "_box"].As<bool>()) << box;
  while (status()["weapon_count"].As<i64>() < status()["max_weapon_count"].As<i64>())
    town.GainEquipment(kSword);
  EXPECT_TRUE(status()["is_over_weapon_box"].As<bool>());
  town.Status().Set("max_booster_count", status()["booster_count"]);
  EXPECT_TRUE(status()["is_over_booster_box"].As<bool>());
}

TEST_F(TownTest, SpiritsHaveABoxOfTheirOwn) {
  const JsonObject spirit = World::Instance().Table("spirits", "kept").At(0)["card_id"];
  town.Status().Set("max_card_count", 0);
  EXPECT_EQ(RoomFor(town, 0, spirit), Room::Enough);
  town.Status().Set("max_crow_count", 0);
  EXPECT_EQ(RoomFor(town, 0, spirit), Room::NoneForHeroes);
}

TEST_F(TownTest, TheRecordsKeepWhatWasSold) {
  town.state = Town::Begin("new_player");
  const JsonObject piece = town.GainEquipment(10101101).GetObject("equipment_seq_id");
  Ask("EquipmentBox.sale", {JsonCollection::Of({piece})});
  EXPECT_EQ(Ask("History.get_all")["recipe_count"].As<i64>(), 1);
}

TEST_F(TownTest, OnlyWhatWasNeverOwnedIsNewUntilItWasLookedAt) {
  constexpr i64 kLetter = 18010001, kBean = 10010002, kSupplies = 38020001;
  const auto news = [&] {
    return std::ranges::count_if(town.List("items"),
                                 [](const JsonObject& item) { return item["new"].As<bool>(); });
  };
  const auto before = news();
  town.GainItem(kBean, 5);
  town.GainItem(kLetter, -1);
  town.GainItem(kLetter, 1);
  EXPECT_EQ(news(), before) << "both were there";
  town.GainItem(kSupplies, 1);
  EXPECT_EQ(news(), before + 1);
  Ask("ItemBox.get_supply_items_all");
  EXPECT_LE(news(), before);
}

TEST_F(TownTest, HeroesGrowAsTheTablesSay) {
  const JsonDictionary hero = town.GainHero(10125002), type = World::Instance().Hero(10125002);
  town.GainExp(hero, 1'000'000);
  EXPECT_EQ(Number(hero, "level"), 80);
  EXPECT_EQ(hero.GetObject("base")["max_hp"].As<i64>(), type.GetObject("full")["max_hp"].As<i64>());
  town.GainTrust(hero, 100);
  EXPECT_EQ(Number(hero, "trust_level"), 2);
}

TEST_F(TownTest, EveryFestivalBringsAPresentOnce) {
  town.state = Town::Begin("new_player");
  Ask("LoginBonus.get_unread_info");
  const auto count = town.List("mails").Count();
  EXPECT_GT(count, 0u);
  std::set<std::string> kinds;
  for (const JsonObject& mail : town.List("mails")) kinds.insert(mail["obtain_type"].ToString());
  EXPECT_TRUE(kinds.contains("item"));
  town.state.Set("greeted_on", nullptr);
  Ask("LoginBonus.get_unread_info");
  EXPECT_EQ(town.List("mails").Count(), count);
}

// On the home screen a hero speaks more warmly from 50 on, and again from 100.
TEST_F(TownTest, WhoIsGoodToAHeroHearsAllThatHeSays) {
  constexpr i64 kFond = 50, kFonder = 100, kVictories = 20, kVictory = 10, kGifts = 3, kGift = 25;
  const JsonDictionary hero = town.GainHero(10125002);
  const auto live = [&](int days) {
    for (int day = 0; day < days; ++day) town.GainTrust(hero, kVictories * kVictory + kGifts * kGift);
    return Number(hero, "trust_level");
  };
  EXPECT_LT(live(7), kFond);
  EXPECT_GE(live(14), kFond);
  EXPECT_GE(live(21), kFonder);
}

// What the town that is far along tells of its heroes and things, a town that has just begun tells of whoever
// joins, is born or is bought, too: else a screen works in one of them only.
TEST_F(TownTest, TheTwoTownsKnowTheSameKeys) {
  constexpr std::string_view kByWayOfLife[] = {
      "location",     "deck_index",  "slot",        "leader",      "main_card",
      "locked",       "law",         "can_promote", "chaos",       "event_trust_exp",
      "rarity_upped", "provisional", "trust_level", "trust_exp",   "start_trust_exp",
      "exp",          "start_exp",   "is_lv_max",   "card_seq_id", "new"};
  Town fresh(Town::Begin("new_player"));
  const auto tells = [](const JsonObject& value) {
    const std::string text = Json::Serialize(value);
    return text != "0" && text != "false" && text != "[]" && text != "null" && text != R"("")";
  };
  const auto compare = [&](const JsonDictionary& sample, const JsonDictionary& gained) {
    for (const auto& [key, value] : sample) {
      if (tells(value) && std::ranges::find(kByWayOfLife, key) == std::end(kByWayOfLife))
        EXPECT_TRUE(tells(gained.GetObject(key))) << key << " of " << Json::Serialize(gained).substr(0, 200);
    }
  };
  for (const JsonObject& owned : town.List("cards")) {
    const JsonDictionary hero = owned.Dictionary(), joined = fresh.GainHero(hero.GetObject("card_id"));
    const JsonCollection worn = Copy(hero).GetObject("equipments").Collection();
    for (const JsonObject& id : worn) town.TakeOff(town.Equipment(id));
    fresh.SetLevel(joined, Number(hero, "level"));
    const JsonDictionary sample = town.HeroRecord(hero), told = fresh.HeroRecord(joined);
    compare(sample, told);
    if (hero.GetObject("rarity_upped").As<bool>()) continue;
    for (const char* key :
         {"base", "runes", "price", "sale_lapis_lazuli", "start_exp", "next_exp", "can_rarity_up"})
      EXPECT_EQ(Json::Serialize(told.GetObject(key)), Json::Serialize(sample.GetObject(key))) << key;
  }
  const std::string command = "Gacha.draw_generation_1";
  const JsonCollection parents = JsonCollection::Of({10115001, 10315001, 0});
  Call call{command, parents, fresh};
  const JsonDictionary born = Commands::Find(command)(call)["cards"].Collection().At(0).Dictionary();
  compare(town.HeroRecord(FindIn(town.List("cards"), "card_id", born.GetObject("card_id"))), born);
  for (const JsonObject& owned : town.List("equipments")) {
    const JsonDictionary bought =
        fresh.GainEquipment(owned["equipment_id"], owned["equipment_level"].As<i64>());
    JsonDictionary sample = town.EquipmentRecord(owned.Dictionary(), false);
    sample.Set("runes", nullptr);  // engraved here
    compare(sample, fresh.EquipmentRecord(bought, false));
  }
  for (const char* list : {"items", "furniture"}) {
    for (const JsonObject& owned : town.List(list)) {
      fresh.GainItem(owned["item_id"], 1);
      compare(town.ItemRecord(owned.Dictionary()),
              fresh.ItemRecord(FindIn(fresh.List(list), "item_id", owned["item_id"])));
    }
  }
}

TEST_F(TownTest, WhoIsNeededStays) {
  EXPECT_THROW(town.RemoveHeroes({1061, 1001}), Refused);
  EXPECT_NO_THROW(town.Hero(1061));
}

TEST_F(TownTest, WhoStandsInTheTowerMayJoinADeckToo) {
  ASSERT_EQ(Number(town.Hero(1038), "location"), 8);
  Ask("Deck.set_slot", {0, 5, 1038});
  EXPECT_EQ(Number(town.Hero(1038), "location"), 1);
}

TEST_F(TownTest, WhoRestsCanLeaveADeckAndSleepsOn) {
  constexpr i64 kResting = 6, kSleeper = 1002;  // in the fourth place of the first deck
  const std::pair<std::string, std::vector<JsonObject>> commands[] = {
      {"Deck.unset_slot", {0, 4}},
      {"Deck.set_slot", {0, 4, 1061}},
      {"Deck.unset_all", {0}},
      {"Deck.move_between_decks", {0, 4, 5, 0}}};
  for (const auto& [command, args] : commands) {
    town.state = Town::Begin();
    JsonDictionary(town.Hero(kSleeper)).Set("location", kResting);
    Ask(command, args);
    EXPECT_EQ(Number(town.Hero(kSleeper), "location"), kResting) << command;
    EXPECT_NE(Number(town.Hero(kSleeper), "deck_index"), 0) << command;
    for (const JsonObject& id : town.Deck(0).GetObject("cards").Collection())
      EXPECT_NE(id.As<i64>(), kSleeper) << command;
  }
}

// What no screen offers.
TEST_F(TownTest, NothingIsHadForAForgedCommand) {
  const std::pair<std::string, std::vector<JsonObject>> forged[] = {
      {"Deck.set_slot", {2, 0, 1061}},  // that deck is away
      {"Quest.main_enter", {101101, 0, false, -5, 0, 0, false}},
      {"Quest.main_enter", {101101, 0, false, -5, 5, 0, false}},
      {"Tutorial.produce", {"10101101"}}};  // without the lesson
  for (const auto& [command, args] : forged) EXPECT_THROW(Ask(command, args), Refused) << command;
  const std::size_t heroes = town.Deck(0).GetObject("cards").Collection().Count();
  Ask("Deck.move_between_decks", {0, 4, 0, 4});
  EXPECT_EQ(town.Deck(0).GetObject("cards").Collection().Count(), heroes);
  Ask("Quest.main_enter", {101101, 0, false, 0, 0, 0, false});
  EXPECT_THROW(Ask("Quest.finish"), Refused) << "nothing is won yet";
  Ask("Deck.unset_slot", {0, 4});
  Ask("CardBox.unlock", {JsonCollection::Of({1002})});
  Ask("CardBox.sale", {JsonCollection::Of({1002})});
  for (const char* end : {"Quest.tutorial_finish", "Quest.give_up"}) {
    const JsonDictionary before = Copy(town.state);
    EXPECT_NO_THROW(Ask(end)) << "somebody of the sortie has left";
    town.state = before;
  }
}

// What ends while a window asks for it, or lies where no screen looks, is no reason to refuse.
TEST_F(TownTest, AnswersWhateverAnOrdinaryGameAsks) {
  for (const char* store : {"resource_1", "resource_2", "resource_3", "resource_4"})
    town.Resources().Set(store, 0);
  EXPECT_TRUE(Ask("Quest.main_enter", {101101, 0, false, 0, 0, 0, false}).IsDictionary());

  const i64 beads = Number(town.Resources(), "magic");
  time.Advance(6000);  // the first bed is ripe
  EXPECT_EQ(Ask("Facility.skip_wait_plant", {1, 15})["consume_magic"].As<i64>(), 0);
  EXPECT_EQ(Number(town.Resources(), "magic"), beads);

  constexpr i64 kFestival = 24, kDay = 86400;
  time.Advance(20 * kDay);  // it is over
  EXPECT_EQ(Ask("Quest.open_quest", {3, kFestival, 3})["quest_rest_time"].As<i64>(), 0);
}

TEST_F(TownTest, NoLessonLeadsToAHouseThatIsBeingBuilt) {
  for (const auto& [lesson, id] : {std::pair(7, "garden"), {8, "smithy"}}) {
    JsonDictionary house = FindIn(town.List("buildings"), "building_id", id);
    house.Set("state", "1");
    Ask("Tutorial.enter", {lesson, "sp"});
    EXPECT_TRUE(Is(house, "state", "0")) << id;
  }
}

TEST_F(TownTest, NoLessonAsksForWhatIsUsedUp) {
  town.state.Set("items", JsonCollection::Of({}));
  Ask("Tutorial.enter", {9, "sp"});
  EXPECT_GT(Ask("Facility.get_runes")["runes"].Collection().Count(), 0u);
}

// The game was closed while the first guest slept, or the player has found the way there by himself.
TEST_F(TownTest, ThePavilionsLessonBeginsWithFreeRooms) {
  for (const i64 number : {1, 2}) {
    const JsonObject id = town.Deck(0).GetObject("cards").Collection().At(0);
    JsonDictionary room = FindIn(town.List("pavilion_rooms"), "room_number", number);
    GetUp(town, room);
    town.Hero(id).Set("soul", 1);
    Ask("Tutorial.start_soul_recovery", {number, id, 0});
    Ask("Tutorial.enter", {6, "sp"});
    EXPECT_TRUE(Is(room, "bed_1_status", 0));
    EXPECT_TRUE(Is(town.Hero(id), "location", 1));
  }
}

TEST_F(TownTest, ThePavilionsLessonWaitsForSomebodyAndForTheBuilders) {
  constexpr i64 kOnTheWay = 7;
  const auto isTold = [&] { return Ask("Tutorial.enter", {6, "sp"})["commands"].Collection().Count() > 0; };
  town.state = Town::Begin("new_player");
  JsonDictionary hero = town.GainHero(10125002),
                 house = FindIn(town.List("buildings"), "building_id", "pavilion");
  EXPECT_TRUE(isTold());
  hero.Set("location", kOnTheWay);
  EXPECT_FALSE(isTold());
  hero.Set("location", 0);
  house.Set("state", "1");
  EXPECT_FALSE(isTold());
}

// The game was closed while the guide explained something, and what he has begun does not lie about.
TEST_F(TownTest, ALessonThatIsCutOffLeavesNothingHalfDone) {
  const auto isDue = [&](i64 lesson) {
    return !FindIn(town.Status().GetObject("tutorial_ids").Collection(), "tutorial_id", lesson).IsNothing();
  };
  const auto goHome = [&] { Ask("Home.get", {true}); };
  town.state = Town::Begin("new_player");
  town.Status().Set("tutorial_ids", Json::Deserialize(R"([{"tutorial_id": 6}, {"tutorial_id": 7}])"));
  const JsonDictionary hero = town.GainHero(10125002);
  Ask("Tutorial.enter", {6, "sp"});
  Ask("Tutorial.start_soul_recovery", {1, hero.GetObject("card_seq_id"), 0});
  goHome();
  EXPECT_TRUE(Is(hero, "location", 0)) << "nobody sleeps when the next fight comes";
  EXPECT_TRUE(isDue(6));

  Ask("Tutorial.enter", {7, "sp"});
  goHome();
  EXPECT_TRUE(isDue(7));
  Ask("Tutorial.enter", {7, "sp"});
  Ask("Tutorial.start_plant", {2, "18010101", JsonDictionary::Of({})});
  goHome();
  EXPECT_FALSE(isDue(7)) << "there is one harvest for nothing";
}

// The game was closed before the guide's last words.
TEST_F(TownTest, WhoHasWonTheFirstStageIsNotLedThereAgain) {
  const auto told = [&] { return Ask("Tutorial.enter", {2, "sp"})["commands"].Collection().Count(); };
  town.state = Town::Begin("new_player");
  EXPECT_GT(told(), 1u);
  town.state.GetObject("quests").Dictionary().Set("101101", JsonCollection::Of({1}));
  EXPECT_EQ(told(), 1u);
}

TEST_F(TownTest, TheSmithysLessonGivesOnePieceForNothing) {
  town.state.Set("items", JsonCollection::Of({}));
  Ask("Tutorial.enter", {8, "sp"});
  for (const JsonObject& recipe : Ask("Tutorial.get_all_recipes").Collection()) {
    for (const std::string number : {"1", "2"})
      EXPECT_GE(recipe["owned_" + number].As<i64>(), recipe["quantity_" + number].As<i64>());
  }
  const std::size_t before = town.List("equipments").Count();
  Ask("Tutorial.complete", {8});        // the player passes over the rest in the moment of his yes
  for (int time = 0; time < 2; ++time)  // the game was closed, and the lesson begins anew
    Ask("Tutorial.produce", {"10101101"});
  EXPECT_EQ(town.List("equipments").Count(), before + 1);
  Ask("Home.get", {true});
  EXPECT_THROW(Ask("Tutorial.produce", {"10101101"}), Refused);
}

// Whoever closes the game behind it is not led there again, to a fourth hero.
TEST_F(TownTest, TheFirstBirthIsOverOnceItIsDecided) {
  town.state = Town::Begin("new_player");
  town.Status().Set("tutorial_ids", Json::Deserialize(R"([{"tutorial_id": 1, "tutorial_stage": 1}])"));
  const JsonCollection parents = Filter(World::Instance().Table("heroes", "heroes"),
                                        [](const JsonObject& hero) { return Is(hero, "generation", 1); });
  Ask("Tutorial.draw_tutorial_1", {parents.At(0)["card_id"], parents.At(1)["card_id"]});
  Ask("Tutorial.decide_tutorial_2");
  EXPECT_EQ(town.Status().GetObject("tutorial_ids").Collection().At(0)["tutorial_stage"].As<i64>(), 2);
}

// The lesson of the quests explains the first fight, and it alone does.
TEST_F(TownTest, WhoLeavesTheFirstFightIsLedThereAgain) {
  constexpr i64 kFirst = 101101, kThreeVictories = 8002;
  town.state = Town::Begin("new_player");
  town.Status().Set(
      "tutorial_ids",
      Json::Deserialize(
          R"([{"tutorial_id": 1, "tutorial_stage": 1}, {"tutorial_id": 2, "tutorial_stage": 1}])"));
  const JsonCollection parents = Filter(World::Instance().Table("heroes", "heroes"),
                                        [](const JsonObject& hero) { return Is(hero, "generation", 1); });
  Ask("Tutorial.draw_tutorial_1", {parents.At(0)["card_id"], parents.At(1)["card_id"]});
  Ask("Tutorial.decide_tutorial_2");
  const std::vector<JsonObject> toFirst = {kFirst, 0, false, 0, 0, 0, false};
  Ask("Quest.main_enter", toFirst);
  EXPECT_FALSE(Ask("Home.get", {true})["has_quest"].As<bool>());

  Ask("Quest.main_enter", toFirst);
  Ask("Quest.tutorial_finish");
  EXPECT_EQ(Number(FindIn(town.List("missions"), "mission_id", kThreeVictories), "keep_count"), 1);
}

TEST_F(TownTest, AFreeBirthIsToldOfOnceTheOpeningLetsOneGoThere) {
  constexpr i64 kBirth = 8, kTokiwa = 10315001, kShirayuki = 10415001;
  town.state = Town::Begin("new_player");
  const auto isTold = [&] {
    const JsonCollection reports = Ask("Home.get", {true})["report"]["report_list"].Collection();
    return !FindIn(reports, "destination", kBirth).IsNothing();
  };
  EXPECT_FALSE(isTold());
  town.Status().Set("is_expedition_opened", true);
  EXPECT_TRUE(isTold());
  Ask("Gacha.draw_generation_1", {kTokiwa, kShirayuki, 0});
  EXPECT_FALSE(isTold()) << "the next one has its price";
}

TEST_F(TownTest, NobodyAsksToJoinAFullSquad) {
  constexpr i64 kHeroes[] = {10125002, 10625002, 10224001, 10424001, 10823001, 10723001};
  town.state = Town::Begin("new_player");
  const auto isAsked = [&] {
    const JsonCollection reports = Ask("Home.get", {true})["report"]["report_list"].Collection();
    return std::ranges::any_of(reports, [](const JsonObject& report) {
      return report["message"].ToString().ends_with("が、部隊に入りたがっています。");
    });
  };
  for (const i64 hero : kHeroes) {
    town.GainHero(hero);
    const i64 count = static_cast<i64>(town.List("cards").Count());
    EXPECT_EQ(isAsked(), count <= 5) << count;
    if (count <= 5) Ask("Deck.set_slot", {0, count - 1, town.List("cards").At(count - 1)["card_seq_id"]});
  }
}

TEST_F(TownTest, WhoFightsWithEmptyHandsIsToldOfAWeaponInTheStorehouse) {
  constexpr i64 kShion = 10625002, kSword = 10101101, kWand = 10106101;
  town.state = Town::Begin("new_player");
  const JsonDictionary shion = town.GainHero(kShion);
  const auto isTold = [&] {
    const JsonCollection reports = Ask("Home.get", {true})["report"]["report_list"].Collection();
    return Is(FindIn(reports, "message", "シオンに合う武器が、蔵にあります。"), "card_seq_id",
              shion.GetObject("card_seq_id"));
  };
  town.GainEquipment(kSword);
  EXPECT_FALSE(isTold()) << "it is not for her";
  town.GainEquipment(kWand);
  EXPECT_FALSE(isTold()) << "she fights in no squad";
  Ask("Deck.set_slot", {0, 1, shion.GetObject("card_seq_id")});
  EXPECT_TRUE(isTold());
  Ask("CardBox.auto_equip", {shion.GetObject("card_seq_id")});
  EXPECT_FALSE(isTold());
}

// One falls in the first round, the special skill heals the others in the second, and the client calls it a
// victory after the third, whatever the round shows. What it brings fits what was seen.
TEST_F(TownTest, TheFirstBattleEndsWithNoEnemyStanding) {
  constexpr i64 kStage = 101101, kNobodyFalls = 1, kAllChests = 3;
  town.state.Set("quests", JsonDictionary::Of({}));
  Ask("Quest.main_enter", {kStage, 0, false, 0, 0, 0, false});
  const auto count = [&](int round, std::string_view words) {
    const std::string told = Json::Serialize(Ask("DemoBattle.get_tutorial_battle", {round}));
    std::size_t found = 0;
    for (std::size_t at = 0; (at = told.find(words, at)) != told.npos; ++at) ++found;
    return found;
  };
  EXPECT_EQ(count(1, R"("stun":true)"), 1u);
  EXPECT_GE(count(2, R"("command_type":"recovery")"), 4u);
  EXPECT_EQ(count(1, R"("death":true)") + count(2, R"("death":true)") + count(3, R"("death":true)"), 2u)
      << "nobody falls twice";
  EXPECT_EQ(count(2, R"("add_vitality":-60)"), 1u) << "the special skill is paid for at once";
  const std::size_t chests = count(1, R"("drop":)") + count(2, R"("drop":)") + count(3, R"("drop":)");
  const JsonObject result = Ask("Quest.tutorial_finish");
  EXPECT_EQ(result["drop"].Collection().Count(), chests);
  EXPECT_EQ(result["target"][kAllChests]["target_clear"].As<i64>(), 1);
  EXPECT_EQ(result["target"][kNobodyFalls]["target_clear"].As<i64>(), 0) << "one lies there";
}

// Whoever asks so keeps every other player waiting.
TEST_F(TownTest, NobodyIsToldOfARoundThatNeverComes) {
  for (const std::string command : {"DemoBattle.get_battle", "DemoBattle.get_tutorial_battle"})
    EXPECT_THROW(Ask(command, {1'000'000'000}), Refused) << command;
}

TEST_F(TownTest, TimeRunsWhileNobodyPlays) {
  const JsonDictionary away = town.List("expeditions").At(0).Dictionary();
  const i64 rest = Town::Rest(away);
  EXPECT_GT(rest, 0);
  time.Advance(60);
  EXPECT_EQ(Number(Town::Timed(Copy(away)), "rest_time"), rest - 60);
  time.Advance(100'000);
  EXPECT_EQ(Town::Rest(away), 0);
}

TEST_F(TownTest, NothingTakesLongerBecauseTheClockWasSetBack) {
  constexpr i64 kHour = 3600, kNight = 8 * kHour;
  JsonDictionary away = town.List("expeditions").At(0).Dictionary();
  Town::EndIn(away, kNight);
  time.Advance(kHour);
  town.ShortenWaits();
  EXPECT_EQ(Town::Rest(away), kNight - kHour);
  time.SetLocal(platform::Clock::Now() - 9 * kHour);
  town.ShortenWaits();
  EXPECT_EQ(Town::Rest(away), kNight);
  time.Advance(kNight);
  town.ShortenWaits();
  EXPECT_EQ(Town::Rest(away), 0);
}

// Summer time ends in the second night.
struct Autumn : platform::VirtualTime {
  Autumn() { platform::Clock::Use(this); }
  platform::DateTime ToLocal(std::int64_t unixSeconds) const override {
    const platform::DateTime summer = VirtualTime::ToLocal(unixSeconds);
    return summer < platform::DateTime(2016, 4, 2, 3) ? summer : summer - 3600;
  }
};

TEST_F(TownTest, GreetsOnceADayWhateverTheClocksDo) {
  Autumn autumn;
  const auto daysInARow = [&] { return Ask("LoginBonus.get_unread_info")["seq_count"].As<i64>(); };
  constexpr i64 kHour = 3600;
  EXPECT_EQ(daysInARow(), 1);
  autumn.Advance(36.5 * kHour);
  EXPECT_EQ(platform::Clock::Now(), platform::DateTime(2016, 4, 2, 23, 30));
  EXPECT_EQ(daysInARow(), 2);
  autumn.Advance(8 * kHour);
  EXPECT_EQ(daysInARow(), 3);
  autumn.Advance(-9 * kHour);  // set back to the evening before
  EXPECT_THROW(daysInARow(), Refused);
  autumn.Advance(33 * kHour);
  EXPECT_EQ(daysInARow(), 4);
  platform::Clock::Use(&time);
}

}  // namespace
}  // namespace sandbox
