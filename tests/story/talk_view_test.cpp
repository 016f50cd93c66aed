#include "story/talk_view.h"

#include "platform/text.h"
#include "story/characters.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class TalkViewTest : public PlayerClient {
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
  EXPECT_EQ(shared->BackgroundName.substr(0, 6), "field_");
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

TEST_F(TalkViewTest, ASkippedStoryStillAsksItsQuestion) {
  shared = New<Models::QuestShared>();
  shared->Skip = true;
  shared->Commands = Json::Deserialize(R"([
      {"command": "show_background", "args": ["bg_night"]}, {"command": "text", "args": ["x"], "text": "夜だ。"},
      {"command": "text", "args": ["x"], "text": "主、<br>どっち？"}, {"command": "play_bgm", "args": ["bgm_008"]},
      {"command": "selection", "args": ["右", "route_A", "a", "white"]},
      {"command": "selection", "args": ["左", "route_B", "b", "blue"]}])")
                         .Collection();
  Open(std::make_shared<TalkViewContext>(shared));
  WaitUntil([&] { return IsShown("selectionManager.blueButton"); });
  Wait(1);
  EXPECT_EQ(Said(), "主、\nどっち？");
  EXPECT_FLOAT_EQ(Find("scenarioWindow")->Get<ui::CanvasGroup>()->alpha, 1);
}

// The tower's battles bring no script back, others may bring a new one.
TEST_F(TalkViewTest, GoesOnBehindABattleWhereItWas) {
  StandIn("BattleTowerBattleView");
  const auto script = [](std::string_view lines) { return Json::Deserialize(lines).Collection(); };
  shared = New<Models::QuestShared>();
  shared->battleTowerId = 1;
  shared->BeforeSelectionCommands = script(R"([
      {}, {"id": "back", "command": "battle"}, {"command": "text", "args": ["x"], "text": "勝った"}])");
  shared->Commands = script(R"([
      {}, {"command": "text", "args": ["x"], "text": "脇道"}, {"command": "jump", "args": ["", "scenario", "back"]}])");
  shared->ScriptsProcessingPosition = 1;
  Open(std::make_shared<TalkViewContext>(shared));
  Wait(0.5);
  ASSERT_EQ(Said(), "脇道");
  shared->Raw = JsonDictionary::Of({{"commands", shared->Commands}});  // as the choice brought it
  Tap();
  WaitUntil([&] { return Top() == "BattleTowerBattleView"; });
  Open(std::make_shared<TalkViewContext>(shared));
  Wait(0.5);
  EXPECT_EQ(Said(), "勝った");

  shared->Raw = JsonDictionary::Of({{"commands", script(R"([
      {}, {}, {"command": "jump", "args": ["", "scenario", "new"]}, {"command": "end"},
      {"id": "new", "command": "text", "args": ["x"], "text": "新しい道"}])")}});
  Open(std::make_shared<TalkViewContext>(shared));
  Wait(0.5);
  EXPECT_EQ(Said(), "新しい道");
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

TEST_F(TalkViewTest, WhoSpeaksStandsInTheLight) {
  Tell(R"([{"command": "show_background", "args": ["bg_river"]},
           {"command": "enter_character", "args": [{"card_id": 10125002}, "left", "joy", "l2"], "text": "一"},
           {"command": "enter_character", "args": [{"card_id": 10625002}, "right", "joy", "r2"], "text": "二"},
           {"command": "text", "args": [{"card_id": 10125002}], "text": "三"}])");
  const auto light = [&](bool left) {
    for (const auto& hero : ViewService::GetView<TalkView>()->object.AllBelow<Talk::TalkCharacter>(false)) {
      if ((hero->object.LocalPosition().x < 0) == left) return hero->piece->image->color.r;
    }
    return 0.0f;
  };
  for (const auto& [words, left, right] : {std::tuple("二", false, true), {"三", true, false}}) {
    WaitUntil([&] {
      if (Said() != words) Tap();
      return Said() == words;
    });
    Wait(0.3);
    EXPECT_EQ(light(true) == 1, left) << words;
    EXPECT_EQ(light(false) == 1, right) << words;
  }
}

TEST_F(TalkViewTest, ASoundEndsBeforeTheNextOne) {
  Tell(R"([{"command": "show_background", "args": ["bg_river"]},
           {"command": "play_se", "args": ["oar", "", "1"]}, {"command": "play_se", "args": ["clap", "", "1"]},
           {"command": "text", "args": ["narration"], "text": "岸に着いた。"}])");
  Wait(1);
  EXPECT_EQ(Said(), "") << "the oar is still heard";
  Wait(1.5);
  EXPECT_EQ(Said(), "岸に着いた。");
}

// As many as there can be have room: whatever lies over another control fails a picture.
TEST_F(TalkViewTest, EightAnswersStandBelowTheOptions) {
  std::string script = R"([{"command": "show_background", "args": ["bg_river"]})";
  for (char route = 'A'; route <= 'H'; ++route)
    script +=
        platform::Format(R"(, {"command": "selection", "args": ["答え{0}", "route_{0}", "1", "white"]})",
                         std::string(1, route));
  Tell(script + "]");
  Wait(1);
  TakePicture("talk_eight_answers");
  EXPECT_LT(Find("selectionManager")->Children().front()->WorldPosition().y + 17, 288 - 56);
}

// On all its roads.
TEST_F(TalkViewTest, StoriesEndHoweverTheyAreRead) {
  enum class Way { Tapped, Automatic, Fast, Skipped };
  constexpr const char* kForked = "101104";
  constexpr const char* kRoads[] = {"whiteButton", "blueButton", "redButton"};
  TalkState& state = TalkViewContext::state;
  const auto read = [&](const std::string& id, Way way, const std::string& road) {
    shared = New<Models::QuestShared>();
    shared->Commands = Call(Commands::ScenarioCollection::MainEnter(id)).Collection();
    shared->Skip = way == Way::Skipped;
    state.isCollection = true;  // which has no battles
    state.playMode = way == Way::Automatic ? TalkState::PlayMode::Auto
                     : way == Way::Fast    ? TalkState::PlayMode::Fast
                                           : TalkState::PlayMode::Normal;
    Open(std::make_shared<TalkViewContext>(shared));
    int ends = 0;
    ViewService::GetView<TalkView>()->endCallback = {&listener, [&] { ++ends; }};
    for (int moments = 0; ends == 0 && moments < 3000; ++moments) {
      const std::string choice = "selectionManager." + road;
      if (IsShown(choice)) {
        Client::Tap(choice);
      } else if (way == Way::Tapped) {
        TapAt({20, 300});
      }
      Wait(0.1);
    }
    Wait(1);
    EXPECT_EQ(ends, 1) << id << ", way " << static_cast<int>(way) << ", " << road;
  };
  for (const char* id : {"101101", "101102", "101103", kForked, "101105", "444101", "500201", "hero-1"}) {
    for (const Way way : {Way::Tapped, Way::Fast, Way::Skipped}) read(id, way, kRoads[0]);
  }
  for (const char* road : {kRoads[1], kRoads[2]}) read(kForked, Way::Fast, road);
  read(kForked, Way::Automatic, kRoads[2]);
}

TEST_F(TalkViewTest, AStoryThatGoesRoundInCirclesEndsInAMessage) {
  Tell(R"([{"id": "a", "command": "play_effect"}, {"command": "jump", "args": ["", "scenario", "a"]}])");
  WaitUntil([&] { return Top() == "ErrorPopupView"; });
}

TEST_F(TalkViewTest, ALongStoryIsPassedOverWithoutAPause) {
  constexpr int kLines = 2000;
  constexpr double kFrame = 0.25;  // a tenth of it outside the checked build of the tests
  JsonCollection script = JsonCollection::Of({});
  for (int line = 0; line < kLines; ++line) {
    script.AddObject(Json::Deserialize(
        line % 2 == 0 ? R"({"command": "text", "args": [{"card_id": 10125002}], "text": "まだ続く"})"
                      : R"({"command": "enter_character", "args": [{"card_id": 10125002}, "left"]})"));
  }
  Tell(R"([{"command": "text", "text": "一"}])");  // whatever is loaded with the first story
  shared = New<Models::QuestShared>();
  shared->Commands = script;
  shared->Skip = true;
  TalkViewContext::state.isCollection = true;
  ViewService::Instance()->ChangeView(std::make_shared<TalkViewContext>(shared));
  bool isOver = false;
  double longest = 0;
  WaitUntil([&] {
    if (const Ref<TalkView> talk = ViewService::GetView<TalkView>(); talk && !talk->endCallback)
      talk->endCallback = {&listener, [&] { isOver = true; }};
    const std::clock_t begun = std::clock();
    NextFrame();
    longest = std::max(longest, static_cast<double>(std::clock() - begun) / CLOCKS_PER_SEC);
    return isOver;
  });
  EXPECT_LT(longest, kFrame);
}

// Whatever a script holds, the game goes on.
TEST_F(TalkViewTest, SurvivesBrokenScripts) {
  Tell(R"([{"command": "text", "args": ["x"], "text": "一"},
           {"command": "fade_out", "args": ["", "", "", "", 1000000000]},
           {"command": "text", "args": ["x"], "text": "二"}])");
  Wait(0.3);
  Tap();  // on a bare stage
  WaitUntil([&] { return Said() == "二"; });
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
