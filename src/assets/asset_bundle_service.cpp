#include "assets/asset_bundle_service.h"

#include "assets/download_faults.h"
#include "core/config_service.h"
#include "core/path_helper.h"
#include "net/http_requester.h"
#include "platform/drawing/movie_file.h"
#include "platform/drawing/picture_store.h"
#include "platform/log.h"
#include "platform/system/audio.h"
#include "platform/system/bundle.h"
#include "platform/system/content.h"
#include "platform/system/disk_cache.h"
#include "platform/system/files.h"
#include "platform/system/worker.h"
#include "platform/text.h"

namespace Korvath {

namespace {

using AssetBundleManager::AssetBundleHelper;
using platform::AssetKind;
using platform::Bundle;
using platform::audio::Clip;

constexpr int kAttempts = 3;
constexpr float kSecondsBetweenAttempts = 1;
constexpr float kIndexTimeOut = 20, kTimeOut = 30;  // seconds in which no byte moves
constexpr float kLongestDownload = 3600;
// No index tells how large a file is. These are many times what the largest of each kind need.
constexpr std::uint64_t kLargestBundle = 256 << 20, kLargestIndex = 16 << 20, kLargestPicture = 16 << 20;
// For so long all clients ask for an index at one address, and the servers in between can keep it.
constexpr int kIndexExpirationSeconds = 30 * 60;

enum class Download { Succeeded, Failed, TimedOut };

// Nobody else should have to wait for what nobody waits for any more.
struct Awaited {
  std::shared_ptr<HttpRequest> request;
  ~Awaited() {
    if (HttpRequester::Valid()) HttpRequester::Instance()->Withdraw(request);
  }
};

// An answer that `read` refuses is a failed attempt.
StepOf<Download> Fetch(std::string address, float timeOut, std::uint64_t largest, int attempts,
                       std::function<bool(std::string answer)> read) {
  while (true) {
    const std::shared_ptr<HttpRequest> request = HttpRequest::Get(address);
    request->timeout = timeOut;
    request->longest = kLongestDownload;
    request->sizeLimit = largest;
    HttpRequester::Instance()->Add(request, HttpRequester::Priority::Low);
    const Awaited awaited{request};
    co_await HttpRequester::Wait(request);
    if (request->response.success && read(std::move(request->response.text))) co_return Download::Succeeded;
    if (--attempts < 1) {
      if (!request->isTimeout) co_return Download::Failed;
      DownloadFaults::ReportTimeOut();
      co_return Download::TimedOut;
    }
    co_await RealSeconds(kSecondsBetweenAttempts);
  }
}

// A screen may want many bundles at once. Reading and checking them all would hold up its frame.
class ReadingTime {
 public:
  ~ReadingTime() { spent += std::chrono::duration<double>(Now::now() - start).count(); }
  static bool IsLeft() {
    constexpr double kOfFrame = 0.002;
    if (std::exchange(frame, Clock::FrameCount()) != Clock::FrameCount()) spent = 0;
    return spent < kOfFrame || !platform::Worker::isWanted;
  }

 private:
  using Now = std::chrono::steady_clock;
  const Now::time_point start = Now::now();
  static inline double spent = 0;
  static inline std::uint64_t frame = 0;
};

// The asset server names a bundle's file after its version: "name_VERSION", or "name_VERSION.end".
std::string FileName(std::string bundleName, const platform::Hash128& version) {
  return bundleName.insert(std::min(bundleName.rfind('.'), bundleName.size()),
                           "_" + platform::ToText(version));
}

template <class T>
constexpr AssetKind kKind = AssetKind::Text;
template <>
constexpr AssetKind kKind<Picture> = AssetKind::Picture;
template <>
constexpr AssetKind kKind<Clip> = AssetKind::Sound;
template <>
constexpr AssetKind kKind<Template<Object>> = AssetKind::Template;

template <class T>
std::shared_ptr<T> Read(const std::string& path, std::string_view content) {
  if constexpr (std::is_same_v<T, Picture>) {
    return platform::PictureStore::DecodeLater(std::string(content), path);
  } else if constexpr (std::is_same_v<T, Clip>) {
    return Clip::Decode(path, content);
  } else if constexpr (std::is_same_v<T, Template<Object>>) {
    const std::string name = PathHelper::GetPathWithoutExtension(path.substr(path.rfind('/') + 1));
    return std::make_shared<T>(T::Read(name, content));
  } else {
    return std::make_shared<T>(content);
  }
}

}  // namespace

AssetBundleService::AssetBundleService()
    : downloads(std::make_unique<platform::DiskCache>(platform::files::CacheFolder() + "/downloads")) {
  // Layouts and templates name what lies in loaded bundles like all else, without its ending.
  platform::Content::UseDownloads(
      {[](std::string_view name) {
         return Valid() ? LoadAsset<Sprite>(std::string(name) + ".png") : nullptr;
       },
       [](std::string_view name) {
         const auto text = Valid() ? LoadAsset<std::string>(std::string(name) + ".json") : nullptr;
         return text ? *text : std::string();
       }});
}

AssetBundleService::~AssetBundleService() = default;

Step AssetBundleService::GetIndex(std::string indexName, bool useFileIndex, bool force) {
  const std::int64_t period = Clock::UnixSeconds() / kIndexExpirationSeconds;
  const std::string address =
      PathHelper::Combine(PathHelper::GetAssetPath(), indexName) + "?" + platform::ToText(period);
  const Download end =
      co_await Fetch(address, kIndexTimeOut, kLargestIndex, kAttempts, [&](const std::string& file) {
        auto index = AssetBundleManager::AssetIndex::ConvertByEncryptByte(file, useFileIndex);
        if (index) Instance()->indices.Add(indexName, std::move(*index));
        return index.has_value();
      });
  if (end != Download::Succeeded && force) {
    DownloadFaults::Show(end == Download::TimedOut, "the index " + indexName);
  }
}

Step AssetBundleService::LoadAssetBundleAsync(std::string bundlePath, BundleCacheLevel level) {
  co_await Load(AssetBundleHelper::PathToAssetBundleName(bundlePath), level);
}

AssetBundleService::AssetInfoPtr AssetBundleService::Loaded(std::string_view bundleName) {
  const auto& list = Instance()->assetList;
  const auto found = list.find(bundleName);
  return found != list.end() && found->second->bundle ? found->second : nullptr;
}

StepOf<AssetBundleService::AssetInfoPtr> AssetBundleService::Load(std::string bundleName,
                                                                  BundleCacheLevel level) {
  if (!ExistAssetBundle(bundleName)) {
    platform::log::Info("no index lists the bundle \"" + bundleName + "\"");
    co_return nullptr;
  }
  const Ref<AssetBundleService> service = Instance();
  AssetInfoPtr info = service->assetList[bundleName];
  if (!info || !(info->bundle || info->loading.IsRunning())) {
    info = service->assetList[bundleName] = std::make_shared<AssetInfo>(AssetInfo{level});
    info->loading = service->StartStep(service->LoadBundle(bundleName, info));
  }
  co_await Until([&] { return !info->loading.IsRunning(); });
  if (!info->bundle) co_return nullptr;
  // An unload since its arrival takes nothing from the one who has waited for it.
  if (service) service->assetList.emplace(bundleName, info);
  co_return info;
}

Step AssetBundleService::LoadBundle(std::string bundleName, AssetInfoPtr info) {
  const platform::Hash128 version = indices.GetManifestFromIndex(bundleName)->Hash();
  const std::string name = FileName(bundleName, version);
  const std::string address = PathHelper::Combine(PathHelper::GetAssetPath(), name);
  const auto open = [&](std::string file) {
    info->bundle = Bundle::Open(std::move(file));
    return info->bundle != nullptr;
  };
  while (!ReadingTime::IsLeft()) co_await NextFrame();
  {
    const ReadingTime time;
    // By name: the local server has another address each time.
    std::optional<std::string> kept = downloads->Read(name, version);
    if (kept && open(std::move(*kept))) co_return;
  }
  const Download end = co_await Fetch(address, kTimeOut, kLargestBundle, kAttempts, open);
  if (end == Download::Succeeded) {
    downloads->Store(name, version, info->bundle->File());
  } else {
    DownloadFaults::Show(end == Download::TimedOut, "the bundle " + bundleName);
  }
}

template <class T>
AssetPtr<T> AssetBundleService::Take(const AssetInfoPtr& info, std::string_view assetPath) {
  if (!info) return nullptr;
  if constexpr (std::is_same_v<T, Sprite>) {
    return Sprite::Whole(Take<Picture>(info, assetPath));
  } else {
    const std::string path = AssetBundleHelper::ComplementBasePath(assetPath);
    const std::optional<std::string_view> content = info->bundle->Find(kKind<T>, path);
    if (!content) return nullptr;
    std::shared_ptr<void>& taken = info->taken[path];
    if (!taken) taken = Read<T>(path, *content);
    return std::static_pointer_cast<T>(taken);
  }
}

template <>
StepOf<AssetPtr<Clip>> AssetBundleService::LoadAssetAsync<Clip>(std::string assetPath,
                                                                BundleCacheLevel level) {
  const AssetInfoPtr info = co_await Load(GetAssetBundleName(assetPath), level);
  if (!info) co_return nullptr;
  const std::string path = AssetBundleHelper::ComplementBasePath(assetPath);
  const std::optional<std::string_view> content = info->bundle->Find(kKind<Clip>, path);
  if (!content) co_return nullptr;
  if (!info->taken[path]) {
    const AssetPtr<Clip> clip = co_await Clip::DecodeInParts(path, std::string(*content));
    if (!info->taken[path]) info->taken[path] = clip;
  }
  co_return std::static_pointer_cast<Clip>(info->taken[path]);
}

template AssetPtr<Sprite> AssetBundleService::Take<Sprite>(const AssetInfoPtr&, std::string_view);
template AssetPtr<Picture> AssetBundleService::Take<Picture>(const AssetInfoPtr&, std::string_view);
template AssetPtr<Clip> AssetBundleService::Take<Clip>(const AssetInfoPtr&, std::string_view);
template AssetPtr<std::string> AssetBundleService::Take<std::string>(const AssetInfoPtr&, std::string_view);
template AssetPtr<Template<Object>> AssetBundleService::Take<Template<Object>>(const AssetInfoPtr&,
                                                                               std::string_view);

void AssetBundleService::Unload(BundleCacheLevel level, std::string_view nameToKeep) {
  const Ref<AssetBundleService> service = Instance();
  std::erase_if(service->assetList, [&](const auto& entry) {
    return entry.second->bundle && entry.second->Level <= level && entry.first != nameToKeep;
  });
  service->externalImages.clear();
  // The rest keeps what somebody still shows.
  for (const auto& [name, info] : service->assetList) {
    std::erase_if(info->taken, [](const auto& asset) { return asset.second.use_count() <= 1; });
  }
  platform::MovieFile::ForgetAll();
  platform::Content::ForgetUnused();
}

void AssetBundleService::UnloadAsset(std::string_view bundleName) {
  if (Loaded(bundleName)) Instance()->assetList.erase(std::string(bundleName));
}

std::string AssetBundleService::GetAssetBundleName(std::string_view assetPath) {
  return AssetIndices().GetAssetBundleName(AssetBundleHelper::ComplementBasePath(assetPath));
}

PicturePtr AssetBundleService::LoadExternal(std::string_view imagePath) {
  const auto& images = Instance()->externalImages;
  const auto found = images.find(imagePath);
  return found != images.end() ? found->second : nullptr;
}

StepOf<PicturePtr> AssetBundleService::LoadExternalAsync(std::string imagePath) {
  const bool isAddress = imagePath.starts_with("http://") || imagePath.starts_with("https://");
  const std::string address =
      isAddress ? imagePath : PathHelper::Combine(ConfigService::Instance().General.ImgUri, imagePath);
  PicturePtr picture;
  co_await Fetch(address, kTimeOut, kLargestPicture, 1, [&](const std::string& file) {
    picture = Picture::Decode(file);
    return picture != nullptr;
  });
  if (picture) Instance()->externalImages.emplace(imagePath, picture);
  co_return picture;
}

}  // namespace Korvath
