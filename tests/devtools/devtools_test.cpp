#include "contexts/devtools.h"

#include "assets/lwf_bundle_loader.h"
#include "assets/sprite_sheet_service.h"
#include "battle/engine.h"
#include "contexts/story.h"
#include "core/config_service.h"
#include "net/commands/application.h"
#include "platform/objects/layout.h"
#include "platform/objects/scenes.h"
#include "platform/ui/scroll_rect.h"
#include "platform/ui/text_input.h"
#include "records/master_service.h"
#include "services/guest_service.h"
#include "services/rpc_service.h"
#include "services/user_service.h"
#include "start/engine.h"
#include "support/client.h"
#include "widgets/figures/uv_animation_tester.h"

namespace Korvath {
namespace {

const char* const kTools[] = {"DebugLoginView",     "DebugGuestView",    "DebugMenuView",  "ScenarioChecker",
                              "SkillChecker",       "UVAnimatorChecker", "TestSelectView", "EffectTestView",
                              "DebugSoundTestView", "LayoutTestView"};

class DevtoolsTest : public Client {
 protected:
  DevtoolsTest() {
    general.IsDevelopment = general.IsDebugLogin = true;
    LogIn();
    LoadBundles({"Common", "Icons", "BattleImages", "SystemSE"});
    bool isAnswered = false;
    RpcService::Instance()->Call(Commands::General::AppInit(),
                                 {&listener, [&](const JsonObject& body) {
                                    MasterService::Instance()->SetAppInit(body.Dictionary());
                                    isAnswered = true;
                                  }});
    WaitUntil([&] { return isAnswered; });
    SpriteSheetService::SetupUri();
    LWFBundleLoader::SetupUri();
  }
  ~DevtoolsTest() override { general.IsDevelopment = false; }

  // On whichever of the open screens it is.
  Ref<Object> Anywhere(const std::string& screen, std::string_view field) {
    const Ref<Object> scene = platform::Scenes::Find(screen);
    return scene ? scene->Find(field) : nullptr;
  }
  void Press(const std::string& screen, std::string_view field) {
    const Ref<Object> target = Anywhere(screen, field);
    ASSERT_TRUE(target) << field;
    TapAt(ui::Hand::MiddleOf(*target));
  }
  // By its words.
  void Choose(const std::string& screen, const std::string& name) {
    const auto list = Anywhere(screen, "shelf")->GetBelow<ui::ScrollRect>();
    WaitUntil([&] { return list->content->ChildCount() > 0; });
    for (const Ref<ui::Button>& row : list->object.AllBelow<ui::Button>()) {
      if (row->text == name) return row->pressed();
    }
    ADD_FAILURE() << "no " << name << " on the shelf";
  }

  Configs::General& general = ConfigService::Instance().General;
  platform::Living listener;
};

TEST_F(DevtoolsTest, OpenInDevelopmentBuildsOnly) {
  for (const char* tool : kTools) {
    general.IsDevelopment = true;
    EXPECT_TRUE(platform::Scenes::IsKnown(tool)) << tool;
    general.IsDevelopment = false;
    EXPECT_FALSE(platform::Scenes::IsKnown(tool)) << tool;
    EXPECT_FALSE(platform::Scenes::Load(tool)) << tool;
  }
  ViewService::Instance()->ChangeView("DebugLoginView");  // as a banner or a link might
  WaitUntil([&] { return Top() == "ErrorPopupView"; });
}

TEST_F(DevtoolsTest, ALoginThatIsRefusedStaysOnTheScreen) {
  StandIn("HomeView");
  Open(std::make_shared<DebugLoginViewContext>());
  server.SetAnswer("login/debug_login/7", Json::Deserialize(R"({"status_code": 403})"));
  Get<ui::TextInput>("platformIdField")->SetText("7");
  Tap("loginButton");
  WaitUntil([&] { return Top() == "MessageBoxView"; });
  Settle();
  Tap("closeButton");
  Settle();
  EXPECT_EQ(Top(), "DebugLoginView");
  const auto logIn = [&] {
    Open(std::make_shared<DebugLoginViewContext>());
    Get<ui::TextInput>("platformIdField")->SetText("8");
    Tap("loginButton");
    WaitUntil([&] { return Top() == "HomeView"; });
    return UserService::Instance()->userId;
  };
  const std::string player = logIn();
  EXPECT_EQ(logIn(), player);
}

TEST_F(DevtoolsTest, StoriesArePlayedFromTheirFilesWithoutTheServersRules) {
  Open("ScenarioChecker");
  WaitUntil([&] { return Top() == "TalkView"; });
  Settle();
  const std::size_t calls = server.calls.size();
  Choose("ScenarioChecker", "main-1-1-4");
  Wait(2);
  TakePicture("tool-story");
  TalkViewContext::state.playMode = TalkState::PlayMode::Fast;  // past the battle, up to the fork
  WaitUntil([&] { return Anywhere("TalkView", "selectionManager")->ChildCount() == 3; });
  Anywhere("TalkView", "selectionManager")->ChildAt(1).Get<ui::Button>()->pressed();
  const Ref<Object> first = platform::Scenes::Find("TalkView");
  WaitUntil([&] { return !first; });  // its end brings a new one
  EXPECT_EQ(server.calls.size(), calls);
  Settle();
  StandIn("HomeView");
  Open("HomeView");
  EXPECT_FALSE(TalkViewContext::state.isChecker);
}

TEST_F(DevtoolsTest, SkillsAreSeenInABattleOfTheirOwn) {
  Open("SkillChecker");
  WaitUntil([&] { return Top() == "BattleView"; });
  Settle();
  Press("SkillChecker", "gridButton");
  EXPECT_TRUE(Anywhere("SkillChecker", "grid")->IsActive());
  EXPECT_EQ(Anywhere("SkillChecker", "grid")->ChildCount(), 160u);
  for (const char* skill : {"灯火一閃", "暁天一刀"}) {
    Choose("SkillChecker", skill);
    WaitUntil([&] { return Battle::BattleEngine::Instance()->unitManager.GetAll().size() == 7; });
    Wait(1.5);
    TakePicture("tool-skill-" + std::to_string(LWFBundleLoader::skillId));
    Wait(3);
  }
  EXPECT_EQ(LWFBundleLoader::skillId, 1111);
  Anywhere("SkillChecker", "loadBgInput")->Get<ui::TextInput>()->SetText("bg_night");
  Press("SkillChecker", "loadBgButton");
  Settle();
  EXPECT_EQ(Battle::BattleEngine::Instance()->shared->BackgroundName, "bg_night");
  StandIn("HomeView");
  Open("HomeView");
  EXPECT_EQ(LWFBundleLoader::skillId, -1);
  EXPECT_FALSE(SpriteSheetService::Instance()->isChecker);
}

TEST_F(DevtoolsTest, MotionsPlayFromAllSides) {
  Open("UVAnimatorChecker");
  const auto heroes = [&] { return Get<ui::ScrollRect>("cardIdButtonContainer")->content; };
  WaitUntil([&] { return heroes()->ChildCount() == 8; });
  Tap("jobFilter101");
  Tap("jobFilter102");
  Tap("jobFilter101");
  ASSERT_GT(heroes()->ChildCount(), 2u);
  heroes()->ChildAt(0).Get<ui::Button>()->pressed();
  for (int i = 1; i <= 6; ++i) {
    const auto tester = Get<Development::UVAnimationTester>("tester" + std::to_string(i));
    WaitUntil([&] { return tester->CheckLoad(); });
    EXPECT_TRUE(tester->UVAnimator()->Valid()) << i;
  }
  Wait(0.5);
  TakePicture("tool-motions");
  EXPECT_FALSE(IsShown("absentTexts[5]"));
  Get<ui::TextInput>("inputField")->SetText("50300000");  // nobody has drawn this one
  Tap("loadButton");
  WaitUntil([&] { return IsShown("absentTexts[5]"); });
  const float speed = Clock::TimeScale();
  Tap("stopButton");
  EXPECT_EQ(Clock::TimeScale(), 0);
  Tap("stopButton");
  EXPECT_EQ(Clock::TimeScale(), speed);
  Tap("stopButton");
  StandIn("HomeView");
  ViewService::Instance()->ChangeView("HomeView");
  for (int i = 0; i < 90; ++i) NextFrame();
  EXPECT_EQ(Top(), "HomeView");
  EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST_F(DevtoolsTest, AnyQuestIsLeftForAtOnce) {
  Open(std::make_shared<TestSelectViewContext>());
  TakePicture("tool-quest");
  Get<ui::TextInput>("questIdUI")->SetText("101103");
  Tap("button");
  WaitUntil([&] { return Top() == "TalkView"; });
  Open(std::make_shared<TestSelectViewContext>());  // gives it up again
  EXPECT_TRUE(server.calls.back().starts_with("Quest.give_up")) << server.calls.back();
}

struct Way {
  const char *button, *screen;
};
constexpr Way kWays[] = {{"paymentTestButton", "MagicView"},
                         {"openingMovieButton", "MovieView"},
                         {"titleButton", "TitleView"},
                         {"homeButton", "HomeView"},
                         {"allUnitButton", "AllUnitView"},
                         {"talkButton", "TalkView"},
                         {"battleButton", "TestSelectView"},
                         {"battleResultButton", "QuestResultView"},
                         {"gachaButton", "GachaView"},
                         {"mailBox2Button", "MailBox2View"},
                         {"cardSaleBulkButton", "CardSaleBulkView"},
                         {"skillCheckerButton", "BattleView"},
                         {"GiftButton", "CardGiftSelectCardView"},
                         {"PrologueButton", "PrologueView"},
                         {"loadingButton", "LoadingView"},
                         {"worshipButton", "WorshipView"},
                         {"soundTestButton", "DebugSoundTestView"},
                         {"battleTowerButton", "BattleTowerView"},
                         {"errorButton", "ErrorPopupView"},
                         {"error2Button", "ErrorPopupView"}};

class DebugMenuTest : public DevtoolsTest, public testing::WithParamInterface<Way> {};

TEST_P(DebugMenuTest, LeadsStraightThere) {
  Open("DebugMenuView");
  Tap(GetParam().button);
  WaitUntil([&] { return Top() == GetParam().screen; });
  Settle();
  TakePicture(std::string("menu-") + GetParam().button);
}

INSTANTIATE_TEST_SUITE_P(All, DebugMenuTest, testing::ValuesIn(kWays),
                         [](const auto& test) { return std::string(test.param.button); });

TEST_F(DevtoolsTest, LayoutPartsMoveAndGrowWithinTheirBounds) {
  Open("LayoutTestView");
  const Ref<Object> moved = Find("moved"), target = Find("target");
  moved->SetZ(5);
  const platform::Vec3 before = moved->LocalPosition();
  for (int i = 0; i < 10; ++i) Tap("leftButton");
  EXPECT_NEAR(moved->LocalPosition().x, before.x - 0.1, 1e-4);
  EXPECT_EQ(moved->LocalPosition().z, 0);
  target->SetScale({0.55f, 1, 3});
  Tap("minusButton");
  EXPECT_NEAR(target->Scale().x, 0.5, 1e-5);
  EXPECT_NEAR(target->Scale().z, 2.9, 1e-5);
  target->SetScale({2.95f, 1, 3});
  Tap("plusButton");
  EXPECT_NEAR(target->Scale().x, 3, 1e-5);
  EXPECT_NEAR(target->Scale().y, 1.1, 1e-5);
}

// The usual start of a development build.
TEST_F(DevtoolsTest, ServersAreChosenFirst) {
  server.SetAnswer("version/check", Json::Deserialize("[]"));  // only the normal start asks
  GuestService::Instance()->Save({"g1", "a token", "a code"});
  for (const bool isForTools : {true, false}) {
    general.IsDevelopment = true;
    general.LayoutTest = false;
    general.UriSets = {{"tools", "http://sandbox/", true, true}, {"game", "http://sandbox", false, false}};
    Engine::IsFirst = true;
    platform::Layouts::Set("Engine", "{}");
    Engine::Restart(false);
    NextFrame();
    const auto selector = [&] { return Anywhere("Game", "selectorPrefab"); };
    WaitUntil([&] { return selector() && selector()->ChildCount() == 3; });
    EXPECT_EQ(selector()->ChildAt(2).Get<ui::Button>()->text, "reset guest_id");
    hand.Tap(selector()->ChildAt(2));
    WaitUntil([&] { return Top() == "LossQuestionView"; });
    Settle();
    Tap("cancelButton");
    Wait(0.5);
    EXPECT_EQ(GuestService::Instance()->GuestId(), "g1");
    selector()->ChildAt(isForTools ? 0 : 1).Get<ui::Button>()->pressed();
    WaitUntil([&] { return Top() == (isForTools ? "DebugLoginView" : "ErrorPopupView"); });
    EXPECT_EQ(general.IsDevelopment, isForTools);
    EXPECT_EQ(static_cast<bool>(Anywhere("Game", "developmentService")), isForTools);
    if (isForTools) EXPECT_EQ(general.AssetUri, "http://sandbox/bundle");
  }
}

TEST_F(DevtoolsTest, ANewGuestTakesNobodysPlaceUnasked) {
  const Ref<GuestService> guest = GuestService::Instance();
  guest->Save({"g1", "a token", "a code"});
  Open("DebugGuestView");
  for (const bool agrees : {false, true}) {
    Tap("createButton");
    WaitUntil([&] { return Top() == "LossQuestionView"; });
    Settle();
    Tap(agrees ? "okButton" : "cancelButton");
    Wait(1);
    EXPECT_EQ(guest->GuestId() == "g1", !agrees);
  }
  const bool isKept =
      std::ranges::any_of(std::filesystem::directory_iterator(data.Path()),
                          [](const auto& entry) { return entry.path().extension() == ".replaced"; });
  EXPECT_TRUE(isKept);
}

TEST_F(DevtoolsTest, TheOthersShowWhatTheyAreFor) {
  for (const char* tool : {"DebugMenuView", "DebugLoginView", "DebugGuestView", "DebugSoundTestView",
                           "EffectTestView", "LayoutTestView"}) {
    Open(tool);
    if (tool == std::string_view("DebugMenuView")) Tap("sampleButton");
    Wait(0.3);
    TakePicture(std::string("tool-") + tool);
    EXPECT_EQ(Top(), tool);
  }
}

}  // namespace
}  // namespace Korvath
