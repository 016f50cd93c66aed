#include "story/talk_view.h"

#include "battle/battle_client.h"

namespace Korvath {

namespace {

class TalkViewTest : public Battle::BattleClient {
 protected:
  TalkViewTest() {
    StandIn("BattleView");
    StandIn("QuestResultView");
    StandIn("HomeView");
  }
  void Tell(std::string_view script) {
    shared = New<Models::QuestShared>();
    shared->Commands = Json::Deserialize(script).Collection();
    Open(std::make_shared<TalkViewContext>(shared));
  }
  std::string Said() { return Text("scenarioWindow.scriptText"); }
  void Tap() { Client::Tap("clickableArea"); }
};

TEST_F(TalkViewTest, TellsAStoryUpToItsBattleAndAfterIt) {
  Enter(101102);
  Open(std::make_shared<TalkViewContext>(shared));
  for (int line = 0; shared->ScriptsProcessingPosition == 0 && line < 400; ++line) {
    if (line % 16 == 12) TakePicture(platform::Format("talk_{0}", line / 16));
    Tap();
    Wait(0.15);
  }
  WaitUntil([&] { return Top() == "BattleView"; });
  EXPECT_GT(shared->ScriptsProcessingPosition, 10);
  EXPECT_EQ(shared->BackgroundName.substr(0, 3), "bg_");
}

// Every way of reading reaches the same end, and a fork leads to the road that was chosen.
TEST_F(TalkViewTest, LeadsOverAForkToItsEnd) {
  Enter(101104);
  Win();
  shared->ScriptsProcessingPosition = 17;  // after the battle
  Open(std::make_shared<TalkViewContext>(shared));
  Client::Tap("optionButtonManager.fastPlayButton");
  WaitUntil([&] { return IsShown("selectionManager.redButton"); });
  Wait(0.3);
  TakePicture("talk_choice");
  Client::Tap("selectionManager.redButton");
  WaitUntil([&] { return Said().find("夕飯") != std::string::npos; });
  TakePicture("talk_branch");
  WaitUntil([&] { return Top() == "QuestResultView"; });
  EXPECT_EQ(TalkViewContext::state.playMode, TalkState::PlayMode::Normal);
}

TEST_F(TalkViewTest, AsksBeforeItIsLeft) {
  Tell(R"([{"command": "show_background", "args": ["bg_town"]},
           {"command": "text", "args": ["x"], "text": "一"}, {"command": "text", "args": ["x"], "text": "二"}])");
  Wait(0.2);
  Client::Tap("optionButtonManager.pulloutButton");
  WaitUntil([&] { return Top() == "PullOutConfirmView"; });
  Wait(0.5);
  TakePicture("talk_pull_out");
  Client::Tap("CloseButton");
  WaitUntil([&] { return Top() == "TalkView"; });
  EXPECT_EQ(Said(), "一");
  Tap();
  Wait(0.2);
  EXPECT_EQ(Said(), "二");
}

// Whatever a script holds, the game goes on.
TEST_F(TalkViewTest, SurvivesBrokenScripts) {
  Tell(R"([{"id": "a", "command": "jump", "args": ["", "scenario", "a"]}])");
  Wait(0.2);
  EXPECT_EQ(Top(), "TalkView");
  Tell(R"([{"command": "show_background", "args": ["../x"]}, {}, {"command": "unknown"},
           {"command": "enter_character", "args": [{"card_id": 99}, "left", "none", "z9", "x"]},
           {"command": "play_effect", "args": ["rain", "", "", "", 10]}, {"command": "play_effect", "args": ["black_fog"]},
           {"command": "play_effect", "args": ["fire"]}, {"command": "play_effect", "args": ["black_smoke", "fade"]},
           {"command": "play_effect", "args": ["blood_splash"]}, {"command": "play_effect", "args": ["sepia"]},
           {"command": "text", "args": [], "text": "<終わらない"}])");
  Wait(1.2);
  TakePicture("talk_storm");
  EXPECT_EQ(Said(), "<終わらない");
  shared->Commands.AddObject(
      Json::Deserialize(R"({"command": "stop_effect", "args": ["all", "", "", "", 100]})"));
  shared->Commands.AddObject(Json::Deserialize(R"({"command": "text", "args": [], "text": "晴れた"})"));
  Tap();
  WaitUntil([&] { return Said() == "晴れた"; });
}

}  // namespace

TEST(TalkText, ClosesTheMarksOfWhatIsTyped) {
  using Talk::TextManager;
  const std::string line = "<color=#FF0000>赤<b>い</b></color>花<3";
  EXPECT_EQ(TextManager::CountLetters(line), 5);
  EXPECT_EQ(TextManager::Beginning(line, 1), "<color=#FF0000>赤<b></b></color>");
  EXPECT_EQ(TextManager::Beginning(line, 4), "<color=#FF0000>赤<b>い</b></color>花<");
  EXPECT_EQ(TextManager::Beginning(line, 5), line);
}

}  // namespace Korvath
