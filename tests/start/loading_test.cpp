#include "contexts/start.h"
#include "platform/ui/canvas.h"
#include "platform/ui/slider.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "start/loading_tips_window.h"
#include "start/maintenance_indicator.h"
#include "support/client.h"
#include "support/quiet.h"

namespace Korvath {
namespace {

class LoadingTest : public Client {
 protected:
  LoadingTest() {
    LogIn();
    StandIn("HomeView");
  }
  void SetStatus(const char* json) {
    const Quiet quiet;
    const JsonObject none = JsonDictionary::Of({});
    UserService::Instance()->UpdateUser(JsonDictionary::Of(
        {{"status", Json::Deserialize(json)}, {"resources", none}, {"external_service_status", none}}));
  }
};

TEST_F(LoadingTest, TheFirstTutorialGoesOnWhereItWasLeft) {
  StandIn("GachaSelectGeneration1View");
  StandIn("PrologueView");
  const std::pair<std::int64_t, std::string> cases[] = {
      {1, "PrologueView"}, {2, "HomeView"}, {5, "HomeView"}, {6, "GachaSelectGeneration1View"},
      {7, "PrologueView"},
  };
  for (const auto& [stage, next] : cases) {
    Open(std::make_shared<LoadingFirstViewContext>(stage));
    if (stage == 1) {
      const Object& foot = *Get<ui::Slider>("sliderBase")->object.Parent();
      EXPECT_GT(foot.SiblingIndex(), Get<ui::RawImage>("backGround")->object.SiblingIndex()) << "is seen";
      TakePicture("loading-first");
    }
    WaitUntil([&] { return Top() != "LoadingFirstView"; });
    Settle();
    EXPECT_EQ(Top(), next) << "stage " << stage;
  }
}

TEST_F(LoadingTest, AfterTheLoadingATouchEndsTheWaitForTheVoice) {
  Open("LoadingView");
  WaitUntil([&] { return Text("parsendText") == "100%"; });
  EXPECT_EQ(Get<ui::Slider>("sliderBase")->Value(), 1);
  TapAt({10, 10});
  Wait(0.8);
  EXPECT_EQ(Top(), "LoadingView") << "not in the first second";
  Wait(0.5);
  TapAt({10, 10});
  Wait(1);
  EXPECT_EQ(Top(), "HomeView");
}

TEST_F(LoadingTest, HintsFollowThePlayersLevel) {
  const auto has = [](std::int64_t level, int tip) {
    const std::span<const int> tips = LoadingTipsWindow::TipsFor(level);
    return std::ranges::find(tips, tip) != tips.end();
  };
  const std::pair<std::int64_t, std::size_t> cases[] = {{0, 45}, {4, 45},   {5, 98},
                                                        {9, 98}, {10, 101}, {99, 101}};
  for (const auto& [level, count] : cases) {
    EXPECT_EQ(LoadingTipsWindow::TipsFor(level).size(), count) << "level " << level;
    EXPECT_TRUE(has(level, 1));
    EXPECT_EQ(has(level, 31), level >= 10);
  }
}

TEST_F(LoadingTest, AHintIsShownWithItsPicture) {
  LoadBundles({"LoadingTips"});
  SetStatus(R"({"level": 20, "nickname": "灯火"})");
  Open("HomeView");
  ModalService::Instance()->LoadedTips = true;
  const LoadingTipsCover cover;
  NextFrame();
  const Ref<LoadingTipsWindow> window = platform::FindAnywhere<LoadingTipsWindow>();
  ASSERT_TRUE(window);
  EXPECT_NE(window->object.Find("tipsText")->Get<ui::Text>()->text, "");
  EXPECT_EQ(window->object.Find("tipsImage")->Get<ui::Image>()->sprite->NativeSize().x, 144);
  const Ref<ui::CanvasGroup> group = window->object.Parent()->Get<ui::CanvasGroup>();
  EXPECT_EQ(group->alpha, 0) << "most waits are too short to read anything";
  Wait(2);
  EXPECT_EQ(group->alpha, 1);
  TakePicture("tips");
}

TEST_F(LoadingTest, TheNextMaintenanceIsAnnouncedWithoutSeconds) {
  const auto indicator = [](std::string_view format) {
    Object& object = Object::Make("indicator");
    const Ref<MaintenanceIndicator> made = &object.Add<MaintenanceIndicator>();
    object.Find("maintenaceText")->Get<ui::Text>()->text = format;
    return Ref<Object>(&object);
  };
  SetStatus(R"({"next_maintenance_time": "2016-04-02 14:30:00"})");
  const Ref<Object> announced = indicator("{0}からメンテナンス");
  NextFrame();
  EXPECT_EQ(announced->Find("maintenaceText")->Get<ui::Text>()->text, "14:30からメンテナンス");
  SetStatus("{}");
  const Ref<Object> nothing = indicator("{0}");
  NextFrame();
  EXPECT_FALSE(nothing->IsActive());
  announced->Destroy();
  nothing->Destroy();
}

}  // namespace
}  // namespace Korvath
