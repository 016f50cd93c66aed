#include "records/user_status.h"

#include <gtest/gtest.h>

#include "platform/system/clock.h"
#include "support/quiet.h"

namespace Korvath::Models {
namespace {

JsonDictionary Block(const char* text) {
  return Json::Deserialize(text).Dictionary();
}

TEST(UserStatus, AnUpdateKeepsOnlyWhatBlocksLeaveOutNowAndThen) {
  const Quiet quiet;
  UserStatus status(Block(R"({"nickname": "a", "level": 5, "background_1": 7, "mail_box": {"count": 3},
      "tutorial_ids": [{"tutorial_id": 1}], "icons": [{}], "event_points": [{}], "smithy": {"state": "1"},
      "event_banners": [null], "event_badge": [{}], "event_button": [{}], "event_fix_banner": {},
      "event_popup": [{"index": 3, "title": "first"}, {"index": 1}, {"index": 3, "title": "second"}],
      "next_maintenance_time": "2017-06-01 10:20:30", "magic_campaign_status": {}})"));
  ASSERT_EQ(status.eventPopupList.size(), 3u);
  EXPECT_EQ(status.eventPopupList[0]->index, 1);
  EXPECT_EQ(status.eventPopupList[1]->title, "first");
  EXPECT_EQ(status.eventPopupList[2]->title, "second");
  EXPECT_EQ(status.nextMaintenanceTime, "10:20:30");

  status.Update(Block(R"({"nickname": "b", "next_maintenance_time": false})"));
  EXPECT_EQ(status.commonName(), "b");
  EXPECT_EQ(status.level, 0);
  EXPECT_EQ(status.background1, 3203003);
  EXPECT_EQ(status.tutorialIds.size() + status.icons.size() + status.eventPointList.size(), 0u);
  EXPECT_FALSE(status.smithy || status.magicCampaignStatus);
  EXPECT_EQ(status.mailBoxCount->count, 3);
  EXPECT_EQ(status.eventBanners.size(), 1u) << "one that is null is a banner of zeros";
  EXPECT_TRUE(status.eventBadges && status.eventButtons && status.eventFixBanner);
  EXPECT_EQ(status.eventPopupList.size(), 3u);
  EXPECT_EQ(status.nextMaintenanceTime, "10:20:30");
  status.Update(Block(R"({"event_badge": []})"));
  EXPECT_TRUE(status.eventBadges && status.eventBadges.empty());
  EXPECT_EQ(status.nextMaintenanceTime, "");
}

// It comes with every answer, so what cannot be read must not stop the rest.
TEST(UserStatus, PassesOverWhatIsOdd) {
  const Quiet quiet;
  platform::VirtualTime time;
  platform::Clock::Use(&time);
  const UserStatus status(Block(R"({"tutorial_ids": [7, {"tutorial_id": 21}, null],
      "bgm_player_status": [[], {}], "event_popup": [1, {"cards": ["x", {"card_id": 2}]}, {"cards": 5}],
      "event_points": [{"disp_view_ids": ["2", 4, "home", 5000000000, null]}, {"disp_view_ids": 3}, 1],
      "event_light_buttons": [{"light_buttons": {}}, {"light_buttons": [2, "x"]}],
      "strategy": 1, "garden": [], "mail_box": "3", "next_maintenance_time": "10:20", "effects": 4,
      "magic_campaign_status": {"start_date": "2016-01-02 03:04:05", "end_date": "0000-00-00 00:00:00"},
      "main_card_id": 10325001})"));
  ASSERT_EQ(status.tutorialIds.size(), 1u);
  EXPECT_EQ(status.tutorialIds[0]->tutorialId, 21);
  EXPECT_EQ(status.bgmPlayerStatusList.size(), 1u);
  ASSERT_EQ(status.eventPopupList.size(), 2u);
  ASSERT_EQ(status.eventPopupList[0]->cardList.size(), 1u);
  EXPECT_EQ(status.eventPopupList[0]->cardList[0]->cardId, 2);
  EXPECT_TRUE(status.eventPopupList[1]->cardList);
  ASSERT_EQ(status.eventPointList.size(), 3u);
  EXPECT_EQ(*status.eventPointList[0]->dispViewIds, (std::vector<i32>{2, 4}));
  EXPECT_TRUE(status.eventPointList[2]->dispViewIds);
  EXPECT_TRUE(status.CheckLightButton(UserStatus::EventLightButtons::Constants::LightButtonShop));
  EXPECT_FALSE(status.CheckLightButton(UserStatus::EventLightButtons::Constants::LightButtonMission));
  EXPECT_FALSE(status.strategy || status.garden || status.mailBoxCount);
  EXPECT_EQ(status.nextMaintenanceTime, "");
  EXPECT_FALSE(status.HasEffect(0));
  EXPECT_EQ(status.magicCampaignStatus->startDate, platform::DateTime(2016, 1, 2, 3, 4, 5));
  EXPECT_EQ(status.magicCampaignStatus->endDate, platform::Clock::Now());
  EXPECT_EQ(status.mainCardId, 10325001);
  platform::Clock::Use(nullptr);
}

TEST(UserStatus, FindsEffectsAndPointCounters) {
  const Quiet quiet;
  const UserStatus status(Block(R"({"effects": [5, {"effect_type": "3", "rate": 20}],
      "event_points": [{"event_id": "e1", "icon_id": "i1", "quantity": 10},
                       {"event_id": "e2", "icon_id": "i1", "quantity": 20},
                       {"event_id": "e2", "icon_id": "i2", "quantity": 30}]})"));
  EXPECT_EQ(status.GetEffect(3).GetValue("rate", 0), 20);
  EXPECT_FALSE(status.HasEffect(0));
  EXPECT_EQ(status.GetEventPointQuentity("i1"), 10);
  EXPECT_EQ(status.GetEventPointQuentity("i3"), 0);
  EXPECT_EQ(status.GetEventPointQuentityByEventId("e2"), 20);
  EXPECT_EQ(status.GetEventPointQuentityByEventId("e3"), 0);
  EXPECT_EQ(status.GetEventPoints("e2").size(), 2u);
}

TEST(UserStatus, WritesTheRestTimeInItsLargestUnit) {
  const Quiet quiet;
  const std::pair<i64, const char*> cases[] = {{0, "0"},       {59, "1分"},     {60, "1分"},
                                               {61, "2分"},    {3600, "1時間"}, {3601, "2時間"},
                                               {86400, "1日"}, {86401, "2日"},  {-90, "-1分"}};
  for (const auto& [seconds, text] : cases) {
    UserStatus status;
    status.questRestTime = seconds;
    EXPECT_EQ(status.questRestTimeString(), text) << seconds;
  }
}

}  // namespace
}  // namespace Korvath::Models
