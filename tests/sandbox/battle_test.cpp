#include "sandbox/battle.h"

#include <gtest/gtest.h>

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

// What the fight hurts more is what the enemy's own page calls its weakness.
TEST(Battle, ElementsAreAsTheEnemiesSay) {
  for (const JsonObject& enemy : World::Instance().Table("spirits", "enemies")) {
    const std::string own = enemy["element"].ToString();
    for (const std::string element : {"fire", "water", "wind", "thunder", "earth", "holy", "dark"}) {
      EXPECT_EQ(Beats(element, own), enemy["defense_" + element].As<i64>() < 0) << element << " on " << own;
    }
  }
}

}  // namespace

}  // namespace sandbox
