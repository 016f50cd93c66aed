#include "assets/asset_bundle_load_helper.h"

#include <gmock/gmock.h>

#include "core/config_service.h"
#include "platform/files.h"
#include "platform/scenes.h"
#include "platform/ui/text.h"
#include "sandbox/local_transport.h"
#include "screens/modal_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

using platform::AssetKind;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct AssetServer : sandbox::LocalTransport {
  using LocalTransport::LocalTransport;
  std::unique_ptr<platform::Transfer> Start(platform::TransferRequest request) override {
    asked.push_back(request.address.substr(request.address.rfind('/') + 1));
    return LocalTransport::Start(std::move(request));
  }
  std::vector<std::string> asked;
};

const std::string kPicture = platform::Picture::Make(2, 1, std::vector<std::uint8_t>(8, 255))->EncodePng();

class AssetBundleServiceTest : public Client {
 protected:
  AssetBundleServiceTest() {
    ConfigService::Instance().SetupUri("http://game", "http://game/bundle", "http://game/img", "");
    Offer("icons", {{"Icons/5.png", {AssetKind::Picture, kPicture}},
                    {"Icons/list.csv", {AssetKind::Text, "1,2"}},
                    {"Icons/Spark/spark.prefab", {AssetKind::Template, R"({"text": "火花"})"}}});
    Offer("voice-1", {{"Voice/1/a.png", {AssetKind::Picture, kPicture}}});
    Offer("voice-2", {{"Voice/2/a.png", {AssetKind::Picture, kPicture}}});
    Await(AssetBundleService::GetIndex("index"));
    server.asked.clear();
  }
  ~AssetBundleServiceTest() override { platform::Transport::UseUsual(); }

  void Offer(const std::string& name, const std::map<std::string, platform::NewAsset>& assets) {
    std::map<std::string, platform::NewAsset> byPath;
    AssetBundleManager::AssetIndex::Manifest manifest{name, name, {}, {}, {}};
    for (const auto& [path, asset] : assets) {
      byPath["Assets/Bundles/" + path] = asset;
      manifest.AssetPaths.push_back("Assets/Bundles/" + path);
    }
    const std::string file = platform::BuildBundle(byPath);
    manifest.HashString = platform::ToText(platform::HashOf(file));
    files[name] = name + "_" + manifest.HashString;
    index.List.push_back(manifest);
    Put(files[name], file);
    Put("index", AssetBundleManager::AssetIndex::ConvertToByte(index, true).value());
  }
  void Put(const std::string& file, std::string_view content) {
    ASSERT_TRUE(platform::files::Replace(offered / file, content));
  }
  std::string Offered(const std::string& file) { return platform::files::Read(offered / file).value(); }

  void Await(Step step) {
    const StepHandle handle = Start(AssetBundleService::Instance().Get(), std::move(step));
    WaitUntil([&] { return !handle.IsRunning(); });
  }
  void Load(const std::string& bundle, BundleCacheLevel level = BundleCacheLevel::MIN) {
    Await(AssetBundleService::LoadAssetBundleAsync(bundle, level));
  }
  static bool Has(const std::string& picture) {
    return AssetBundleService::LoadAsset<Sprite>(picture) != nullptr;
  }

  test::TemporaryFolder offered;
  AssetServer& server = platform::Transport::Use<AssetServer>(
      sandbox::GameServer::Folders{.answers = "", .bundles = offered.Path()});
  AssetBundleManager::AssetIndex index;
  std::map<std::string, std::string> files;  // by bundle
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
  EXPECT_EQ(AssetBundleService::LoadAsset<std::string>("Icons", "Icons/5.png"), nullptr);
  const Ref<Object> spark =
      AssetBundleService::LoadAsset<Template<Object>>("Icons/Spark/spark.prefab")->Create();
  EXPECT_EQ(spark->name, "spark");
  EXPECT_EQ(spark->Get<ui::Text>()->text, "火花");
  spark->Destroy();
}

TEST_F(AssetBundleServiceTest, ConcurrentLoadsShareADownloadAndLaterStartsNeedNone) {
  const StepHandle first = Start(AssetBundleService::LoadAssetBundleAsync("Icons"));
  Load("icons");
  WaitUntil([&] { return !first.IsRunning(); });
  EXPECT_THAT(server.asked, ElementsAre(files["icons"]));

  platform::Scenes::Restart("Game");
  server.asked.clear();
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
  AssetBundleService::Unload(BundleCacheLevel::MIN, "voice-2");
  EXPECT_TRUE(Has("Icons/5.png"));
  EXPECT_FALSE(Has("Voice/1/a.png"));
  EXPECT_EQ(shown->Texture()->Width(), 2);
  EXPECT_TRUE(Has("Voice/2/a.png"));
  AssetBundleService::UnloadAsset("icons");
  EXPECT_FALSE(Has("Icons/5.png"));
}

// Another screen may empty the memory between a download and the next frame of the one who waits for it.
TEST_F(AssetBundleServiceTest, AnUnloadTakesNothingFromWhoWaits) {
  PicturePtr icon;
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
  const std::string file = files["icons"], sound = Offered(file);
  std::string altered = sound;
  altered[sound.size() / 2] ^= 1;
  for (const std::string& damaged : {altered, sound.substr(0, sound.size() - 9),
                                     std::string("<html>Log in</html>"), std::string(), kPicture}) {
    Put(file, damaged);
    const StepHandle load = Start(AssetBundleService::LoadAssetBundleAsync("icons"));
    Wait(1.5);
    EXPECT_THAT(server.asked, ElementsAre(file, file));
    EXPECT_FALSE(Has("Icons/5.png"));
    Put(file, sound);
    WaitUntil([&] { return !load.IsRunning(); });
    EXPECT_TRUE(Has("Icons/5.png"));

    AssetBundleService::Unload();
    AssetBundleService::Downloads().Clear();
    server.asked.clear();
  }
}

TEST_F(AssetBundleServiceTest, ReportsWhatNeverArrivesAndCanLoadItLater) {
  const std::string sound = Offered(files["icons"]);
  const auto expectPopup = [&](const char* code) {
    Start(AssetBundleService::Instance().Get(), AssetBundleService::LoadAssetBundleAsync("icons"));
    Wait(50);
    WaitUntil([&] { return Top() == "ErrorPopupView"; });
    EXPECT_THAT(Text("textUI"), HasSubstr(code));
    EXPECT_THAT(server.asked, ElementsAre(files["icons"], files["icons"], files["icons"]));
    server.asked.clear();
  };
  Put(files["icons"], "damaged");
  expectPopup("E04001");

  platform::Scenes::Restart("Game");
  Put(files["icons"], sound);
  Await(AssetBundleService::GetIndex("index"));
  server.asked.clear();
  server.server.delay = 1e9;
  expectPopup("A01002");

  server.server.delay = 0;
  Load("icons");
  EXPECT_TRUE(Has("Icons/5.png"));
}

TEST_F(AssetBundleServiceTest, AnIndexThatCannotBeReadIsNone) {
  platform::Scenes::Restart("Game");
  Put("index_1", "damaged");
  server.asked.clear();
  Await(AssetBundleService::GetIndex("index_1", true, false));
  EXPECT_FALSE(AssetBundleService::AssetIndices().Valid());
  EXPECT_EQ(server.asked.size(), 3u);
  EXPECT_EQ(Top(), "");

  Start(AssetBundleService::Instance().Get(), AssetBundleService::GetIndex("index_1"));
  WaitUntil([&] { return Top() == "ErrorPopupView"; });
}

TEST_F(AssetBundleServiceTest, WhatNoIndexListsIsNothing) {
  Load("unknown");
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
  load("http://game/bundle/android/banner.png");
  EXPECT_FALSE(AssetBundleService::LoadExternal("http://game/bundle/android/banner.png"));
  Put("banner.png", kPicture);
  load("http://game/bundle/android/banner.png");
  EXPECT_TRUE(AssetBundleService::LoadExternal("http://game/bundle/android/banner.png"));
  AssetBundleService::Unload();
  EXPECT_FALSE(AssetBundleService::LoadExternal("http://game/bundle/android/banner.png"));
  EXPECT_EQ(Top(), "");
}

TEST_F(AssetBundleServiceTest, PreloadingBringsEverythingToTheDiskAndSharedBundlesIntoMemory) {
  Offer("views-title", {{"Views/Title/logo.png", {AssetKind::Picture, kPicture}}});
  Await(AssetBundleService::GetIndex("index"));
  for (const char* name : {"unit_pause", "unit", "enemy", "weapon11", "weapon11_f", "weapon22", "weapon22_f",
                           "weapon23", "weapon23_f"}) {
    Put(std::string("index_asset_") + name, Offered("index"));
  }
  AssetBundleLoadHelper helper;
  std::vector<float> progress;
  int completed = 0;
  helper.ProgressLoadEvent.Add(&helper, [&](float part) { progress.push_back(part); });
  helper.CompleteLoadEvent.Add(&helper, [&] { ++completed; });
  Await(helper.LoadWait());

  ASSERT_EQ(progress.size(), 34u);
  EXPECT_TRUE(std::ranges::is_sorted(progress));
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
