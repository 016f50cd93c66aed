#include "sandbox/calendar.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "platform/system/clock.h"
#include "sandbox/events.h"
#include "sandbox/feature.h"
#include "sandbox/stages.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

// What the days bring. The first one is a Friday.
class CalendarTest : public testing::Test, protected test::StandingClock, protected test::InTown {
 protected:
  CalendarTest() {
    time.SetLocal(test::Friday());
    town = Town(Town::Begin());
  }
  void BeOn(int day) { time.SetLocal(test::Friday() + (day - 1) * 86400); }
  // What the header is told of points.
  JsonCollection Points() {
    JsonDictionary status = Copy(town.Status());
    TellEvents(town, status);
    return status.GetObject("event_points").Collection();
  }
};

TEST_F(CalendarTest, NoDayIsWithoutAFestivalThatCollectsSomething) {
  for (int day = 1; day <= 60; ++day) {
    BeOn(day);
    EXPECT_TRUE(std::ranges::any_of(World::Instance().Table("places", "events"),
                                    [&](const JsonObject& entry) {
                                      return !entry["part_id"].IsNothing() && !entry["prizes"].IsNothing() &&
                                             Event(town, "event_id", entry["event_id"]).rest > 0;
                                    }))
        << day;
  }
}

// The map drops what returns to an earlier part.
TEST_F(CalendarTest, AFestivalsStagesStandTogether) {
  std::set<i64> ended;
  i64 last = 0;
  for (const JsonObject& quest : World::Instance().Table("places", "event_quests")) {
    const i64 part = quest["part_id"].As<i64>();
    if (part != last) ended.insert(std::exchange(last, part));
    EXPECT_FALSE(ended.contains(part)) << quest["quest_name"].ToString();
  }
}

// The pot wants the same of four things.
TEST_F(CalendarTest, AFestivalsHardestStagePaysMostForAJewel) {
  constexpr i64 kPot = 999;
  std::map<i64, double> paid;
  for (const JsonObject& quest : World::Instance().Table("places", "event_quests")) {
    const i64 part = quest["part_id"].As<i64>();
    if (quest["event_point"].IsNothing() || part == kPot) continue;
    const double now = quest["event_point"].As<double>() / quest["need_quest_bet"].As<double>();
    EXPECT_GE(now, paid[part]) << quest["quest_name"].ToString();
    paid[part] = now;
  }
}

TEST_F(CalendarTest, WhatWasFoundLastTimeOpensNothing) {
  const JsonDictionary lord = World::Instance().Quest(444303);
  for (const JsonObject& points : town.Status().GetObject("event_points").Collection())
    points.Dictionary().Set("quantity", 2500);
  EXPECT_TRUE(IsOpen(town, lord));
  BeOn(22);
  EXPECT_FALSE(IsOpen(town, lord));
}

TEST_F(CalendarTest, AHeroWhoIsAPrizeWaitsForRoom) {
  town = Town(Town::Begin("new_player"));
  town.Status().Set("max_card_count", 0);
  const std::size_t heroes = town.List("cards").Count(), presents = town.List("mails").Count();
  GainEventPoints(town, JsonDictionary::Of({{"part_id", 44}, {"event_point", 3500}}));
  EXPECT_EQ(town.List("cards").Count(), heroes);
  EXPECT_EQ(town.List("mails").Count(), presents + 1);
}

TEST_F(CalendarTest, AHeroWhomAnOlderTownGaveIsStillWhoCame) {
  constexpr i64 kHomura = 10823001;  // the table names somebody else today
  FindIn(town.Status().GetObject("event_points").Collection(), "event_id", "17061501").Set("quantity", 3500);
  const JsonCollection prizes = Ask("Event17061501.get_event_prizes").Collection();
  EXPECT_FALSE(FindIn(prizes, "card_id", kHomura).IsNothing());
}

TEST_F(CalendarTest, TheStallIsFullAgainWhenItsFestivalBeginsAnew) {
  constexpr i64 kHerbs = 5503, kAll = 10;
  const auto left = [&] {
    return FindIn(Ask("Event16122801.get_lineup", {2}).Collection(), "item_shop_id", kHerbs)
        .GetObject("buy_limit")
        .As<i64>();
  };
  town.Resources().Set("money", 999'999);
  Ask("Event16122801.buy", {kHerbs, kAll});
  BeOn(15);
  EXPECT_EQ(left(), 0);
  BeOn(22);
  EXPECT_EQ(left(), kAll);
}

TEST_F(CalendarTest, SomeBeadsAreCheaperForAWhile) {
  const auto brought = [&](const char* purchase) {
    const i64 before = Number(town.Resources(), "magic");
    Ask("MagicShop.finish_googleplay", {purchase, "jp.co.halvex.games.sunderwick.magic_1050"});
    return Number(town.Resources(), "magic") - before;
  };
  const auto isTold = [&] {
    JsonDictionary status = Copy(town.Status());
    TellEvents(town, status);
    const JsonDictionary offer = FindIn(Ask("MagicShop.list")["lineup"].Collection(), "magic_shop_id", 2);
    EXPECT_EQ(offer.GetObject("bargain").As<bool>(), status.ContainsKey("magic_campaign_status"));
    return offer.GetObject("bargain").As<bool>();
  };
  EXPECT_TRUE(isTold());
  EXPECT_EQ(brought("first"), 1400);
  BeOn(15);
  EXPECT_FALSE(isTold());
  EXPECT_EQ(brought("second"), 1050);
}

TEST_F(CalendarTest, APotNeedsAllFourThings) {
  BeOn(36);
  EXPECT_EQ(FindIn(Points(), "icon_id", "11050006").GetObject("quantity").As<i64>(), 0);
  for (const char* stage : {"499101", "499102", "499103"})
    EXPECT_EQ(GainEventPoints(town, World::Instance().Quest(stage)).Count(), 0u);
  EXPECT_EQ(GainEventPoints(town, World::Instance().Quest("499104")).Count(), 1u);
  EXPECT_EQ(FindIn(Points(), "icon_id", "11050006").GetObject("quantity").As<i64>(), 10);
  BeOn(36 + 91);
  EXPECT_EQ(FindIn(Points(), "icon_id", "11050006").GetObject("quantity").As<i64>(), 0) << "a new pot";
}

TEST_F(CalendarTest, PresentsAreThankedForAtTheirFestival) {
  constexpr i64 kNone = 0, kNotYet = 1, kOnTheWay = 2, kReady = 4;
  const auto status = [&] {
    return FindIn(Ask("CardBox.get_need_cards_all").Collection(), "card_seq_id", 1002)
        .GetObject("valentine_status")
        .As<i64>();
  };
  EXPECT_EQ(status(), kReady);
  Ask("Event17020801.get_trust_max_prize", {1002});
  EXPECT_THROW(Ask("Event17020801.get_trust_max_prize", {1002}), Refused);
  for (const auto& [day, told] : {std::pair(6, kNone), {20, kNotYet}, {21, kNotYet}, {22, kOnTheWay}}) {
    BeOn(day);
    EXPECT_EQ(status(), told) << day;
    EXPECT_EQ(Ask("CardGift.get_campaign")["campaign_type"].As<i64>(), told == kNone ? 0 : 1) << day;
  }
}

TEST_F(CalendarTest, APrizeComesAsAParcelWhereOnlyTrustIsTold) {
  BeOn(20);
  const JsonDictionary hero = town.GainHero(10625002);
  const i64 held = town.Quantity(16010002);
  town.GainItem(16010002, 20);
  const JsonObject given = Ask("CardGift.give_gift", {hero.GetObject("card_seq_id"), 16010002, 20});
  EXPECT_GT(given["diff_trust_level"].As<i64>(), 0);
  EXPECT_TRUE(given["event_trust_level_prizes"].IsNothing());
  EXPECT_FALSE(FindIn(town.List("mails"), "subject", "花贈り祭のお礼").IsNothing());
  EXPECT_EQ(town.Quantity(16010002), held);
}

TEST_F(CalendarTest, WhoHasBegunWithAFestivalsGreetingsGetsAllOfThem) {
  constexpr int kLastDay = 3;
  std::size_t given = 0;
  for (int day = kLastDay; day < kLastDay + 9; ++day) {
    BeOn(day);
    given += Ask("LoginBonus.get_unread_info")["special_bonus"].Collection().Count() > 0;
  }
  EXPECT_EQ(given, 5U);
  BeOn(kLastDay + 1);
  Town late{Town::Begin()};
  late.state.Set("day", town.state.GetObject("day"));
  EXPECT_EQ(Ask(late, "LoginBonus.get_unread_info")["special_bonus"].Collection().Count(), 0U)
      << "it is over";
}

TEST_F(CalendarTest, ANewcomerSeesOneBoardFirstAndLosesNothing) {
  constexpr const char* kLater[] = {"regular_bonus", "month_bonus", "special_bonus"};
  constexpr int kLastDay = 3;
  BeOn(kLastDay);
  town.state = Town::Begin("new_player");
  const JsonObject first = Ask("LoginBonus.get_unread_info");
  EXPECT_EQ(FindIn(first["beginners_bonus"].Collection(), "state", 1).GetObject("index_no").As<i64>(), 1);
  for (const char* board : kLater) EXPECT_EQ(first[board].Collection().Count(), 0u) << board;
  BeOn(kLastDay + 1);
  const JsonObject second = Ask("LoginBonus.get_unread_info");
  EXPECT_EQ(FindIn(second["beginners_bonus"].Collection(), "state", 1).GetObject("index_no").As<i64>(), 2);
  for (const char* board : kLater) {
    EXPECT_EQ(FindIn(second[board].Collection(), "state", 1).GetObject("index_no").As<i64>(), 1) << board;
  }
}

TEST_F(CalendarTest, OnASundayEveryPlaceIsOpen) {
  const auto closed = [&] {
    return std::ranges::count_if(Ask("Quest.daily_quests").Collection(),
                                 [](const JsonObject& stage) { return stage["is_disable"].As<bool>(); });
  };
  EXPECT_GT(closed(), 0);
  EXPECT_EQ(Ask("Quest.daily_quests").Collection().At(0)["open_days"].ToString(), "月火水日");
  BeOn(3);
  EXPECT_EQ(closed(), 0);
}

TEST_F(CalendarTest, TheDaysFirstVisitFindsAPoster) {
  const auto posters = [&] { return Ask("Home.get", {true})["poster"].Collection(); };
  EXPECT_EQ(posters().Count(), 0u) << "who has just come has enough to look at";
  town.state.Set("visits", 2);
  ASSERT_EQ(posters().Count(), 1u);
  EXPECT_EQ(posters().At(0)["image_url"].ToString(), "banner/weekday_5.png");
  Ask("LoginBonus.get_unread_info");
  EXPECT_EQ(posters().Count(), 0u);
  BeOn(2);
  EXPECT_EQ(posters().At(0)["image_url"].ToString(), "banner/weekday_6.png");
}

TEST_F(CalendarTest, NoSquadIsSentAwayAsleep) {
  constexpr i64 kExpeditions = 21;
  const auto isAsked = [&] {
    return !FindIn(Ask("Report.get_reports", {false})["report_list"].Collection(), "destination",
                   kExpeditions)
                .IsNothing();
  };
  EXPECT_TRUE(isAsked());
  const Town before(Copy(town.state));
  for (const JsonObject& hero : town.List("cards")) hero.Dictionary().Set("soul", 0);
  EXPECT_FALSE(isAsked());

  town = before;
  const JsonObject away = town.List("expeditions").At(0);
  while (town.List("expeditions").Count() < 4) town.List("expeditions").AddObject(away);
  EXPECT_FALSE(isAsked()) << "no ship is left";
}

TEST_F(CalendarTest, LettersThatHaveEndedAreNotReported) {
  const auto letters = [&] {
    constexpr i64 kPresents = 38;
    return FindIn(Ask("Home.get", {true})["report"]["report_list"].Collection(), "destination", kPresents);
  };
  EXPECT_FALSE(letters().IsNothing());
  BeOn(40);
  EXPECT_TRUE(letters().IsNothing());
}

TEST_F(CalendarTest, TheMainHeroHasSomethingOnceADayFromTheSecondOn) {
  constexpr i64 kNormal = 1, kHeart = 2;
  const auto mark = [&] { return Ask("Report.get_reports", {false})["change_mark_id"].As<i64>(); };
  EXPECT_EQ(mark(), kNormal);
  for (int day = 2; day < 4; ++day) {
    BeOn(day);
    EXPECT_EQ(mark(), kHeart);
    EXPECT_FALSE(Ask("Event17020801.get_main_card_message")["prize"].IsNothing());
    EXPECT_EQ(mark(), kNormal);
  }
}

TEST_F(CalendarTest, AfterTheStoryTheGuideNamesSomethingElseEachDay) {
  constexpr i64 kFestivals = 20, kHeroes = 17, kGoals = 2;
  town = Town(Town::Begin("new_player"));
  town.Status().Set("is_battle_tower_opened", true);
  for (const JsonObject& stage : World::Instance().Table("places", "main_quests"))
    town.state.GetObject("quests").Dictionary().Set(stage["quest_id"].ToString(), JsonCollection::Of({}));
  std::set<i64> named;
  for (i64 day = 0; day < kGoals; ++day) {
    town.state.Set("greetings", day);
    named.insert(Ask("Report.get_reports", {false})["navi"]["destination"].As<i64>());
  }
  EXPECT_EQ(named, (std::set{kHeroes, kFestivals}));
}

}  // namespace
}  // namespace sandbox
