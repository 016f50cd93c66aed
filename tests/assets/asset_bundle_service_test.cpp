/*
 * Checks how bundles come from a server through the disk cache into memory, and when they leave
 * memory again. The fixture puts a fake server in place of the transport, offers three bundles and
 * reads their index before each test. Loads run as coroutines while the tests wait for them. The
 * server's list of requests is the main evidence: tests clear it, act, and compare what was asked,
 * so moving a clear changes what a test proves.
 */
#include <gmock/gmock.h>

#include "core/config_service.h"
#include "platform/objects/animator.h"
#include "platform/objects/scenes.h"
#include "platform/system/bundle.h"
#include "platform/system/content.h"
#include "platform/system/disk_cache.h"
#include "platform/ui/text.h"
#include "services/asset_bundle_load_helper.h"
#include "stage/modal_service.h"
#include "support/asset_server.h"
#include "support/client.h"

namespace Korvath {
namespace {

using platform::AssetKind;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

const std::string kPicture = platform::Picture::Make(2, 1, std::vector<std::uint8_t>(8, 255))->EncodePng();

class AssetBundleServiceTest : public Client {
 protected:
  AssetBundleServiceTest() {
    icons =
        server.Offer("icons", {{"Icons/5.png", {AssetKind::Picture, kPicture}},
                               {"Icons/list.csv", {AssetKind::Text, "1,2"}},
                               {"Icons/spark.json", {AssetKind::Text, R"({"states": {"Glow": {}}})"}},
                               {"Icons/Spark/spark.prefab", {AssetKind::Template, R"({"text": "火花"})"}}});
    server.Offer("voice-1", {{"Voice/1/a.png", {AssetKind::Picture, kPicture}}});
    server.Offer("voice-2", {{"Voice/2/a.png", {AssetKind::Picture, kPicture}}});
    // The index must be read after the offers, or it would not list these bundles. Its own request
    // is then wiped, so that tests start from an empty list.
    Await(AssetBundleService::GetIndex("index"));
    server.asked.clear();
  }

  void Await(Step step) {
    const StepHandle handle = Start(AssetBundleService::Instance().Get(), std::move(step));
    WaitUntil([&] { return !handle.IsRunning(); });
  }
  void Load(const std::string& bundle, BundleCacheLevel level = BundleCacheLevel::MIN) {
    Await(AssetBundleService::LoadAssetBundleAsync(bundle, level));
  }
  // The synchronous lookup finds what is in memory and sends no request, so it can probe without
  // disturbing the server's list.
  static bool Has(const std::string& picture) {
    return AssetBundleService::LoadAsset<Sprite>(picture) != nullptr;
  }

  AssetServer& server = platform::Transport::Use<AssetServer>();
  std::string icons;  // the bundle's file
};

TEST_F(AssetBundleServiceTest, GivesWhatLiesInABundle) {
  EXPECT_FALSE(Has("Icons/5.png"));
  EXPECT_THAT(server.asked, IsEmpty());

  SpritePtr icon;
  Await([](SpritePtr* icon) -> Step {
    *icon = co_await AssetBundleService::LoadAssetAsync<Sprite>("Icons/5.png");
  }(&icon));
  ASSERT_TRUE(icon);
  EXPECT_EQ(icon->NativeSize(), platform::Vec2(2, 1));
  EXPECT_EQ(AssetBundleService::LoadAsset<Picture>("Icons/5.png"), icon->Texture());
  EXPECT_EQ(*AssetBundleService::LoadAsset<std::string>("Icons/list.csv"), "1,2");
  // The bundle does hold this path, but as a picture; asking for it as text gives null.
  EXPECT_EQ(AssetBundleService::LoadAsset<std::string>("Icons", "Icons/5.png"), nullptr);
  const Ref<Object> spark =
      AssetBundleService::LoadAsset<Template<Object>>("Icons/Spark/spark.prefab")->Create();
  EXPECT_EQ(spark->name, "spark");
  EXPECT_EQ(spark->Get<ui::Text>()->text, "火花");
  spark->Destroy();
}

TEST_F(AssetBundleServiceTest, LayoutsFindPicturesAndControllersInLoadedBundles) {
  EXPECT_EQ(platform::Content::Sprite("Icons/5"), nullptr);
  const Ref<platform::Animator> spark = &Object::Make("spark").Add<platform::Animator>();
  spark->SetController("Icons/spark");
  // Nothing is loaded yet, so the animator shows Idle. After the load the controller is set a
  // second time and the state is Glow, the one state in spark.json.
  EXPECT_EQ(spark->State(), "Base Layer.Idle");
  Load("Icons");
  ASSERT_TRUE(platform::Content::Sprite("Icons/5"));
  EXPECT_EQ(platform::Content::Sprite("Icons/5")->NativeSize(), platform::Vec2(2, 1));
  spark->SetController("Icons/spark");
  EXPECT_EQ(spark->State(), "Base Layer.Glow");
  spark->object.Destroy();
}

TEST_F(AssetBundleServiceTest, ConcurrentLoadsShareADownloadAndLaterStartsNeedNone) {
  // Not awaited, so the second load is started on top of this one. The names differ in case yet
  // mean one bundle, hence the single request.
  const StepHandle first = Start(AssetBundleService::LoadAssetBundleAsync("Icons"));
  Load("icons");
  WaitUntil([&] { return !first.IsRunning(); });
  EXPECT_THAT(server.asked, ElementsAre(icons));

  platform::Scenes::Restart("Game");
  server.asked.clear();
  // The new address must not matter to the disk cache: after the restart just the index is asked
  // for, and the bundle comes from disk.
  ConfigService::Instance().General.AssetUri = "http://moved/android/bundle/";
  Await(AssetBundleService::GetIndex("index"));
  Load("icons");
  EXPECT_TRUE(Has("Icons/5.png"));
  EXPECT_THAT(server.asked, ElementsAre(HasSubstr("index?")));
}

TEST_F(AssetBundleServiceTest, ReleasesByLevel) {
  Load("icons", BundleCacheLevel::MAX);
  Load("voice-1");
  Load("voice-1", BundleCacheLevel::MAX);  // too late: the first level holds
  Load("voice-2");
  const SpritePtr shown = AssetBundleService::LoadAsset<Sprite>("Voice/1/a.png");
  // Drops what was loaded at MIN, except voice-2: voice-1 goes, while icons stays because it was
  // loaded at MAX.
  AssetBundleService::Unload(BundleCacheLevel::MIN, "voice-2");
  EXPECT_TRUE(Has("Icons/5.png"));
  EXPECT_FALSE(Has("Voice/1/a.png"));
  // The sprite keeps its texture alive although its bundle has left memory.
  EXPECT_EQ(shown->Texture()->Width(), 2);
  EXPECT_TRUE(Has("Voice/2/a.png"));
  AssetBundleService::UnloadAsset("icons");
  EXPECT_FALSE(Has("Icons/5.png"));
}

// Another screen may empty the memory between a download and the next frame of the one who waits for it.
TEST_F(AssetBundleServiceTest, AnUnloadTakesNothingFromWhoWaits) {
  PicturePtr icon;
  // The pointer is a parameter, not a capture: parameters are copied into the coroutine's frame,
  // while the lambda object dies at the end of this statement, with the load still running.
  const StepHandle load = Start([](PicturePtr* icon) -> Step {
    *icon = co_await AssetBundleService::LoadAssetAsync<Picture>("Icons/5.png");
  }(&icon));
  while (load.IsRunning()) {
    AssetBundleService::Unload(BundleCacheLevel::MAX);
    NextFrame();
  }
  EXPECT_TRUE(icon);
}

TEST_F(AssetBundleServiceTest, TriesDamagedBundlesAgainAndNeverUsesThem) {
  const std::string sound = server.Read(icons);
  std::string altered = sound;
  // One flipped bit leaves the length as it was, so a check of the length would miss it. The other
  // cases are a file cut by 9 bytes, a web page, an empty file and a valid file of another kind.
  altered[sound.size() / 2] ^= 1;
  for (const std::string& damaged : {altered, sound.substr(0, sound.size() - 9),
                                     std::string("<html>Log in</html>"), std::string(), kPicture}) {
    server.Put(icons, damaged);
    const StepHandle load = Start(AssetBundleService::LoadAssetBundleAsync("icons"));
    // Long enough for the second request and too short for the third, so the next try gets the
    // sound file that is put there below.
    Wait(1.5);
    EXPECT_THAT(server.asked, ElementsAre(icons, icons));
    EXPECT_FALSE(Has("Icons/5.png"));
    server.Put(icons, sound);
    WaitUntil([&] { return !load.IsRunning(); });
    EXPECT_TRUE(Has("Icons/5.png"));

    AssetBundleService::Unload();
    // Memory and disk are both emptied; otherwise the next round would find the sound bundle and
    // not ask for the damaged one.
    AssetBundleService::Downloads().Clear();
    server.asked.clear();
  }
}

TEST_F(AssetBundleServiceTest, ReportsWhatNeverArrivesAndCanLoadItLater) {
  const std::string sound = server.Read(icons);
  // Waits for the popup rather than for the end of the load, then checks its code and that exactly
  // three tries were made.
  const auto expectPopup = [&](const char* code) {
    Start(AssetBundleService::Instance().Get(), AssetBundleService::LoadAssetBundleAsync("icons"));
    Wait(50);
    WaitUntil([&] { return Top() == "ErrorPopupView"; });
    EXPECT_THAT(Text("textUI"), HasSubstr(code));
    EXPECT_THAT(server.asked, ElementsAre(icons, icons, icons));
    server.asked.clear();
  };
  server.Put(icons, "damaged");
  expectPopup("E04001");

  platform::Scenes::Restart("Game");
  server.Put(icons, sound);
  Await(AssetBundleService::GetIndex("index"));
  server.asked.clear();
  // Set after the index has arrived, since from here on no answer comes in time.
  server.server.delay = 1e9;
  expectPopup("A01002");

  server.server.delay = 0;
  Load("icons");
  EXPECT_TRUE(Has("Icons/5.png"));
}

TEST_F(AssetBundleServiceTest, AnIndexThatCannotBeReadIsNone) {
  platform::Scenes::Restart("Game");
  server.Put("index_1", "damaged");
  server.asked.clear();
  // With these arguments three failed tries end quietly; the call below leaves them at their
  // defaults and brings up the popup.
  Await(AssetBundleService::GetIndex("index_1", true, false));
  EXPECT_FALSE(AssetBundleService::AssetIndices().Valid());
  EXPECT_EQ(server.asked.size(), 3u);
  EXPECT_EQ(Top(), "");

  Start(AssetBundleService::Instance().Get(), AssetBundleService::GetIndex("index_1"));
  WaitUntil([&] { return Top() == "ErrorPopupView"; });
}

TEST_F(AssetBundleServiceTest, WhatNoIndexListsIsNothing) {
  Load("unknown");
  // Starts as a real picture, so the check below proves that the load itself wrote null.
  PicturePtr icon = Picture::Make(1, 1, {1, 1, 1, 1});
  Await([](PicturePtr* icon) -> Step {
    *icon = co_await AssetBundleService::LoadAssetAsync<Picture>("Icons/6.png");
  }(&icon));
  EXPECT_FALSE(icon);
  EXPECT_THAT(server.asked, IsEmpty());
  EXPECT_EQ(Top(), "");
}

TEST_F(AssetBundleServiceTest, LoosePicturesStayUntilTheNextUnload) {
  server.server.delay = 0;
  const auto load = [this](const std::string& path) {
    Await([](std::string path) -> Step { co_await AssetBundleService::LoadExternalAsync(path); }(path));
  };
  load("banner.png");
  EXPECT_FALSE(AssetBundleService::LoadExternal("banner.png"));
  load("http://sandbox/bundle/android/banner.png");
  EXPECT_FALSE(AssetBundleService::LoadExternal("http://sandbox/bundle/android/banner.png"));
  server.Put("banner.png", kPicture);
  // The failure just before is not remembered: once the server has the file, the same call
  // succeeds.
  load("http://sandbox/bundle/android/banner.png");
  EXPECT_TRUE(AssetBundleService::LoadExternal("http://sandbox/bundle/android/banner.png"));
  AssetBundleService::Unload();
  EXPECT_FALSE(AssetBundleService::LoadExternal("http://sandbox/bundle/android/banner.png"));
  EXPECT_EQ(Top(), "");
}

TEST_F(AssetBundleServiceTest, PreloadingBringsEverythingToTheDiskAndSharedBundlesIntoMemory) {
  server.Offer("views-title", {{"Views/Title/logo.png", {AssetKind::Picture, kPicture}}});
  Await(AssetBundleService::GetIndex("index"));
  // Preloading asks for these nine indexes as well; copies of the main one can be read and list
  // nothing new.
  for (const char* name : {"unit_pause", "unit", "enemy", "weapon11", "weapon11_f", "weapon22", "weapon22_f",
                           "weapon23", "weapon23_f"}) {
    server.Put(std::string("index_asset_") + name, server.Read("index"));
  }
  AssetBundleLoadHelper helper;
  std::vector<float> progress;
  int completed = 0;
  helper.ProgressLoadEvent.Add(&helper, [&](float part) { progress.push_back(part); });
  helper.CompleteLoadEvent.Add(&helper, [&] { ++completed; });
  Await(helper.LoadWait());

  ASSERT_EQ(progress.size(), 34u);
  EXPECT_TRUE(std::ranges::is_sorted(progress));
  // The last of the 34 reports is 34/35, so progress alone does not reach 1; the end is told by
  // CompleteLoadEvent.
  EXPECT_FLOAT_EQ(progress.back(), 34 / 35.f);
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(ModalService::Instance()->LoadedTips);
  EXPECT_TRUE(Has("Icons/5.png"));
  EXPECT_FALSE(Has("Views/Title/logo.png"));
  server.asked.clear();
  Load("Views/Title");
  EXPECT_TRUE(Has("Views/Title/logo.png"));
  EXPECT_THAT(server.asked, IsEmpty());
}

}  // namespace
}  // namespace Korvath
