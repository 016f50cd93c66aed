#include <gtest/gtest.h>

#include <set>

#include "sandbox/feature.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

// Everything can be had and used in a town that begins with nothing.
namespace sandbox {
namespace {

// What such a town comes by. Each look at the tables finds what is open with the things of the last one.
class FindingsTest : public testing::Test, protected test::StandingClock, protected test::InTown {
 protected:
  FindingsTest() : InTown("new_player") {}

  void SetUp() override {
    for (std::size_t before = 0; before < found.size() || before == 0;) {
      before = found.size();
      Look();
    }
  }

  static std::string Named(const std::string& kind, const JsonObject& id) {
    return kind + " " + id.ToString();
  }
  bool Has(const std::string& kind, const JsonObject& id) const { return found.contains(Named(kind, id)); }

  const World& world = World::Instance();
  std::set<std::string> found;

 private:
  void Find(const std::string& kind, const JsonObject& id) {
    if (id.As<i64>() > 0) found.insert(Named(kind, id));
  }

  // Prizes say in many ways what they are.
  void Take(const JsonObject& prize) {
    for (const JsonObject& one : prize.Collection()) Take(one);
    for (const auto& [key, value] : prize.Dictionary()) {
      const std::string name(key);
      if (name.starts_with("item_id") || name == "finish_item_id") Find("item", value);
      if (name == "card_id") Find("hero", value);
      if (name == "equipment_id" || name == "recipe_id") Find("piece", value);
      if (town.Resources().ContainsKey(name) && value.As<i64>() > 0) found.insert(name);
      if (!value.IsPrimitive()) Take(value);
    }
  }

  void Look() {
    for (const char* list : {"items", "furniture", "missions", "mails", "resources"})
      Take(town.state.GetObject(list));
    for (const JsonObject& id : town.List("companions")) Find("hero", id);
    for (const char* picture : {"background_1", "background_2"})  // which hangs there from the first day
      Find("item", town.Status().GetObject(picture));
    LookAtFarewells();
    LookAtShops();
    for (const JsonObject& hero : world.Table("palaces", "waiting")) Take(hero);
    LookAtStages();
    for (const char* prize : {"success_prize", "great_success_prize", "drop_card"}) {
      for (const JsonObject& expedition : world.Table("places", "expeditions")) Take(expedition[prize]);
    }
    for (const JsonObject& event : world.Table("places", "events")) Take(event["prizes"]);
    for (const JsonObject& mission : world.Table("welcome", "missions")) Take(mission["prize"]);
    for (const JsonObject& id : world.Table("welcome", "last_prizes")) Find("item", id);
    const JsonCollection none = JsonCollection::Of({});
    Take(Call{"", none, town, {}, SANDBOX_ANSWERS}.Written("LoginBonus.get_unread_info"));
    for (const JsonObject& floor : Ask(town, "BattleTower.get_information")["towers"].Collection())
      Take(floor["prizes"]);
    for (const JsonObject& seed : world.Table("seeds", "seeds")) {
      if (Has("item", seed["item_id"])) Find("item", seed["finish_item_id"]);
    }
    for (const JsonObject& type : world.Table("equipment", "equipment")) {
      if (CanMake(type)) Find("piece", type["equipment_id"]);
    }
    LookAtBirths();
  }

  bool CanMake(const JsonObject& type) const {
    for (const char* material : {"material_id_1", "material_id_2"}) {
      if (const JsonObject id = type["recipe"][material]; !id.IsNothing() && !Has("item", id)) return false;
    }
    return true;
  }

  void LookAtFarewells() {
    Town left{Town::Begin("new_player")};
    const JsonObject hero = left.GainHero(town.List("companions").At(0)).GetObject("card_seq_id");
    if (!Ask(left, "CardBox.sale", {JsonCollection::Of({hero})})["lapis_lazuli"].IsNothing())
      found.insert("lapis_lazuli");
  }

  void LookAtShops() {
    constexpr i64 kLapis = 8;
    for (const auto& [shelf, goods] : world.File("shop").Dictionary()) {
      for (const JsonObject& good : goods.Collection()) {
        if (good["price_type"].As<i64>() != kLapis || found.contains("lapis_lazuli")) Take(good);
      }
    }
  }

  bool IsOpen(const JsonObject& quest) const {
    const JsonObject part = quest["part_id"];
    const JsonDictionary event = FindIn(world.Table("places", "events"), "part_id", part);
    if (!event.GetObject("found").As<bool>()) return true;
    if (!FindIn(world.Table("places", "main_quests"), "leads_to", part).IsNothing() &&
        Number(event, "open_limit_count") > 0)
      return true;
    const JsonDictionary pass = FindIn(world.Table("items", "items"), "opens_part", part);
    return !pass.IsNothing() && Has("item", pass.GetObject("item_id"));
  }

  void LookAtStages() {
    for (const char* table : {"main_quests", "daily_quests", "card_quests", "event_quests"}) {
      const bool isTale = std::string_view(table) == "card_quests",
                 isFestival = std::string_view(table) == "event_quests";
      for (const JsonObject& quest : world.Table("places", table)) {
        if ((isTale && !Has("hero", quest["card_id"])) || (isFestival && !IsOpen(quest))) continue;
        for (const char* brings : {"rare_drops", "rank_prize", "prize"}) Take(quest[brings]);
        Find("hero", quest["newcomer"]);
      }
    }
  }

  // Whoever may be parents, as often as those who are alike take turns.
  void LookAtBirths() {
    constexpr int kTurns = 3;
    Town nursery{Town::Begin("new_player")};
    nursery.Status().Set("max_card_count", 99999);
    for (const i64 generation : {1, 2}) {
      std::vector<JsonObject> parents;
      for (const JsonObject& hero : world.Table("heroes", "heroes")) {
        if (!Is(hero, "generation", generation)) continue;
        if (generation == 1) {
          parents.push_back(hero["card_id"]);
        } else if (Has("hero", hero["card_id"])) {
          parents.push_back(nursery.GainHero(hero["card_id"]).GetObject("card_seq_id"));
        }
      }
      for (const JsonObject& one : parents) {
        for (const JsonObject& other : parents) {
          if (one.As<i64>() >= other.As<i64>()) continue;
          for (int turn = 0; turn < kTurns; ++turn) {
            nursery.Resources().Set("magic", 1000);
            Take(Pick(
                Ask(nursery, "Gacha.draw_generation_" + std::to_string(generation), {one, other, 0})["cards"]
                    .Collection()
                    .At(0)
                    .Dictionary(),
                {"card_id"}));
          }
        }
      }
    }
  }
};

TEST_F(FindingsTest, EverythingCanBeHad) {
  for (const char* file : {"items", "gifts", "seeds", "furniture"}) {
    for (const JsonObject& item : world.Table(file, file))
      EXPECT_TRUE(Has("item", item["item_id"])) << item["item_name"].ToString() << " has no source";
  }
  for (const JsonObject& type : world.Table("equipment", "equipment"))
    EXPECT_TRUE(Has("piece", type["equipment_id"])) << type["equipment_name"].ToString() << " has no source";
  for (const JsonObject& hero : world.Table("heroes", "heroes"))
    EXPECT_TRUE(Has("hero", hero["card_id"])) << hero["card_name"].ToString() << " never comes";
  for (const auto& [name, held] : town.Resources()) {
    if (!name.starts_with("max_") && name != "free" && name != "pay")
      EXPECT_TRUE(found.contains(std::string(name))) << name << " has no source";
  }
}

// What somebody asks for, beside those who buy everything.
TEST_F(FindingsTest, EverythingHasAUse) {
  constexpr i64 kTreasures = 1001, kAtBirths = 3;
  std::set<std::string> asked;
  const auto ask = [&](const JsonObject& record) {
    for (const auto& [key, value] : record.Dictionary()) {
      if (key.find("material_id") != key.npos || key.ends_with("_item_id")) asked.insert(value.ToString());
    }
  };
  for (const JsonObject& type : world.Table("equipment", "equipment")) ask(type["recipe"]);
  for (const JsonObject& building : world.Table("places", "buildings")) {
    for (const JsonObject& level : building["levels"].Collection()) ask(level);
  }
  for (const JsonObject& cardId : {10115001, 10315001, 10515001}) {  // a god, a man and a spirit
    JsonDictionary hero = town.GainHero(cardId);
    for (const char* way : {"law", "chaos"}) {
      hero.Set("law", 0);
      hero.Set(way, 100);
      ask(Ask(town, "Classup.simulate", {hero.GetObject("card_seq_id")}));
    }
    ask(Ask(town, "RarityUp.simulate", {hero.GetObject("card_seq_id")}));
  }
  for (const JsonObject& item : world.Table("items", "items")) {
    const std::string id = item["item_id"].ToString();
    Town engraver{Town::Begin("new_player")};
    engraver.GainItem(item["item_id"], 1);
    const bool isForSale = item["sub_category"].As<i64>() == kTreasures && item["price"].As<i64>() > 0,
               isUsed = item["can_use"].As<i64>() == 1 || item["usable_type"].As<i64>() == kAtBirths,
               isCut = Ask(engraver, "Facility.get_runes")["runes"].Collection().Count() > 0;
    EXPECT_TRUE(isForSale || isUsed || isCut || asked.contains(id)) << item["item_name"].ToString();
  }
}

}  // namespace
}  // namespace sandbox
