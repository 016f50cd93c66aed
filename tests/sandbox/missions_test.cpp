#include "sandbox/missions.h"

#include <gtest/gtest.h>

#include <map>

#include "platform/system/clock.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

class MissionsTest : public testing::Test, protected test::StandingClock, protected test::InTown {
 protected:
  MissionsTest() : InTown("new_player") {}
  std::map<i64, int> Kinds() {
    std::map<i64, int> kinds;
    for (const JsonObject& mission : Ask("Mission.update").Collection())
      ++kinds[mission["mission_type"].As<i64>()];
    return kinds;
  }
  void Do(const std::string& command, int times) {
    for (int done = 0; done < times; ++done) CountForMissions(town, command);
  }
};

constexpr i64 kSpecial = 2, kSecret = 3;

TEST_F(MissionsTest, SpecialOnesComeAgainAndSecretOnesWaitForTheirStage) {
  constexpr i64 kFiftyVictories = 8018, kStars = 8022;
  EXPECT_EQ(Kinds()[kSecret], 0);
  Do("Quest.finish", 50);
  EXPECT_EQ(Ask("Mission.confirm", {JsonCollection::Of({kFiftyVictories})})[0]["confirmed"].As<bool>(), true);
  time.Advance(15 * 86400);
  EXPECT_GT(Kinds()[kSpecial], 1);
  EXPECT_FALSE(Ask("Mission.confirm", {JsonCollection::Of({kFiftyVictories})}).IsCollection());
  EXPECT_EQ(FindIn(town.List("missions"), "mission_id", kFiftyVictories).GetObject("keep_count").As<i64>(),
            0);

  Do("LoginBonus.get_unread_info", 3);  // before its time
  town.state.GetObject("quests").Dictionary().Set("102105", JsonCollection::Of({}));
  EXPECT_EQ(Kinds()[kSecret], 1);
  Do("LoginBonus.get_unread_info", 6);
  EXPECT_FALSE(Ask("Mission.confirm", {JsonCollection::Of({kStars})}).IsCollection());
  Do("LoginBonus.get_unread_info", 1);
  Ask("Mission.confirm", {JsonCollection::Of({kStars})});
  EXPECT_EQ(town.List("cards").At(0)["card_id"].As<i64>(), 10723001);
}

TEST_F(MissionsTest, ASecretsTimeBeginsWhenItIsTold) {
  constexpr i64 kSeedCrow = 8017, kDay = 86400;
  EXPECT_EQ(Kinds()[kSecret], 0);
  time.Advance(12 * kDay);
  town.state.GetObject("quests").Dictionary().Set("101105", JsonCollection::Of({}));
  const JsonDictionary told = FindIn(Ask("Mission.update").Collection(), "mission_id", kSeedCrow);
  const auto end = platform::DateTime::Read(told.GetObject("expire_date").ToString());
  ASSERT_TRUE(end);
  EXPECT_GT(*end - platform::Clock::Now(), 12 * kDay);
}

TEST_F(MissionsTest, APrizeWaitsUntilItsStoreHasRoom) {
  constexpr i64 kCoins = 8005;
  const JsonDictionary mission = FindIn(town.List("missions"), "mission_id", kCoins);
  JsonDictionary(mission).Set("attained", true);
  town.Resources().Set("battle_coin", 999);
  EXPECT_TRUE(Ask("Mission.confirm", {JsonCollection::Of({kCoins})})[0]["item_limit"].As<bool>());
  town.Resources().Set("battle_coin", 500);
  EXPECT_TRUE(Ask("Mission.confirm", {JsonCollection::Of({kCoins})})[0]["confirmed"].As<bool>());
  EXPECT_EQ(Number(town.Resources(), "battle_coin"), 500 + Number(mission, "battle_coin"));
}

TEST_F(MissionsTest, ALessonsDeedCounts) {
  const auto rests = [this] {
    return FindIn(town.List("missions"), "counts", "Facility.start_soul_recovery")
        .GetObject("keep_count")
        .As<i64>();
  };
  Do("Tutorial.start_soul_recovery", 1);
  EXPECT_EQ(rests(), 1);
}

// Whatever the day on which the town was begun.
TEST_F(MissionsTest, TheFirstWeekEndsOnMonday) {
  for (int day = 0; day < 7; ++day, time.Advance(86400)) {
    town = Town(Town::Begin("new_player"));
    for (const JsonObject& mission : Ask("Mission.update").Collection()) {
      if (mission["mission_type"].As<i64>() != 4) continue;
      const auto end = platform::DateTime::Read(mission["expire_date"].ToString()).value();
      EXPECT_EQ(end.Weekday(), 1) << day;
      EXPECT_LE(end - platform::Clock::Now(), 7 * 86400) << day;
    }
  }
}

TEST_F(MissionsTest, TheDayThatAMissionNamesIsItsLast) {
  constexpr i64 kFiftyVictories = 8018;
  const auto words = [&] {
    return FindIn(Ask("Mission.update").Collection(), "mission_id", kFiftyVictories)
        .GetObject("description")
        .ToString();
  };
  const std::string first = words();
  std::string named;
  for (constexpr int kMorning = 5 * 3600; words() == first; time.Advance(86400))  // a day ends then
    named = (platform::Clock::Now() - kMorning).Format("M/d");
  EXPECT_TRUE(first.ends_with("（" + named + "まで）")) << first << ", and it ends on " << named;
}

TEST_F(MissionsTest, OneThatCountsNothingOrSomethingUnknownIsAMistake) {
  for (const JsonDictionary& mistaken :
       {JsonDictionary::Of({{"mission_id", 1}}),
        JsonDictionary::Of({{"mission_id", 1}, {"counts", "Quest.finish"}, {"of", "quests"}})}) {
    town.state.Set("missions", JsonCollection::Of({mistaken}));
    EXPECT_THROW(Do("Quest.finish", 1), std::invalid_argument);
  }
}

TEST_F(MissionsTest, DaysAndWeeksEndAtFiveInTheMorning) {
  time.SetLocal({2016, 4, 10, 12});  // a Sunday
  CountForMissions(town, "");
  const auto done = [&] {
    CountForMissions(town, "");
    return std::ranges::count_if(town.List("missions"), [](const JsonObject& mission) {
      const i64 type = mission["mission_type"].As<i64>();
      return (type == 1 || type == 4) && mission["confirmed"].As<bool>();
    });
  };
  for (const JsonObject& mission : town.List("missions")) {
    mission.Dictionary().Set("attained", true);
    mission.Dictionary().Set("confirmed", true);
  }
  const auto all = done();
  EXPECT_GT(all, 0);
  time.SetLocal({2016, 4, 11, 4, 59});
  EXPECT_EQ(done(), all);
  EXPECT_EQ(Ask("MagicShop.get_week_prizes")["buy_prize_rest_time"].As<i64>(), 60);
  time.SetLocal({2016, 4, 11, 5, 0, 1});
  EXPECT_EQ(done(), 0);
}

}  // namespace
}  // namespace sandbox
