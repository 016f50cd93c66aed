#include <gtest/gtest.h>

#include "sandbox/battle.h"
#include "sandbox/feature.h"
#include "sandbox/states.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

// Whatever a text promises of something has to happen to whoever has it or uses it.
class Promises : public testing::Test, protected test::StandingClock {
 protected:
  Town town{Town::Begin()};
};

using Numbers = std::map<std::string, i64>;

// A fighter's numbers by the words that texts have for them.
Numbers NumbersOf(const Town& town, const JsonDictionary& hero) {
  constexpr std::pair<const char*, const char*> kStates[] = {
      {"物攻", "attack"}, {"魔攻", "mattack"},  {"物防", "defence"}, {"魔防", "mdefence"},
      {"敏捷", "agi"},    {"会心", "critical"}, {"回避", "evasion"}, {"回復", "mends"}};
  constexpr std::pair<const char*, const char*> kElements[] = {
      {"火", "fire"},  {"水", "water"}, {"木", "wind"}, {"金", "thunder"},
      {"土", "earth"}, {"陽", "holy"},  {"陰", "dark"}};
  const JsonDictionary unit = Round::Own(town.HeroRecord(hero), 0, true);
  Numbers numbers{{"体力", Number(unit, "max_life")}};
  for (const auto& [word, state] : kStates) numbers[word] = Strength(unit, state);
  for (const auto& [word, element] : kElements) {
    numbers[word + std::string("の攻め")] = Number(unit, std::string("attack_") + element);
    numbers[word + std::string("の守り")] = Number(unit, std::string("defense_") + element);
  }
  return numbers;
}

// All that the text names is more than before, and it names something.
void ExpectKept(const std::string& text, const Numbers& before, const Numbers& after) {
  bool isSaid = false;
  for (const auto& [word, number] : after) {
    const bool isMeant =
        text.find(word) != text.npos && !(word == "体力" && text.find("体力が少し回復") != text.npos);
    if (!isMeant) continue;
    isSaid = true;
    EXPECT_GT(number, before.at(word)) << word << " in: " << text;
  }
  EXPECT_TRUE(isSaid) << text;
}

TEST_F(Promises, RunesHelpWhoBearsThemAndWhoWearsThem) {
  JsonDictionary hero = town.GainHero(10125002);
  const JsonDictionary sword = town.GainEquipment(10101101);
  town.SetLevel(hero, 30);
  hero.Set("runes", JsonCollection::Of({}));
  town.Equip(hero, sword, 0);
  const Numbers before = NumbersOf(town, hero);
  for (const JsonObject& rune : World::Instance().Table("runes", "runes")) {
    for (const JsonDictionary& bearer : {hero, sword}) {
      JsonDictionary(bearer).Set("runes", JsonCollection::Of({rune["rune_id"]}));
      ExpectKept(rune["description"].ToString(), before, NumbersOf(town, hero));
      JsonDictionary(bearer).Set("runes", JsonCollection::Of({}));
    }
  }
}

// A set does what its runes do not do alone, also when one of them is finer than it has to be.
TEST_F(Promises, SetsOfRunesHelp) {
  JsonDictionary hero = town.GainHero(10125002);
  town.SetLevel(hero, 30);
  hero.Set("runes", JsonCollection::Of({}));
  for (const char* kind : {"rune_effects", "rune_special_effects"}) {
    for (const JsonObject& set : World::Instance().Table("runes", kind)) {
      Numbers apart = NumbersOf(town, hero);
      const Numbers none = apart;
      JsonCollection runes = JsonCollection::Of({});
      for (const char* key : {"rune_id1", "rune_id2", "rune_id3"}) {
        if (set[key].IsNothing()) continue;
        const i64 id = set[key].As<i64>() + (runes.Count() == 0 ? 1 : 0);
        hero.Set("runes", JsonCollection::Of({std::to_string(id)}));
        for (const auto& [word, number] : NumbersOf(town, hero)) apart[word] += number - none.at(word);
        runes.AddObject(std::to_string(id));
      }
      hero.Set("runes", runes);
      ExpectKept(set["effect_name"].ToString(), apart, NumbersOf(town, hero));
      hero.Set("runes", JsonCollection::Of({}));
    }
  }
}

// Beside what it does against an element, every accessory changes something that fights read.
TEST_F(Promises, AccessoriesCount) {
  const JsonDictionary hero = town.GainHero(10125002);
  const Numbers before = NumbersOf(town, hero);
  for (const JsonObject& type : World::Instance().Table("equipment", "equipment")) {
    if (type["part_type"].As<i64>() != 2) continue;
    const JsonDictionary piece = town.GainEquipment(type["equipment_id"]);
    town.Equip(hero, piece, 2);
    int more = 0;
    for (const auto& [word, number] : NumbersOf(town, hero)) more += number > before.at(word);
    EXPECT_GE(more, 2) << type["equipment_name"].ToString();
    town.TakeOff(piece);
  }
}

TEST_F(Promises, PassiveSkillsCountWhileTheyAreSet) {
  constexpr i64 kAlways = 1;
  const JsonDictionary hero = town.GainHero(10125002);
  town.SetLevel(hero, 30);
  const auto with = [&](const JsonObject& id, i64 isSet, i64 level) {
    JsonDictionary(hero).Set("skills", JsonCollection::Of({JsonDictionary::Of({{"skill_seq_id", 1},
                                                                               {"skill_id", id},
                                                                               {"level", level},
                                                                               {"release_status", 1},
                                                                               {"equip_status", isSet}})}));
    return NumbersOf(town, hero);
  };
  int skills = 0;
  for (const JsonObject& skill : World::Instance().Table("heroes", "skills")) {
    if (skill["passive_skill_condition_type"].As<i64>() != kAlways) continue;
    const JsonObject id = skill["passive_skill_id"];
    const std::string text = skill["passive_skill_description"].ToString();
    ExpectKept(text, with(id, 0, 1), with(id, 1, 1));
    EXPECT_NE(with(id, 1, 1), with(id, 1, 20)) << "奥義Lv: " << text;
    ++skills;
  }
  EXPECT_GT(skills, 20);
}

// A skill that has been taught more hurts and heals more.
TEST_F(Promises, SkillLevelsCountInFights) {
  constexpr i64 kBlow = 10101, kHealing = 10601;
  const auto done = [&](i64 skill, i64 level) {
    i64 sum = 0;
    for (i64 number = 0; number < 60; ++number) {
      JsonDictionary hero = town.GainHero(10125002);
      town.SetLevel(hero, 30);
      JsonDictionary unit = Round::Own(town.HeroRecord(hero), 0, true);
      unit.Set("known", JsonCollection::Of({skill}));
      unit.Set("skill_levels", JsonDictionary::Of({{std::to_string(skill), level}}));
      unit.Set("agi", 999);
      unit.Set("now_life", 100);
      const JsonDictionary foe =
          Round::Enemy(JsonDictionary::Of({{"card_id", 30111001}, {"slot", 0}, {"level", 60}}));
      const JsonObject turn = Round(JsonCollection::Of({unit, foe}), number, {}).Play(0).GetObject("turns");
      const std::string told = Json::Serialize(turn["children"][0]);
      const std::size_t at = told.find(R"("value":)");
      if (turn["children"][0]["skill_id"].As<i64>() > 0) sum += std::atoll(told.c_str() + at + 8);
    }
    return sum;
  };
  for (const i64 skill : {kBlow, kHealing}) EXPECT_GT(done(skill, 20), done(skill, 1) * 13 / 10) << skill;
}

}  // namespace
}  // namespace sandbox
