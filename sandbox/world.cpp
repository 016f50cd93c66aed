#include "sandbox/world.h"

#include <algorithm>
#include <filesystem>

#include "platform/system/files.h"

namespace sandbox {

const World& World::Instance() {
  static const World world;
  return world;
}

World::World() {
  for (const char* name : {"heroes", "spirits", "equipment", "runes", "items", "seeds", "gifts", "furniture",
                           "strategies", "places", "palaces", "shop", "player", "new_player", "welcome"}) {
    const auto text = platform::files::Read(std::string(SANDBOX_WORLD) + "/" + name + ".json");
    const JsonObject file = Json::Deserialize(text.value_or(""));
    if (!file.IsDictionary()) throw std::runtime_error(std::string("world/") + name + ".json is damaged");
    files_[name] = file;
    for (const auto& [table, rows] : file.Dictionary()) {
      if (rows.IsCollection()) tables_[std::string(name) + "/" + std::string(table)] = rows.Collection();
    }
  }
  Index("card", "heroes", "heroes", "card_id");
  for (const char* table : {"enemies", "bosses", "kept"}) Index("card", "spirits", table, "card_id");
  Index("skill", "heroes", "skills", "active_skill_id");
  Index("skill", "heroes", "skills", "passive_skill_id");
  Index("special", "heroes", "special_skills", "special_skill_id");
  Index("equipment", "equipment", "equipment", "equipment_id");
  Index("rune", "runes", "runes", "rune_id");
  for (const char* file : {"items", "seeds", "gifts", "furniture"}) Index("item", file, file, "item_id");
  Index("strategy", "strategies", "strategies", "strategy_id");
  for (const char* table : {"main_quests", "daily_quests", "card_quests", "event_quests"})
    Index("quest", "places", table, "quest_id");
  Index("expedition", "places", "expeditions", "expedition_id");
  Index("building", "places", "buildings", "building_id");
}

void World::Index(std::string_view kind, std::string_view file, std::string_view table,
                  std::string_view key) {
  auto& index = index_[std::string(kind)];
  for (const JsonObject& row : Table(file, table)) {
    if (const std::string id = row[key].ToString(); !id.empty()) index.emplace(id, row.Dictionary());
  }
}

JsonDictionary World::Find(std::string_view kind, const JsonObject& id) const {
  const auto& index = index_.find(kind)->second;
  const auto found = index.find(id.ToString());
  return found == index.end() ? JsonDictionary() : found->second;
}

bool World::CanWear(const JsonObject& cardId, const JsonObject& equipmentId) const {
  const JsonDictionary hero = Hero(cardId), piece = Equipment(equipmentId);
  return std::ranges::all_of(std::initializer_list<const char*>{"job_id", "card_id"}, [&](const char* key) {
    return Number(piece, key) == 0 || Number(piece, key) == Number(hero, key);
  });
}

const JsonCollection& World::Table(std::string_view file, std::string_view name) const {
  const auto table = tables_.find(std::string(file) + "/" + std::string(name));
  if (table == tables_.end()) throw std::logic_error("there is no table " + std::string(name));
  return table->second;
}

JsonObject World::File(std::string_view file) const {
  return files_.find(file)->second;
}

JsonObject World::Story(std::string_view name) const {
  const auto text =
      platform::files::Read(std::string(SANDBOX_WORLD) + "/stories/" + std::string(name) + ".json");
  const JsonObject story = Json::Deserialize(text.value_or(""));
  std::string scenery;
  for (const JsonObject& line : story.Collection()) {
    const JsonCollection args = line["args"].Collection();
    if (Is(line, "command", "show_background")) scenery = args.At(0).ToString();
    if (!Is(line, "command", "battle")) continue;
    const std::string own = args.At(1).ToString();
    line.Dictionary().Set("args",
                          JsonCollection::Of({args.At(0), Field(own.empty() ? scenery : own), args.At(2)}));
  }
  return story;
}

std::string World::Field(std::string scenery) {
  constexpr std::string_view kScenery = "bg_";
  if (scenery.starts_with(kScenery)) scenery.replace(0, kScenery.size(), "field_");
  return scenery;
}

bool World::HasStory(std::string_view name) const {
  return name.find('/') == name.npos &&  // a client may ask for anything
         std::filesystem::exists(std::string(SANDBOX_WORLD) + "/stories/" + std::string(name) + ".json");
}

}  // namespace sandbox
