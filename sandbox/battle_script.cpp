#include "sandbox/battle_script.h"

#include <algorithm>

namespace sandbox {

constexpr Weapon kWeapons[] = {{101, "sword", "slash", Way::Runs},
                               {102, "club", "blunt", Way::Runs, "defence", -20},
                               {103, "spear", "thrust", Way::Runs},
                               {104, "bow", "arrow", Way::Stays},
                               {105, "charm", "orb", Way::Stays},
                               {106, "light", "orb", Way::Stays},
                               {107, "fire", "orb", Way::Stays},
                               {108, "knife", "arrow", Way::Stays, "poison"},
                               {301, "club", "blunt", Way::Runs},
                               {302, "fire", "orb", Way::Stays},
                               {303, "charm", "slash", Way::Runs, "poison"},
                               {501, "club", "blunt", Way::Leaps, "defence", -20},
                               {502, "charm", "slash", Way::Fades, "poison"},
                               {503, "charm", "slash", Way::Fades, "poison"}};

const Weapon& WeaponOf(const JsonDictionary& unit) {
  const auto* found = std::ranges::find(kWeapons, Number(unit, "job_id"), &Weapon::job);
  return found == std::end(kWeapons) ? kWeapons[1] : *found;
}

bool IsOwn(const JsonDictionary& unit) {
  return unit.GetObject("side").ToString() == "right";
}

Place PlaceOf(const JsonDictionary& unit) {
  const i64 column = Number(unit, "slot") % 3, row = Number(unit, "slot") / 3;
  return IsOwn(unit) ? Place{2.0 * column + 1, 4.0 - 2 * row} : Place{5.0 - 2 * column, 10.0 + 2 * row};
}

i64 ShownSkill(i64 skill) {
  constexpr i64 kShownSkill = 10'000'000;
  return skill == 0 ? 0 : kShownSkill + skill;
}

JsonDictionary Node(const char* type, Members members) {
  JsonDictionary node = JsonDictionary::Of({{"command_type", type}});
  for (const auto& [key, value] : members) node.AddObject(key, value);
  return node;
}

JsonDictionary Timed(const char* type, i64 frames, Members members) {
  JsonDictionary node = Node(type, members);
  node.AddObject("break_type", "manual");
  node.AddObject("frame", frames);
  return node;
}

JsonDictionary Together(std::vector<JsonObject> children) {
  return Node("commands", {{"children", JsonCollection::Of(std::move(children))}});
}

JsonDictionary InOrder(std::vector<JsonObject> children) {
  return Node("chain", {{"children", JsonCollection::Of(std::move(children))}});
}

JsonDictionary Strike(i64 actor, const char* motion, i64 frames, i64 hit, std::vector<JsonObject> blows) {
  return Together({Timed("animation", frames, {{"chara", actor}, {"animation_name", motion}}),
                   InOrder({Timed("wait", hit), Together(std::move(blows))})});
}

JsonDictionary Voice(i64 actor, bool critical) {
  return Node("voice", {{"chara", actor}, {"voice_name", "_10060011"}, {"critical", critical}});
}

JsonDictionary Sigh(i64 actor) {
  return Node("voice", {{"chara", actor}, {"voice_name", "_10100003"}, {"voice_type", "miss"}});
}

JsonDictionary Run(i64 actor, i64 frames, const JsonDictionary& to, bool isFromAfar) {
  return Together({Timed("forward", frames, {{"chara", actor}, {"to", to}, {"offscreen", isFromAfar}}),
                   Timed("animation", frames, {{"chara", actor}, {"animation_name", "run"}})});
}

JsonDictionary TurnOf(i64 actor, i64 turn, const std::vector<i64>& targets, i64 skill, i64 power,
                      const JsonObject& command) {
  JsonDictionary node =
      Node("turn", {{"chara", actor}, {"index", turn}, {"skill_id", skill}, {"command", command}});
  node.AddObject("targets", JsonCollection::Of(std::vector<JsonObject>(targets.begin(), targets.end())));
  node.AddObject("add_vitality", power);
  return node;
}

}  // namespace sandbox
