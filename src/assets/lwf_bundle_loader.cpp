/*
 * Supplies movie files with their data and textures. Install registers two loaders with the
 * platform, and these answer at once: first from what LoadBytes and LoadTexture have downloaded,
 * then from bundles already in memory. A download therefore has to be finished before the movie
 * asks for it. SetupUri must run before the first download, since the addresses are built on its
 * result.
 */
#include "assets/lwf_bundle_loader.h"

#include <set>

#include "assets/asset_bundle_service.h"
#include "core/config_service.h"
#include "core/path_helper.h"
#include "net/http_requester.h"
#include "platform/drawing/movie_file.h"
#include "platform/log.h"
#include "platform/text.h"

namespace Korvath {

namespace {

constexpr std::string_view kSkillFolder = "SkillLwf", kDownloadFolder = "lwf";
constexpr std::string_view kDataEnding = ".bytes", kTextureEnding = ".png";

std::string baseUri;
std::set<std::string> askedFor;
std::map<std::string, std::string> bytes;
std::map<std::string, PicturePtr> textures;

template <class T>
AssetPtr<T> LoadFromBundles(std::string name, std::string_view ending) {
  // Names may come with or without the ending: "5/5" and "5/5.bytes" lead to the same asset.
  if (!name.ends_with(ending)) name += ending;
  const AssetPtr<T> asset = AssetBundleService::LoadAsset<T>(name);
  // The name is tried as a full path first and below the skill folder second.
  return asset ? asset : AssetBundleService::LoadAsset<T>(PathHelper::Combine(kSkillFolder, name));
}

// Nothing when it was asked for before, or fails.
StepOf<std::optional<std::string>> Download(std::string fileName) {
  // The name is marked before the request is sent, so a second call during the download sends
  // nothing. It also returns without waiting, and a name that failed stays marked.
  if (!askedFor.insert(fileName).second) co_return std::nullopt;
  const HttpResponse response =
      co_await HttpRequester::Send(HttpRequest::Get(LWFBundleLoader::GetUri(fileName)));
  if (response.success) co_return response.text;
  platform::log::Info("movie file " + fileName + ": " + response.error);
  co_return std::nullopt;
}

}  // namespace

void LWFBundleLoader::Install() {
  platform::MovieFile::SetLoaders({DataLoader, TextureLoader, nullptr});
}

void LWFBundleLoader::SetupUri() {
  baseUri = PathHelper::Combine(ConfigService::Instance().General.TemporaryUri, kDownloadFolder);
}

std::optional<std::string> LWFBundleLoader::DataLoader(const std::string& fileName) {
  if (const auto found = bytes.find(fileName); found != bytes.end()) return found->second;
  const AssetPtr<std::string> asset = LoadFromBundles<std::string>(fileName, kDataEnding);
  return asset ? std::optional(*asset) : std::nullopt;
}

PicturePtr LWFBundleLoader::TextureLoader(const std::string& fileName) {
  // Textures are kept without their extension, so the movie may ask with or without it. Data is
  // kept under the exact name it was downloaded by.
  const auto found = textures.find(PathHelper::GetPathWithoutExtension(fileName));
  return found != textures.end() ? found->second : LoadFromBundles<Picture>(fileName, kTextureEnding);
}

Step LWFBundleLoader::LoadBytes(std::string fileName) {
  if (std::optional<std::string> content = co_await Download(fileName)) bytes[fileName] = std::move(*content);
}

Step LWFBundleLoader::LoadTexture(std::string fileName) {
  const std::optional<std::string> content = co_await Download(fileName);
  const PicturePtr texture = content ? Picture::Decode(*content) : nullptr;
  // A picture that can't be decoded leaves no entry, and TextureLoader goes on to the bundles.
  if (texture) textures[PathHelper::GetPathWithoutExtension(fileName)] = texture;
}

std::string LWFBundleLoader::GetSkillLwfPath(std::int64_t skillId) {
  // The class's own skillId, when above 0, overrides the argument of the same name: with 7 set,
  // skill 12 gives 7/7.bytes; with 0 it gives 12/12.bytes.
  return platform::Format("{0}/{0}.bytes", LWFBundleLoader::skillId > 0 ? LWFBundleLoader::skillId : skillId);
}

std::string LWFBundleLoader::GetSkillTexturePath(std::int64_t skillId) {
  return platform::Format("{0}/{0}.png", skillId);
}

std::string LWFBundleLoader::GetUri(const std::string& fileName) {
  return platform::Format("{0}/{1}", baseUri, fileName);
}

}  // namespace Korvath
