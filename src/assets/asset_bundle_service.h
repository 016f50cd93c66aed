#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "assets/asset_bundle_helper.h"
#include "assets/asset_indices.h"
#include "core/singleton.h"
#include "platform/drawing/picture.h"

namespace platform {
class Bundle;
class DiskCache;
}  // namespace platform
namespace platform::audio {
class Clip;
}

namespace Korvath {

using platform::Picture;
using platform::PicturePtr;
using platform::Sprite;
using platform::SpritePtr;

// How long a bundle stays loaded: an unload takes all up to its level.
enum class BundleCacheLevel : int {
  MIN = 0,  // until the next change of screens
  SCENE_AFTER_LOAD = 10,
  SCENE_BEGIN_LOAD = 15,
  MAX = 100,  // until a restart
  DEFAULT = MIN,
};

// What can lie in a bundle: a Sprite, a Picture, a platform::audio::Clip, a Template<Object>, or a
// std::string for whatever is read as text or bytes.
template <class T>
using AssetPtr = std::conditional_t<std::is_same_v<T, Sprite>, SpritePtr, std::shared_ptr<T>>;

// Where everything comes from that is not shipped with the program. A bundle is downloaded once, kept on the
// disk, and stays in memory until its level is unloaded. What was taken from it lasts as long as it is used.
//
//   icon->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetItemIconPath(id));
//   background->sprite = co_await AssetBundleService::LoadAssetAsync<Sprite>(path);
class AssetBundleService : public SingletonComponent<AssetBundleService> {
 public:
  AssetBundleService();
  ~AssetBundleService() override;

  bool IsLoadVoice = scene("IsLoadVoice", true);

  // Downloads one more index file. Without `force` the player does not hear of a failure.
  static Step GetIndex(std::string indexName, bool useFileIndex = true, bool force = true);
  // Empty until the first index is there.
  static const AssetBundleManager::AssetIndices& AssetIndices() { return Instance()->indices; }

  // At once, from a bundle that is loaded already; otherwise nothing.
  template <class T>
  static AssetPtr<T> LoadAsset(std::string_view assetPath) {
    return Take<T>(Loaded(GetAssetBundleName(assetPath)), assetPath);
  }
  // The same for bundles whose index was read without the paths in them.
  template <class T>
  static AssetPtr<T> LoadAsset(std::string_view bundlePath, std::string_view assetPath) {
    return Take<T>(Loaded(AssetBundleManager::AssetBundleHelper::PathToAssetBundleName(bundlePath)),
                   assetPath);
  }
  // Loads the bundle first where that is needed. Nothing when there is no such asset.
  template <class T>
  static StepOf<AssetPtr<T>> LoadAssetAsync(std::string assetPath,
                                            BundleCacheLevel level = BundleCacheLevel::MIN) {
    const std::shared_ptr<AssetInfo> info = co_await Load(GetAssetBundleName(assetPath), level);
    co_return Take<T>(info, assetPath);
  }
  // The first one who asks for a bundle decides its level.
  static Step LoadAssetBundleAsync(std::string bundlePath, BundleCacheLevel level = BundleCacheLevel::MIN);

  static void Unload(BundleCacheLevel level = BundleCacheLevel::MIN, std::string_view nameToKeep = {});
  static void UnloadAsset(std::string_view bundleName);

  static bool ExistAssetBundle(std::string_view bundleName) { return AssetIndices().ContainsKey(bundleName); }
  // The bundle that holds an asset, or an empty text.
  static std::string GetAssetBundleName(std::string_view assetPath);

  // Loose pictures, by their path on the image server or a whole web address; kept until the next unload.
  static PicturePtr LoadExternal(std::string_view imagePath);
  static StepOf<PicturePtr> LoadExternalAsync(std::string imagePath);

  // Bundles that were downloaded before, also by earlier starts.
  static platform::DiskCache& Downloads() { return *Instance()->downloads; }

 private:
  struct AssetInfo {
    BundleCacheLevel Level;
    StepHandle loading;
    std::shared_ptr<const platform::Bundle> bundle;      // once it is loaded
    std::map<std::string, std::shared_ptr<void>> taken;  // by full path
  };
  using AssetInfoPtr = std::shared_ptr<AssetInfo>;

  static AssetInfoPtr Loaded(std::string_view bundleName);
  static StepOf<AssetInfoPtr> Load(std::string bundleName, BundleCacheLevel level);
  template <class T>
  static AssetPtr<T> Take(const AssetInfoPtr& info, std::string_view assetPath);
  Step LoadBundle(std::string bundleName, AssetInfoPtr info);

  AssetBundleManager::AssetIndices indices;
  std::map<std::string, AssetInfoPtr, std::less<>> assetList;  // by bundle name
  std::map<std::string, PicturePtr, std::less<>> externalImages;
  const std::unique_ptr<platform::DiskCache> downloads;
};

// A track takes longer to decode than a frame lasts.
template <>
StepOf<AssetPtr<platform::audio::Clip>> AssetBundleService::LoadAssetAsync<platform::audio::Clip>(
    std::string assetPath, BundleCacheLevel level);

}  // namespace Korvath
