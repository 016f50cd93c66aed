#include <gtest/gtest.h>

#include <functional>

#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "support/standing_clock.h"

// What the texts of the game promise happens: having or using a thing changes the number that its text names.
namespace sandbox {
namespace {

class PromisesTest : public testing::Test, protected test::StandingClock {
 protected:
  JsonObject Ask(Town& asked, const std::string& command, std::vector<JsonObject> args = {}) {
    const JsonCollection list = JsonCollection::Of(std::move(args));
    Call call{command, list, asked, account, SANDBOX_ANSWERS};
    return Commands::Find(command)(call);
  }
  JsonObject Ask(const std::string& command, std::vector<JsonObject> args = {}) {
    return Ask(town, command, std::move(args));
  }
  // A number that would be told, were something done now.
  i64 WouldBe(const std::function<i64(Town&)>& look) {
    Town later(Copy(town.state));
    return look(later);
  }

  Town town{Town::Begin()};
  JsonDictionary account = JsonDictionary::Of({{"user_id", 10001}, {"nickname", "灯火"}});
};

// --- Things.

class ThingsTest : public PromisesTest {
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
  JsonDictionary(town.state.GetObject("tower").Dictionary())
      .Set("crew", JsonCollection::Of({JsonDictionary::Of({{"card_seq_id", hero}, {"hp", 1}})}));
  for (const char* picture : {"background_1", "background_2"}) town.Status().Set(picture, 0);
  town.Resources().Set("magic", 1000);
  Ask("Gacha.draw_generation_1", {10115001, 10315001, 0});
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
    const i64 before = WouldBe(cause), held = town.Quantity(id);
    Town used(Copy(town.state));
    Ask(used, "ItemBox.use", {id, 1});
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
  town.GainItem(kScroll, 500);
  const i64 scrolls = town.Quantity(kScroll), herbs = town.Quantity(kHerb);
  Ask("ItemBox.use", {kScroll, scrolls});
  Ask("ItemBox.use", {kHerb, herbs});
  EXPECT_GT(town.Quantity(kScroll), 0);
  EXPECT_LT(town.Quantity(kScroll), scrolls);
  EXPECT_EQ(town.Quantity(kHerb), herbs);
}

TEST_F(ThingsTest, LightsShortenTheWaitForABirth) {
  constexpr i64 kWhite = 50010001, kRainbow = 50010005, kFire = 50030001;
  town.Resources().Set("magic", 1000);
  const auto bear = [&](const JsonObject& light) {
    return Ask("Gacha.draw_generation_1", {10315001, 10615001, light});
  };
  const i64 fires = town.Quantity(kFire);
  EXPECT_EQ(bear(kFire)["need_magic"].As<i64>(), 0);
  EXPECT_EQ(town.Quantity(kFire), fires) << "the first one of the day costs nothing";
  EXPECT_EQ(bear(kFire)["need_magic"].As<i64>(), 0);
  EXPECT_EQ(town.Quantity(kFire), fires - 1);
  Ask("ItemBox.use", {kWhite, 1});
  EXPECT_EQ(bear(0)["need_magic"].As<i64>(), 60);
  Ask("ItemBox.use", {kRainbow, 1});
  EXPECT_EQ(bear(0)["need_magic"].As<i64>(), 0);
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

}  // namespace
}  // namespace sandbox
