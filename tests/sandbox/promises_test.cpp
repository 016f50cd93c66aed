#include <gtest/gtest.h>

#include <functional>

#include "sandbox/battle.h"
#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/fighters.h"
#include "sandbox/states.h"
#include "sandbox/terms.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

// Whatever a text promises of something has to happen to whoever has it or uses it.
class Promises : public testing::Test, protected test::StandingClock, protected test::InTown {
 protected:
  // A number that would be told, were something done now.
  i64 WouldBe(const std::function<i64(Town&)>& look) {
    Town later(Copy(town.state));
    return look(later);
  }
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
  const JsonDictionary unit = OwnFighter(town.HeroRecord(hero), 0, true);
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

// The hero's page adds these to what he is without them.
TEST_F(Promises, WhatARuneGivesIsToldWithItsEffect) {
  const JsonDictionary hero = town.GainHero(10125002);
  for (const JsonObject& rune : World::Instance().Table("runes", "runes")) {
    JsonDictionary(hero).Set("runes", JsonCollection::Of({rune["rune_id"]}));
    const JsonDictionary record = town.HeroRecord(hero);
    i64 life = record.GetObject("base")["max_hp"].As<i64>();
    for (const JsonObject& effect : record.GetObject("rune_effects").Collection())
      life += effect["max_hp"].As<i64>();
    EXPECT_EQ(life, Number(record, "max_hp")) << rune["rune_name"].ToString();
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

// Every number of a piece changes something that fights read, and an accessory does not only help against an
// element.
TEST_F(Promises, EquipmentCounts) {
  constexpr std::string_view kNumbers[] = {"hp",  "attack", "mattack",  "defense", "mdefense",
                                           "agi", "luk",    "critical", "evasion"};
  constexpr i64 kAccessory = 2;
  const JsonDictionary hero = town.GainHero(10125002);
  const Numbers before = NumbersOf(town, hero);
  for (const JsonObject& type : World::Instance().Table("equipment", "equipment")) {
    const JsonDictionary piece = town.GainEquipment(type["equipment_id"]);
    town.Equip(hero, piece, type["part_slot"].As<i64>());
    int more = 0, said = 0;
    for (const auto& [word, number] : NumbersOf(town, hero)) more += number > before.at(word);
    for (const auto& [key, value] : type.Dictionary())
      said += key.starts_with("attack_") || key.starts_with("defense_") ||
              std::ranges::find(kNumbers, key) != std::end(kNumbers);
    EXPECT_EQ(more, said) << type["equipment_name"].ToString();
    if (Is(type, "part_type", kAccessory)) EXPECT_GE(more, 2) << type["equipment_name"].ToString();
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
      JsonDictionary unit = OwnFighter(town.HeroRecord(hero), 0, true);
      unit.Set("known", JsonCollection::Of({skill}));
      unit.Set("skill_levels", JsonDictionary::Of({{std::to_string(skill), level}}));
      unit.Set("agi", 999);
      unit.Set("now_life", 100);
      const JsonDictionary foe =
          EnemyFighter(JsonDictionary::Of({{"card_id", 30111001}, {"slot", 0}, {"level", 60}}));
      const JsonObject turn = Round(JsonCollection::Of({unit, foe}), number, {}).Play(0).GetObject("turns");
      const std::string told = Json::Serialize(turn["children"][0]);
      const std::size_t at = told.find(R"("value":)");
      if (turn["children"][0]["skill_id"].As<i64>() > 0) sum += std::atoll(told.c_str() + at + 8);
    }
    return sum;
  };
  for (const i64 skill : {kBlow, kHealing}) EXPECT_GT(done(skill, 20), done(skill, 1) * 13 / 10) << skill;
}

// --- Things, and what they are given for.

class ThingsTest : public Promises {
 protected:
  static i64 Sum(const JsonCollection& records, const char* key) {
    i64 sum = 0;
    for (const JsonObject& record : records) sum += record[key].As<i64>();
    return sum;
  }
  JsonObject Win(Town& asked, i64 quest, i64 jewels) {
    if (jewels > 0) {
      Ask(asked, "Quest.daily_enter", {quest, 0, false, jewels, false});
    } else {
      Ask(asked, "Quest.main_enter", {quest, 0, false, 0, 0, 0, false});
    }
    return Ask(asked, "Quest.tutorial_finish");
  }
  i64 Engraved(Town& asked) {
    const JsonObject piece = asked.GainEquipment(10101101).GetObject("equipment_seq_id");
    const JsonObject needed = Ask(asked, "Facility.get_runes_resource", {piece}).Collection().At(0);
    JsonDictionary price = JsonDictionary::Of({});
    for (const std::string what : {"money", "resource_1", "resource_2", "resource_3", "resource_4"})
      price.Set(what, needed["need_" + what]);
    return Ask(asked, "Facility.set_rune", {piece, 11, price})["runes"]
        .Collection()
        .At(0)["rune_id"]
        .As<i64>();
  }
  i64 Forged(Town& asked) {
    const JsonDictionary recipe = World::Instance().Equipment(10103201).GetObject("recipe").Dictionary();
    asked.GainItem(recipe.GetObject("material_id_1"), 9);
    asked.GainItem(recipe.GetObject("material_id_2"), 9);
    JsonDictionary price = JsonDictionary::Of({});
    for (const std::string what : {"resource_1", "resource_2", "resource_3", "resource_4"})
      price.Set(what, recipe.GetObject("need_" + what));
    return Ask(asked, "Facility.produce", {recipe.GetObject("recipe_id"), price})["equipment_level"]
        .As<i64>();
  }
  // By kind, where somebody who uses one would see it.
  std::function<i64(Town&)> Cause(i64 kind) {
    constexpr i64 kStage = 102203, kFlowers = 206101;
    switch (kind) {
      case 3001:
        return [&](Town& asked) { return Engraved(asked); };
      case 3101:
        return [&](Town& asked) { return Forged(asked); };
      case 3201:
      case 3202:
      case 3203:
        return [&](Town& asked) {
          const JsonObject status = asked.UserBlock().GetObject("status");
          return status["background_1"].As<i64>() + status["background_2"].As<i64>();
        };
      case 3301:
        return [&](Town& asked) {
          return Ask(asked, "Facility.get_building", {"strategy"})["strategy_data"]["strategy_point"]
              .As<i64>();
        };
      case 3402:
        return [&](Town& asked) { return Win(asked, kStage, 0)["card_exp"].As<i64>(); };
      case 3403:
        return [&](Town& asked) { return Win(asked, kStage, 0)["money"].As<i64>(); };
      case 3410:
        return [&](Town& asked) { return Sum(Win(asked, kFlowers, 1)["drop"].Collection(), "quantity"); };
      case 3501:
        return [&](Town& asked) { return asked.List("rooms").At(0)["eight_crow_id"].As<i64>(); };
      case 3601:
        return [&](Town& asked) { return FestivalPart(asked, 36).Rest(); };
      case 3802:
        return [&](Town& asked) {
          const JsonCollection heroes = asked.List("cards");
          return Sum(heroes, "soul") + Sum(heroes, "exp") +
                 Sum(asked.state.GetObject("tower")["crew"].Collection(), "hp");
        };
      case 5001:
        return [&](Town& asked) { return Ask(asked, "Gacha.get_need_magic")["need_magic"].As<i64>(); };
      default:
        return {};
    }
  }
};

TEST_F(ThingsTest, EveryThingDoesSomethingWhenItIsUsed) {
  // Somebody who stays at home is tired and wounded.
  const JsonObject hero = town.List("cards").At(town.List("cards").Count() - 1)["card_seq_id"];
  JsonDictionary(town.Hero(hero)).Set("soul", 0);
  Ask("BattleTower.get_information");
  JsonDictionary(town.state.GetObject("tower").Dictionary())
      .Set("crew", JsonCollection::Of({JsonDictionary::Of({{"card_seq_id", hero}, {"hp", 1}})}));
  town.Resources().Set("magic", 1000);
  Ask("Gacha.draw_generation_1", {10115001, 10315001, 0});
  Ask("Facility.unassign_all", {"smithy"});  // then things cost what the tables say
  for (const JsonObject& item : World::Instance().Table("items", "items")) {
    if (item["can_use"].As<i64>() != 1) continue;
    const std::string name = item["item_name"].ToString();
    const JsonObject id = item["item_id"];
    const auto cause = Cause(item["sub_category"].As<i64>());
    if (!cause) {
      ADD_FAILURE() << "nothing shows that somebody has used " << name;
      continue;
    }
    if (town.Quantity(id) == 0) town.GainItem(id, 1);
    town.Status().Set("background_1", Is(item, "item_id", 3203003) ? 3203004 : 3203003);
    town.Status().Set("background_2", Is(item, "item_id", 32020001) ? 32020000 : 32020001);
    const i64 before = WouldBe(cause), held = town.Quantity(id);
    Town used(Copy(town.state));
    EXPECT_NE(Ask(used, "ItemBox.use", {id, 1})["message"].ToString(), "") << name;
    EXPECT_NE(cause(used), before) << name;
    EXPECT_LE(used.Quantity(id), held) << name;
  }
}

TEST_F(ThingsTest, MedicineAndScrollsAreKeptWhereNobodyNeedsThem) {
  constexpr i64 kScroll = 38020004, kHerb = 38020002;
  for (const JsonObject& hero : town.List("cards")) {
    hero.Dictionary().Set("soul", hero["max_soul"]);
    if (hero["main_card"].As<bool>()) town.SetLevel(hero.Dictionary(), hero["max_level"].As<i64>() - 1);
  }
  JsonDictionary sleeper = town.GainHero(10125002);
  Merge(sleeper, JsonDictionary::Of({{"location", 6}, {"soul", 0}}));
  town.GainItem(kScroll, 500);
  const i64 scrolls = town.Quantity(kScroll), herbs = town.Quantity(kHerb);
  Ask("ItemBox.use", {kScroll, scrolls});
  const i64 left = town.Quantity(kScroll);
  EXPECT_GT(left, 0);
  EXPECT_LT(left, scrolls);
  EXPECT_EQ(Ask("ItemBox.use", {kScroll, 1})["message"].ToString(), "お伽番は、もう最大Lvです。");
  EXPECT_EQ(Ask("ItemBox.use", {kHerb, herbs})["message"].ToString(), "いま、いやす相手はいません。");
  EXPECT_EQ(town.Quantity(kScroll), left);
  EXPECT_EQ(town.Quantity(kHerb), herbs);
}

TEST_F(ThingsTest, LightsShortenTheWaitForABirth) {
  constexpr i64 kWhite = 50010001, kRainbow = 50010005, kFire = 50030001;
  town.Resources().Set("magic", 1000);
  const auto bear = [&](const JsonObject& light) {
    return Ask("Gacha.draw_generation_1", {10315001, 10615001, light});
  };
  Ask("ItemBox.use", {kRainbow, 1});
  bear(0);
  const i64 fires = town.Quantity(kFire);
  EXPECT_EQ(bear(kFire)["need_magic"].As<i64>(), 0);
  EXPECT_EQ(town.Quantity(kFire), fires) << "the first one of the day costs nothing, also after a rainbow";
  EXPECT_EQ(bear(kFire)["need_magic"].As<i64>(), 0);
  EXPECT_EQ(town.Quantity(kFire), fires - 1);
  Ask("ItemBox.use", {kWhite, 1});
  EXPECT_EQ(bear(0)["need_magic"].As<i64>(), 60);
  Ask("ItemBox.use", {kRainbow, 1});
  const JsonObject rare = bear(0);
  EXPECT_EQ(rare["need_magic"].As<i64>(), 0);
  EXPECT_EQ(rare["cards"].Collection().At(0)["rarity"].As<i64>(), 5) << "usually theirs have four stars";
  EXPECT_EQ(bear(0)["need_magic"].As<i64>(), 60) << "it shines once";
}

TEST_F(ThingsTest, EveryGiftPleasesAndMostOfAllWhoLovesIt) {
  for (const JsonObject& gift : World::Instance().Table("gifts", "gifts")) {
    const JsonCollection lovers = gift["loved_by"].Collection();
    town.GainItem(gift["item_id"], 3);
    const auto grown = [&](const JsonObject& cardId) {
      const JsonDictionary hero = town.GainHero(cardId);
      Ask("CardGift.give_gift", {hero.GetObject("card_seq_id"), gift["item_id"], 1});
      return Number(hero, "trust_exp");
    };
    constexpr i64 kTokiwa = 10315001, kKurogane = 10215001;
    const JsonObject other = Is(gift, "item_id", 16010005) ? kKurogane : kTokiwa;
    ASSERT_GT(lovers.Count(), 0u);
    EXPECT_GE(grown(other), gift["trust_exp"].As<i64>()) << gift["item_name"].ToString();
    EXPECT_GT(grown(lovers.At(0)), grown(other)) << gift["item_name"].ToString();
  }
}

TEST_F(ThingsTest, APlainGiftDisappointsOnlyWhoKnowsTheGiver) {
  constexpr i64 kTokiwa = 10315001, kDumplings = 16010002, kAtALoss = 1;
  const JsonDictionary hero = town.GainHero(kTokiwa);
  town.GainItem(kDumplings, 2);
  const auto isAtALoss = [&] {
    return Is(Ask("CardGift.give_gift", {hero.GetObject("card_seq_id"), kDumplings, 1}).Dictionary(),
              "likes_and_dislikes", kAtALoss);
  };
  EXPECT_FALSE(isAtALoss());
  town.GainTrust(hero, 500);
  EXPECT_TRUE(isAtALoss());
}

// --- Buildings and seeds.

class BuildingsTest : public Promises {
 protected:
  using Look = std::function<i64(Town&)>;

  // What is needed of the resources, all four of which are there.
  static JsonDictionary Price(const JsonObject& needed) {
    JsonDictionary price = JsonDictionary::Of({});
    for (const std::string resource : {"resource_1", "resource_2", "resource_3", "resource_4"})
      price.Set(resource, needed["need_" + resource]);
    return price;
  }
  i64 Harvest(Town& asked, const JsonObject& seed, i64 resources = 0) {
    const JsonDictionary given = JsonDictionary::Of({{"resource_1", resources}});
    asked.GainItem(seed["item_id"], 1);
    asked.Gain(given);
    const JsonObject bed = Ask(asked, "Facility.start_plant", {2, seed["item_id"], given});
    EXPECT_EQ(bed["rest_time"].As<i64>(), seed["need_time"].As<i64>());
    time.Advance(seed["need_time"].As<double>());
    const i64 before = asked.Quantity(seed["finish_item_id"]);
    Ask(asked, "Facility.harvest", {2});
    return asked.Quantity(seed["finish_item_id"]) - before;
  }
  JsonObject Recipe(Town& asked) { return Ask(asked, "Facility.get_all_recipes").Collection().At(0); }
  i64 BestOf(Town& asked, int pieces) {
    const JsonObject recipe = Recipe(asked);
    const JsonDictionary price = Price(recipe);
    i64 best = 0;
    for (int piece = 0; piece < pieces; ++piece) {
      asked.Gain(price);
      for (const std::string number : {"1", "2"}) {
        if (const JsonObject material = recipe["material_id_" + number]; !material.IsNothing())
          asked.GainItem(material, recipe["quantity_" + number].As<i64>());
      }
      const JsonObject made = Ask(asked, "Facility.produce", {recipe["recipe_id"], price});
      best += made["equipment_level"].As<i64>() == made["max_level"].As<i64>();
    }
    return best;
  }
  Look InStrategyHall(const char* what) {
    return [=, this](Town& asked) {
      return Ask(asked, "Facility.get_building", {"strategy"})["strategy_data"][what].As<i64>();
    };
  }
  // One for each number that the text of a level names.
  std::vector<Look> Causes(const std::string& building) {
    if (building == "storage")
      return {[](Town& asked) { return Number(asked.Resources(), "max_resource_3"); }};
    if (building == "strategy")
      return {InStrategyHall("strategy_point"), InStrategyHall("max_expandable_card_times")};
    if (building == "garden") {
      return {[this](Town& asked) {
        i64 sum = 0;  // of what were a hundred without the garden's help
        for (int time = 0; time < 50; ++time)
          sum += Harvest(asked, World::Instance().Table("seeds", "seeds").At(0));
        return sum;
      }};
    }
    if (building == "smithy") return {[this](Town& asked) { return BestOf(asked, 100); }};
    if (building == "pavilion") {
      return {[this](Town& asked) {
        constexpr i64 kPercent = 60;  // an hour and forty minutes for a hundred of soul
        return -Ask(asked, "Facility.estimate_time_resource", {1, 1, 0, 100})["need_time"].As<i64>() /
               kPercent;
      }};
    }
    return {};
  }
  void BuildUp(const JsonObject& id, i64 level) {
    JsonDictionary house = FindIn(town.List("buildings"), "building_id", id);
    Merge(house,
          JsonDictionary::Of({{"level", level}, {"state", "1"}, {"assign_cards", JsonCollection::Of({})}}));
    Town::EndIn(house, 0);
    Ask("Facility.complete_upgrade", {id});
  }
  static std::vector<i64> NumbersIn(const std::string& text) {
    std::vector<i64> numbers;
    for (std::size_t at = 0; (at = text.find_first_of("0123456789", at)) != text.npos;) {
      numbers.push_back(std::atoll(text.c_str() + at));
      at = text.find_first_not_of("0123456789", at);
    }
    return numbers;
  }
};

// What a level names is what it adds to the level before; a share stands for all that there were.
TEST_F(BuildingsTest, EveryLevelGivesWhatItNamesAndMoreThanTheLast) {
  for (const JsonObject& building : World::Instance().Table("places", "buildings")) {
    const JsonObject id = building["building_id"];
    const std::vector<Look> causes = Causes(id.ToString());
    std::vector<i64> before, saidBefore;
    for (const JsonObject& level : building["levels"].Collection()) {
      const std::string text = level["ability"].ToString();
      const std::vector<i64> said = NumbersIn(text);
      const bool isShare = text.find("％") != text.npos;
      ASSERT_EQ(said.size(), causes.size()) << id.ToString() << ": " << text;
      BuildUp(id, level["level"].As<i64>());
      std::vector<i64> now;
      for (const Look& cause : causes) now.push_back(WouldBe(cause));
      for (std::size_t at = 0; at < before.size(); ++at) {
        EXPECT_EQ(now[at] - before[at], said[at] - (isShare ? saidBefore[at] : 0)) << text;
        EXPECT_GT(now[at], before[at]) << text;
      }
      before = now;
      saidBefore = said;
    }
  }
}

TEST_F(BuildingsTest, WhatIsNeededTellsWhereItIsFound) {
  for (const JsonObject& type : World::Instance().Table("equipment", "equipment")) {
    for (const char* material : {"material_id_1", "material_id_2"}) {
      const JsonObject id = type["recipe"].Dictionary().GetObject(material);
      if (id.IsNothing()) continue;
      EXPECT_FALSE(World::Instance().Item(id).GetObject("found").ToString().empty()) << id.ToString();
    }
  }
}

TEST_F(BuildingsTest, EveryHelperHelps) {
  const std::map<std::string, Look> causes = {
      {"garden", Causes("garden")[0]},
      {"smithy", [this](Town& asked) { return -Recipe(asked)["need_resource_1"].As<i64>(); }}};
  for (const JsonObject& building : World::Instance().Table("places", "buildings")) {
    const std::string id = building["building_id"].ToString(), text = building["ability_text"].ToString();
    if (text.empty()) continue;
    ASSERT_TRUE(causes.contains(id)) << text;
    BuildUp(id, 15);
    i64 before = WouldBe(causes.at(id));
    for (i64 helper = 0; helper < 4; ++helper) {
      Ask("Facility.assign", {id, town.GainHero(10125002).GetObject("card_seq_id"), 0});
      const i64 now = WouldBe(causes.at(id));
      EXPECT_GT(now, before) << text << helper;
      before = now;
    }
  }
}

TEST_F(BuildingsTest, APlaceThatWasBoughtTooManyIsPaidBack) {
  constexpr i64 kBeforeTheFourth = 11, kPrice = 100;
  BuildUp("garden", kBeforeTheFourth);
  const auto places = [&] { return Ask("Facility.get_building", {"garden"})["current"]["assign_capacity"]; };
  for (i64 place = places().As<i64>() + 1; place <= 4; ++place)
    Ask("Facility.expand_assign", {"garden", place});
  JsonDictionary own = town.Resources();
  for (const char* resource : {"money", "resource_1", "resource_2", "resource_3", "resource_4"})
    own.Set(resource, 9'999'999);
  const JsonObject next = Ask("Facility.get_building", {"garden"})["next"];
  if (const JsonObject id = next["need_material_id"]; id.As<i64>() > 0)
    town.GainItem(id, next["material_quantity"].As<i64>());
  const i64 beads = Number(own, "magic");
  Ask("Facility.upgrade_building", {"garden", kBeforeTheFourth + 1});
  EXPECT_EQ(places().As<i64>(), 4);
  EXPECT_EQ(Number(own, "magic") - beads, kPrice);
}

TEST_F(BuildingsTest, KeepersLearnAndGrowFonder) {
  constexpr i64 kHayate = 10125002, kShion = 10625002;
  for (const JsonObject& building : World::Instance().Table("places", "buildings")) {
    const JsonObject id = building["building_id"];
    if (building["ability_text_2"].ToString().empty()) continue;
    BuildUp(id, 2);
    town.state.Set("love", JsonCollection::Of({}));
    const JsonDictionary one = town.GainHero(kHayate), other = town.GainHero(kShion);
    const JsonCollection pair =
        JsonCollection::Of({one.GetObject("card_seq_id"), other.GetObject("card_seq_id")});
    Ask("Facility.start_guard", {id, pair});
    time.Advance(7200);
    Ask("Facility.complete_guard", {id});
    EXPECT_GT(std::min(Number(one, "exp"), Number(other, "exp")), 0);
    EXPECT_GT(Ask("CardLove.get_love", {kHayate, kShion})["card_love"].As<i64>(), 0);
  }
}

TEST_F(BuildingsTest, EverySeedBearsWhatItsTextNames) {
  for (const JsonObject& seed : World::Instance().Table("seeds", "seeds")) {
    const i64 plain = Harvest(town, seed);
    EXPECT_GE(plain, seed["finish_quantity"].As<i64>()) << seed["item_name"].ToString();
    EXPECT_GT(Harvest(town, seed, 1000), plain) << seed["item_name"].ToString();
    EXPECT_EQ(World::Instance().Item(seed["finish_item_id"]).GetObject("item_name").ToString(),
              seed["finish_item_name"].ToString());
  }
}

// --- The palace, and what hangs in the halls.

TEST_F(BuildingsTest, NeighboursWhoWerePraisedAnswerTheNextDay) {
  constexpr double kDay = 86400;
  constexpr i64 kBeans = 70001, kChess = 70006;
  town = Town(Town::Begin("new_player"));
  const auto known = [&](const char* list) {
    std::string ids;
    for (const JsonObject& one : Ask("Palace.get_all_target_users")[list].Collection())
      ids += one["target_user_id"].ToString() + " ";
    return ids;
  };
  const auto praised = [&] {
    return Ask("Palace.get_map_settings")["publishing_status"]["be_liked_total"].As<i64>();
  };
  for (const i64 who : {kBeans, kChess}) Ask("Palace.add_like", {who, 1});
  EXPECT_THROW(Ask("Palace.add_like", {kBeans, 1}), Refused);
  EXPECT_EQ(known("liked"), "70006 70001 ");
  EXPECT_EQ(praised(), 0);
  time.Advance(kDay);
  EXPECT_EQ(praised(), 2);
  EXPECT_EQ(praised(), 2) << "each comes once";
  EXPECT_EQ(known("be_liked").size(), known("liked").size());
  EXPECT_FALSE(Ask("Palace.get_target_info", {kBeans, 1})["user_appendix"]["like_flag"].As<bool>());
  Ask("Palace.add_like", {kBeans, 1});
  EXPECT_EQ(known("liked"), "70001 70006 ");
  time.Advance(kDay);
  EXPECT_EQ(praised(), 3);
}

TEST_F(BuildingsTest, TheGramophonesSongIsHeardAtHomeWhileItStands) {
  const auto song = [&] {
    return town.UserBlock().GetObject("status")["bgm_player_status"][0]["bgm_file_name"].ToString();
  };
  town = Town(Town::Begin("new_player"));
  const std::string usual = song();
  town.GainItem(kGramophone, 1);
  const JsonObject piece = Ask("Palace.set_object", {1, kGramophone, 6, 7, false});
  EXPECT_NE(song(), usual);
  Ask("Palace.unset_object", {piece["figurine_id"]});
  EXPECT_EQ(song(), usual);
}

TEST_F(BuildingsTest, APictureThatIsTakenDownIsKept) {
  constexpr i64 kVeranda = 3203003, kNight = 32010001, kSpringScroll = 4005;
  town = Town(Town::Begin("new_player"));
  town.Resources().Set("battle_coin", 999);
  EXPECT_THROW(Ask("ItemShop.buy", {kSpringScroll, 1}), Refused) << "it hangs there from the first day";
  town.GainItem(kNight, 1);
  for (const i64 scroll : {kNight, kVeranda}) {
    Ask("ItemBox.use", {scroll, 1});
    EXPECT_EQ(Number(town.Status(), "background_1"), scroll);
  }
}

}  // namespace
}  // namespace sandbox
