#include <gmock/gmock.h>

#include "assets/asset_bundle_service.h"
#include "assets/sprite_sheet_service.h"
#include "core/config_service.h"
#include "platform/system/bundle.h"
#include "records/battle_unit.h"
#include "records/master_service.h"
#include "support/asset_server.h"
#include "support/client.h"
#include "widgets/figures/uv_animation_tester.h"

namespace Korvath {
namespace {

using platform::Vec2;

class SpritesTest : public Client {
 protected:
  SpritesTest() {
    hero->cardId = 10125002;
    hero->jobRank = 1;
  }
  ~SpritesTest() override { root.Destroy(); }

  Object& root = Object::Make("root");
  const Shared<Models::Card> hero = New<Models::Card>();
};

// One frame as it lies in a texture of 200 by 100 pixels.
TEST_F(SpritesTest, ReadsWhereFramesLieAndHowTheyWereTrimmed) {
  const std::vector<SpriteData> frames = SpriteSheet::ReadFrames(Json::Deserialize(R"({
    "fs": {
      "9": {"f": {"x": 20, "y": 10, "w": 40, "h": 30}, "r": false,
            "ss": {"w": 100, "h": 80}, "sss": {"x": 40, "y": 20, "w": 40, "h": 30}},
      "1": {"f": {"x": 20, "y": 10, "w": 40, "h": 30}, "r": true,
            "ss": {"w": 40, "h": 30}, "sss": {"x": 0, "y": 0, "w": 40, "h": 30}}
    },
    "m": {"si": {"w": 200, "h": 100}}
  })"));
  ASSERT_EQ(frames.size(), 2u);
  const auto expectNear = [](Vec2 a, Vec2 b) {
    EXPECT_NEAR(a.x, b.x, 1e-5);
    EXPECT_NEAR(a.y, b.y, 1e-5);
  };
  expectNear(frames[0].uv[0], {0.1f, 0.6f});
  expectNear(frames[0].uv[2], {0.3f, 0.9f});
  expectNear(frames[0].offset, {0.01f, 0.005f});
  expectNear(frames[0].scale, {0.04f, 0.03f});
  // Turned to the right it is 30 wide and 40 high there.
  expectNear(frames[1].uv[0], {0.1f, 0.9f});
  expectNear(frames[1].uv[1], {0.25f, 0.9f});
  expectNear(frames[1].uv[2], {0.25f, 0.5f});
  expectNear(frames[1].offset, {0, 0});
  EXPECT_TRUE(SpriteSheet::ReadFrames(Json::Deserialize("[]")).empty());
}

TEST_F(SpritesTest, AnAnimatorPlaysAPartOfItsSheetAndChangesItsOrder) {
  const auto sheet = std::make_shared<SpriteSheet>();
  for (float i = 0; i < 20; ++i) sheet->frames.push_back({{}, {}, {i, i}});
  const auto shown = [](const UVAnimator& animator) { return static_cast<int>(animator.object.Scale().x); };
  UVAnimator& animator = root.Add<UVAnimator>();
  animator.SetSheet(sheet, 6);
  animator.SetOrders(100, 1, {{13, 7}, {15, -2}});

  animator.Play(UVAnimator::Again, 0, 12, false);
  NextFrame();
  EXPECT_EQ(shown(animator), 12);
  EXPECT_EQ(animator.Order(), 107);
  Wait(4 / 30.0);
  EXPECT_EQ(shown(animator), 16);
  EXPECT_EQ(animator.Order(), 98);
  Wait(2 / 30.0);
  EXPECT_EQ(shown(animator), 12);

  animator.Play(UVAnimator::Once, 0, 0, false);
  Wait(1);
  EXPECT_FALSE(animator.IsPlay());
  EXPECT_EQ(shown(animator), 5);

  animator.Play(UVAnimator::Once, 3, 0, true);
  Wait(1);
  EXPECT_TRUE(animator.IsPlay());
  EXPECT_EQ(shown(animator), 3);

  animator.SetColor({1, 0, 0, 0.2f});
  EXPECT_EQ(animator.Color(), (platform::Color{1, 0, 0, 1}));
  animator.Reset();
  EXPECT_FALSE(animator.Valid());
  EXPECT_EQ(animator.Alpha(), 0);
}

TEST_F(SpritesTest, SheetsAreQueuedAndLoadedTogether) {
  LoadBundles({});
  SpriteSheetService& sheets = *SpriteSheetService::Instance();
  const std::string body = "10125002_1/enemy/idle", other = "10125002_1/ally/idle";
  sheets.AddLoadableUnitAssets(*hero, "left", 1, "");
  sheets.AddLoadable(*hero, "left", "leave");
  sheets.AddLoadable("missing/enemy/idle");
  EXPECT_TRUE(sheets.IsLoaded(body));
  EXPECT_FALSE(sheets.IsLoaded("10125002_1/enemy/death"));
  const StepHandle load = Start(&sheets, sheets.LoadWait());
  sheets.AddLoadable(other);
  WaitUntil([&] { return !load.IsRunning(); });
  EXPECT_FALSE(sheets.IsLoaded("missing/enemy/idle"));
  ASSERT_TRUE(sheets.GetSpriteSheet("10125002_1/enemy", "idle_action"));
  EXPECT_GT(sheets.GetSpriteSheet("10125002_1/enemy", "idle")->frames.size(), 1u);
  EXPECT_FALSE(sheets.GetSpriteSheet("10125002_1/ally", "idle"));
  EXPECT_TRUE(sheets.IsLoaded(other));  // it waits for the next time

  sheets.AddLoadableUnitAssets(*hero, "left", 0, "");
  EXPECT_TRUE(sheets.IsLoaded("10125002_1/enemy/death"));
  sheets.UnloadWithBundle();
  EXPECT_FALSE(sheets.IsLoaded(body));

  const auto fighter = New<Models::Unit>();
  fighter->cardId = hero->cardId;
  fighter->jobRank = hero->jobRank;
  fighter->side = "right";
  sheets.AddLoadableAllUnitAssets(List<Models::Unit>::Of({fighter}), "");
  EXPECT_TRUE(sheets.IsLoaded(other));
}

TEST_F(SpritesTest, APhoneShowsTheHeroStandingAndABrowserMoving) {
  LoadBundles({});
  const auto figure = [&] {
    auto& player = Object::Make("figure", &root).Add<Development::HeroFigure>().player;
    player->Play(hero, true, "", 0, 30);
    WaitUntil([&] { return player->CheckLoad(); });
    NextFrame();
    return player;
  };
  EXPECT_EQ(figure()->UVAnimator()->Alpha(), 1);
  EXPECT_FALSE(SpriteSheetService::Instance()->GetSpriteSheet("10125002_1/enemy", "idle"));

  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  const Ref<Development::UVAnimationTester> player = figure();
  const float height = player->object.Scale().y;
  bool moves = false;
  for (int i = 0; i < 30; ++i, NextFrame()) moves = moves || player->object.Scale().y != height;
  EXPECT_TRUE(moves);
  EXPECT_TRUE(player->UVAnimator()->IsPlay());

  auto& byHand = Object::Make("figure", &root).Add<Development::HeroFigure>().player;
  byHand->Play(hero->cardId, 0, hero->jobRank, 0, 0, "", true, "", 0, 30);
  WaitUntil([&] { return byHand->CheckLoad(); });
  EXPECT_EQ(byHand->UVAnimator()->Alpha(), 1);
}

// What has no sheet for a motion goes, and does not stand still beside the hero.
TEST_F(SpritesTest, EquipmentLiesInItsOrderAndIsSeenWhereItHasASheet) {
  const std::string atlas = R"({"fs": {"1": {"f": {"w": 1, "h": 1}, "ss": {"w": 1, "h": 1},
                                "sss": {"w": 1, "h": 1}}}, "m": {"si": {"w": 1, "h": 1}}})";
  const auto sheet = [&](const std::string& name) {
    return std::map<std::string, platform::NewAsset>{
        {name + "_p0.png", {platform::AssetKind::Picture, Picture::Make(1, 1, {9, 9, 9, 255})->EncodePng()}},
        {name + "_p0.json", {platform::AssetKind::Text, atlas}}};
  };
  AssetServer& server = platform::Transport::Use<AssetServer>();
  server.Offer("stillunitimages-10125002_1-enemy", sheet("StillUnitImages/10125002_1/enemy/pause"));
  server.Offer("stillunitimages-10120000_10_f_w10401-enemy",
               sheet("StillUnitImages/10120000_10_f_w10401/enemy/pause_weapon"));
  server.Offer("unitimages-10125002_1-enemy", sheet("UnitImages/10125002_1/enemy/idle"));
  LoadBundles({});
  hero->weaponImageId = "w10401";
  MasterService::Instance()->Get<Queries::JobEquipmentLayers>().Insert(
      Json::Deserialize(R"({"card_id": "0", "job_id": "0", "job_rank": "1", "job_type": "0", "gender": "0",
                            "side": "0", "animation_name": "idle", "layer": "weapon", "frame": "1", "order": 3})")
          .Dictionary());

  auto& player = Object::Make("figure", &root).Add<Development::HeroFigure>().player;
  const auto play = [&] {
    player->Play(hero, true, "idle", 0, 30);
    Wait(1);
    return player->object.Parent()->Child("weapon")->Get<UVAnimator>();
  };
  const Ref<UVAnimator> weapon = play();
  EXPECT_EQ(weapon->Alpha(), 1);
  EXPECT_EQ(weapon->Order(), -3);
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  EXPECT_EQ(play()->Alpha(), 0);
  EXPECT_EQ(player->UVAnimator()->Alpha(), 1);
}

}  // namespace
}  // namespace Korvath
