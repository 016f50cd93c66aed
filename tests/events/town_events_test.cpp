#include <gtest/gtest.h>

#include "platform/system/clock.h"
#include "sandbox/calendar.h"
#include "sandbox/events.h"
#include "sandbox/feature.h"
#include "support/standing_clock.h"

namespace sandbox {

namespace {

class TownEventsTest : public testing::Test, protected test::StandingClock {
 protected:
  JsonObject Answer(const std::string& command, const JsonCollection& args = JsonCollection::Of({})) {
    Call call{command, args, town, JsonDictionary::Of({}), ""};
    return Commands::Find(command)(call);
  }
  JsonDictionary Ask(const std::string& command) { return Answer(command).Dictionary(); }

  Town town{Town::Begin()};
};

TEST_F(TownEventsTest, PointsBringTheirPrizesOnce) {
  const i64 magic = Number(town.Resources(), "magic");
  const JsonDictionary stage = JsonDictionary::Of({{"part_id", 44}, {"event_point", 400}});
  const JsonCollection gained = GainEventPoints(town, stage);
  ASSERT_EQ(gained.Count(), 1u);
  EXPECT_EQ(gained.At(0)["next_prize"]["item_name"].ToString(), "虹灯明");
  EXPECT_EQ(Number(town.Resources(), "magic"), magic + 50);
  EXPECT_EQ(GainEventPoints(town, stage).Count(), 0u);
  EXPECT_EQ(Number(Ask("Event17061501.get_event_data"), "next_quantity"), 1600 - 1420);
  EXPECT_EQ(GainEventPoints(town, JsonDictionary::Of({})).Count(), 0u);

  // Nor again by what was spent.
  Answer("Event16122801.buy", JsonCollection::Of({5501, 4, JsonDictionary::Of({})}));
  EXPECT_EQ(GainEventPoints(town, JsonDictionary::Of({{"part_id", 44}, {"event_point", 10}})).Count(), 0u);
  EXPECT_EQ(Number(Ask("Event17061501.get_event_data"), "next_quantity"), 1600 - 1430);
}

// The calendar: the festival is on for twelve days, its stall for three more, and three weeks after its start
// it begins anew, with all its prizes.
TEST_F(TownEventsTest, FestivalsEndAndComeAgain) {
  const std::string data = "Event17061501.get_event_data", stall = "Event16122801.get_all_lineup",
                    prizes = "Event17061501.get_event_prizes";
  const auto pass = [&](int days) { time.Advance(days * 86400.0); };
  const auto quests = [&] {
    return Filter(Answer("Quest.event_quests").Collection(),
                  [](const JsonObject& quest) { return Is(quest, "part_id", 44); })
        .Count();
  };
  const platform::DateTime end = platform::Clock::Now() + Number(Ask(data), "quest_rest_time");
  EXPECT_EQ(end, platform::DateTime(end.Year(), end.Month(), end.Day())) << "a day has come to its end";
  EXPECT_GT(end - platform::Clock::Now(), 10 * 86400);
  EXPECT_EQ(quests(), 9u);
  pass(12);
  EXPECT_FALSE(Answer(data).IsDictionary());
  EXPECT_EQ(quests(), 0u);
  EXPECT_FALSE(Answer("Quest.event_enter", JsonCollection::Of({444101, 0, false, 0, false})).IsDictionary());
  EXPECT_TRUE(Answer(stall).IsDictionary());
  const auto seesStall = [&](i64 fireflies) {
    const auto stallOnly = [&](JsonDictionary more) {
      return JsonCollection::Of({Merge(JsonDictionary::Of({{"event_id", "16122801"}}), more)});
    };
    JsonDictionary told = JsonDictionary::Of(
        {{"event_button", stallOnly(JsonDictionary::Of({}))},
         {"event_points",
          stallOnly(JsonDictionary::Of({{"icon_id", "11050008"}, {"quantity", fireflies}}))}});
    TellEvents(town, told);
    return told.GetObject("event_button").Collection().Count() == 1;
  };
  EXPECT_TRUE(seesStall(1));
  EXPECT_FALSE(seesStall(0)) << "nothing to spend, and no more to be won";
  pass(3);
  EXPECT_FALSE(Answer(stall).IsDictionary());
  JsonDictionary status = JsonDictionary::Of(
      {{"event_banners", JsonCollection::Of({JsonDictionary::Of({{"event_id", "17061501"}}),
                                             JsonDictionary::Of({{"event_id", "16111701"}})})}});
  TellEvents(town, status);
  EXPECT_EQ(status.GetObject("event_banners").Collection().Count(), 1u);
  pass(6);
  status = Pick(Copy(town.Status()), {"event_points"});
  TellEvents(town, status);
  const JsonCollection points = status.GetObject("event_points").Collection();
  EXPECT_EQ(Number(FindIn(points, "event_id", "17061501"), "quantity"), 0) << "nobody has asked for it yet";
  EXPECT_EQ(Number(Ask(data), "next_quantity"), 50);
  EXPECT_EQ(Answer(prizes).Collection().At(0)["received"].As<i64>(), 0);
  EXPECT_EQ(quests(), 9u);
  EXPECT_TRUE(Answer(stall).IsDictionary());
  const std::size_t pieces = town.List("equipments").Count();
  EXPECT_EQ(GainEventPoints(town, JsonDictionary::Of({{"part_id", 44}, {"event_point", 600}})).Count(), 4u);
  EXPECT_EQ(town.List("equipments").Count(), pieces + 1);
}

// Each panel is told once with everything done; the next visit finds the one after it, and after the last one
// nothing is given any more.
TEST_F(TownEventsTest, ThePanelsOfTheOpeningFollowEachOther) {
  const char* command = "Event16111701.get_event_data";
  for (const i64 panel : {1, 2, 3, 4}) {
    EXPECT_EQ(Number(Ask(command), "now_panel_id"), panel);
    for (const JsonObject& mission : World::Instance().Table("welcome", "missions")) {
      const JsonObject counts = mission["counts"];
      const JsonObject deed = counts.IsCollection() ? counts.Collection().At(0) : counts;
      for (i64 i = 0; Is(mission, "panel", panel) && i < mission["need_count"].As<i64>(); ++i)
        CountForWelcome(town, deed.ToString());
    }
    const JsonDictionary done = Ask(command);
    EXPECT_EQ(Number(done, "now_panel_id"), panel);
    EXPECT_EQ(done.GetObject("prizes").Collection().Count(), 9u);
    for (const JsonObject& mission : done.GetObject("mission_datas").Collection()) {
      EXPECT_TRUE(mission["completed"].As<bool>());
      EXPECT_FALSE(mission["received"].As<bool>());
    }
  }
  EXPECT_EQ(town.Quantity(40050011), 1);
  const i64 magic = Number(town.Resources(), "magic");
  EXPECT_EQ(Ask(command).GetObject("prizes").Collection().Count(), 0u);
  EXPECT_EQ(town.Quantity(40050012), 1);
  EXPECT_EQ(Number(town.Resources(), "magic"), magic);
}

}  // namespace

}  // namespace sandbox
