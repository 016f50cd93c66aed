#include "platform/objects/layout.h"
#include "services/tutorial_press.h"
#include "start/engine.h"
#include "support/client.h"

namespace Korvath {
namespace {

struct Trouble {
  const char* name;
  std::function<void(sandbox::GameServer&)> begin;
};

const Trouble kTroubles[] = {
    {"NoServer", [](sandbox::GameServer& server) { server.isDown = true; }},
    {"NoAnswers", [](sandbox::GameServer& server) { server.delay = 1000; }},
    {"EmptyAnswers", [](sandbox::GameServer& server) { server.SetFault(sandbox::Fault::WrongKind, 1000); }},
};

// Where the player stands when it begins.
const char* const kPlaces[] = {"WarningView", "TitleView", "GuestNameView", "LoadingFirstView", "HomeView"};

class TroubleOnTheRoadTest : public Client,
                             public testing::WithParamInterface<std::tuple<Trouble, const char*>> {
 protected:
  TroubleOnTheRoadTest() {
    Engine::IsFirst = true;
    platform::Layouts::Set("Engine", "{}");
    Engine::Restart(false);
    NextFrame();
  }

  // Whatever screen it is, the player knows how to go on: to the home screen, into the options and back.
  void PlayTo(const std::string& screen) {
    for (const double end = time.Seconds() + 150; Top() != screen && time.Seconds() < end; Wait(0.3)) {
      if (ViewService::Instance()->IsOpening()) continue;
      const std::string top = Top();
      const bool isGuided = WhereTheGuidePoints().has_value();
      GoOnHome();
      if (top == "HomeView" && !isGuided) Press("sidemenu.optionButton") || Press("sidemenu.sideMenuButton");
      if (top == "OptionView") Press("endButton");
      if (top == "AppReviewView") Press("noReviewButton");  // reserved earlier in this process
    }
    EXPECT_EQ(Top(), screen);
  }
};

TEST_P(TroubleOnTheRoadTest, EndsInAMessageAndTheRoadGoesOn) {
  const auto& [trouble, place] = GetParam();
  PlayTo(place);
  trouble.begin(server);
  PlayTo("ErrorPopupView");
  Settle();
  EXPECT_NE(Text("textUI"), "");

  platform::Transport::Use<sandbox::LocalTransport>(
      sandbox::GameServer::Folders{.answers = SANDBOX_ANSWERS, .bundles = BUNDLES});
  TapAt({10, 10});
  PlayTo("OptionView");
  PlayTo("HomeView");
}

INSTANTIATE_TEST_SUITE_P(All, TroubleOnTheRoadTest,
                         testing::Combine(testing::ValuesIn(kTroubles), testing::ValuesIn(kPlaces)),
                         [](const auto& test) {
                           return std::string(std::get<0>(test.param).name) + "At" + std::get<1>(test.param);
                         });

}  // namespace
}  // namespace Korvath
