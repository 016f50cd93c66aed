#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "home/home_client.h"
#include "platform/system/bundle.h"
#include "platform/system/content.h"
#include "support/asset_server.h"
#include "widgets/figures/ui_character.h"

namespace Korvath {
namespace {

class HomeCharaTest : public HomeClient {
 protected:
  // Which face lies over the hero's: open, half closed or closed.
  char Face() const {
    const PicturePtr shown = Get<UICharacter>("uiCharacter.character")->GetImage()->material->subTexture;
    for (const auto& [letter, face] :
         {std::pair{'o', FacePattern::Normal}, {'h', FacePattern::Half}, {'c', FacePattern::Close}}) {
      if (shown ==
          AssetBundleService::LoadAsset<Picture>(ImageHelper::GetCharacterFullPath(10125002, face))) {
        return letter;
      }
    }
    return '?';
  }
  std::string Watch(double seconds) {
    std::string faces;
    for (const double end = time.Seconds() + seconds; time.Seconds() < end;) {
      NextFrame();
      if (faces.empty() || faces.back() != Face()) faces += Face();
    }
    return faces;
  }
};

TEST_F(HomeCharaTest, BlinksInARhythmThatPausesUnderAPopup) {
  GoHome();
  EXPECT_EQ(Watch(4.4), "ohcho") << "once in the first five seconds";
  EXPECT_EQ(Watch(2.1), "ohchohcho") << "twice two seconds later";
  ViewService::Instance()->AddModalView("MessageBoxView");
  Settle();
  Wait(20);
  Tap("closeButton");
  EXPECT_EQ(Watch(3.5), "ohchohcho") << "twice with a pause, where the rhythm stood";
}

TEST_F(HomeCharaTest, StandsThereWhenTheHallAppears) {
  ViewService::Instance()->ChangeView(std::make_shared<HomeViewContext>());
  WaitUntil([&] { return Top() == "HomeView"; });  // still under its cover
  EXPECT_EQ(Face(), 'o');
}

TEST_F(HomeCharaTest, BouncesUnderATap) {
  GoHome();
  const Ref<Object> hero = Find("uiCharacter");
  Tap("charaButton");
  float least = 1, most = 1;
  for (int i = 0; i < 20; ++i) {
    NextFrame(0.031);
    if (i == 3) Tap("charaButton");  // does not begin again
    least = std::min(least, hero->Scale().x);
    most = std::max(most, hero->Scale().x);
  }
  EXPECT_FLOAT_EQ(least, 0.98f);
  EXPECT_FLOAT_EQ(most, 1.02f);
  EXPECT_EQ(hero->Scale().x, 1);
}

// Which line the hero speaks is seen by what the client loads for it.
class HeroVoiceTest : public Client {
 protected:
  HeroVoiceTest() {
    const std::string sound = *::platform::Content::Read("bundles/SystemSE/_10130001.wav");
    for (int line = 1; line <= 21; ++line) {
      const std::string path = platform::Format("Voice/10125002/_{0}.ogg", 10030000 + line);
      assets.Offer("line" + std::to_string(line), {{path, {platform::AssetKind::Sound, sound}}});
    }
    assets.server.SetAnswer("Home.get",
                            JsonDictionary::Of({{"body", JsonDictionary::Of({})}}));  // no posters
    LogIn(assets.server, "http://sandbox");
    LoadBundles({});
  }
  std::set<int> LinesSince(std::size_t count) const {
    std::set<int> lines;
    for (std::size_t i = count; i < assets.asked.size(); ++i) {
      if (assets.asked[i].starts_with("line")) lines.insert(std::stoi(assets.asked[i].substr(4)));
    }
    return lines;
  }
  AssetServer& assets = platform::Transport::Use<AssetServer>();
};

TEST_F(HeroVoiceTest, SpeaksAsItTrustsThePlayer) {
  struct Case {
    int trust;
    std::set<int> tapped, unasked;
  };
  const Case cases[] = {{49, {1, 2, 3}, {10, 11, 12, 13}}, {50, {4, 5}, {14, 15, 16}}, {100, {6, 7, 8}, {}}};
  for (const Case& one : cases) {
    SCOPED_TRACE(one.trust);
    JsonObject user = Json::Deserialize(*platform::files::Read(SANDBOX_ANSWERS "/user.json"));
    user["status"].Dictionary().Set("main_card_trust_level", one.trust);
    assets.server.SetAnswer("user", user);
    const StepHandle init = Start(Engine::AppInit());
    WaitUntil([&] { return !init.IsRunning(); });
    Open("HomeView");
    Wait(1);

    std::size_t before = assets.asked.size();
    for (int i = 0; i < 40; ++i) {
      Tap("charaButton");
      Wait(0.2);
    }
    EXPECT_EQ(LinesSince(before), one.tapped);
    if (one.unasked.empty()) continue;  // heard before
    Random::Seed(3);
    before = assets.asked.size();
    for (int second = 0; second < 178; ++second) NextFrame(1);
    EXPECT_EQ(LinesSince(before), std::set<int>{}) << "not before three minutes";
    for (int second = 0; second < 180 * 14; ++second) NextFrame(1);
    EXPECT_EQ(LinesSince(before), one.unasked);
  }
}

}  // namespace
}  // namespace Korvath
