#include "widgets/figures/lwf_player.h"

#include <gmock/gmock.h>

#include "assets/lwf_bundle_loader.h"
#include "platform/ui/canvas.h"
#include "support/client.h"
#include "widgets/figures/keyed_lwf.h"

namespace Korvath {
namespace {

class LWFPlayerTest : public Client {
 protected:
  ~LWFPlayerTest() override {
    root.Destroy();
    platform::Layouts::Forget();
  }
  const std::string kBadge = "Lwf/badge/badge";
  // Declared before the player, which is added to it while the members are initialised.
  Object& root = Object::Make("root");
  UILWFPlayer& player = root.Add<UILWFPlayer>();
};

TEST_F(LWFPlayerTest, ShowsOneClipOfAMovieAndKeepsIt) {
  LoadBundles({"Lwf"});
  EXPECT_THAT(LWFPlayerBase::GetMovieLinkageNames(kBadge), testing::Contains("great"));
  EXPECT_TRUE(LWFPlayerBase::GetMovieLinkageNames("unknown").empty());
  int loads = 0;
  const LWFPlayerBase::OnLoad count(&player, [&](const Ref<Movie>&) { ++loads; });
  EXPECT_FALSE(player.Load(kBadge, "unknown", count));
  EXPECT_TRUE(player.Load(kBadge, "new", count));
  // Returns true although nothing is loaded: the player keeps "new", and the callback has run just
  // once, neither for the unknown clip nor for this one.
  EXPECT_TRUE(player.Load(kBadge, "great", count));
  EXPECT_EQ(player.CurrentMovie->Name(), "new");
  EXPECT_EQ(loads, 1);

  player.GotoAndStop(9);
  Wait(1);
  EXPECT_EQ(player.CurrentMovie->CurrentFrame(), 9);
  player.OnSetBlendMode("alpha");
  EXPECT_EQ(player.CurrentMovie->blend, platform::Blend::Mask);
  player.OnSetVisible(false);
  EXPECT_FALSE(player.CurrentMovie->visible);
}

TEST_F(LWFPlayerTest, InTheWorldEveryLoadBeginsAnew) {
  LoadBundles({"Lwf"});
  platform::Layouts::Set("LWFPlayer",
                         R"({"path": "Lwf/badge/badge", "linkageName": "new", "autoPlay": true})");
  LWFPlayer& effect = Object::Make("effect", &root).Add<LWFPlayer>();
  // autoPlay takes effect with the next frame, not when the component is added.
  EXPECT_FALSE(effect.CurrentMovie);
  NextFrame();
  EXPECT_EQ(effect.CurrentMovie->Name(), "new");
  // Unlike the UI player above, this one replaces the movie it already has.
  effect.Load(kBadge, "great");
  EXPECT_EQ(effect.CurrentMovie->Name(), "great");
}

TEST_F(LWFPlayerTest, AMovieThatIsNotThereYetIsMissedOnlyUntilItIs) {
  LoadBundles({});
  int frames = 0;
  player.Load(kBadge, "new", {&player, [&](const Ref<Movie>& movie) {
                                movie->AddHandler("enterFrame", &player, [&](Movie&) { ++frames; });
                              }});
  Wait(1);
  EXPECT_EQ(frames, 30);
  EXPECT_TRUE(player.CurrentMovie->IsStandIn());
  LoadBundles({"Lwf"});
  EXPECT_TRUE(player.Load(kBadge, "new"));
  EXPECT_FALSE(player.CurrentMovie->IsStandIn());
}

TEST_F(LWFPlayerTest, RequestsForNamedInstancesAllTakeEffectWhenItIsDrawn) {
  LoadBundles({"Lwf"});
  player.Load(kBadge, "great");
  // "great" is the movie itself, "missing" matches nothing and "spark" is attached only
  // afterwards. The requests wait for the next frame, so the movie still plays until then.
  player.Stop("great");
  player.Play("missing");
  player.CurrentMovie->Attach("sparkle", "spark")->Stop();
  player.Play("spark");
  EXPECT_TRUE(player.CurrentMovie->IsPlaying());
  NextFrame();
  EXPECT_FALSE(player.CurrentMovie->IsPlaying());
  EXPECT_TRUE(player.CurrentMovie->Find("spark")->IsPlaying());
}

TEST_F(LWFPlayerTest, ABadgeIsPickedByItsKeyAndLetsTouchesThrough) {
  LoadBundles({"Lwf"});
  platform::Layouts::Set("BadgeLwf", R"({
    "size": [100, 40],
    "list": [{"key": "new", "path": "Lwf/badge/badge", "linkageName": "new"},
             {"key": "great", "path": "Lwf/badge/badge", "linkageName": "great"}]
  })");
  Object& canvas = Object::Make("canvas", &root);
  canvas.Add<ui::Canvas>();
  const Ref<BadgeLwf> badge = &Object::Make("badge", &canvas).Add<BadgeLwf>();
  badge->ChangeAnimation("unknown");
  EXPECT_FALSE(badge->lwfPlayer->CurrentMovie);
  badge->ChangeAnimation("great");
  badge->ChangeAnimation("new");
  // The first known key wins: "great" stays although "new" was asked for later.
  EXPECT_EQ(badge->lwfPlayer->CurrentMovie->Name(), "great");
  NextFrame();
  // The badge lies in the middle of the canvas, yet nothing there may catch a touch.
  EXPECT_TRUE(ui::Stage::At({0, 0}).empty());

  // Where a button is shown anew, so is its badge.
  StatusBadge& status = Object::Make("status", &canvas).Add<StatusBadge>();
  const auto shown = [&]() -> std::string {
    const auto badges = status.object.AllBelow<UILWFPlayer>();
    return badges.empty() ? "" : badges.front()->CurrentMovie->Name();
  };
  // 0 and 9 follow a number that has a badge, so they also show that the old badge is removed.
  for (const auto& [number, name] : {std::pair{3, "great"}, {1, "new"}, {0, ""}, {9, ""}}) {
    status.Show(std::int64_t{number});
    EXPECT_EQ(shown(), name);
  }
}

TEST_F(LWFPlayerTest, DevelopersCanForceOneSkillsMovie) {
  EXPECT_EQ(LWFBundleLoader::GetSkillLwfPath(1234), "1234/1234.bytes");
  LWFBundleLoader::skillId = 5678;
  EXPECT_EQ(LWFBundleLoader::GetSkillLwfPath(1234), "5678/5678.bytes");
  // The forced id changes the movie's path only; the texture still goes by the id passed in.
  EXPECT_EQ(LWFBundleLoader::GetSkillTexturePath(1234), "1234/1234.png");
  LWFBundleLoader::skillId = -1;
}

}  // namespace
}  // namespace Korvath
