#include "sandbox/fighters.h"

#include "sandbox/battle.h"
#include "sandbox/battle_script.h"
#include "sandbox/terms.h"
#include "sandbox/world.h"

namespace sandbox {

namespace {

// With what they wear and know.
void TakeElements(JsonDictionary unit, const JsonDictionary& from) {
  for (const char* side : {"attack_", "defense_"}) {
    for (const std::string_view element : kElements) {
      const std::string key = side + std::string(element);
      if (from.ContainsKey(key)) unit.Set(key, from.GetObject(key));
    }
  }
}

// Some runes heal at each round's end, whether the hero bears them or what he wears.
i64 MendsOf(const JsonDictionary& hero) {
  i64 mends = 0;
  const auto add = [&](const JsonObject& runes) {
    for (const JsonObject& engraved : runes.Collection()) {
      const JsonDictionary rune = World::Instance().Rune(engraved["rune_id"]);
      if (Is(rune, "effect_key", "mends")) mends += Number(rune, "effect_value");
    }
  };
  add(hero.GetObject("runes"));
  for (const JsonObject& piece : hero.GetObject("equipments").Collection()) add(piece["runes"]);
  return mends;
}

}  // namespace

JsonDictionary EnemyFighter(const JsonDictionary& placed) {
  const JsonDictionary type = World::Instance().Hero(placed.GetObject("card_id"));
  const i64 level = Number(placed, "level", 1), most = std::max<i64>(Number(type, "max_level"), 2);
  JsonDictionary unit = Pick(type, {"card_id", "card_name", "rarity", "job_id", "job_rank", "job_type",
                                    "gender", "weapon_image_id"});
  const JsonDictionary base = type.GetObject("base").Dictionary(), full = type.GetObject("full").Dictionary();
  for (const auto& [key, least] : base) {
    unit.Set(key, least.As<i64>() + (Number(full, key) - least.As<i64>()) * (level - 1) / (most - 1));
  }
  for (const char* key : {"max_hp", "attack", "mattack"})
    unit.Set(key, Number(unit, key) * Number(placed, "strength", 100) / 100);
  TakeElements(unit, type);
  JsonCollection known = JsonCollection::Of({});
  if (type.ContainsKey("skill_id")) known.AddObject(type.GetObject("skill_id"));
  // One of them stands against several heroes.
  const i64 life = Number(unit, "max_hp") * 2;
  return Merge(unit, JsonDictionary::Of({{"side", "left"},
                                         {"slot", placed.GetObject("slot")},
                                         {"leader", placed.GetObject("leader").As<bool>()},
                                         {"level", level},
                                         {"max_life", life},
                                         {"now_life", life},
                                         {"max_soul", 0},
                                         {"now_soul", 0},
                                         {"skill_id", ShownSkill(Number(type, "skill_id"))},
                                         {"known", known},
                                         {"attack_attribute_key", type.GetObject("element")}}));
}

JsonDictionary OwnFighter(const JsonDictionary& hero, i64 slot, bool leader) {
  JsonDictionary unit =
      Pick(hero, {"card_id",         "card_name",    "rarity",     "color_type", "job_id",
                  "job_rank",        "job_type",     "gender",     "level",      "special_skill_id",
                  "weapon_image_id", "rarity_upped", "max_soul",   "attack",     "defense",
                  "mattack",         "mdefense",     "mdefence",   "agi",        "evasion",
                  "critical",        "pie",          "card_seq_id"});
  TakeElements(unit, hero);
  constexpr i64 kAlways = 1;  // when a skill helps that nobody uses
  i64 shown = 0;
  JsonCollection known = JsonCollection::Of({});
  JsonDictionary gifts = JsonDictionary::Of({}), levels = JsonDictionary::Of({});
  for (const JsonObject& skill : hero.GetObject("skills").Collection()) {
    if (skill["equip_status"].As<i64>() != 1) continue;
    const i64 level = std::max<i64>(skill["level"].As<i64>(), 1);
    known.AddObject(skill["skill_id"]);
    levels.Set(skill["skill_id"].ToString(), level);
    if (shown == 0) shown = skill["active_skill_id"].As<i64>();
    if (skill["passive_skill_condition_type"].As<i64>() != kAlways) continue;
    for (const JsonObject& effect : skill["effects"].Collection())
      Add(gifts, effect["state"].ToString(), Taught(effect["value"].As<i64>(), level));
  }
  Add(gifts, "mends", MendsOf(hero));
  const JsonDictionary type = World::Instance().Hero(hero.GetObject("card_id"));
  return Merge(unit, JsonDictionary::Of({{"side", "right"},
                                         {"slot", slot},
                                         {"leader", leader},
                                         {"max_life", hero.GetObject("max_hp")},
                                         {"now_life", hero.GetObject("max_hp")},
                                         {"now_soul", hero.GetObject("soul")},
                                         {"skill_id", ShownSkill(shown)},
                                         {"known", known},
                                         {"skill_levels", levels},
                                         {"gifts", gifts},
                                         {"attack_attribute_key", type.GetObject("element")}}));
}

}  // namespace sandbox
