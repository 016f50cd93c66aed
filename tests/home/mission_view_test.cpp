#include "contexts/home.h"
#include "net/commands/home.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class MissionViewTest : public PlayerClient {
 protected:
  MissionViewTest() {
    StandIn("HomeView");
    Open("HomeView");
  }

  void OpenMissions(MissionViewContext::eGroupType group) {
    const auto context = std::make_shared<MissionViewContext>();
    context->selectGroupType = group;
    Add(context);
    Wait(0.5);
  }
  // Asks the server anew at each call, so the result is the mission's state at that moment. An id
  // that is not in the list gives a dictionary made of nullptr.
  JsonDictionary Mission(i64 id) {
    for (const JsonObject& mission : Call(Commands::Mission::Update()).Collection()) {
      if (mission["mission_id"].As<i64>() == id) return mission.Dictionary();
    }
    return nullptr;
  }
  void WaitFor(const std::string& screen) {
    WaitUntil([&] { return Top() == screen; });
    Wait(0.5);
  }
  const UserService& User() const { return *UserService::Instance(); }
};

TEST_F(MissionViewTest, IsFulfilledByWinningAndReceivedOnce) {
  constexpr i64 kTwentyVictories = 8006;
  // Nine rounds, 11 to 19. The check stands before the fight, so the mission must still be open
  // when the ninth begins.
  for (int victory = 11; victory < 20; ++victory) {
    EXPECT_FALSE(Mission(kTwentyVictories).GetObject("attained").As<bool>());
    Enter(101101);
    Win();
    Call(Commands::Quest::Finish());
  }
  // Both are read before anything is received. Of the 4 missions waiting, the weekly tab holds 2,
  // so receiving all there must leave 4 - 2 = 2 and bring 30 magic.
  const i64 waiting = User().status->missionAttainsCount, magic = User().resource->magic;
  EXPECT_EQ(waiting, 4);
  OpenMissions(MissionViewContext::GroupWeekly);
  EXPECT_EQ(Text("confirmedIcons[3]"), "2");
  TakePicture("missions_week");
  Tap("receiveAllButton");
  WaitFor("QuestionView");
  Tap("okButton");
  WaitFor("MissionReceivingAllView");
  TakePicture("missions_received");
  Tap("closeButton");
  WaitFor("MissionView");
  EXPECT_FALSE(IsShown("confirmedIcons[3]"));
  EXPECT_FALSE(Get<ui::Button>("receiveAllButton")->Reacts());
  EXPECT_EQ(User().resource->magic, magic + 30);
  EXPECT_EQ(User().status->missionAttainsCount, waiting - 2);
  // Confirms a mission a second time, past the screen's own button. The answer is then no
  // collection, and the magic stays as it was.
  EXPECT_FALSE(Call(Commands::Mission::Confirm({kTwentyVictories})).IsCollection());
  EXPECT_EQ(User().resource->magic, magic + 30);
}

TEST_F(MissionViewTest, SaysWhenAListRunsOutWhileItIsOpen) {
  const auto answer = [this](const char* missions) {
    server.SetAnswer("Mission.update", JsonDictionary::Of({{"body", Json::Deserialize(missions)}}));
  };
  answer(R"([{"mission_id": 1, "mission_type": 1, "attained": true}])");
  OpenMissions(MissionViewContext::GroupAchieve);
  EXPECT_FALSE(IsShown("noAchieveText"));
  TakePicture("missions_one");
  // Replaced while the screen is open and before the tap, so that the list is empty when the
  // screen comes back from the prize view. The screen opened with the one attained mission of the
  // first answer.
  answer("[]");
  server.SetAnswer("Mission.confirm", JsonDictionary::Of({{"body", false}}));
  Tap("receiveAllButton");
  WaitFor("QuestionView");
  Tap("okButton");
  WaitFor("MissionPrizeView");
  Tap("closeButton");
  WaitFor("MissionView");
  EXPECT_TRUE(IsShown("noAchieveText"));
  EXPECT_FALSE(IsShown("frames[4].messageText"));
  TakePicture("missions_none");
}

// The page of the tab decides what is received together.
TEST_F(MissionViewTest, ShowsEachKindInItsTab) {
  OpenMissions(MissionViewContext::GroupNone);
  EXPECT_TRUE(IsShown("frames[4]"));
  TakePicture("missions_achieved");
  EXPECT_TRUE(Get<ui::Button>("receiveAllButton")->Reacts());
  // Turning the page within the same frame is enough to make the button stop reacting.
  Tap("frames[4].scrollPager.rightButton");
  Wait(0.5);
  EXPECT_FALSE(Get<ui::Button>("receiveAllButton")->Reacts());
  Tap("tabs.tabs[2]");
  EXPECT_TRUE(IsShown("frames[2]"));
  EXPECT_FALSE(IsShown("frames[4]"));
  Tap("tabs.tabs[0]");
  Wait(0.2);
  TakePicture("missions_day");
  constexpr i64 kMorningGreeting = 8001;
  // Indexed by Weekday(), with 0 for Sunday and 6 for Saturday.
  constexpr const char* kWeekdays[] = {"日", "月", "火", "水", "木", "金", "土"};
  // The date comes from the server's answer and not from a fixed text, so the test holds on
  // whatever day it runs. The 05:00 is a fixed part of the expected message, not read from the
  // date.
  const auto end =
      platform::DateTime::Read(Mission(kMorningGreeting).GetObject("expire_date").ToString()).value();
  EXPECT_EQ(Text("frames[0].messageText"),
            "日次任務受け取り期限:" + end.Format("MM/dd") + "(" + kWeekdays[end.Weekday()] + ")05:00");
}

}  // namespace

}  // namespace Korvath
