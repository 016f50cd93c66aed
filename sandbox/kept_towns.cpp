#include "sandbox/kept_towns.h"

#include <cstdio>
#include <filesystem>

#include "platform/system/crypto.h"
#include "platform/system/files.h"
#include "sandbox/expeditions.h"
#include "sandbox/facilities.h"

namespace sandbox {

namespace files = platform::files;

namespace {

// A digest in a second line tells of a single wrong bit. Earlier versions wrote none, and neither does
// whoever changes a file by hand.
std::string WithDigest(const std::string& text) {
  return text + '\n' + platform::ToHex(platform::Sha256(text));
}

JsonObject Unpacked(const std::string& file) {
  constexpr std::size_t kDigest = 64;
  const std::size_t end = file.rfind('\n');
  if (end == file.npos || file.size() - end - 1 != kDigest) return Json::Deserialize(file);
  const std::string text = file.substr(0, end);
  return WithDigest(text) == file ? Json::Deserialize(text) : JsonObject();
}

// The file, or where that is damaged its last good copy; nothing without either. Whoever asks writes the file
// anew later, so what is damaged is set aside, and what cannot be read just now stops the server.
JsonObject ReadKept(const std::string& file) {
  for (const std::string& name : {file, file + ".before"}) {
    if (!files::Exists(name)) continue;
    const std::optional<std::string> text = files::Read(name);
    if (!text && !std::filesystem::is_directory(name)) throw std::runtime_error(name + " cannot be read");
    if (JsonObject kept = Unpacked(text.value_or("")); !kept.IsNothing()) return kept;
    std::fprintf(stderr, "The game server: %s is damaged.\n", name.c_str());
    files::SetAside(name);
  }
  return nullptr;
}

// Who comes out of the dark has a number that says so. Older towns know ヨゾラ by another one.
JsonObject Renamed(const JsonObject& town) {
  constexpr std::string_view kOnce = "10835002", kNow = "10836002";
  std::string text = Json::Serialize(town);
  for (std::size_t at = 0; (at = text.find(kOnce, at)) != text.npos;) text.replace(at, kNow.size(), kNow);
  return Json::Deserialize(text);
}

}  // namespace

JsonCollection KeptTowns::Players() const {
  const JsonObject list = folder_.empty() ? JsonObject() : ReadKept(folder_ + "/players.json");
  JsonCollection players = list.IsCollection() ? list.Collection() : JsonCollection::Of({});
  constexpr std::string_view kBefore = "town-", kAfter = ".json";
  std::error_code error;
  for (std::filesystem::directory_iterator one(folder_, error), end; !error && one != end;
       one.increment(error)) {
    const std::string name = one->path().filename();
    if (!name.starts_with(kBefore) || !name.ends_with(kAfter)) continue;
    const std::string userId = name.substr(kBefore.size(), name.size() - kBefore.size() - kAfter.size());
    if (!FindIn(players, "user_id", userId).IsNothing()) continue;
    const JsonObject player = ReadKept(one->path())["player"];
    if (player["user_id"].ToString() == userId) players.AddObject(player);
  }
  return players;
}

bool KeptTowns::Has(const std::string& userId) const {
  return !folder_.empty() && files::Exists(TownFile(userId));
}

JsonDictionary KeptTowns::StateOf(const std::string& userId) const {
  return folder_.empty() ? JsonDictionary() : Renamed(ReadKept(TownFile(userId))).Dictionary();
}

void KeptTowns::Write(const JsonCollection& players, std::map<std::string, Town>& towns) {
  if (folder_.empty()) return;
  // The towns first: a new town begins with the player's name, and who has one is not asked for it again.
  for (auto& [userId, town] : towns) {
    town.state.Set("player", FindIn(players, "user_id", userId));
    KeepFile(TownFile(userId), Json::Serialize(JsonObject(town.state)));
  }
  KeepFile(folder_ + "/players.json", Json::Serialize(JsonObject(players)));
}

// Only what has changed is written, and a copy of it beside it.
void KeptTowns::KeepFile(const std::string& file, std::string text) {
  std::string& last = kept_[file];
  if (last == text) return;
  const std::string whole = WithDigest(text);
  if (!files::Replace(file, whole)) throw std::runtime_error(file + " cannot be written");
  if (!files::Replace(file + ".before", whole))
    std::fprintf(stderr, "The game server: %s has no copy.\n", file.c_str());
  last = std::move(text);
}

std::string KeptTowns::TownFile(const std::string& userId) const {
  return folder_ + "/town-" + userId + ".json";
}

void BringUpToDate(Town& town) {
  WelcomeTheLost(town);
  GiveBackHiddenDecks(town);
  GiveBackHiddenPlaces(town);
  // By today's tables.
  for (const JsonObject& each : town.List("cards")) {
    const JsonDictionary hero = each.Dictionary();
    town.InheritUsual(hero);
    town.GainTrust(hero, 0);
    if (hero.GetObject("rarity_upped").As<bool>()) town.SetLevel(hero, Number(hero, "level"));
  }
  // The first ones did not say what they count.
  const JsonCollection& rows = World::Instance().Table("player", "missions");
  for (const JsonObject& mission : town.List("missions")) {
    const JsonDictionary row = FindIn(rows, "mission_id", mission["mission_id"]);
    if (mission["counts"].IsNothing()) Merge(mission.Dictionary(), Pick(row, {"counts"}));
  }
}

}  // namespace sandbox
