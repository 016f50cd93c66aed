#include "support/asset_server.h"

#include "assets/asset_bundle_helper.h"
#include "platform/system/bundle.h"
#include "platform/system/files.h"

namespace Korvath {

AssetServer::AssetServer() : LocalTransport({.answers = SANDBOX_ANSWERS, .bundles = Path()}) {}

std::string AssetServer::Offer(const std::string& bundle,
                               const std::map<std::string, platform::NewAsset>& assets) {
  AssetBundleManager::AssetIndex::Manifest manifest{bundle, bundle, {}, {}, {}};
  std::map<std::string, platform::NewAsset> byPath;
  for (const auto& [path, asset] : assets) {
    manifest.AssetPaths.push_back(AssetBundleManager::AssetBundleHelper::ComplementBasePath(path));
    byPath[manifest.AssetPaths.back()] = asset;
  }
  const std::string content = platform::BuildBundle(byPath);
  manifest.HashString = platform::ToText(platform::HashOf(content));
  const std::string file = bundle + "_" + manifest.HashString;
  index.List.push_back(std::move(manifest));
  Put(file, content);
  Put("index", AssetBundleManager::AssetIndex::ConvertToByte(index, true).value());
  return file;
}

void AssetServer::Put(const std::string& file, std::string_view content) {
  if (!platform::files::Replace(*this / file, content)) throw std::runtime_error("cannot write " + file);
}

std::string AssetServer::Read(const std::string& file) const {
  return platform::files::Read(*this / file).value();
}

std::unique_ptr<platform::Transfer> AssetServer::Start(platform::TransferRequest request) {
  asked.push_back(request.address.substr(request.address.rfind('/') + 1));
  return LocalTransport::Start(std::move(request));
}

}  // namespace Korvath
