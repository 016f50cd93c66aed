#include <gtest/gtest.h>

#include <map>

#include "sandbox/feature.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

// Who pays gives what was told before, and nothing else; and nobody gets more than there is.
class DealsTest : public testing::Test, protected test::StandingClock, protected test::InTown {
 protected:
  using Purse = std::map<std::string, i64>;

  DealsTest() { FillPurse(); }

  void FillPurse() {
    for (const char* what : {"magic", "money", "battle_coin", "lapis_lazuli"})
      town.Resources().Set(what, 9000000);
  }
  Purse Held() {
    Purse held;
    for (const auto& [name, amount] : town.Resources()) {
      if (!name.starts_with("max_") && name != "free" && name != "pay")
        held[std::string(name)] = amount.As<i64>();
    }
    for (const JsonObject& item : town.List("items"))
      held[item["item_id"].ToString()] = item["quantity"].As<i64>();
    return held;
  }
  // Below 0 is what came in.
  Purse Paid(const std::string& command, std::vector<JsonObject> args) {
    Purse paid = Held();
    Ask(command, std::move(args));
    for (const auto& [what, now] : Held()) paid[what] -= now;
    std::erase_if(paid, [](const auto& each) { return each.second == 0; });
    return paid;
  }
  static i64 Of(const JsonObject& told, const std::string& key) { return told[key].As<i64>(); }
};

TEST_F(DealsTest, WhatIsTakenWasTold) {
  const auto beads = [](const JsonObject& told, const char* key) { return Purse{{"magic", Of(told, key)}}; };
  const auto price = [&](const char* building, i64 purchase) {
    return beads(Ask("Facility.get_magic_price", {building, purchase}), "need_magic");
  };
  constexpr i64 kPlace = 1, kSeedbed = 2, kSilver = 4, kGold = 5, kRoom = 4;
  EXPECT_EQ(Paid("Facility.upgrade_bed", {kRoom, 1, 2}), price("pavilion", kSilver));
  EXPECT_EQ(Paid("Facility.upgrade_bed", {kRoom, 1, 3}), price("pavilion", kGold));
  EXPECT_EQ(Paid("Facility.add_seedbed", {4, 0}), price("garden", kSeedbed));
  const i64 places = Of(Ask("Facility.get_building", {"garden"})["current"], "assign_capacity");
  EXPECT_EQ(Paid("Facility.expand_assign", {"garden", places + 1}), price("garden", kPlace));
  const JsonObject rooms = Ask("Palace.get_map_settings")["open_need_data"];
  EXPECT_EQ(Paid("Palace.open_room", {Of(rooms, "opened_room_count") + 1}), beads(rooms, "need_magic"));
  const JsonObject hall = Ask("Facility.get_building", {"strategy"})["strategy_data"];
  EXPECT_EQ(Paid("Facility.expand_card_capacity", {}), beads(hall, "need_magic_expand_card"));
  EXPECT_EQ(Paid("Facility.expand_deck_capacity", {}), beads(hall, "need_magic_expand_deck"));
}

TEST_F(DealsTest, WhoGrowsNeedsWhatWasTold) {
  constexpr i64 kFoundTheWay = 1003;
  for (const auto& [way, things] : {std::pair{"Classup", std::array{"class_item", "chaos_law_item"}},
                                    std::pair{"RarityUp", std::array{"tribe_item", "rarity_up_item"}}}) {
    const JsonObject told = Ask(way + std::string(".simulate"), {kFoundTheWay});
    Purse price;
    if (Of(told, "cost") > 0) price["money"] = Of(told, "cost");
    for (const std::string thing : things) {
      price[told[thing + "_id"].ToString()] = Of(told, thing + "_need_quantity");
      town.GainItem(told[thing + "_id"], 50);
    }
    EXPECT_EQ(Paid(way + std::string(".excute"), {kFoundTheWay}), price) << way;
  }
}

TEST_F(DealsTest, ThingsAreSoldForWhatTheyAreWorth) {
  for (const JsonObject& item : World::Instance().Table("items", "items")) {
    if (Of(item, "can_sale_flg") != 1) continue;
    town.GainItem(item["item_id"], 3);
    EXPECT_EQ(
        Paid("ItemBox.sale", {JsonCollection::Of({item["item_id"]}), 3}),
        (Purse{{item["item_id"].ToString(), 3}, {item["price_type"].ToString(), -3 * Of(item, "price")}}))
        << item["item_name"].ToString();
  }
}

TEST_F(DealsTest, WhatBeginsLastsAsLongAsWasTold) {
  constexpr i64 kBed = 2;
  const auto expect = [](const JsonObject& begun, const JsonObject& told) {
    EXPECT_GT(told.As<i64>(), 0);
    EXPECT_EQ(begun["rest_time"].As<i64>(), told.As<i64>());
  };
  const JsonObject voyage =
      FindIn(Ask("Expedition.get_expedition_list")["expeditions"].Collection(), "expedition_id", "302");
  expect(FindIn(Ask("Expedition.depart", {"302", 0}).Collection(), "tab_id", 3), voyage["need_time"]);
  const JsonObject seed = Ask("Facility.get_seeds")[0];
  expect(Ask("Facility.start_plant", {kBed, seed["item_id"], JsonDictionary::Of({})}), seed["need_time"]);
  const JsonObject house = Ask("Facility.get_building", {"storage"})["next"];
  town.GainItem(house["need_material_id"], 99);
  for (const char* resource : {"resource_1", "resource_2", "resource_3", "resource_4"})
    town.Resources().Set(resource, 9000000);
  expect(Ask("Facility.upgrade_building", {"storage", house["level"]})["current"], house["need_time"]);
}

TEST_F(DealsTest, PresentsWaitUntilTheirEnd) {
  for (const JsonObject& mail : town.List("mails")) {
    if (mail["opened"].As<i64>() == 1) continue;
    const JsonObject id = mail["mail_id"];
    const platform::DateTime end = platform::DateTime::Read(mail["expire_date"].ToString()).value();
    for (const i64 late : {-1, 0}) {
      time.SetLocal(end + late);
      Ask("MailBox.update");
      EXPECT_EQ(FindIn(town.List("mails"), "mail_id", id).IsNothing(), late == 0);
    }
    return;
  }
  FAIL() << "no present waits";
}

TEST_F(DealsTest, NobodyGetsMoreThanThereIs) {
  for (const std::string kind : {"card", "deck"}) {
    const JsonObject hall = Ask("Facility.get_building", {"strategy"})["strategy_data"];
    const std::string command = "Facility.expand_" + kind + "_capacity";
    for (i64 time = Of(hall, "now_expanded_" + kind + "_times");
         time < Of(hall, "max_expandable_" + kind + "_times"); ++time)
      Ask(command);
    EXPECT_THROW(Ask(command), Refused) << kind;
  }
  for (i64 shelf = 1; shelf <= 4; ++shelf) {
    for (const JsonObject& good : Ask("ItemShop.get_lineup", {shelf}).Collection()) {
      const i64 limit = Of(good, "limit"), some = Of(good, "can_purchase_count");
      const auto buy = [&](i64 count) {
        FillPurse();
        Ask("ItemShop.buy", {good["item_shop_id"], count, JsonDictionary::Of({})});
      };
      if (limit == 0 || some == 0) continue;
      buy(some);
      EXPECT_THROW(buy(limit - some + 1), Refused) << good["name"].ToString();
    }
  }
}

}  // namespace
}  // namespace sandbox
