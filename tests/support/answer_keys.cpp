#include "support/answer_keys.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <set>

#include "platform/text.h"

namespace Korvath {

namespace {

using Texts = std::map<std::string, int, std::less<>>;  // and how often each stands there

Texts ReadTexts(const char* folder) {
  Texts texts;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    const auto ending = entry.path().extension();
    if (ending != ".h" && ending != ".cpp") continue;
    std::ifstream file(entry.path());
    for (std::string line; std::getline(file, line);) {
      const std::vector<std::string_view> pieces = platform::Split(line, '"');
      for (std::size_t i = 1; i + 1 < pieces.size(); i += 2) ++texts[std::string(pieces[i])];
    }
  }
  return texts;
}

// A record reads a member by its name, which may be put together: "bed_{0}_status", "material_id_" and a
// number. What the town keeps for itself it writes in one place and reads in another.
bool IsKnown(const std::string& key) {
  static const Texts client = ReadTexts(SOURCE_DIR "/src"), server = ReadTexts(SOURCE_DIR "/sandbox");
  if (client.contains(key)) return true;
  if (const auto own = server.find(key); own != server.end() && own->second > 1) return true;
  const std::size_t number = key.find_first_of("0123456789");
  if (number == key.npos) return false;
  const std::string before = key.substr(0, number), after = key.substr(number + 1);
  return client.contains(before + "{0}" + after) || client.contains(before) || client.contains(after);
}

// Some maps go by ids or by names that the server chooses.
bool IsName(std::string_view key) {
  return key.find_first_not_of("abcdefghijklmnopqrstuvwxyz_0123456789") == key.npos && !key.empty() &&
         (key[0] < '0' || key[0] > '9');
}

void Check(const JsonObject& value, const std::string& way) {
  for (const JsonObject& element : value.Collection()) Check(element, way + "[]");
  for (const auto& [key, member] : value.Dictionary()) {
    if (IsOfTheWorld(std::string(key))) continue;
    const std::string here = way + "." + std::string(key);
    if (IsName(key) && !IsKnown(std::string(key))) {
      static std::set<std::string> told;
      if (told.insert(here).second) ADD_FAILURE() << here << " is answered, and nobody reads it";
    }
    Check(member, here);
  }
}

}  // namespace

void ExpectKnownKeys(const std::string& command, const JsonObject& body) {
  Check(body, command);
}

bool IsOfTheWorld(const std::string& key) {
  static const std::set<std::string> keys = {
      "always_critical",
      "backjump_loop",
      "blessing",
      "born",
      "cuts_through",
      "defeat",
      "epithet",
      "festival",
      "found",
      "fond",
      "gift",
      "gives",
      "greeting",
      "hits",
      "inherited_skills",
      "inner",
      "level_up",
      "silence",
      "skirt",
      "sky",
      "style",
      "tapped",
      "text_when_all_are_here",
      "look",
      "drains",
      "effect_key",
      "effects",
      "gifts",
      "known",
      "lasts",
      "mends",
      "met",
      "of",
      "power_back",
      "purifies",
      "resists",
      "weekday",
      "story",
      "skill",
      "victory",
      "once",
      "opens_part",
      "enemies",
      "growth",
      "heals",
      "heals_by",
      "harms_by",
      "counted",
      "animation_flg",
      "animation_status",
      "buy_prize_rest_time",
      "can_sale_flg",
      "colour",
      "description",
      "element",
      "exp",
      "figurine_id",
      "finish_item_id",
      "finish_item_name",
      "finish_quantity",
      "newcomer",
      "reborn_of",
      "leads_to",
      "grid_depth",
      "grid_height",
      "grid_width",
      "height_pixel",
      "loved_by",
      "mark",
      "need_resource_1",
      "need_resource_2",
      "need_resource_3",
      "need_resource_4",
      "need_time",
      "object_type",
      "event_point",
      "need_event_points",
      "passing",
      "price_type",
      "prizes",
      "recipe",
      "shape",
      "skill_id",
      "soul",
      "trust_exp",
      "type",
  };
  return keys.contains(key);
}

}  // namespace Korvath
