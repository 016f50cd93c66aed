#include <gtest/gtest.h>

#include <set>

#include "platform/system/clock.h"
#include "sandbox/battle.h"
#include "sandbox/feature.h"
#include "sandbox/stages.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

class SortieTest : public testing::Test, protected test::StandingClock, protected test::InTown {
 protected:
  // The first squad.
  void Train(i64 level) {
    for (const JsonObject& id : town.Deck(0).GetObject("cards").Collection())
      town.SetLevel(town.Hero(id), level);
  }
  i64 Jewels() { return Ask("Quest.get_quest_bet_status")["quest_bet_status"].As<i64>() / 10; }
};

constexpr i64 kQuest = 102203;

TEST_F(SortieTest, TheChosenGeneralLeads) {
  const JsonDictionary last = town.Hero(town.Deck(0).GetObject("cards").Collection().At(3));
  Ask("Deck.set_leader", {0, last.GetObject("slot")});
  const JsonObject base = Ask("Quest.main_enter", {102203, 0, false, 0, 0, 0, false});
  for (const JsonObject& unit : base["units"].Collection()) {
    if (Is(unit, "side", "right"))
      EXPECT_EQ(unit["leader"].As<bool>(), Is(unit, "card_seq_id", last.GetObject("card_seq_id")));
  }
}

TEST_F(SortieTest, HeroesStandWhereTheyWerePut) {
  std::map<std::string, i64> placed;
  for (const JsonObject& id : town.Deck(0).GetObject("cards").Collection())
    placed[id.ToString()] = Number(town.Hero(id), "slot");
  ASSERT_EQ(placed.size(), 4u);  // so there are gaps
  const JsonObject base = Ask("Quest.main_enter", {kQuest, 0, false, 0, 0, 0, false});
  for (const JsonObject& unit : base["units"].Collection()) {
    if (Is(unit, "side", "right"))
      EXPECT_EQ(unit["slot"].As<i64>(), placed.at(unit["card_seq_id"].ToString()));
  }
}

TEST_F(SortieTest, TakesNoResourcesForNoScreenNamesAPrice) {
  const i64 before = Number(town.Resources(), "resource_1");
  EXPECT_TRUE(Ask("Quest.main_enter", {kQuest, 0, false, 0, 0, 0, false}).IsDictionary());
  EXPECT_EQ(Number(town.Resources(), "resource_1"), before);
}

// It is a victory like any other, with the boxes of all its battles.
TEST_F(SortieTest, ASkippedFightBringsWhatAFoughtOneDoes) {
  const auto count = [&] {
    i64 sum = 0;
    for (const JsonObject& mission : town.List("missions"))
      sum += Is(mission, "counts", "Quest.finish") ? mission["keep_count"].As<i64>() : 0;
    return sum;
  };
  const i64 before = count();
  const JsonObject skipped = Ask("Quest.main_enter", {kQuest, 0, false, 0, 0, 0, true});
  EXPECT_GT(count(), before);
  i64 boxes = 0;
  for (const JsonObject& target : skipped["target"].Collection())
    boxes += Is(target, "target_description", "宝箱をすべて開ける") && target["target_clear"].As<i64>() > 0;
  EXPECT_EQ(boxes, 1);
}

TEST_F(SortieTest, BeadsBringBackPowerAndWhatWasUsed) {
  Ask("Quest.main_enter", {kQuest, 0, false, 0, 0, 0, false});
  JsonDictionary sortie = town.state.GetObject("sortie").Dictionary();
  sortie.Set("vitality", 100);
  Ask("Quest.battle");
  const std::string slot = sortie.GetObject("units")[0]["slot"].ToString();
  EXPECT_EQ(Ask("Quest.player_skill", {slot, 0})["special_skills"][slot].As<i64>(), 0);
  EXPECT_EQ(Ask("Quest.recover_vitality", {0})[slot].As<i64>(), 1);
}

// Whoever pays to go on has all rounds before him again.
TEST_F(SortieTest, AFightThatLastedTooLongCanBeGoneOnWith) {
  Ask("Quest.main_enter", {kQuest, 0, false, 0, 0, 0, false});
  JsonDictionary sortie = town.state.GetObject("sortie").Dictionary();
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    for (const char* life : {"max_life", "now_life"}) unit.Dictionary().Set(life, 9'000'000);
  }
  sortie.Set("round", 40);
  Ask("Quest.battle");
  EXPECT_FALSE(Ask("Quest.end_round")["win"].IsNothing());
  Ask("Quest.retry");
  EXPECT_TRUE(Ask("Quest.end_round")["win"].IsNothing());
}

// Everything that a stage says of a hero happens when that one has come along.
TEST_F(SortieTest, SpecialEffectsOfAStageWork) {
  for (const auto& [quest, command] : {std::pair("101105", "Quest.main_enter"),
                                       {"444101", "Quest.event_enter"},
                                       {"445101", "Quest.event_enter"}}) {
    const JsonCollection effects = World::Instance().Quest(quest).GetObject("special_effects").Collection();
    ASSERT_GT(effects.Count(), 0u);
    std::vector<i64> gains;
    for (const bool isThere : {false, true}) {
      JsonDictionary deck = town.Deck(0);
      const JsonObject hero =
          isThere ? FindIn(town.List("cards"), "card_id", effects.At(0)["card_id"]).GetObject("card_seq_id")
                  : JsonObject(1080);
      deck.Set("cards", JsonCollection::Of({hero}));
      if (std::string(command) == "Quest.main_enter")
        Ask(command, {quest, 0, false, 0, 0, 0, false});
      else
        Ask(command, {quest, 0, false, 1, false});
      const JsonObject result = Ask("Quest.tutorial_finish");
      const JsonCollection finds = result["drop"].Collection();
      gains.push_back(result["battle_coin"].As<i64>() + finds.At(finds.Count() - 1)["quantity"].As<i64>());
    }
    EXPECT_GT(gains[1], gains[0]) << quest;
  }
}

// Some help on the field, whoever of the deck heals or strikes.
TEST_F(SortieTest, SpecialEffectsOfAStageHelpAllWhoFight) {
  constexpr i64 kHealer = 10625002, kFighter = 10224001, kOther = 10125002;
  const auto enter = [&](std::vector<i64> heroes) {
    JsonCollection ids = JsonCollection::Of({});
    for (const i64 hero : heroes)
      ids.AddObject(FindIn(town.List("cards"), "card_id", hero).GetObject("card_seq_id"));
    town.Deck(0).Set("cards", ids);
    Ask("Quest.event_enter", {"444103", 0, false, 1, false});
    return town.state.GetObject("sortie")["units"].Collection();
  };
  const auto harm = [&](const JsonCollection& units) {
    i64 life = 0;
    Round round(units, 1, {});
    round.Play(0);
    for (const JsonObject& unit : round.Units()) {
      if (Is(unit, "side", "left")) life += unit["max_life"].As<i64>() - unit["now_life"].As<i64>();
    }
    return life;
  };
  const JsonCollection helped = enter({kHealer, kFighter, kOther});
  const JsonCollection alone = Map(helped, [](const JsonObject& unit) {
    JsonDictionary plain = Copy(unit.Dictionary());
    plain.Set("harms_by", 1000);
    return plain;
  });
  EXPECT_GT(harm(helped), harm(alone));
  for (const JsonObject& unit : helped) {
    if (Is(unit, "side", "right")) EXPECT_EQ(unit["heals_by"].As<i64>(), 1200);
  }
  for (const JsonObject& unit : enter({kOther})) EXPECT_TRUE(unit["heals_by"].IsNothing());
}

// It may have grown back while the offer was open.
TEST_F(SortieTest, NobodyPaysForAJewelThatIsThere) {
  const i64 beads = Number(town.Resources(), "magic");
  ASSERT_EQ(Jewels(), 8);
  EXPECT_TRUE(Ask("Quest.quest_bet_recovery", {20})["is_change"].As<bool>());
  EXPECT_EQ(Number(town.Resources(), "magic"), beads);
}

TEST_F(SortieTest, WeekdaysCostJewels) {
  constexpr i64 kQuest = 201102, kJewels = 3;
  Train(World::Instance().Quest(kQuest).GetObject("target_lv").As<i64>());
  EXPECT_THROW(Ask("Quest.daily_enter", {kQuest, 0, false, 0, false}), Refused);
  EXPECT_EQ(Jewels(), 8);
  Ask("Quest.daily_enter", {kQuest, 0, false, kJewels, false});
  EXPECT_EQ(Jewels(), 8 - kJewels + 1) << "one of them grows";
  const auto felled = [&] { return Ask("History.get_all")["monster_all_kill_count"].As<i64>(); };
  const i64 before = felled();
  const JsonObject result = Ask("Quest.tutorial_finish");
  EXPECT_GT(felled(), before);
  EXPECT_EQ(result["daily_event_quest_bet_count"].As<i64>(), kJewels);
  EXPECT_EQ(result["card_exp"].As<i64>(), World::Instance().Quest(kQuest).GetObject("card_exp").As<i64>());
}

TEST_F(SortieTest, AStakeRaisesEveryFindAndAnEntryOnlyThings) {
  constexpr i64 kVictories = 3;  // each brings the next of what is listed
  const std::vector<JsonObject> staked = {102203, 0, false, 0, 0, 1, false},
                                asked = {201101, 0, false, 1, false};
  for (const auto& [command, args, blades] :
       {std::tuple("Quest.main_enter", staked, 2), {"Quest.daily_enter", asked, 1}}) {
    std::set<bool> found;
    for (i64 victory = 0; victory < kVictories; ++victory) {
      Ask(command, args);
      for (const JsonObject& drop : Ask("Quest.tutorial_finish")["drop"].Collection()) {
        const bool isThing = drop["item_id"].As<i64>() > 0;
        EXPECT_EQ(drop["quantity"].As<i64>(), isThing ? 2 : blades) << command;
        found.insert(isThing);
      }
    }
    EXPECT_EQ(found.size(), 2u) << command;
  }
}

TEST_F(SortieTest, WhoIsTooStrongLearnsLess) {
  constexpr i64 kQuest = 102203;
  const JsonDictionary quest = World::Instance().Quest(kQuest);
  for (const auto& [over, percent] : {std::pair<i64, i64>{-5, 100}, {0, 100}, {8, 60}, {25, 25}}) {
    Train(Number(quest, "target_lv") + over);
    Ask("Quest.main_enter", {kQuest, 0, false, 0, 0, 0, false});
    EXPECT_EQ(Ask("Quest.tutorial_finish")["card_exp"].As<i64>(), Number(quest, "card_exp") * percent / 100);
  }
}

TEST_F(SortieTest, ResultsTellOfAFullStoreAndHowTargetsAreReached) {
  for (const bool isFull : {false, true}) {
    if (isFull) town.Gain(JsonDictionary::Of({{"resource_3", 99999}}));
    Ask("Quest.main_enter", {kQuest, 0, false, 0, 0, 0, false});
    const JsonObject result = Ask("Quest.tutorial_finish");
    EXPECT_EQ(result["user_level"]["is_resource_limit"].As<bool>(), isFull);
    for (const JsonObject& target : result["target"].Collection())
      EXPECT_FALSE(target["tooltip"].ToString().empty()) << target["target_description"].ToString();
  }
}

// Whatever a rank is rewarded with, once.
TEST_F(SortieTest, RanksBringWhatTheyShow) {
  const auto owned = [&](const char* list, const char* key, i64 id) {
    return Filter(town.List(list), [=](const JsonObject& one) { return one[key].As<i64>() == id; }).Count();
  };
  for (const auto& [quest, list, key, id] : {std::tuple("101105", "equipments", "equipment_id", 30000201),
                                             {"10010212", "cards", "card_id", 10333001},
                                             {"101305", "equipments", "equipment_id", 30000302}}) {
    town.state.GetObject("quests").Dictionary().Set(quest, JsonCollection::Of({}));
    const std::size_t before = owned(list, key, id);
    for (int victory = 0; victory < 2; ++victory) {
      Ask("Quest.main_enter", {quest, 0, false, 0, 0, 0, false});
      Ask("Quest.tutorial_finish");
      EXPECT_EQ(owned(list, key, id), before + 1) << quest;
    }
  }
}

// The same who wait come in one letter.
TEST_F(SortieTest, EveryThirdVictorySomebodyFollowsHome) {
  const std::size_t presents = town.List("mails").Count(), spirits = town.List("crows").Count();
  for (int victory = 0; victory < 6; ++victory) {
    Ask("Quest.main_enter", {102203, 0, false, 0, 0, 0, false});
    Ask("Quest.tutorial_finish");
  }
  ASSERT_EQ(town.List("mails").Count(), presents + 1);
  Ask("MailBox.open", {JsonCollection::Of({town.List("mails").At(presents)["mail_id"]})});
  EXPECT_EQ(town.List("crows").Count(), spirits + 2);
}

TEST_F(SortieTest, ChestsHoldAllThatTheirStageLists) {
  for (const char* table : {"main_quests", "daily_quests", "card_quests", "event_quests"}) {
    for (const JsonObject& quest : World::Instance().Table("places", table)) {
      std::set<std::string> listed, found;
      for (const JsonObject& drop : quest["rare_drops"].Collection())
        listed.insert(drop[drop["item_id"].IsNothing() ? "recipe_name" : "item_name"].ToString());
      for (std::size_t sortie = 0; sortie < listed.size(); ++sortie) {
        for (const JsonObject& id : town.Deck(0).GetObject("cards").Collection())
          town.Hero(id).Set("soul", 100);
        const std::size_t pieces = town.List("equipments").Count();
        Ask("Quest.debug_enter", {quest["quest_id"], 0});
        std::size_t blades = 0;
        for (const JsonObject& drop : Ask("Quest.tutorial_finish")["drop"].Collection()) {
          found.insert(drop["tool_tip"].ToString());
          blades += !drop["recipe_id"].IsNothing();
        }
        EXPECT_EQ(town.List("equipments").Count(), pieces + blades);
      }
      for (const std::string& name : listed)
        EXPECT_TRUE(found.contains(name)) << quest["quest_name"].ToString() << " never gives " << name;
    }
  }
}

TEST_F(SortieTest, AClockSetBackTakesNoJewels) {
  const i64 before = Jewels();
  time.Advance(-9 * 3600);
  EXPECT_EQ(Jewels(), before);
  EXPECT_NO_THROW(Ask("Quest.main_enter", {102203, 0, false, 0, 0, 0, false}));
}

TEST_F(SortieTest, AChaptersEndBringsBeadsOnce) {
  constexpr i64 kLastOfItsChapter = 102205;
  town.state.Set("next_quest", std::to_string(kLastOfItsChapter));
  for (const i64 beads : {50, 0}) {
    Ask("Quest.main_enter", {kLastOfItsChapter, 0, false, 0, 0, 0, false});
    const i64 before = Number(town.Resources(), "magic");
    Ask("Quest.tutorial_finish");
    EXPECT_EQ(Number(town.Resources(), "magic") - before, beads);
  }
}

// As in a town from before the table had some of the stages.
TEST_F(SortieTest, AddedStagesOpenAndCloseNothing) {
  constexpr i64 kAdded = 10010212, kNext = 101301, kBehind = 101302;
  const auto isOpen = [&](i64 id) { return IsOpen(town, World::Instance().Quest(id)); };
  JsonDictionary won = JsonDictionary::Of({{"101204", nullptr}, {"101205", nullptr}});
  town.state.Set("quests", won);
  town.state.Set("next_quest", kNext);
  town.Status().Set("tutorial_ids", JsonCollection::Of({}));
  EXPECT_TRUE(isOpen(kAdded));
  EXPECT_TRUE(isOpen(kNext)) << "the player had come to it";
  EXPECT_FALSE(isOpen(kBehind));
  won.Set(std::to_string(kNext), JsonCollection::Of({}));
  EXPECT_TRUE(isOpen(kBehind)) << "also when it was added after the last one was won";

  const auto lessons = [&] { return town.Status().GetObject("tutorial_ids").Collection().Count(); };
  for (const bool isCastleKnown : {true, false}) {
    town.state.Set("quests", JsonDictionary::Of({}));
    town.Status().Set("is_battle_tower_opened", isCastleKnown);
    town.state.GetObject("tower").Dictionary().Set("tower_number_record", isCastleKnown ? 3 : 0);
    town.state.GetObject("tower").Dictionary().Set("crew", JsonCollection::Of({}));
    for (const i64 stage : {kAdded, kNext}) {
      Ask("Quest.debug_enter", {stage, 0});
      Ask("Quest.tutorial_finish");
      EXPECT_TRUE(town.Status().GetObject("is_battle_tower_opened").As<bool>()) << "as its button says";
      EXPECT_EQ(lessons(), stage == kNext ? 1u : 0u) << stage;
    }
    EXPECT_EQ(Ask("Tutorial.enter", {31, "sp"})["commands"].Collection().Count() == 1, isCastleKnown);
    Ask("Tutorial.complete", {31});
  }
}

TEST_F(SortieTest, AWeekdaysStagesOpenOneAfterTheOther) {
  const auto open = [&] {
    std::string stages;
    for (const JsonObject& stage : Ask("Quest.daily_quests").Collection())
      if (Is(stage, "part_id", 2)) stages += stage["opened"].As<bool>() ? "o" : "-";
    return stages;
  };
  EXPECT_EQ(open(), "ooo") << "in a town that is far along";
  for (const auto& [won, stages] : {std::pair("101101", "o--"), {"202101", "oo-"}, {"202103", "o-o"}}) {
    town.state.Set("quests", JsonDictionary::Of({{won, nullptr}}));
    EXPECT_EQ(open(), stages) << won;
  }
}

// A hero of the first deck wears the festival's charm; all four are dear to it, two more than the others.
TEST_F(SortieTest, WhatAFestivalCountsLiesAmongItsFinds) {
  Ask("Quest.event_enter", {444101, 0, false, 1, false});
  const i64 points = World::Instance().Quest(444101).GetObject("event_point").As<i64>();
  const JsonCollection finds = Ask("Quest.tutorial_finish")["drop"].Collection();
  ASSERT_GT(finds.Count(), 0u);
  EXPECT_EQ(finds.At(finds.Count() - 1)["quantity"].As<i64>(), points * 2 * 12 / 10);
}

// What a day has read is quiet until there is more of it, or the next day.
TEST_F(SortieTest, ReportsAreReadOnceADay) {
  const auto reports = [&] { return Ask("Report.get_reports", {false})["report_list"].Collection(); };
  const JsonCollection first = reports();
  ASSERT_GT(first.Count(), 1u);
  EXPECT_EQ(Ask("Home.get", {false})["report"]["report_list"].Collection().Count(), first.Count());
  for (const JsonObject& report : first) Ask("Report.confirm_report", {report["report_id"]});
  EXPECT_EQ(reports().Count(), 0u);
  time.Advance(24 * 3600);
  EXPECT_GE(reports().Count(), first.Count());
}

TEST_F(SortieTest, ReportsLeadToFinishedWork) {
  constexpr i64 kTown = 1, kPavilion = 2, kGarden = 3;
  for (const auto& [places, state, destination] : {std::tuple("buildings", "state", kTown),
                                                   {"seedbeds", "seedbed_state", kGarden},
                                                   {"pavilion_rooms", "bed_1_status", kPavilion}}) {
    for (const JsonObject& place : town.List(places)) place.Dictionary().Set("ends_at", Town::Now() + 9);
    const auto isTold = [&] {
      const JsonCollection reports = Ask("Report.get_reports", {false})["report_list"].Collection();
      return !FindIn(reports, "destination", destination).IsNothing();
    };
    EXPECT_FALSE(isTold()) << places;
    Merge(town.List(places).At(0).Dictionary(),
          JsonDictionary::Of({{state, 1}, {"ends_at", Town::Now() - 1}}));
    EXPECT_TRUE(isTold()) << places;
  }
}

TEST_F(SortieTest, TheTalesAreReportedUntilOneWasHeard) {
  constexpr i64 kTales = 22;
  const auto isTold = [&] {
    const JsonCollection reports = Ask("Report.get_reports", {false})["report_list"].Collection();
    return !FindIn(reports, "destination", kTales).IsNothing();
  };
  EXPECT_FALSE(isTold());
  town.state.Set("quests", JsonDictionary::Of({}));
  EXPECT_TRUE(isTold());
  town.Status().Set("is_card_quest_opened", false);
  EXPECT_FALSE(isTold());
}

}  // namespace
}  // namespace sandbox
