#include <gtest/gtest.h>

#include "sandbox/feature.h"
#include "sandbox/missions.h"

namespace sandbox {

namespace {

class TownEventsTest : public testing::Test {
 protected:
  JsonDictionary Ask(const std::string& command) {
    Call call{command, JsonCollection::Of({}), town, JsonDictionary::Of({}), ""};
    return Commands::Find(command)(call).Dictionary();
  }

  Town town{Town::Begin()};
};

TEST_F(TownEventsTest, PointsBringTheirPrizesOnce) {
  const i64 magic = Number(town.Resources(), "magic");
  const JsonDictionary stage = JsonDictionary::Of({{"event_point", 400}});
  const JsonCollection gained = GainEventPoints(town, stage);
  ASSERT_EQ(gained.Count(), 1u);
  EXPECT_EQ(gained.At(0)["next_prize"]["item_name"].ToString(), "虹灯明");
  EXPECT_EQ(Number(town.Resources(), "magic"), magic + 50);
  EXPECT_EQ(GainEventPoints(town, stage).Count(), 0u);
  EXPECT_EQ(Number(Ask("Event17061501.get_event_data"), "next_quantity"), 1600 - 1420);
  EXPECT_EQ(GainEventPoints(town, JsonDictionary::Of({})).Count(), 0u);
}

// Each panel is told once with everything done; the next visit finds the one after it, and after the last one
// nothing is given any more.
TEST_F(TownEventsTest, ThePanelsOfTheOpeningFollowEachOther) {
  const char* command = "Event16111701.get_event_data";
  for (const i64 panel : {1, 2, 3, 4}) {
    EXPECT_EQ(Number(Ask(command), "now_panel_id"), panel);
    for (const JsonObject& mission : World::Instance().Table("welcome", "missions")) {
      for (i64 i = 0; Is(mission, "panel", panel) && i < mission["need_count"].As<i64>(); ++i)
        CountForWelcome(town, mission["counts"].ToString());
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
