#include "sandbox/battle.h"

#include <gtest/gtest.h>

#include "sandbox/fighters.h"
#include "sandbox/states.h"
#include "sandbox/strategy.h"
#include "sandbox/world.h"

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

// Whatever a text promises stands among the effects, and nothing else does.
TEST(Battle, SkillsDoWhatTheirTextsSay) {
  constexpr std::pair<const char*, const char*> kWords[] = {
      {"物攻", "attack"},    {"魔攻", "mattack"},         {"物防", "defence"},   {"魔防", "mdefence"},
      {"会心", "critical"},  {"回避", "evasion"},         {"敏捷", "agi"},       {"眠らせ", "sleep"},
      {"動け", "paralysis"}, {"動きを止め", "paralysis"}, {"引きつけ", "guard"}, {"倒れなく", "endure"}};
  for (const char* table : {"skills", "special_skills"}) {
    for (const JsonObject& skill : World::Instance().Table("heroes", table)) {
      std::string text;
      for (const char* key : {"description", "active_skill_description", "passive_skill_description"})
        text += skill[key].ToString();
      std::set<std::string> promised, kept;
      for (const auto& [word, state] : kWords) {
        if (text.find(word) != text.npos) promised.insert(state);
      }
      if (skill["always_critical"].As<bool>()) kept.insert("critical");
      for (const JsonObject& effect : skill["effects"].Collection()) {
        const std::string state = effect["state"].ToString();
        if (state != "mends") kept.insert(state);
        EXPECT_FALSE(Put(Fighter("right", 101), state, effect["value"].As<i64>(), 1).empty()) << text;
      }
      EXPECT_EQ(promised, kept) << text;
    }
  }
}

// A hero and a friend against one foe, for a round.
TEST(Battle, StatesChangeTheFight) {
  constexpr i64 kHero = 0, kFriend = 1, kFoe = 2;
  const auto lost = [](const char* state, i64 who, i64 value, i64 whose, i64 life = 12000) {
    i64 sum = 0;
    for (i64 number = 0; number < 20; ++number) {
      JsonCollection units =
          JsonCollection::Of({Fighter("right", 101), Fighter("right", 101), Fighter("left", 301)});
      units.At(kFriend).Dictionary().Set("slot", 4);
      units.At(whose).Dictionary().Set("now_life", life);
      if (*state) Put(units.At(who).Dictionary(), state, value, 1);
      Round round(units, number, {});
      round.Play(0);
      sum += life - round.Units().At(whose)["now_life"].As<i64>();
    }
    return sum;
  };
  const i64 foe = lost("", 0, 0, kFoe), hero = lost("", 0, 0, kHero);
  ASSERT_GT(hero, 0);
  EXPECT_EQ(lost("", 0, 0, kFriend), 0);  // stands behind
  EXPECT_GT(lost("attack", kHero, 20, kFoe), foe);
  EXPECT_GT(lost("critical", kHero, 90, kFoe), foe);
  EXPECT_GT(lost("defence", kFoe, -40, kFoe), foe);
  EXPECT_LT(lost("defence", kFoe, 40, kFoe), foe);
  EXPECT_LT(lost("evasion", kHero, 90, kHero), hero / 2);
  for (const char* state : {"sleep", "paralysis"}) EXPECT_EQ(lost(state, kFoe, 0, kHero), 0) << state;
  EXPECT_EQ(lost("guard", kFriend, 0, kHero), 0);
  EXPECT_GT(lost("guard", kFriend, 0, kFriend), 0);
  EXPECT_EQ(lost("", 0, 0, kHero, 10), 20 * 10);
  EXPECT_EQ(lost("endure", kHero, 0, kHero, 10), 20 * 9);
}

// What a special skill leaves is there at once, for as many rounds as it says; some comes by chance.
TEST(Battle, SpecialSkillsLeaveTheirStates) {
  constexpr i64 kHero = 0, kFriend = 1, kFoe = 2;
  const struct {
    i64 skill, on;
    const char *list, *state, *rounds;
  } cases[] = {{1111, kFriend, "buff_details", "attack", "3"},
               {1123, kFoe, "debuff_details", "defence", "3"},
               {1213, kFriend, "buff_details", "endure", "2"},
               {1223, kHero, "buff_details", "guard", "3"},
               {1313, kFoe, "state_details", "sleep", "2"}};
  for (const auto& one : cases) {
    JsonDictionary found;
    for (i64 number = 0; number < 40 && found.IsNothing(); ++number) {
      JsonDictionary hero = Fighter("right", 101);
      hero.Set("special_skill_id", one.skill);
      Round round(JsonCollection::Of({hero, Fighter("right", 101), Fighter("left", 301)}), number, {{0, 1}});
      round.Play(0);
      found = FindIn(round.Units().At(one.on)[one.list].Collection(), "type", one.state);
    }
    EXPECT_EQ(found.GetObject("period_count").ToString(), one.rounds) << one.skill;
  }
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

// A weapon of another element than one's own helps against those who fear it, and a charm against a third one
// keeps its blows off.
TEST(Battle, WhatIsWornHasAnElement) {
  const auto lost = [](const char* whose, const char* key, i64 who) {
    i64 sum = 0;
    for (i64 number = 0; number < 20; ++number) {
      JsonCollection units = JsonCollection::Of({Fighter("right", 101), Fighter("left", 301)});
      if (*key) units.At(Is(units.At(0), "side", whose) ? 0 : 1).Dictionary().Set(key, 20);
      units.At(1).Dictionary().Set("attack_attribute_key", "water");
      Round round(units, number, {});
      round.Play(0);
      sum += 12000 - round.Units().At(who)["now_life"].As<i64>();
    }
    return sum;
  };
  constexpr i64 kHero = 0, kFoe = 1;
  const i64 foe = lost("right", "", kFoe), hero = lost("right", "", kHero);
  EXPECT_GT(lost("right", "attack_fire", kFoe), foe * 11 / 10);   // the hero's own
  EXPECT_GT(lost("right", "attack_earth", kFoe), foe * 14 / 10);  // water fears earth
  EXPECT_LT(lost("left", "defense_fire", kFoe), foe * 9 / 10);
  EXPECT_EQ(lost("left", "defense_earth", kFoe), foe);
  EXPECT_LT(lost("right", "defense_water", kHero), hero * 9 / 10);
}

// Who lies there stands up again; who has no soul left is gone.
TEST(Battle, OneSpecialSkillRaisesTheFallen) {
  constexpr i64 kSong = 1212, kLies = 1, kGone = 2;
  JsonCollection units = JsonCollection::Of(
      {Fighter("right", 105), Fighter("right", 101), Fighter("right", 101), Fighter("left", 301)});
  units.At(0).Dictionary().Set("special_skill_id", kSong);
  for (const i64 fallen : {kLies, kGone}) {
    units.At(fallen).Dictionary().Set("slot", fallen + 2);
    units.At(fallen).Dictionary().Set("now_life", 0);
  }
  units.At(kLies).Dictionary().Set("now_soul", 5);
  Round round(units, 1, {{0, 1}});
  const std::string told = Json::Serialize(JsonObject(round.Play(0)));
  EXPECT_NE(told.find(R"("revive":true)"), told.npos);
  EXPECT_GE(round.Units().At(kLies)["now_life"].As<i64>(), 6000);
  EXPECT_EQ(round.Units().At(kGone)["now_life"].As<i64>(), 0);
}

// The strongest spirits come in ways of their own.
TEST(Battle, BossesLeapAndFade) {
  std::string told;
  for (const JsonObject& boss : World::Instance().Table("spirits", "bosses")) {
    JsonDictionary enemy =
        EnemyFighter(JsonDictionary::Of({{"card_id", boss["card_id"]}, {"slot", 4}, {"level", 1}}));
    enemy.Set("known", JsonCollection::Of({}));
    told +=
        Json::Serialize(JsonObject(Round(JsonCollection::Of({Fighter("right", 101), enemy}), 1, {}).Play(0)));
  }
  for (const char* way : {"jump", "alpha", "move"})
    EXPECT_NE(told.find(std::string(R"("command_type":")") + way), told.npos) << way;
}

// Skills are seen in ways of their own, too.
TEST(Battle, SkillsAreShownInTheirWays) {
  constexpr i64 kLeader = 0, kSwallow = 10102, kLullaby = 10502;
  const auto told = [](i64 skill, i64 evasion) {
    std::string all;
    for (i64 number = 0; number < 20; ++number) {
      JsonCollection units = JsonCollection::Of({Fighter("right", 101), Fighter("left", 301)});
      if (skill != 0) units.At(kLeader).Dictionary().Set("known", JsonCollection::Of({skill}));
      units.At(1).Dictionary().Set("evasion", evasion);
      all += Json::Serialize(JsonObject(Round(units, number, {}).Play(0)));
    }
    return all;
  };
  const struct {
    std::string told;
    const char* shown;
  } cases[] = {{told(kSwallow, 0), R"("follow":true)"},
               {told(kSwallow, 0), R"("offscreen":true)"},
               {told(kLullaby, 0), R"("effect_type":"screen")"},
               {told(0, 90), R"("voice_type":"miss")"}};
  for (const auto& one : cases) EXPECT_NE(one.told.find(one.shown), one.told.npos) << one.shown;
  EXPECT_EQ(told(0, 0).find("miss"), std::string::npos);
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
