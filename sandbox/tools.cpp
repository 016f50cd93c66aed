#include "sandbox/tools.h"

#include <filesystem>

#include "platform/system/files.h"
#include "sandbox/battle.h"
#include "sandbox/fighters.h"
#include "sandbox/town.h"

namespace sandbox {

namespace {

constexpr i64 kShownSkill = 10'000'000;  // what the client calls the first of them

JsonObject Entry(const JsonObject& id, const std::string& name) {
  return JsonDictionary::Of({{"id", id}, {"name", name}});
}

// A story is a list of lines; the other files there are what heroes say elsewhere.
JsonObject StoryFile(const std::string& name) {
  const std::optional<std::string> text =
      platform::files::Read(std::string(SANDBOX_WORLD) + "/stories/" + name + ".json");
  const JsonObject story = Json::Deserialize(text.value_or(""));
  return story.IsCollection() && !story[0]["command"].IsNothing() ? story : JsonObject();
}

JsonCollection Stories() {
  std::vector<std::string> names;
  for (const auto& file : std::filesystem::directory_iterator(std::string(SANDBOX_WORLD) + "/stories")) {
    if (file.path().extension() == ".json") names.push_back(file.path().stem());
  }
  std::ranges::sort(names);
  JsonCollection stories = JsonCollection::Of({});
  for (const std::string& name : names) {
    if (!StoryFile(name).IsNothing()) stories.AddObject(Entry(name, name));
  }
  return stories;
}

JsonCollection Skills() {
  JsonCollection skills = JsonCollection::Of({});
  for (const JsonObject& skill : World::Instance().Table("heroes", "skills")) {
    const std::string name = skill["active_skill_name"].ToString();  // only what is used has one
    if (!name.empty()) skills.AddObject(Entry(skill["active_skill_id"], name));
  }
  for (const JsonObject& skill : World::Instance().Table("heroes", "special_skills")) {
    skills.AddObject(Entry(skill["special_skill_id"], skill["special_skill_name"].ToString()));
  }
  return skills;
}

// Four against three, and the one in front knows the skill.
JsonCollection Fighters(const JsonDictionary& master, i64 skill) {
  Town field(Town::Begin());
  JsonCollection units = JsonCollection::Of({});
  i64 slot = 0;
  const auto add = [&](const JsonObject& cardId, i64 skillId) {
    const JsonDictionary hero = field.GainHero(cardId);
    field.SetLevel(hero, 30);
    JsonDictionary unit = OwnFighter(field.HeroRecord(hero), slot, slot == 0);
    unit.Set("skill_id", skillId);
    unit.Set("known", skillId > 0 ? JsonCollection::Of({skillId - kShownSkill}) : JsonCollection::Of({}));
    if (slot == 0) {
      unit.Set("agi", 9999);
      unit.Set("now_life", Number(unit, "max_life") / 2);  // some wait for wounds
    }
    units.AddObject(unit);
    ++slot;
  };
  add(master.GetObject("card_id"), skill);
  for (const i64 id : {10125002, 10224001, 10625002}) {
    if (!Is(master, "card_id", id)) add(id, 0);
  }
  for (i64 at = 0; at < 3; ++at) {
    units.AddObject(EnemyFighter(
        JsonDictionary::Of({{"card_id", 30111001}, {"slot", at}, {"leader", at == 0}, {"level", 60}})));
  }
  return units;
}

JsonObject RoundWith(const std::string& id) {
  const World& world = World::Instance();
  const bool isSpecial = !world.SpecialSkill(id).IsNothing();
  if (!isSpecial && world.Skill(id).IsNothing()) return nullptr;
  JsonDictionary master;
  for (const JsonObject& hero : world.Table("heroes", "heroes")) {
    const bool knows =
        isSpecial ? Is(hero, "special_skill_id", id)
                  : std::ranges::any_of(hero["skills"].Collection(),
                                        [&](const JsonObject& skill) { return skill.ToString() == id; });
    if (knows || master.IsNothing()) master = hero.Dictionary();
    if (knows) break;
  }
  const i64 number = JsonObject(id).As<i64>(), shown = isSpecial ? number : kShownSkill + number;
  const JsonCollection units = Fighters(master, isSpecial ? 0 : shown);
  std::vector<SpecialUse> specials;
  if (isSpecial) specials.push_back({0, 0});
  // Nobody uses a skill in every round.
  for (i64 chance = 1; chance < 200; ++chance) {
    const JsonDictionary round = Round(units, chance, specials).Play(0);
    if (isSpecial || Is(round.GetObject("turns")["children"][0], "skill_id", shown))
      return JsonDictionary::Of({{"battle_info", round}, {"skill_id", shown}});
  }
  return nullptr;
}

JsonDictionary Heroes() {
  JsonDictionary heroes = JsonDictionary::Of({});
  for (const JsonObject& hero : World::Instance().Table("heroes", "heroes"))
    heroes.Set(hero["card_id"].ToString(), hero["gender"]);
  return heroes;
}

}  // namespace

JsonObject ForTools(std::string_view path) {
  const std::size_t slash = path.find('/');
  const std::string_view tool = path.substr(0, slash);
  const std::string name(slash == path.npos ? "" : path.substr(slash + 1));
  if (name.find_first_of("/\\") != name.npos) return nullptr;
  if (tool == "ScenarioChecker") return name.empty() ? JsonObject(Stories()) : StoryFile(name);
  if (tool == "SkillChecker") return name.empty() ? JsonObject(Skills()) : RoundWith(name);
  if (tool == "UVAnimatorChecker" && name.empty()) return Heroes();
  return nullptr;
}

std::string Upload(std::string_view wanted) {
  constexpr std::pair<std::string_view, std::string_view> kPlaces[] = {
      {"temporary/unit_image/", "UnitImages-"}, {"temporary/lwf/", "SkillLwf-"}};
  for (const auto& [place, folder] : kPlaces) {
    const std::size_t file = wanted.rfind('/');
    if (!wanted.starts_with(place) || file < place.size()) continue;
    std::string bundle(wanted.substr(place.size(), file - place.size()));
    std::ranges::replace(bundle, '/', '-');
    return "bundles/" + std::string(folder) + bundle + std::string(wanted.substr(file));
  }
  return std::string(wanted);
}

}  // namespace sandbox
