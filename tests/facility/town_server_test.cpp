#include <gtest/gtest.h>

#include "sandbox/feature.h"
#include "sandbox/pairs.h"

// The local server's side of the town.
namespace sandbox {

namespace {

class FacilityServerTest : public testing::Test {
 protected:
  JsonObject Ask(const std::string& command, const JsonCollection& args) {
    Call call{command, args, town, {}, SANDBOX_ANSWERS};
    return Commands::Find(command)(call);
  }
  i64 Held(const char* what) const { return Number(town.Resources(), what); }
  i64 PlaceOf(i64 hero) const { return Number(town.Hero(hero), "location"); }

  Town town{Town::Begin()};
};

TEST_F(FacilityServerTest, TakesOnceWhatGrowsOnce) {
  const JsonDictionary given =
      JsonDictionary::Of({{"resource_1", 300}, {"resource_2", 50}, {"resource_3", 50}, {"resource_4", 50}});
  const JsonCollection planting = JsonCollection::Of({2, "18010101", given});
  const i64 rice = Held("resource_1"), seeds = town.Quantity("18010101"), magic = Held("magic");
  EXPECT_EQ(Ask("Facility.start_plant", planting)["seedbed_state"].As<i64>(), 1);
  EXPECT_THROW(Ask("Facility.start_plant", planting), Refused);
  EXPECT_EQ(Held("resource_1"), rice - 300);
  EXPECT_EQ(town.Quantity("18010101"), seeds - 1);
  const JsonObject grown = Ask("Facility.skip_wait_plant", JsonCollection::Of({2, 10}));
  EXPECT_EQ(grown["seedbed_state"].As<i64>(), 2);
  EXPECT_EQ(Held("magic"), magic - grown["consume_magic"].As<i64>());
  const i64 before = town.Quantity("38020002");
  Ask("Facility.harvest", JsonCollection::Of({2}));
  EXPECT_THROW(Ask("Facility.harvest", JsonCollection::Of({2})), Refused);
  EXPECT_EQ(town.Quantity("38020002"), before + grown["quantity"].As<i64>());
}

TEST_F(FacilityServerTest, AHeroIsInOnePlace) {
  i64 free = 0;
  for (const JsonObject& hero : town.List("cards")) {
    if (hero["location"].As<i64>() == 0) free = hero["card_seq_id"].As<i64>();
  }
  const JsonObject garden = Ask("Facility.assign", JsonCollection::Of({"garden", free, 1031}));
  EXPECT_EQ(garden["assign"]["assign_cards"].Collection().At(0)["card_seq_id"].As<i64>(), free);
  EXPECT_EQ(PlaceOf(free), 3);
  EXPECT_EQ(PlaceOf(1031), 0);
  EXPECT_THROW(Ask("Facility.assign", JsonCollection::Of({"smithy", free, 1029})), Refused);
  EXPECT_THROW(Ask("Facility.start_guard", JsonCollection::Of({"garden", JsonCollection::Of({free, 1031})})),
               Refused);
  EXPECT_EQ(PlaceOf(free), 3);
}

TEST_F(FacilityServerTest, APairThatHasGrownFonderHasAStoryAndAGift) {
  const i64 lights = town.Quantity(50010005);
  const auto work = [&] { return GrowFonder(town, 1023, 1015, 3, "work").GetObject("love"); };
  EXPECT_EQ(work()["quest_opened"].As<i64>(), 1);
  EXPECT_TRUE(work()["quest_opened"].IsNothing());
  EXPECT_EQ(town.Quantity(50010005), lights + 1);
}

}  // namespace

}  // namespace sandbox
