#include "contexts/home.h"
#include "net/commands/account.h"
#include "net/commands/application.h"
#include "platform/ui/button.h"
#include "services/tutorial_press.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class TutorialTest : public PlayerClient {
 protected:
  TutorialTest() { LoadBundles({"Lwf"}); }
  TutorialService& Tutorials() { return *TutorialService::Instance(); }
  Ref<Object> Part(std::string_view field) {
    const auto windows = platform::All<TutorialWindow>();  // a battle brings its own
    return windows.empty() ? nullptr : windows.back()->object.Find(field);
  }
  std::string Said() {
    const Ref<Object> message = Part("fairy.message");
    return message && message->IsShown() ? message->Get<ui::Text>()->text : "";
  }
  void Teach(std::string_view commands, int id = 12) {
    server.SetAnswer(
        "Tutorial.enter",
        JsonDictionary::Of({{"body", JsonDictionary::Of({{"commands", Json::Deserialize(commands)}})}}));
    Tutorials().TutorialStart(id);
    EXPECT_TRUE(Tutorials().already());
    EXPECT_TRUE(Part("rayguard"));
    Wait(0.5);
  }
  // Puts numbers in the place of A, B, C and so on.
  static std::string At(std::initializer_list<float> numbers, std::string script) {
    char name = 'A';
    for (const float number : numbers) {
      script.replace(script.find(std::string(": ") + name + ",") + 2, 1,
                     std::to_string(static_cast<int>(number)));
      ++name;
    }
    return script;
  }
  // Does just what the guide says.
  void Learn(const std::function<bool()>& until) {
    for (int taps = 0; taps < 200 && !until(); ++taps) {
      if (Said() != last) {
        last = Said();
        if (!last.empty()) TakePicture("lesson_" + std::to_string(10 + pictures++));
      }
      if (!ViewService::Instance()->IsOpening())
        TapAt(WhereTheGuidePoints().value_or(platform::Vec2{20, 200}));
      Wait(0.5);
    }
    EXPECT_TRUE(until()) << Top() << ": " << Said();
  }
  void TapSomewhere() {
    TapAt({20, 300});
    Wait(0.5);
  }

  int pictures = 0;
  std::string last;
};

TEST_F(TutorialTest, OnlyWhatIsMeantCanBeTouched) {
  Open("MessageBoxView");
  int pressed = 0;
  const Ref<ui::Button> button = Get<ui::Button>("closeButton");
  const platform::Vec2 at = ui::Hand::MiddleOf(button->object);
  button->pressed.RemoveAll();
  button->OnPress(&listener, [&] {
    ++pressed;
    Tutorials().OnCheckPoint();
  });
  Teach(At({at.x, at.y, at.x, at.y, at.x - 30, 576 - at.y - 20}, R"([{"command_type": "focus", "focus": true},
      {"command_type": "circle", "x": A, "y": B, "x_scale": 2, "y_scale": 1},
      {"command_type": "talk", "text": "一", "face_name": "joy", "x": -200, "y": 60}, {"command_type": "click"},
      {"command_type": "talk", "text": "二", "face_name": "sorrow", "x": -200, "y": 60},
      {"command_type": "circle", "x": C, "y": D, "x_scale": 2, "y_scale": 1},
      {"command_type": "click", "x": E, "y": F, "width": 60, "height": 40},
      {"command_type": "talk", "text": "三", "face_name": "normal", "x": 0, "y": 60}, {"command_type": "waiting"},
      {"command_type": "checkpoint", "point": 4}, {"command_type": "click"}])"));
  EXPECT_EQ(Said(), "一");
  EXPECT_EQ(ui::Pointer::ObjectAt(at)->Get<ui::Button>()->image->color.a, 0)
      << "he speaks of it, so it is lit";
  TapAt(at);
  Wait(0.3);
  EXPECT_EQ(pressed, 0);
  EXPECT_EQ(Said(), "二");
  TakePicture("tutorial_1");
  Wait(1);
  TapSomewhere();
  EXPECT_EQ(Said(), "二") << "the control is there to be pressed";
  TapAt(at);
  Wait(0.3);
  EXPECT_EQ(pressed, 1);
  EXPECT_EQ(Said(), "三");
  TapAt(at);
  EXPECT_EQ(pressed, 2) << "while it waits, everything can be touched";
  Tutorials().ResumeTutorial();
  Wait(0.5);
  EXPECT_EQ(Tutorials().GetTutorialPoint(), 4);
  TapSomewhere();
  EXPECT_FALSE(Tutorials().already());
}

TEST_F(TutorialTest, NobodyIsLeftBeforeWhatIsNotThere) {
  StandIn("HomeView");
  Open("HomeView");
  Teach(R"([{"command_type": "click", "x": 100, "y": 100, "width": 50, "height": 50},
            {"command_type": "view", "view_name": "nowhere"}])");
  Wait(1.2);
  TapSomewhere();
  EXPECT_FALSE(Tutorials().already());
}

// A control that keeps silent: the guide goes on a second after the press is over, and by then nothing that
// the control has to say ends what comes next.
TEST_F(TutorialTest, APressIsWaitedForAndPassedOverOnce) {
  Open("MessageBoxView");
  const Ref<ui::Button> button = Get<ui::Button>("closeButton");
  const platform::Vec2 at = ui::Hand::MiddleOf(button->object);
  button->pressed.RemoveAll();
  Teach(At({at.x - 30, 576 - at.y - 20},
           R"([{"command_type": "click", "x": A, "y": B, "width": 60, "height": 40},
      {"command_type": "talk", "text": "次", "face_name": "joy", "x": -200, "y": 60}, {"command_type": "click"}])"));
  hand.Press(at);
  Wait(2);
  EXPECT_EQ(Said(), "") << "the finger is still down";
  hand.Release();
  NextFrame();
  {
    const LoadingLightCover cover;
    Wait(2);
    EXPECT_EQ(Said(), "") << "an answer is on its way";
  }
  Wait(1.3);
  EXPECT_EQ(Said(), "次");
  Tutorials().OnCheckPoint();
  EXPECT_TRUE(Tutorials().already()) << "the report came too late";
  Wait(0.5);
  TapSomewhere();
  EXPECT_FALSE(Tutorials().already());
}

// The list has taken it for a pull, and nobody is chosen.
TEST_F(TutorialTest, APressThatSlipsDoesNotLeadOn) {
  StandIn("HomeView");
  Open("FormationView");
  Wait(0.6);
  const platform::Vec2 at = ui::Hand::MiddleOf(*Find("cardScrollPager.cardTemplate[1].button"));
  Teach(At({at.x - 30, 576 - at.y - 20},
           R"([{"command_type": "click", "x": A, "y": B, "width": 60, "height": 40},
      {"command_type": "talk", "text": "次", "face_name": "joy", "x": -200, "y": 60}, {"command_type": "click"}])"));
  hand.Drag(at, at + platform::Vec2{14, 0});
  Wait(3);
  EXPECT_EQ(Said(), "");
  TapAt(at);
  Wait(1.5);
  EXPECT_EQ(Said(), "次");
}

// It was lifted beside the button, where the light still is.
TEST_F(TutorialTest, APressThatLeavesItsButtonDoesNotLeadOn) {
  Open("MessageBoxView");
  const Ref<ui::Button> button = Get<ui::Button>("closeButton");
  const platform::Vec2 at = ui::Hand::MiddleOf(button->object), below{0, -button->object.Size().y};
  Teach(At({at.x - 30, 576 - at.y - 20},
           R"([{"command_type": "click", "x": A, "y": B, "width": 60, "height": 150},
      {"command_type": "talk", "text": "次", "face_name": "joy", "x": -200, "y": 60}, {"command_type": "click"}])"));
  hand.Drag(at, at + below);
  Wait(3);
  EXPECT_EQ(Said(), "");
}

TEST_F(TutorialTest, ADoubleClickReadsOnePage) {
  StandIn("HomeView");
  Open("HomeView");
  Teach(
      R"([{"command_type": "talk", "text": "一", "face_name": "joy", "x": 0, "y": 60}, {"command_type": "click"},
            {"command_type": "talk", "text": "二", "face_name": "joy", "x": 0, "y": 60}, {"command_type": "click"},
            {"command_type": "talk", "text": "三", "face_name": "joy", "x": 0, "y": 60}, {"command_type": "click"}])");
  Wait(0.5);
  TapAt({20, 300});
  Wait(0.1);
  TapAt({20, 300});
  Wait(0.5);
  EXPECT_EQ(Said(), "二");
}

TEST_F(TutorialTest, ItIsSkippedOnce) {
  StandIn("HomeView");
  Open("HomeView");
  Teach(
      R"([{"command_type": "wait", "time": 600}, {"command_type": "talk", "text": "未", "face_name": "joy", "x": 0, "y": 0}])");
  const Ref<ui::Button> skip = Part("skipButton")->Get<ui::Button>();
  skip->pressed();
  skip->pressed();
  Wait(1);
  EXPECT_FALSE(Tutorials().already());
  EXPECT_EQ(std::ranges::count(server.calls, "Tutorial.complete[12]"), 1);
}

// From home to the first battle and what it brings, doing just what the guide says.
TEST_F(TutorialTest, TheFirstDayGoesFromHomeThroughTheFirstBattle) {
  server.onBegin = [](sandbox::Town& town) { town.state.Set("quests", JsonDictionary::Of({})); };
  LogIn();
  Call(Commands::User::SetGuestName("灯火"));
  Call(Commands::Tutorial::SetFirstTutorialProgress(2));
  Open("HomeView");
  Settle();
  ASSERT_TRUE(Tutorials().already());
  Learn([&] { return !Tutorials().already(); });
  WaitUntil([&] { return Top() == "HomeView"; });
  Settle();
  Wait(1);
  EXPECT_FALSE(Tutorials().already());
  Open("QuestView");
  Settle();
  ASSERT_TRUE(Tutorials().already());
  Learn([&] { return Top() == "TalkView"; });
  Settle();
  Tap("optionButtonManager.fastPlayButton");
  WaitUntil([&] { return Top() == "BattleView"; });
  Learn([&] { return Top() == "TalkView"; });
  WaitUntil([&] { return Top() == "QuestResultView"; });
  Settle();
  Tap("nextButton");
  Settle();
  EXPECT_EQ(Said(), "") << "the guide speaks on the page with the heroes";
  Tap("nextButton");
  WaitUntil([&] { return Top() == "QuestResultDeckView"; });
  Settle();
  Learn([&] { return !Tutorials().already(); });
  for (const auto& open : UserService::Instance()->status->tutorialIds) EXPECT_GT(open->tutorialId, 2);
}

// Somebody who has just come plants, harvests and puts a hero to bed, and pays for nothing.
TEST_F(TutorialTest, TheTownShowsItsWorkForNothing) {
  server.onBegin = [](sandbox::Town& town) {
    town = sandbox::Town(sandbox::Town::Begin("new_player"));
    for (const i64 hero : {10125002, 10224001}) town.GainHero(hero);
  };
  LogIn();
  Call(Commands::User::SetGuestName("灯火"));
  Call(Commands::Tutorial::Complete(1));
  const auto has = [] {
    const Models::UserResource& own = *UserService::Instance()->resource;
    return std::vector<i64>{own.magic, own.money, own.resource1, own.resource2, own.resource3, own.resource4};
  };
  const auto before = has();
  for (const auto& [lesson, screen] : {std::pair(6, "FacilityView"), {7, "HomeView"}}) {
    Open(screen);
    Settle();
    Tutorials().TutorialStart(lesson);
    Wait(0.5);
    Learn([&] { return !Tutorials().already(); });
    Settle();
    EXPECT_EQ(Top(), "HomeView");
  }
  EXPECT_EQ(has(), before);
  for (const std::string step :
       {"Tutorial.estimate_time_resource", "Tutorial.start_soul_recovery", "Tutorial.skip_wait_soul_recovery",
        "Facility.complete_soul_recovery", "Tutorial.skip_wait_plant", "Tutorial.harvest"}) {
    EXPECT_EQ(std::ranges::count_if(server.calls,
                                    [&](const std::string& call) { return call.starts_with(step + "["); }),
              1)
        << step;
  }
}

TEST_F(TutorialTest, TheFirstBattleGoesOnWhereNoSpecialSkillIsKnown) {
  Enter(101101);
  Teach(R"([{"command_type": "waiting"}])", 2);
  MasterService::Instance()->Get<Queries::SpecialSkills>().rows->clear();
  OpenBattle();
  Learn([&] { return Top() == "TalkView"; });
}

// Each on the screen where it begins, in a town that has everything.
TEST_F(TutorialTest, TheGuidePointsAtWhatCanBePressed) {
  constexpr std::pair<int, const char*> kLessons[] = {{7, "HomeView"},
                                                      {8, "HomeView"},
                                                      {9, "HomeView"},
                                                      {12, "StrategyView"},
                                                      {22, "ScenarioCollectionView"},
                                                      {29, "HomeView"},
                                                      {31, "HomeView"},
                                                      {32, "HomeView"},
                                                      {24, "GachaSelectGeneration2View"}};
  for (const auto& [id, screen] : kLessons) {
    Open(screen);
    Settle();
    Tutorials().TutorialStart(id);
    Wait(0.5);
    for (int step = 0; step < 60 && Tutorials().already(); ++step) {
      const auto isOpen = [&] {
        const Ref<Object> left = Part("rayguard.left");
        return left && left->IsShown() && left->Size().y > 0;
      };
      const auto control = [] {
        const Ref<Object> hit = ui::Pointer::ObjectAt(*WhereTheGuidePoints());
        const Ref<ui::Selectable> found = hit ? hit->GetAbove<ui::Selectable>() : nullptr;
        return found && found->Reacts();
      };
      for (int patience = 0; patience < 30 && isOpen() && !control(); ++patience) Wait(0.1);
      TakePicture("lesson_" + std::to_string(id) + "_" + std::to_string(10 + step));
      EXPECT_TRUE(!isOpen() || control()) << id << ", " << Top() << ": " << Said();
      if (const auto place = WhereTheGuidePoints()) TapAt(*place);
      Wait(0.5);
    }
    EXPECT_FALSE(Tutorials().already()) << id;
    Settle();
  }
}

// Wherever one begins, and whatever screens are not there yet.
TEST_F(TutorialTest, EveryLessonCanBePassed) {
  StandIn("MissionView");
  for (const int id : {1, 2, 3, 4, 5, 6, 7, 8, 9, 12, 19, 21, 22, 24, 29, 31, 32}) {
    Open("MissionView");
    Settle();
    Tutorials().TutorialStart(id);
    Wait(0.5);
    bool isFree = false;  // sent away to play; home again, it goes on
    Learn([&] {
      const Ref<Object> guard = Part("rayguard.top");
      if (guard && !guard->IsShown() && !std::exchange(isFree, true)) {
        Open("HomeView");
        if (id == Tutorial::IdTutorialInit) Tutorials().ResumeTutorial();  // only the first birth does that
      }
      return !Tutorials().already();
    });
    Settle();
    EXPECT_FALSE(Tutorials().already()) << id;
  }
}

}  // namespace

}  // namespace Korvath
