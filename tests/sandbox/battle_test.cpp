#include "sandbox/battle.h"

#include <gtest/gtest.h>

#include "sandbox/strategy.h"

namespace sandbox {

namespace {

JsonDictionary Fighter(const char* side, i64 job) {
  return JsonDictionary::Of({{"side", side},
                             {"slot", 1},
                             {"job_id", job},
                             {"max_life", 12000},
                             {"now_life", 12000},
                             {"attack", 100},
                             {"defense", 50},
                             {"attack_attribute_key", "fire"}});
}

// A poisoned fighter loses a twelfth at each turn, for two rounds.
TEST(Battle, PoisonPasses) {
  constexpr i64 kHero = 0, kCharmer = 303;
  JsonCollection units = JsonCollection::Of({Fighter("right", 101), Fighter("left", kCharmer)});
  const auto play = [&](i64 number) {
    Round round(units, number, {});
    const JsonDictionary told = round.Play(0);
    units = round.Units();
    for (const JsonObject& unit : units) Round::Fade(unit.Dictionary());
    return told;
  };
  const auto poisons = [&] { return units.At(kHero)["states"].Collection().Count(); };
  i64 number = 0;
  while (poisons() == 0 && number < 40) play(++number);
  ASSERT_EQ(poisons(), 1u);
  EXPECT_EQ(units.At(kHero)["state_details"][0]["period_count"].ToString(), "1");
  const JsonObject turn = play(++number).GetObject("turns")["children"].Collection().At(0);
  EXPECT_EQ(turn["command"]["children"][0]["value"].As<i64>(), 1000);
  EXPECT_EQ(poisons(), 0u);
}

// Its name is all that a player hears of a strategy.
TEST(Battle, EveryStrategyDoesSomething) {
  for (const JsonObject& strategy : World::Instance().Table("strategies", "strategies")) {
    JsonCollection units = JsonCollection::Of({});
    for (const auto& [table, rows, side] :
         {std::tuple("heroes", "heroes", "right"), std::tuple("spirits", "enemies", "left")}) {
      for (const JsonObject& row : World::Instance().Table(table, rows)) {
        JsonDictionary unit = Fighter(side, row["job_id"].As<i64>());
        for (const char* key : {"mattack", "agi", "evasion", "critical"}) unit.Set(key, 100);
        unit.Set("card_id", row["card_id"]);
        units.AddObject(unit);
      }
    }
    const std::string before = Json::Serialize(JsonObject(units));
    FightBy(strategy["strategy_id"], units);
    EXPECT_NE(Json::Serialize(JsonObject(units)), before) << strategy["strategy_name"].ToString();
  }
}

TEST(Battle, AStrategyKeepsPoisonAway) {
  JsonCollection units = JsonCollection::Of({Fighter("right", 101), Fighter("left", 303)});
  FightBy("501", units);
  for (i64 number = 0; number < 40; ++number) {
    Round round(units, number, {});
    round.Play(0);
    EXPECT_EQ(round.Units().At(0)["states"].Collection().Count(), 0u);
  }
}

// As their descriptions say; and the light falls where they strike.
TEST(Battle, SpecialSkillsReachWhomTheyAreFor) {
  constexpr i64 kOneFoe = 1112, kFrontRow = 1323, kColumn = 1123, kAllFoes = 1111, kSelf = 1223,
                kFriends = 1222;
  const auto placed = [](JsonDictionary fighter, i64 slot) {
    fighter.Set("slot", slot);
    return fighter;
  };
  const struct {
    i64 skill;
    std::vector<i64> targets;
    double x, z;
  } cases[] = {{kOneFoe, {2}, 3, 10},    {kFrontRow, {2, 3}, 2, 10},
               {kColumn, {2, 4}, 3, 11}, {kAllFoes, {2, 3, 4}, 7 / 3.0, 32 / 3.0},
               {kSelf, {0}, 3, 4},       {kFriends, {0, 1}, 4, 4}};
  for (const auto& one : cases) {
    JsonDictionary hero = Fighter("right", 101);
    hero.Set("special_skill_id", one.skill);
    const JsonCollection units =
        JsonCollection::Of({hero, placed(Fighter("right", 101), 2), Fighter("left", 301),
                            placed(Fighter("left", 301), 2), placed(Fighter("left", 301), 4)});
    const JsonObject turn = Round(units, 1, {{0, 1}}).Play(0).GetObject("turns")["children"][0];
    std::vector<i64> targets;
    for (const JsonObject& target : turn["targets"].Collection()) targets.push_back(target.As<i64>());
    EXPECT_EQ(targets, one.targets) << one.skill;
    const JsonObject light = turn["command"]["children"][0]["to"];
    EXPECT_NEAR(light["x"].As<double>(), one.x, 0.01) << one.skill;
    EXPECT_NEAR(light["z"].As<double>(), one.z, 0.01) << one.skill;
  }
}

// What the fight hurts more is what the enemy's own page calls its weakness.
TEST(Battle, ElementsAreAsTheEnemiesSay) {
  for (const JsonObject& enemy : World::Instance().Table("spirits", "enemies")) {
    const std::string own = enemy["element"].ToString();
    for (const std::string element : {"fire", "water", "wind", "thunder", "earth", "holy", "dark"}) {
      EXPECT_EQ(Beats(element, own), enemy["defense_" + element].As<i64>() < 0) << element << " on " << own;
    }
  }
}

// Where a story names no field, the battle takes place where it has just been told.
TEST(Battle, StoriesLeadToAFieldWithAFloor) {
  int battles = 0;
  for (const char* name : {"demo", "main-1-1-1"}) {
    for (const JsonObject& line : World::Instance().Story(name).Collection()) {
      if (!Is(line, "command", "battle")) continue;
      ++battles;
      EXPECT_TRUE(line["args"][1].ToString().starts_with("field_")) << name;
    }
  }
  EXPECT_GE(battles, 3);
}

}  // namespace

}  // namespace sandbox
