/*
 * Collects the names of the sprite sheets that figures need, loads them together and hands them
 * out by name. AddLoadable fills the waiting list, LoadWait loads what is on it, and
 * GetSpriteSheet then finds the results. Names are made by MotionHelper both when loading and when
 * looking up, so the two agree. When isChecker is set, sheets are downloaded instead of read from
 * bundles, and SetupUri has to run before that.
 */
#include "assets/sprite_sheet_service.h"

#include "assets/asset_bundle_service.h"
#include "assets/motion_helper.h"
#include "core/config_service.h"
#include "core/coroutine_unifier.h"
#include "core/path_helper.h"
#include "net/http_requester.h"
#include "records/battle_unit.h"

namespace Korvath {

namespace {

using Battle::MotionHelper;

// The first ends in a slash because Load simply puts the name behind it; the second is joined by
// PathHelper.
constexpr std::string_view kFolder = "UnitImages/", kDownloadFolder = "unit_image";
constexpr std::string_view kTexture = "_p0.png", kAtlas = "_p0.json";

std::string baseUri;

}  // namespace

void SpriteSheetService::SetupUri() {
  baseUri = PathHelper::Combine(ConfigService::Instance().General.TemporaryUri, kDownloadFolder);
}

void SpriteSheetService::AddLoadable(const std::string& name) {
  // Names that wait already count as loaded, so none gets on the list twice.
  if (!IsLoaded(name)) loadableList.push_back(name);
}

void SpriteSheetService::AddLoadable(const Models::Card& card, std::string_view side,
                                     std::string_view motionName) {
  if (motionName == "leave") return;  // is over before it could be seen
  AddLoadable(MotionHelper::GetMotionImageName(MotionHelper::GetDir(card, side), motionName));
  // A card without a weapon has no layers here, so only its body is added.
  for (const auto& row : MotionHelper::GetDefaultLayers(card, side)) {
    // The folder is made anew for each layer, because the layer can change the weapon's image id.
    const std::string dir = MotionHelper::GetWeaponDir(card, side, row->layer);
    AddLoadable(MotionHelper::GetMotionImageName(dir, motionName, row->layer));
  }
}

void SpriteSheetService::AddLoadable(const Models::Unit& unit, std::string_view motionName) {
  AddLoadable(unit, unit.side, motionName);
}

void SpriteSheetService::AddLoadableUnitAssets(const Models::Card& card, std::string_view side, i64 nowLife,
                                               std::string_view motionName) {
  AddLoadable(card, side, motionName.empty() ? "idle" : motionName);
  // Only without a given motion does a fallen unit need its death as well; a named motion is
  // loaded alone.
  if (motionName.empty() && nowLife <= 0) AddLoadable(card, side, "death");
}

void SpriteSheetService::AddLoadableAllUnitAssets(const JsonDictionary& round, std::string_view motionName) {
  for (const JsonObject& unit : round.GetObject("units").Collection()) {
    AddLoadableUnitAssets(Models::Card(unit.Dictionary()), unit["side"].ToString(),
                          unit["now_life"].As<i64>(), motionName);
  }
}

void SpriteSheetService::AddLoadableAllUnitAssets(const List<Models::Unit>& units,
                                                  std::string_view motionName) {
  for (const auto& unit : units) AddLoadableUnitAssets(*unit, unit->side, unit->nowLife, motionName);
}

bool SpriteSheetService::IsLoaded(const std::string& name) const {
  // Also true for a name that only waits, so GetSpriteSheet can still return null for it.
  return spriteSheets.contains(name) || std::ranges::find(loadableList, name) != loadableList.end();
}

Step SpriteSheetService::LoadWait() {
  // Works on a copy, as names may be added while the loading is awaited. Those stay on the list
  // for the next call.
  const std::vector<std::string> names = loadableList;
  CoroutineUnifier batch(this);
  for (const std::string& name : names) batch.Add(Load(name, {}));
  co_await batch.Wait();
  // Names whose loading failed leave the list too, so they can be added and tried again.
  std::erase_if(loadableList,
                [&](const std::string& name) { return std::ranges::find(names, name) != names.end(); });
}

Step SpriteSheetService::LoadSpriteSheet(std::string dir, std::string motionName, std::string suffix,
                                         std::string basePath) {
  // Goes past the waiting list. A base path has to end in a slash; an empty one means the usual
  // folder.
  co_await Instance()->Load(MotionHelper::GetMotionImageName(dir, motionName, suffix), basePath);
}

Step SpriteSheetService::LoadSpriteSheetWWW(std::string dir, std::string motionName, std::string suffix) {
  co_await Instance()->Download(MotionHelper::GetMotionImageName(dir, motionName, suffix));
}

SpriteSheetService::SheetPtr SpriteSheetService::GetSpriteSheet(std::string_view dir,
                                                                std::string_view motionName,
                                                                std::string_view suffix) const {
  const auto found = spriteSheets.find(MotionHelper::GetMotionImageName(dir, motionName, suffix));
  return found != spriteSheets.end() ? found->second : nullptr;
}

Step SpriteSheetService::Load(std::string name, std::string basePath) {
  if (isChecker) co_return co_await Download(name);
  if (spriteSheets.contains(name)) co_return;
  const std::string path = (basePath.empty() ? std::string(kFolder) : basePath) + name;
  // All motions of a folder share a bundle: "12_1/ally/idle" has the bundle "UnitImages/12_1/ally"
  // and the texture "UnitImages/12_1/ally/idle_p0.png".
  const std::string bundlePath = path.substr(0, path.rfind('/'));
  co_await AssetBundleService::LoadAssetBundleAsync(bundlePath);
  const PicturePtr texture = AssetBundleService::LoadAsset<Picture>(bundlePath, path + std::string(kTexture));
  const auto atlas = AssetBundleService::LoadAsset<std::string>(bundlePath, path + std::string(kAtlas));
  // With either half missing nothing is stored, and a later call tries again.
  if (texture && atlas) Add(name, texture, *atlas, bundlePath);
}

Step SpriteSheetService::Download(std::string name) {
  if (spriteSheets.contains(name)) co_return;
  const std::string address = PathHelper::Combine(baseUri, name);
  const HttpResponse picture =
      co_await HttpRequester::Send(HttpRequest::Get(address + std::string(kTexture)));
  const PicturePtr texture = picture.success ? Picture::Decode(picture.text) : nullptr;
  // The atlas is only asked for once the picture could be decoded.
  if (!texture) co_return;
  const HttpResponse atlas = co_await HttpRequester::Send(HttpRequest::Get(address + std::string(kAtlas)));
  if (atlas.success) Add(name, texture, atlas.text, {});
}

void SpriteSheetService::Add(const std::string& name, platform::PicturePtr texture, std::string_view atlas,
                             std::string bundlePath) {
  std::vector<SpriteData> frames = SpriteSheet::ReadFrames(Json::Deserialize(atlas));
  // So every stored sheet has at least one frame.
  if (frames.empty()) return;
  // Two loads of one name can overlap while they wait; emplace then keeps the sheet that was
  // stored first.
  spriteSheets.emplace(name, std::make_shared<SpriteSheet>(
                                 SpriteSheet{std::move(texture), std::move(frames), std::move(bundlePath)}));
}

void SpriteSheetService::Unload() {
  loadableList.clear();
  // Only this service lets go of the sheets; one that is still held elsewhere lives on.
  spriteSheets.clear();
}

void SpriteSheetService::UnloadWithBundle() {
  for (const auto& [name, sheet] : spriteSheets) {
    AssetBundleService::UnloadAsset(
        AssetBundleManager::AssetBundleHelper::PathToAssetBundleName(sheet->bundlePath));
  }
  // Comes last, because the names of the bundles are taken from the sheets that it forgets.
  Unload();
}

}  // namespace Korvath
