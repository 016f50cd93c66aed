#include "battle/battle_client.h"
#include "contexts/home.h"
#include "net/commands/home.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

class MissionViewTest : public Battle::BattleClient {
 protected:
  MissionViewTest() {
    StandIn("HomeView");
    Open("HomeView");
  }

  void OpenMissions(MissionViewContext::eGroupType group) {
    const auto context = std::make_shared<MissionViewContext>();
    context->selectGroupType = group;
    Add(context);
  }
  std::string Row(int at, const std::string& field) const {
    return platform::Format("frames[0].scrollPager.scrollRect.content.{0}.{1}", at, field);
  }
  const Models::UserStatus& Status() const { return *UserService::Instance()->status; }
};

TEST_F(MissionViewTest, Looks) {
  OpenMissions(MissionViewContext::GroupDaily);
  Wait(0.5);
  TakePicture("missions");
  Tap("tabs.tabs[4]");
  Wait(0.2);
  TakePicture("missions_achieved");
  Tap("tabs.tabs[2]");
  Wait(0.2);
  TakePicture("missions_secret");
  Tap("tabs.tabs[3]");
  Tap("receiveAllButton");
  WaitUntil([&] { return Top() == "QuestionView"; });
  Wait(0.5);
  TakePicture("missions_question");
  Tap("okButton");
  WaitUntil([&] { return Top() == "MissionReceivingAllView"; });
  Wait(0.5);
  TakePicture("missions_received");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "MissionView"; });
}

}  // namespace

}  // namespace Korvath
