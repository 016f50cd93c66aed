// Packs each folder below "bundles" into a bundle and lists them all in an index file. What is made while
// building belongs to the same bundles:
//   pack_content content OUTPUT
// The folder "Views-Title" becomes the bundle "views-title"; its file "TitleView.scene" is the asset
// "Assets/Bundles/Views/Title/TitleView.scene". The output has the names that the asset server uses.
#include <cstdio>
#include <filesystem>

#include "assets/asset_bundle_helper.h"
#include "assets/asset_index.h"
#include "platform/system/bundle.h"
#include "platform/system/content.h"
#include "platform/system/files.h"

namespace {

using AssetBundleManager::AssetBundleHelper;
using AssetBundleManager::AssetIndex;
using platform::AssetKind;
using std::filesystem::path;

const std::map<std::string, AssetKind> kKinds = {
    {".png", AssetKind::Picture}, {".jpg", AssetKind::Picture},     {".wav", AssetKind::Sound},
    {".ogg", AssetKind::Sound},   {".txt", AssetKind::Text},        {".csv", AssetKind::Text},
    {".json", AssetKind::Text},   {".bytes", AssetKind::Text},      {".movie", AssetKind::Movie},
    {".scene", AssetKind::Scene}, {".prefab", AssetKind::Template},
};

void Write(const path& file, std::string_view content) {
  if (!platform::files::Replace(file, content)) throw std::runtime_error("cannot write " + file.string());
}

void ReadAssets(const path& folder, std::map<std::string, platform::NewAsset>& assets) {
  std::string base = folder.filename();
  std::ranges::replace(base, '-', '/');
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    const path& file = entry.path();
    if (!entry.is_regular_file() || file.filename().string().starts_with('.')) continue;
    const auto kind = kKinds.find(file.extension());
    if (kind == kKinds.end()) throw std::runtime_error("no kind of asset: " + file.string());
    std::optional<std::string> content = platform::files::Read(file);
    if (!content) throw std::runtime_error("cannot read " + file.string());
    const std::string inside = file.lexically_relative(folder).generic_string();
    assets.try_emplace(AssetBundleHelper::ComplementBasePath(base + "/" + inside),
                       platform::NewAsset{kind->second, std::move(*content)});
  }
}

void Pack(const path& content, const path& output) {
  platform::Content::SetFolder(content);  // the configuration knows the index files' key
  std::map<std::string, std::vector<path>> bundles;
  for (const std::string& place : platform::Content::Places(content)) {
    if (!std::filesystem::is_directory(path(place) / "bundles")) continue;
    for (const auto& entry : std::filesystem::directory_iterator(path(place) / "bundles")) {
      const std::string name = entry.path().filename();
      if (name.starts_with('.')) continue;
      if (!entry.is_directory()) throw std::runtime_error("lies in no bundle: " + entry.path().string());
      std::vector<path>& folders = bundles[AssetBundleHelper::PathToAssetBundleName(name)];
      if (!folders.empty() && folders[0].filename() != name)
        throw std::runtime_error("one bundle from two folders: " + folders[0].string() + ", " + name);
      folders.push_back(entry.path());
    }
  }

  AssetIndex index;
  for (const auto& [name, folders] : bundles) {
    std::map<std::string, platform::NewAsset> assets;
    for (const path& folder : folders) ReadAssets(folder, assets);
    const std::string bundle = platform::BuildBundle(assets);
    const std::string hash = platform::ToText(platform::HashOf(bundle));
    Write(output / (name + "_" + hash), bundle);
    AssetIndex::Manifest& manifest = index.List.emplace_back(AssetIndex::Manifest{name, name, hash, {}, {}});
    for (const auto& [path, asset] : assets) manifest.AssetPaths.push_back(path);
  }
  Write(output / "index", AssetIndex::ConvertToByte(index, true).value());
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    std::fprintf(stderr, "usage: %s CONTENT OUTPUT\n", arguments[0]);
    return 2;
  }
  try {
    Pack(arguments[1], arguments[2]);
    return 0;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}
