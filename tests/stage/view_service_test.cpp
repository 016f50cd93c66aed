#include "stage/view_service.h"

#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "platform/ui/pointer.h"
#include "stage/modal_service.h"
#include "start/engine.h"
#include "support/client.h"

namespace Korvath {
namespace {

std::vector<std::string> told;

// Notes what happens to it, and to one thing in it.
class Screen : public ViewBase, public ui::PointerClickHandler {
 public:
  struct Part : Component, IViewDidAddHandler {
    void OnViewDidAdd(ViewLoadEvent) override { told.push_back("part did add"); }
  };
  Ref<Part> part = scene["part"];
  Ref<ui::Image> wall = scene["wall"];
  int taps = 0;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    Note("did load");
    if (loading) co_await loading(*this);
  }
  void OnViewDidAdd(ViewLoadEvent) override { Note("did add"); }
  void OnViewWillRemove() override {
    Note("will remove");
    if (onClose) onClose();
  }
  void OnViewWillChange() override { Note("will change"); }
  void OnViewDidChange() override { Note("did change"); }
  void OnPointerClick(ui::PointerEvent&) override { ++taps; }

  inline static std::function<Step(Screen&)> loading;
  inline static std::function<void()> onClose;

 private:
  void Note(const std::string& what) { told.push_back(object.name + " " + what); }
};

struct SecondViewContext : ViewContext {
  std::string GetViewName() const override { return "SecondView"; }
  int number = 7;
};

class ViewServiceTest : public Client {
 protected:
  ViewServiceTest() {
    Engine::Instance()->Reset();  // errors stay in the log
    platform::Layouts::Set("Screen", R"({"wall": {"anchor": "stretch", "color": "#8090A0"}, "part": {}})");
    for (const char* name : {"HomeView", "FirstView", "SecondView", "ThirdView"}) StandIn<Screen>(name);
    told.clear();
  }
  ~ViewServiceTest() override {
    Screen::loading = nullptr;
    Screen::onClose = nullptr;
    platform::Layouts::Forget();
  }
  // Whatever happened, one screen is left that hears a tap, and nothing waits.
  void ExpectOnly(const std::string& name) {
    Settle();
    EXPECT_EQ(Screens(), std::vector<std::string>{name});
    const Ref<Screen> screen = ViewService::GetView<Screen>(name);
    ASSERT_TRUE(screen);
    screen->taps = 0;
    TapAt({500, 300});
    EXPECT_EQ(screen->taps, 1);
    EXPECT_LE(platform::Steps::Count(), stepsOfServices);
  }
  ViewService& views = *ViewService::Instance();
  const std::size_t stepsOfServices = platform::Steps::Count();
};

TEST_F(ViewServiceTest, AScreenHearsOfItsWholeLife) {
  Open("FirstView");
  told.clear();
  bool completed = false;
  views.ChangeView(std::make_shared<SecondViewContext>(),
                   Callback<void()>::Outliving([&] { completed = true; }));
  Settle();
  EXPECT_EQ(told,
            (std::vector<std::string>{"FirstView will change", "FirstView will remove", "SecondView did load",
                                      "SecondView did add", "part did add", "SecondView did change"}));
  EXPECT_TRUE(completed);
  ExpectOnly("SecondView");

  told.clear();
  views.AddModalView("ThirdView");
  Settle();
  views.RemoveView(ViewService::GetView<Screen>("ThirdView"));
  EXPECT_EQ(told, (std::vector<std::string>{"ThirdView did load", "ThirdView did add", "part did add",
                                            "ThirdView will remove"}));
  ExpectOnly("SecondView");
}

TEST_F(ViewServiceTest, GoesBackThroughTheLastFiveScreens) {
  for (const char* name :
       {"HomeView", "FirstView", "SecondView", "FirstView", "ThirdView", "FirstView", "SecondView"}) {
    Open(name);
  }
  for (const char* name : {"FirstView", "ThirdView", "FirstView", "SecondView", "FirstView", "HomeView"}) {
    EXPECT_EQ(views.PreviousView(), name);
    views.BackView();
    Settle();
    EXPECT_EQ(views.CurrentView(), name);
  }
  Open("FirstView");
  Open("HomeView");
  EXPECT_EQ(views.PreviousView(), "HomeView");
}

TEST_F(ViewServiceTest, AModalScreenShadesTheOnesBelowAndKeepsTheirTouches) {
  Open("FirstView");
  views.AddView("SecondView");
  Settle();
  views.AddModalView("ThirdView");
  Settle();
  EXPECT_EQ(Screens(), (std::vector<std::string>{"FirstView", "SecondView", "ThirdView"}));
  const Ref<Screen> popup = ViewService::GetView<Screen>("ThirdView");
  EXPECT_TRUE(popup->object.ChildAt(0).Get<ModalBlack>());
  EXPECT_FALSE(ViewService::GetView<Screen>("SecondView")->object.GetBelow<ModalBlack>());
  EXPECT_EQ(popup->Get<ui::Canvas>()->sortOrder, 300);

  popup->wall->object.SetSizeDelta({-600, -300});
  TapAt({50, 50});
  EXPECT_EQ(popup->taps, 1) << "what lies beside the popup belongs to it";
  views.RemoveViewInParent(popup->wall->object);
  TapAt({50, 50});
  EXPECT_EQ(ViewService::GetView<Screen>("SecondView")->taps, 1);
}

TEST_F(ViewServiceTest, ScreensThatAreNotThereOrOpenAlreadyEndInTheErrorPopup) {
  ConfigService::Instance().General.IsDevelopment = true;  // which shows the details
  const std::pair<std::function<void()>, std::string> requests[] = {
      {[] { ViewService::Instance()->ChangeView("NoSuchView"); }, "view is null. view name: NoSuchView"},
      {[] { ViewService::Instance()->AddModalView("Game"); }, "view is null. view name: Game"},
      {[] { ViewService::Instance()->AddView("FirstView"); }, "view is already exists. view name: FirstView"},
  };
  for (const auto& [request, message] : requests) {
    Open("FirstView");
    request();
    Settle();
    EXPECT_EQ(Screens(), std::vector<std::string>{"ErrorPopupView"});
    EXPECT_EQ(Text("textUI"), message);
    EXPECT_EQ(ViewService::Instance()->CurrentView(), "FirstView");
    platform::Scenes::Restart("Game");
  }
  ConfigService::Instance().General.IsDevelopment = false;
}

// Moments of a change: the fade, the old screens' end, the load, the fade back.
constexpr double kMoments[] = {0, 0.03, 0.3, 0.5, 0.55, 0.6, 0.7, 0.9, 1.0, 1.1};

Step LoadSlowly(Screen& screen) {
  co_await Seconds(0.2f);
}

TEST_F(ViewServiceTest, TheLatestChangeWinsAtAnyMoment) {
  Screen::loading = LoadSlowly;
  for (const double moment : kMoments) {
    SCOPED_TRACE(moment);
    Open("HomeView");
    views.ChangeView("FirstView");
    Wait(moment);
    views.AddModalView("ThirdView");
    views.ChangeView("SecondView");
    views.ChangeView("SecondView");
    ExpectOnly("SecondView");
    EXPECT_EQ(std::count(told.begin(), told.end(), "SecondView did load"), 1);
    EXPECT_EQ(views.CurrentView(), "SecondView");
    told.clear();
  }
}

TEST_F(ViewServiceTest, APopupAskedForDuringAChangeOpensOverTheNewScreen) {
  Screen::loading = LoadSlowly;
  for (const double moment : kMoments) {
    SCOPED_TRACE(moment);
    Open("HomeView");
    views.ChangeView("FirstView");
    Wait(moment);
    views.AddModalView("ThirdView");
    views.AddModalView("ThirdView");
    Settle();
    EXPECT_EQ(Screens(), (std::vector<std::string>{"FirstView", "ThirdView"}));
  }
}

TEST_F(ViewServiceTest, AScreenMayGoElsewhereOrAwayWhileItLoads) {
  Open("HomeView");
  Screen::loading = [](Screen& screen) -> Step {
    if (screen.object.name == "SecondView") ViewService::Instance()->ChangeView("ThirdView");
    if (screen.object.name == "FirstView") ViewService::Instance()->RemoveView(&screen);
    return LoadSlowly(screen);
  };
  views.AddModalView("FirstView");
  ExpectOnly("HomeView");
  views.AddModalView("SecondView");
  ExpectOnly("ThirdView");
  views.ChangeView("SecondView");
  ExpectOnly("ThirdView");
  // Nothing is left then.
  views.ChangeView("FirstView");
  Settle();
  EXPECT_EQ(Screens(), std::vector<std::string>{"ErrorPopupView"});
}

TEST_F(ViewServiceTest, AClosedScreenMayLeadOnButNotFromUnderAChange) {
  Open("HomeView");
  views.AddModalView("FirstView");
  Settle();
  Screen::onClose = [] { ViewService::Instance()->ChangeView("ThirdView"); };
  views.ChangeView("SecondView");
  ExpectOnly("SecondView");
  views.RemoveView(ViewService::GetView<Screen>());
  ExpectOnly("ThirdView");
}

TEST_F(ViewServiceTest, AChangeAfterAnErrorFindsItsWay) {
  Open("HomeView");
  Screen::loading = [](Screen& screen) -> Step { throw std::runtime_error("no answer"); };
  ExpectError("no answer");
  views.ChangeView("FirstView");
  Wait(2);
  Screen::loading = nullptr;
  // As an error does: all steps end, then the popup takes the place of everything.
  for (const double moment : kMoments) {
    SCOPED_TRACE(moment);
    views.ChangeView("FirstView");
    views.AddModalView("ThirdView");
    Wait(moment);
    platform::Steps::StopEverything();
    views.ChangeView("SecondView");
    ExpectOnly("SecondView");
  }
}

TEST_F(ViewServiceTest, TouchesAreKeptFromTheScreensFromTheCallOn) {
  Open("HomeView");
  const Ref<Screen> screen = ViewService::GetView<Screen>();
  views.AddView("FirstView");
  TapAt({500, 300});
  EXPECT_EQ(screen->taps, 0);
  Settle();
  views.ChangeView("SecondView");
  TapAt({500, 300});
  EXPECT_EQ(screen->taps, 0);
}

TEST_F(ViewServiceTest, AScreenGoesWithWhatItStandsIn) {
  Open("HomeView");
  const Ref<Screen> screen = ViewService::GetView<Screen>();
  views.AddView("FirstView", nullptr, &screen->part->object);
  Settle();
  const Ref<Screen> inner = ViewService::GetView<Screen>("FirstView");
  EXPECT_EQ(inner->object.Parent(), &screen->part->object);
  Open("SecondView");
  EXPECT_FALSE(inner);
}

TEST_F(ViewServiceTest, TwoHundredChangesLeaveNothingBehind) {
  std::size_t objects = 0;
  for (int i = 0; i < 200; ++i) {
    Open(i % 2 ? "FirstView" : "SecondView");
    views.AddModalView("ThirdView");
    Settle();
    if (i == 10) objects = Object::Count();
  }
  EXPECT_EQ(Object::Count(), objects);
}

}  // namespace
}  // namespace Korvath
