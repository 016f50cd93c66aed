#include <gtest/gtest.h>

#include "sandbox/feature.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

class FairTest : public testing::Test, protected test::StandingClock, protected test::InTown {};

TEST_F(FairTest, NothingIsHadBeforeItsTimeNorTwice) {
  const std::pair<const char*, JsonObject> ends[] = {{"Facility.complete_guard", "garden"},
                                                     {"Facility.complete_upgrade", "strategy"},
                                                     {"Facility.complete_soul_recovery", 1},
                                                     {"Facility.harvest", 1},
                                                     {"Expedition.complete", 103}};
  Ask("Facility.start_guard", {"garden", JsonCollection::Of({1003})});
  for (const auto& [command, what] : ends) EXPECT_THROW(Ask(command, {what}), Refused) << command;
  time.Advance(30 * 86400);
  for (const auto& [command, what] : ends) {
    EXPECT_NO_THROW(Ask(command, {what})) << command;
    EXPECT_THROW(Ask(command, {what}), Refused) << command;
  }
}

TEST_F(FairTest, WhatIsToldIsWhatIsGiven) {
  std::size_t heroes = town.List("cards").Count(), pieces = town.List("equipments").Count();
  for (int day = 0; day < 14; ++day, time.Advance(86400)) {
    const i64 before = Number(town.Resources(), "magic");
    i64 told = 0;
    const JsonObject bonus = Ask("LoginBonus.get_unread_info");
    for (const char* kind :
         {"regular_bonus", "total_bonus", "month_bonus", "special_bonus", "beginners_bonus"}) {
      for (const JsonObject& each : bonus[kind].Collection()) {
        if (each["state"].As<i64>() != 1) continue;
        told += each["magic"].As<i64>();
        heroes += each["card"].IsDictionary();
        pieces += each["recipe"].Collection().Count();
      }
    }
    EXPECT_EQ(Number(town.Resources(), "magic") - before, told) << day;
    EXPECT_EQ(town.List("cards").Count(), heroes) << day;
    EXPECT_EQ(town.List("equipments").Count(), pieces) << day;
  }
}

TEST_F(FairTest, WhoHasLivedHereForLongIsNotGreetedAsANewcomer) {
  for (const auto& [begun, isNew] : {std::pair{"player", false}, {"new_player", true}}) {
    town.state = Town::Begin(begun);
    const JsonObject greeting = Ask("LoginBonus.get_unread_info");
    EXPECT_EQ(greeting["total_count"].As<i64>(), Ask("History.get_all")["date_diff"].As<i64>()) << begun;
    EXPECT_EQ(greeting["beginners_bonus"].Collection().Count() > 0, isNew) << begun;
  }
}

// Every command that by its name only asks, with something that the town answers to.
class QuestionsTest : public FairTest {
 protected:
  using Question = std::pair<std::string, std::vector<JsonObject>>;

  QuestionsTest() { time.SetLocal(test::Friday()); }

  static bool OnlyAsks(std::string_view command) {
    if (command == "Event17020801.get_trust_max_prize") return false;  // it gives, and only once
    command.remove_prefix(command.find('.') + 1);
    constexpr std::string_view kVerbs[] = {"get", "list", "has_", "estimate_", "simulate"};
    return std::ranges::any_of(kVerbs, [&](std::string_view verb) { return command.starts_with(verb); });
  }
  bool IsAnswered(Town asked, const Question& question) {
    try {
      Ask(asked, question.first, question.second);
      return true;
    } catch (const Refused&) {
      return false;
    }
  }
  std::vector<Question> Questions() {
    const JsonObject hero = town.List("cards").At(0)["card_seq_id"],
                     other = town.List("cards").At(1)["card_seq_id"],
                     piece = town.List("equipments").At(0)["equipment_seq_id"],
                     neighbour = World::Instance().Table("palaces", "palaces").At(0)["user_id"];
    const std::vector<JsonObject> arguments[] = {
        {0},        {2},         {hero, JsonCollection::Of({other})}, {piece}, {"garden"},
        {"302", 0}, {neighbour}, {account.GetObject("user_id")}};
    const Town asked(Copy(town.state));
    std::vector<Question> questions;
    for (const std::string& command : Commands::Names()) {
      if (!OnlyAsks(command)) continue;
      const auto* known = std::ranges::find_if(arguments, [&](const std::vector<JsonObject>& some) {
        return IsAnswered(asked, {command, some});
      });
      if (known == std::end(arguments)) {
        ADD_FAILURE() << command << " answers to nothing that is asked here";
      } else {
        questions.emplace_back(command, *known);
      }
    }
    return questions;
  }
};

// Whatever is asked first on a new day.
TEST_F(QuestionsTest, AreAnsweredWhoeverHasLeftTheTown) {
  std::vector<JsonObject> free;
  for (const JsonObject& hero : town.List("cards")) {
    if (free.size() < 20 && hero["location"].As<i64>() == 0 && !hero["locked"].As<bool>() &&
        !hero["main_card"].As<bool>())
      free.push_back(hero["card_seq_id"]);
  }
  ASSERT_GT(free.size(), 3u);
  Ask("BattleTower.get_information");
  Ask("BattleTower.set_crew", {JsonCollection::Of(free)});
  Ask("BattleTower.set_slot", {0, free.back()});
  const std::vector<Question> questions = Questions();
  for (const int days : {1, 1, 3}) {  // the castle's new week begins on Monday
    Ask("CardBox.sale", {JsonCollection::Of({free.back()})});
    free.pop_back();
    time.Advance(days * 86400);
    for (const Question& question : questions)
      EXPECT_TRUE(IsAnswered(Town(Copy(town.state)), question)) << question.first << " on " << Town::Today();
  }
}

TEST_F(FairTest, ASecondVictoryBringsWhatItTells) {
  for (int victory = 0; victory < 2; ++victory) {
    // One target was reached by the first.
    if (victory == 1) Member(town.state, "quests").Set("102203", JsonCollection::Of({1}));
    Ask("Quest.main_enter", {102203, 0, false, 0, 0, 0, false});
    const JsonDictionary before = Copy(town.Resources());
    const JsonObject result = Ask("Quest.tutorial_finish");
    if (victory == 0) continue;
    for (const char* what : {"money", "battle_coin", "magic"}) {
      EXPECT_EQ(Number(town.Resources(), what) - Number(before, what), result[what].As<i64>()) << what;
    }
  }
}

}  // namespace
}  // namespace sandbox
