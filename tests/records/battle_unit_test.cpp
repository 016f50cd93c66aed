#include "records/battle_unit.h"

#include <gtest/gtest.h>

#include "assets/lwf_bundle_loader.h"
#include "support/quiet.h"

namespace Korvath::Models {
namespace {

Unit Make(const char* text) {
  return Unit(Json::Deserialize(text).Dictionary());
}

TEST(BattleUnit, HasOnePointOfEverythingUnlessTold) {
  const Quiet quiet;
  const Unit plain = Make("{}");
  EXPECT_EQ(plain.maxLife + plain.nowLife + plain.maxSoul + plain.nowSoul, 4);
  EXPECT_EQ(plain.proportion->width, 360);
  EXPECT_EQ(plain.proportion->height, 270);
  const Unit unit = Make(R"({"max_life": null, "now_life": 3000000000, "max_soul": 100, "side": "left",
      "skill_id": 12, "proportion": {"x": 5, "y": "6", "width": 7, "height": 8},
      "buff_details": ["x", {}, {"type": "attack"}]})");
  EXPECT_EQ(unit.maxLife, 0);
  EXPECT_EQ(unit.nowLife, 3000000000);
  EXPECT_EQ(unit.maxSoul, 100);
  EXPECT_TRUE(unit.isLeft());
  EXPECT_EQ(unit.skillId, 12);
  EXPECT_EQ(unit.center(), (platform::Vec2{5, 6}));
  ASSERT_EQ(unit.buffDetails.size(), 2u);
  EXPECT_EQ(unit.buffDetails[1]->type, "attack");
}

TEST(BattleUnit, TakesTheSkillThatIsPreviewed) {
  const Quiet quiet;
  LWFBundleLoader::skillId = 34;
  EXPECT_EQ(Make(R"({"skill_id": 12})").skillId, 34);
  LWFBundleLoader::skillId = -1;
}

TEST(BattleUnit, KeepsItsLifeWithinBounds) {
  const Quiet quiet;
  constexpr i64 huge = std::numeric_limits<i64>::max();
  const struct {
    i64 life, maxLife, change, result;
    bool keepsEffects;
  } cases[] = {
      {20, 100, -30, 0, false}, {80, 100, 50, 100, true},   {80, 100, -50, 30, true},   {0, 0, -5, 0, false},
      {5, 0, 0, 0, true},       {80, 100, huge, 100, true}, {-5, 100, -huge, 0, false},
  };
  for (const auto& c : cases) {
    Unit unit = Make(R"({"buffs": ["a"], "debuffs": ["b"], "states": ["c"], "buff_details": [{}]})");
    unit.nowLife = c.life;
    unit.maxLife = c.maxLife;
    unit.CalcLife(c.change);
    EXPECT_EQ(unit.nowLife, c.result) << c.life << " " << c.change;
    EXPECT_EQ(unit.buffs.size() + unit.debuffs.size() + unit.badStates.size(), c.keepsEffects ? 3u : 0u);
    EXPECT_EQ(unit.buffDetails.size(), 1u);
  }
}

TEST(BattleUnit, KeepsALastPointWhereItsStoryNeedsIt) {
  const Quiet quiet;
  Unit unit = Make(R"({"max_life": 9, "now_life": 9})");
  unit.staysAlive = true;
  unit.CalcLife(-20);
  EXPECT_EQ(unit.nowLife, 1);
}

TEST(BattleUnit, FallsWithoutLifeAndIsDeadWithoutSoul) {
  const Quiet quiet;
  Unit unit = Make(R"({"max_life": 10, "now_life": 0, "now_soul": 5, "max_soul": 100, "states": ["c"]})");
  EXPECT_TRUE(unit.isStun() && !unit.isDeath());
  unit.CalcSoul(-9);
  EXPECT_EQ(unit.nowSoul, 0);
  EXPECT_TRUE(unit.isDeath());
  unit.CalcSoul(510);
  EXPECT_EQ(unit.nowSoul, 510) << "there is no upper bound";
  const auto names = List<std::string>::Of({"sleep"});
  unit.SetBadStates(names);
  unit.AddBadStates(names);
  EXPECT_EQ(*unit.badStates, (std::vector<std::string>{"sleep", "sleep"}));
  unit.Reset();
  EXPECT_EQ(unit.nowLife, 10);
  EXPECT_TRUE(unit.badStates.empty());
}

TEST(BattleUnit, EnemiesOfTheTowerReadFewerKeys) {
  const Quiet quiet;
  const MonstorCard enemy(Json::Deserialize(R"({"card_id": 10325001, "icon_id": 10325002, "color_type": 1,
      "rarity_upped": true, "can_rarity_up": 1, "quest_badge": 1, "level": 30})")
                              .Dictionary());
  EXPECT_EQ(enemy.jobId, 103);
  EXPECT_EQ(enemy.iconId, 10325002);
  EXPECT_EQ(enemy.level, 30);
  EXPECT_EQ(enemy.colorType + enemy.canRarityUp + enemy.questBadge + enemy.rarityUpped, 0);
}

}  // namespace
}  // namespace Korvath::Models
