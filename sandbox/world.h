#pragma once
#include <map>
#include <string>
#include <string_view>

#include "sandbox/records.h"

namespace sandbox {

// Everything there is in the town and around it, as the tables in world/ tell. Nothing in it changes: answers
// take copies.
class World {
 public:
  static const World& Instance();

  const JsonCollection& Table(std::string_view file, std::string_view name) const;
  JsonObject File(std::string_view file) const;  // whole
  JsonObject Story(std::string_view name) const;
  // The ground for a battle in a place of the stories, whose own scenery has none to stand on.
  static std::string Field(std::string scenery);
  bool HasStory(std::string_view name) const;

  // By id; nothing for an unknown one.
  JsonDictionary Hero(const JsonObject& cardId) const { return Find("card", cardId); }  // spirits too
  JsonDictionary Skill(const JsonObject& id) const { return Find("skill", id); }
  JsonDictionary SpecialSkill(const JsonObject& id) const { return Find("special", id); }
  JsonDictionary Equipment(const JsonObject& id) const { return Find("equipment", id); }
  JsonDictionary Rune(const JsonObject& id) const { return Find("rune", id); }
  JsonDictionary Item(const JsonObject& id) const { return Find("item", id); }  // seeds, gifts, furniture too
  JsonDictionary Strategy(const JsonObject& id) const { return Find("strategy", id); }
  JsonDictionary Quest(const JsonObject& id) const { return Find("quest", id); }
  JsonDictionary Expedition(const JsonObject& id) const { return Find("expedition", id); }
  JsonDictionary Building(const JsonObject& id) const { return Find("building", id); }
  // Some pieces are made for one craft, or for one hero alone.
  bool CanWear(const JsonObject& cardId, const JsonObject& equipmentId) const;

 private:
  World();
  void Index(std::string_view kind, std::string_view file, std::string_view table, std::string_view key);
  JsonDictionary Find(std::string_view kind, const JsonObject& id) const;

  std::map<std::string, JsonObject, std::less<>> files_;
  std::map<std::string, JsonCollection, std::less<>> tables_;
  std::map<std::string, std::map<std::string, JsonDictionary>, std::less<>> index_;
};

}  // namespace sandbox
