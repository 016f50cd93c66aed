#include "home/home_event_badge.h"

#include "home/home_client.h"

namespace Korvath {
namespace {

class HomeEventBadgeTest : public HomeClient {
 protected:
  void GoHomeWith(const std::string& badge, const std::string& status = "") {
    SetStatus((R"({"event_badge": [{"event_id": "17061501", "view_id": 1, )" + badge + "}]" + status + "}")
                  .c_str());
    GoHome();
  }
  bool HasBadge() const { return Find("eventBadgeBase")->ChildCount() > 0; }
};

TEST_F(HomeEventBadgeTest, StandsInItsPlaceAndPulses) {
  GoHomeWith(R"("set_id": 7)");
  const Ref<Object> badge = &Find("eventBadgeBase")->ChildAt(0);
  EXPECT_EQ(badge->LocalPosition(), (platform::Vec3{441, -175, 0}));
  Wait(1.6);
  EXPECT_EQ(Get<ui::Image>("eventImage")->color.a, 1);
  float least = 1, most = 1;
  for (int i = 0; i < 54; ++i) {
    NextFrame();
    least = std::min(least, badge->Scale().x);
    most = std::max(most, badge->Scale().x);
  }
  EXPECT_FLOAT_EQ(least, 0.95f);
  EXPECT_FLOAT_EQ(most, 1.15f);
}

TEST_F(HomeEventBadgeTest, ShowsOnlyWhatConcernsThePlayer) {
  struct Case {
    std::string badge, status;
    bool isShown;
  };
  const Case cases[] = {
      {R"("set_id": 1, "general_id_1": 2, "general_id_2": 10)", R"(, "level": 10)", true},
      {R"("set_id": 1, "general_id_1": 2, "general_id_2": 10)", R"(, "level": 11)", false},
      {R"("set_id": 2)", "", false},  // has no picture
      {R"("set_id": 1, "view_id": 2)", "", false},
  };
  for (const Case& one : cases) {
    GoHomeWith(one.badge, one.status);
    EXPECT_EQ(HasBadge(), one.isShown) << one.badge << one.status;
  }
}

TEST_F(HomeEventBadgeTest, TheQuestButtonsCountsDown) {
  GoHomeWith(R"("set_id": 1)", R"(, "quest_rest_time": 125)");
  Wait(2);
  EXPECT_TRUE(IsShown("countDownImage") && !IsShown("eventImage"));
  const std::string first = Text("countText");
  EXPECT_EQ(first.substr(0, 4), "02:0");
  Wait(60);
  EXPECT_EQ(Text("countText"), "01" + first.substr(2)) << "to the second, however long it runs";
  TakePicture("home_countdown");
  std::map<std::string, double> seen;
  for (int i = 0; i < 370; ++i) {
    constexpr double kFrame = 0.027;  // does not come out even with a second
    NextFrame(kFrame);
    seen[Text("countText")] += kFrame;
  }
  for (auto second = std::next(seen.begin()); second != std::prev(seen.end()); ++second)
    EXPECT_NEAR(second->second, 1, 0.04) << second->first;
  EXPECT_GE(seen.size(), 10u);
  Wait(65);
  EXPECT_TRUE(!IsShown("countDownImage") && !IsShown("countText") && IsShown("eventImage"));
}

TEST_F(HomeEventBadgeTest, TheClosedCastlesIsGreyAndStill) {
  GoHomeWith(R"("set_id": 7)", R"(, "is_battle_tower_opened": false)");
  const Ref<Object> badge = &Find("eventBadgeBase")->ChildAt(0);
  EXPECT_EQ(Get<ui::Image>("eventImage")->material->look, platform::Material::Look::Grey);
  Wait(2);
  EXPECT_EQ(badge->Scale().x, 1);
}

}  // namespace
}  // namespace Korvath
