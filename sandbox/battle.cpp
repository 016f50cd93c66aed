#include "sandbox/battle.h"

#include <algorithm>

#include "sandbox/battle_script.h"
#include "sandbox/states.h"
#include "sandbox/terms.h"
#include "sandbox/town.h"

namespace sandbox {

namespace {

constexpr i64 kOneFoe = 1, kOneFriend = 6;                 // whom a skill reaches
constexpr i64 kNear = 1;                                   // from where
constexpr i64 kHeals = 2, kStrengthens = 3, kWeakens = 4;  // what a skill does if it hurts nobody
constexpr i64 kAtTheBeginning = 2, kWhenWounded = 3;       // when a skill helps that nobody uses
constexpr std::string_view kRing[] = {"fire", "thunder", "wind", "earth", "water"};  // each beats the next

// A spell is heard by its element.
std::string SpellOf(const JsonDictionary& unit) {
  const std::string element = unit.GetObject("attack_attribute_key").ToString();
  return element == "holy" ? "light" : element;
}

i64 LevelOf(const JsonDictionary& unit, const JsonObject& skillId) {
  return Number(unit.GetObject("skill_levels").Dictionary(), skillId.ToString(), 1);
}

// What a blow of an element takes, in percent.
struct Force {
  std::string element;
  bool isStrong = false;
  i64 percent = 0;
};

Force ForceOf(const JsonDictionary& from, const JsonDictionary& to, std::string element) {
  const bool isStrong = Beats(element, to.GetObject("attack_attribute_key").ToString());
  const i64 percent = 100 + Number(from, "attack_" + element) - Number(to, "defense_" + element);
  return {std::move(element), isStrong, std::max<i64>(isStrong ? percent * 13 / 10 : percent, 10)};
}

// A fighter who wears something of another element strikes in the one that hurts more.
Force BestForceOf(const JsonDictionary& from, const JsonDictionary& to) {
  Force best = ForceOf(from, to, from.GetObject("attack_attribute_key").ToString());
  for (const std::string_view element : kElements) {
    if (Number(from, "attack_" + std::string(element)) <= 0) continue;
    if (Force other = ForceOf(from, to, std::string(element)); other.percent > best.percent)
      best = std::move(other);
  }
  return best;
}

JsonCollection EffectsOf(const Weapon& weapon) {
  constexpr i64 kSeldom = 25;
  if (std::string_view(weapon.leaves).empty()) return JsonCollection::Of({});
  return JsonCollection::Of({JsonDictionary::Of(
      {{"state", weapon.leaves}, {"value", weapon.value}, {"rounds", 2}, {"chance", kSeldom}})});
}

bool IsWounded(const JsonDictionary& unit) {
  return Number(unit, "now_life") * 2 <= Number(unit, "max_life");
}

// What the stage's special effects make of it: more health given, or more harm done.
i64 Inspired(const JsonDictionary& unit, const char* by, i64 value) {
  constexpr i64 kNoChange = 1000;
  return value * Number(unit, by, kNoChange) / kNoChange;
}

std::string_view Foes(const JsonDictionary& unit) {
  return IsOwn(unit) ? "left" : "right";
}

}  // namespace

bool Beats(std::string_view one, std::string_view other) {
  if ((one == "holy" && other == "dark") || (one == "dark" && other == "holy")) return true;
  const auto* at = std::ranges::find(kRing, one);
  return at != std::end(kRing) && kRing[(at - kRing + 1) % std::size(kRing)] == other;
}

i64 Taught(i64 value, i64 level) {
  constexpr i64 kMoreForALevel = 3;  // percent
  return value + value * kMoreForALevel * (level - 1) / 100;
}

Round::Round(JsonCollection units, i64 number, std::vector<SpecialUse> specials)
    : units_(Map(units, [](const JsonObject& unit) { return Copy(unit.Dictionary()); })),
      number_(number),
      specials_(std::move(specials)) {}

i64 Round::Chance(i64 turn, i64 draw) const {
  std::uint64_t x = static_cast<std::uint64_t>(number_ * 1'000'003 + turn * 8191 + draw * 131 + 1);
  x = (x ^ (x >> 30)) * 0xbf58476d1ce4e5b9ull;
  x = (x ^ (x >> 27)) * 0x94d049bb133111ebull;
  return static_cast<i64>((x ^ (x >> 31)) % 100);
}

std::vector<i64> Round::Standing(std::string_view side) const {
  std::vector<i64> found;
  for (i64 at = 0; at < static_cast<i64>(units_.Count()); ++at) {
    if (IsUp(at) && Is(Unit(at), "side", side)) found.push_back(at);
  }
  return found;
}

bool Round::Stands(std::string_view side) const {
  return !Standing(side).empty();
}

// The nearest foe: the front row first, and the own column before the others. Who stands up for all comes
// before.
i64 Round::Front(i64 actor) const {
  const i64 column = Number(Unit(actor), "slot") % 3;
  const std::vector<i64> foes = Standing(Foes(Unit(actor)));
  return *std::ranges::min_element(foes, {}, [&](i64 foe) {
    if (IsUnder(Unit(foe), "guard")) return i64{-1};
    const i64 slot = Number(Unit(foe), "slot");
    return slot / 3 * 10 + std::abs(slot % 3 - (2 - column));
  });
}

// --- The round.

JsonDictionary Round::Play(i64 from) {
  Begin();
  std::vector<i64> order;
  for (i64 at = 0; at < static_cast<i64>(units_.Count()); ++at) {
    if (IsUp(at)) order.push_back(at);
  }
  std::ranges::stable_sort(order, std::greater(), [&](i64 at) { return Strength(Unit(at), "agi"); });

  JsonCollection before, turns = JsonCollection::Of({});
  for (i64 turn = 0; turn <= static_cast<i64>(order.size()); ++turn) {
    if (turn == from) before = Map(units_, [](const JsonObject& unit) { return Copy(unit.Dictionary()); });
    for (const SpecialUse& use : specials_) {
      if (use.turn == turn && Stands("left")) {
        const JsonDictionary shown = Special(use);
        if (turn >= from) turns.AddObject(shown);
      }
    }
    if (turn == static_cast<i64>(order.size()) || !IsUp(order[turn]) || IsWon() || IsLost()) continue;
    const JsonDictionary shown = Turn(order[turn], turn);
    if (turn >= from) turns.AddObject(shown);
  }
  if (before.IsNothing()) before = units_;
  return JsonDictionary::Of({{"units", before}, {"turns", Node("turns", {{"children", turns}})}});
}

JsonDictionary Round::Overwhelm(i64 actor) {
  const std::vector<i64> targets = Standing(Foes(Unit(actor)));
  const Weapon& weapon = WeaponOf(Unit(actor));
  std::vector<JsonObject> blows = {Voice(actor, true), Timed("shake", 12, {{"value", 5}})};
  for (const i64 target : targets) {
    JsonDictionary to = Unit(target);
    blows.push_back(Node("damage", {{"chara", target},
                                    {"value", to.GetObject("now_life")},
                                    {"critical", true},
                                    {"attribute", Unit(actor).GetObject("attack_attribute_key")},
                                    {"effect_name", weapon.movie},
                                    {"sound_name", weapon.sound},
                                    {"stun", true}}));
    to.Set("now_life", 0);
  }
  return TurnOf(actor, static_cast<i64>(units_.Count()), targets, 0, 0,
                Strike(actor, "attack", 30, 15, std::move(blows)));
}

// What skills do before the first blow. The enemies are new in every fight.
void Round::Begin() {
  const auto isNew = [&](i64 at) { return !IsOwn(Unit(at)) && !Unit(at).GetObject("met").As<bool>(); };
  const std::vector<i64> foes = Standing("left");
  if (!std::ranges::any_of(foes, isNew)) return;
  for (const i64 foe : foes) Unit(foe).Set("met", true);
  std::vector<JsonObject> unseen;
  for (const i64 hero : Standing("right")) {
    for (const JsonObject& id : Unit(hero).GetObject("known").Collection()) {
      const JsonDictionary skill = World::Instance().Skill(id);
      if (Number(skill, "passive_skill_condition_type") == kAtTheBeginning)
        Leave(hero, {hero}, skill.GetObject("effects").Collection(), -1, unseen, LevelOf(Unit(hero), id));
    }
  }
}

JsonDictionary Round::Turn(i64 actor, i64 turn) {
  constexpr i64 kUsesSkill = 35, kNeedsWounds = 3;
  const JsonDictionary unit = Unit(actor), poison = Suffer(actor);
  std::vector<JsonDictionary> skills;
  for (const JsonObject& id : unit.GetObject("known").Collection()) {
    const JsonDictionary skill = World::Instance().Skill(id);
    if (Number(skill, "active_skill_id") > 0 &&
        (Number(skill, "active_skill_condition_type") != kNeedsWounds || IsWounded(unit)))
      skills.push_back(skill);
  }
  JsonDictionary node;
  if (IsUnder(unit, "sleep") || IsUnder(unit, "paralysis")) {
    node = Miss(actor, turn);
  } else if (!skills.empty() && Chance(turn, 1) < kUsesSkill) {
    node = Skill(actor, turn, skills[static_cast<std::size_t>(Chance(turn, 0)) % skills.size()]);
  } else {
    node = Attack(actor, turn);
  }
  if (!poison.IsNothing()) node.Set("command", InOrder({poison, node.GetObject("command")}));
  return node;
}

JsonDictionary Round::Miss(i64 actor, i64 turn) {
  JsonDictionary node = TurnOf(
      actor, turn, {}, 0, 0,
      Node("effect",
           {{"effect_type", "unit"}, {"effect_name", "dazed"}, {"blend_mode", "add"}, {"chara", actor}}));
  node.AddObject("bad_state", true);
  return node;
}

// Poison weakens, but it fells nobody.
JsonDictionary Round::Suffer(i64 actor) {
  JsonDictionary unit = Unit(actor);
  const i64 value = std::min(Number(unit, "max_life") / 12, Number(unit, "now_life") - 1);
  if (!IsUnder(unit, "poison") || value < 1) return nullptr;
  Add(unit, "now_life", -value);
  return Node("damage", {{"chara", actor},
                         {"value", value},
                         {"critical", false},
                         {"effect_name", "orb"},
                         {"sound_name", "charm"}});
}

void Round::Fade(JsonDictionary unit) {
  if (const i64 life = Number(unit, "now_life"), most = Number(unit, "max_life"); life > 0)
    unit.Set("now_life", std::min(most, life + most * Strength(unit, "mends") / 100));
  FadeStates(unit);
}

struct Round::Blow {
  i64 percent = 100;  // of the usual strength
  bool isMagic = false, isSpecial = false;
  std::string movie, sound;
  bool isCritical = false;  // for sure
};

// Small spirits and heroes run; the strongest spirits have ways of their own.
JsonObject Round::Approach(i64 actor, i64 target) const {
  constexpr double kAnArm = 1.7;
  const JsonDictionary unit = Unit(actor);
  const Place home = PlaceOf(unit), there = PlaceOf(Unit(target));
  const double z = IsOwn(unit) ? there.z - kAnArm : there.z + kAnArm;
  const JsonDictionary before = JsonDictionary::Of({{"x", there.x}, {"z", z}});
  switch (WeaponOf(unit).way) {
    case Way::Leaps:
      return Together({Timed("forward", 16, {{"chara", actor}, {"to", before}}),
                       Timed("jump", 16, {{"chara", actor}, {"height", 3}}),
                       Timed("animation", 16, {{"chara", actor}, {"animation_name", "run"}})});
    case Way::Fades: {
      const double side = IsOwn(unit) ? 1 : -1;  // enemies see the field from the other end
      const JsonDictionary step =
          JsonDictionary::Of({{"x", side * (there.x - home.x)}, {"y", 0}, {"z", side * (z - home.z)}});
      return InOrder({Timed("alpha", 4, {{"chara", actor}, {"value", 0}}),
                      Timed("move", 1, {{"chara", actor}, {"to", step}}),
                      Timed("alpha", 12, {{"chara", actor}, {"value", 100}})});
    }
    default:
      return Run(actor, 9, before);
  }
}

JsonDictionary Round::Attack(i64 actor, i64 turn) {
  const JsonDictionary unit = Unit(actor);
  const Weapon& weapon = WeaponOf(unit);
  const i64 target = Front(actor);
  const bool isMagic = Number(unit, "mattack") > Number(unit, "attack");
  const JsonDictionary hit = Hit(actor, target, turn, {100, isMagic, false, weapon.movie, weapon.sound});
  const bool isNear = weapon.way != Way::Stays;
  std::vector<JsonObject> steps;
  if (isNear) steps.push_back(Approach(actor, target));
  const bool isMissed = Number(hit, "value") == 0;
  std::vector<JsonObject> blows = {
      hit, isMissed ? Sigh(actor) : Voice(actor, hit.GetObject("critical").As<bool>())};
  if (!isMissed) Leave(actor, {target}, EffectsOf(weapon), turn, blows);
  steps.push_back(Strike(actor, "attack", isNear ? 22 : 28, isNear ? 15 : 17, std::move(blows)));
  if (isNear) steps.push_back(Return(actor, target, false));
  return TurnOf(actor, turn, {target}, 0, IsOwn(unit) ? 6 : 3, InOrder(std::move(steps)));
}

// Who cuts right through them leaves the field behind them, and comes back from behind his own side.
JsonObject Round::Return(i64 actor, i64 target, bool cutsThrough) const {
  constexpr double kBeyond = 12;
  if (!cutsThrough) return Timed("backward", 34, {{"chara", actor}});
  const Place there = PlaceOf(Unit(target));
  const double z = there.z + (IsOwn(Unit(actor)) ? kBeyond : -kBeyond);
  return InOrder({Run(actor, 12, JsonDictionary::Of({{"x", there.x}, {"z", z}})),
                  Run(actor, 16, JsonDictionary::Of({{"chara", actor}}), true)});
}

// Whom a skill reaches, by its "range_type".
std::vector<i64> Round::Targets(i64 actor, i64 range) const {
  constexpr i64 kFrontRow = 2, kColumn = 3, kSelf = 5;
  const JsonDictionary unit = Unit(actor);
  if (range == kSelf) return {actor};
  if (range > kSelf) {
    const std::vector<i64> friends = Standing(unit.GetObject("side").ToString());
    if (range != kOneFriend) return friends;
    return {*std::ranges::min_element(friends, {}, [&](i64 friendAt) {
      return Number(Unit(friendAt), "now_life") * 100 / Number(Unit(friendAt), "max_life", 1);
    })};
  }
  const i64 first = Front(actor), slot = Number(Unit(first), "slot");
  std::vector<i64> foes = Standing(Foes(unit));
  std::erase_if(foes, [&](i64 foe) {
    const i64 place = Number(Unit(foe), "slot");
    return (range == kOneFoe && foe != first) || (range == kFrontRow && place / 3 != slot / 3) ||
           (range == kColumn && place % 3 != slot % 3);
  });
  return foes;
}

JsonDictionary Round::Skill(i64 actor, i64 turn, const JsonDictionary& skill) {
  const JsonDictionary unit = Unit(actor);
  const i64 id = ShownSkill(Number(skill, "active_skill_id")), range = Number(skill, "range_type"),
            kind = Number(skill, "skill_type"), level = LevelOf(unit, skill.GetObject("active_skill_id"));
  const std::vector<i64> targets = Targets(actor, range);
  std::vector<JsonObject> blows = {Voice(actor, false)};
  // How strong an enemy is, his level says.
  const i64 share = Taught(!IsOwn(unit) ? 110 : range == kOneFoe ? 190 : 120, level);
  for (const i64 target : targets) {
    if (kind == kHeals) {
      const i64 life = Taught(Number(unit, "pie") * 2 + Number(Unit(target), "max_life") / 6, level);
      blows.push_back(
          Heal(target, Inspired(unit, "heals_by", life), false, skill.GetObject("purifies").As<bool>()));
    } else if (kind != kStrengthens && kind != kWeakens) {
      const Weapon& weapon = WeaponOf(unit);
      const bool isMagic = Number(skill, "attack_type") == 2;
      blows.push_back(Hit(actor, target, turn,
                          {share, isMagic, false, weapon.movie, isMagic ? SpellOf(unit) : weapon.sound,
                           skill.GetObject("always_critical").As<bool>()}));
    }
  }
  Leave(actor, targets, skill.GetObject("effects").Collection(), turn, blows, level);
  const auto shine = [&](const char* type, const char* clip) {
    return Node("effect", {{"break_type", "none"},
                           {"effect_type", type},
                           {"effect_name", clip},
                           {"skill_id", id},
                           {"blend_mode", "add"},
                           {"chara", actor}});
  };
  JsonDictionary cast = shine("unit", "cast");
  std::vector<JsonObject> steps;
  if (skill.ContainsKey("sky")) steps.push_back(shine("screen", "sky"));
  const bool isNear = Number(skill, "distance_type") == kNear && WeaponOf(unit).way != Way::Stays;
  if (isNear) {  // the light runs with him
    cast.AddObject("follow", true);
    cast.AddObject("to", actor);
    steps.push_back(Approach(actor, targets.front()));
  }
  steps.push_back(Strike(actor, "skill", 38, 28, std::move(blows)));
  if (isNear) steps.push_back(Return(actor, targets.front(), skill.GetObject("cuts_through").As<bool>()));
  JsonDictionary node = TurnOf(actor, turn, targets, id, IsOwn(unit) ? 10 : 5, InOrder(std::move(steps)));
  node.AddObject("before_command", cast);
  return node;
}

JsonDictionary Round::Special(const SpecialUse& use) {
  constexpr i64 kBetweenHits = 7;
  const std::vector<i64> own = Standing("right");
  const auto actor = std::ranges::find_if(own, [&](i64 at) { return Number(Unit(at), "slot") == use.slot; });
  if (actor == own.end()) throw Refused("nobody in slot " + std::to_string(use.slot) + " can do that now");
  const i64 id = Number(Unit(*actor), "special_skill_id");
  const JsonDictionary skill = World::Instance().SpecialSkill(id);
  const i64 kind = Number(skill, "special_skill_type"), value = Number(skill, "effect_value_1", 100);
  const std::string name = std::to_string(id);

  i64 harm = 0, power = 0;
  std::vector<JsonObject> blows;
  if (const i64 fallen = Fallen(); fallen >= 0 && skill.ContainsKey("raises"))
    blows.push_back(Raise(fallen, Number(skill, "raises")));
  const std::vector<i64> targets = Targets(*actor, Number(skill, "range_type"));
  for (const i64 target : targets) {
    if (kind == kHeals) {
      const i64 life = Number(Unit(target), "max_life") * value / 100;
      blows.push_back(Heal(target, Inspired(Unit(*actor), "heals_by", life), true,
                           skill.GetObject("purifies").As<bool>()));
    } else if (kind != kStrengthens) {
      const bool isMagic = Number(Unit(*actor), "mattack") > Number(Unit(*actor), "attack");
      for (i64 hit = 0; hit < Number(skill, "hits", 1) && IsUp(target); ++hit) {
        const JsonDictionary blow = Hit(*actor, target, use.turn + 100 + hit,
                                        {value, isMagic, true, name + "_hit", SpellOf(Unit(*actor))});
        blows.push_back(InOrder({Timed("wait", hit * kBetweenHits), blow}));
        harm += Number(blow, "value");
      }
      if (!IsUp(target)) power = Number(skill, "power_back");
    }
  }
  if (const i64 life = harm * Number(skill, "drains") / 100; life > 0)
    blows.push_back(Heal(Targets(*actor, kOneFriend).front(), life, true, false));
  Leave(*actor, targets, skill.GetObject("effects").Collection(), use.turn + 100, blows);
  JsonCollection lit = JsonCollection::Of({*actor});
  for (const i64 target : targets) lit.AddObject(target);
  Place middle{0, 0};
  for (const i64 target : targets) {
    const auto [x, z] = PlaceOf(Unit(target));
    middle.x += x / static_cast<double>(targets.size());
    middle.z += z / static_cast<double>(targets.size());
  }
  const JsonDictionary field =
      Node("effect", {{"break_type", "none"},
                      {"effect_type", "field"},
                      {"effect_name", name + "_field"},
                      {"skill_id", id},
                      {"blend_mode", "add"},
                      {"chara", *actor},
                      {"to", JsonDictionary::Of({{"x", middle.x}, {"z", middle.z}})}});
  blows.push_back(Timed("shake", 12, {{"value", kind == 1 ? 5 : 0}}));
  if (kind == 1)
    blows.push_back(InOrder({Timed("lighten", 2, {{"value", 0.5}}), Timed("lighten", 8, {{"value", 0}})}));
  JsonDictionary node = TurnOf(*actor, use.turn - 1, targets, 0, power - use.price,
                               InOrder({field, Strike(*actor, "skill", 38, 29, std::move(blows))}));
  node.AddObject("before_command", Timed("darken", 8, {{"charas", lit}}));
  node.AddObject("after_command", Timed("darken", 8, {{"charas", lit}}));
  return node;
}

// --- What is done to one of them. The record changes with it.

JsonDictionary Round::Hit(i64 actor, i64 target, i64 turn, const Blow& blow) {
  const JsonDictionary from = Unit(actor);
  JsonDictionary to = Unit(target);
  const i64 draw = target * 7;
  JsonDictionary node = Node("damage", {{"chara", target}});
  if (!blow.isSpecial && Chance(turn, draw + 2) < Strength(to, "evasion")) {
    node.AddObject("value", 0);
    return node;
  }
  const bool isCritical = blow.isCritical || Chance(turn, draw + 3) < Strength(from, "critical");
  // The text of a special skill names its element, which is its user's.
  const Force force = blow.isSpecial ? ForceOf(from, to, from.GetObject("attack_attribute_key").ToString())
                                     : BestForceOf(from, to);
  const i64 attack = Strength(from, blow.isMagic ? "mattack" : "attack"),
            defense = Strength(to, blow.isMagic ? "mdefence" : "defence");
  i64 value = (attack * 13 / 10 - defense * 6 / 10) * blow.percent / 100;
  value = std::max(value, attack / 5 + 1) * (90 + Chance(turn, draw + 4) / 5) / 100;
  if (isCritical) value = value * 3 / 2;
  value = std::max<i64>(Inspired(from, "harms_by", value * force.percent / 100), 1);

  const i64 before = Number(to, "now_life");
  const bool wasWounded = IsWounded(to), endures = value >= before && before > 1 && IsUnder(to, "endure");
  if (endures) {
    value = before - 1;
    Lose(to, "endure");
  }
  const i64 life = std::max<i64>(before - value, 0);
  to.Set("now_life", life);
  node.AddObject("value", value);
  node.AddObject("critical", isCritical);
  node.AddObject("is_special", blow.isSpecial);
  node.AddObject("attribute", force.element);
  node.AddObject("attribute_bonus", force.isStrong ? 2 : 1);
  node.AddObject("effect_name", blow.movie);
  node.AddObject("sound_name", blow.sound);
  if (life > 0) {
    const bool isRoused = !wasWounded && IsWounded(to) && Rouse(target);
    if (endures || isRoused) {
      for (const char* told : {"buffs", "buff_details"}) node.AddObject(told, to.GetObject(told));
    }
    return node;
  }

  // A hero who has soul left lies there; whoever has none is gone.
  ClearStates(to);
  if (IsOwn(to)) {
    const i64 soul = std::min<i64>(Number(to, "now_soul"), 10);
    to.Set("now_soul", Number(to, "now_soul") - soul);
    to.Set("has_fallen", true);
    node.AddObject("soul", soul);
  } else {
    to.Set("felled_by", from.GetObject("card_id"));
    if (blow.isSpecial) to.Set("felled_by_special", true);
    if (const i64 box = Number(to, "box"); box > 0) node.AddObject("drop", box);
  }
  node.AddObject(Number(to, "now_soul") > 0 ? "stun" : "death", true);
  return node;
}

// What helps those who are wounded begins.
bool Round::Rouse(i64 hero) {
  std::vector<JsonObject> shown;
  for (const JsonObject& id : Unit(hero).GetObject("known").Collection()) {
    const JsonDictionary skill = World::Instance().Skill(id);
    if (Number(skill, "passive_skill_condition_type") == kWhenWounded)
      Leave(hero, {hero}, skill.GetObject("effects").Collection(), 0, shown, LevelOf(Unit(hero), id));
  }
  return !shown.empty();
}

JsonDictionary Round::Heal(i64 target, i64 life, bool special, bool purifies) {
  JsonDictionary to = Unit(target);
  life = std::min(life, Number(to, "max_life") - Number(to, "now_life"));
  Add(to, "now_life", life);
  ClearBadStates(to, purifies);  // it takes poison and sleep in any case
  JsonDictionary node = Changed(target, "heal", "heal");
  node.Set("value", life);
  node.Set("is_special", special);
  return node;
}

// The first of the player's who lies there and has soul left; -1 for nobody.
i64 Round::Fallen() const {
  for (i64 at = 0; at < static_cast<i64>(units_.Count()); ++at) {
    if (IsOwn(Unit(at)) && !IsUp(at) && Number(Unit(at), "now_soul") > 0) return at;
  }
  return -1;
}

// To so much of his life.
JsonDictionary Round::Raise(i64 fallen, i64 percent) {
  JsonDictionary node = Heal(fallen, Number(Unit(fallen), "max_life") * percent / 100, true, true);
  node.Set("revive", true);
  return node;
}

// Shows what is bad about somebody now.
JsonDictionary Round::Changed(i64 target, const char* movie, const char* sound) const {
  const JsonDictionary to = Unit(target);
  JsonDictionary node = Node(
      "recovery", {{"chara", target}, {"effect_name", movie}, {"blend_mode", "add"}, {"sound_name", sound}});
  for (const char* told : {"states", "state_details", "debuffs", "debuff_details"})
    node.AddObject(told, to.ContainsKey(told) ? to.GetObject(told) : JsonCollection::Of({}));
  return node;
}

// What a blow or a skill does besides hurting and healing. What comes by chance comes once.
void Round::Leave(i64 actor, const std::vector<i64>& targets, const JsonCollection& effects, i64 turn,
                  std::vector<JsonObject>& shown, i64 level) {
  constexpr i64 kAfterTheBlow = 18;
  const bool isOwn = IsOwn(Unit(actor));
  for (const JsonObject& effect : effects) {
    const std::string state = effect["state"].ToString(), on = effect["on"].ToString();
    const i64 chance = Number(effect.Dictionary(), "chance", 100),
              value = Taught(effect["value"].As<i64>(), level);
    std::vector<i64> whom = on.empty() ? targets : Standing(isOwn == (on != "foes") ? "right" : "left");
    std::erase_if(whom, [&](i64 at) {
      const bool isFront = Number(Unit(at), "slot") < 3;
      return !IsUp(at) || (on == "self" && at != actor) || (on == "front" && !isFront) ||
             (on == "back" && isFront) || Chance(turn, at * 7 + 6) >= chance ||
             (chance < 100 && IsUnder(Unit(at), state));
    });
    for (const i64 at : whom) {
      JsonDictionary to = Unit(at);
      const std::string_view changed = Put(to, state, value, effect["rounds"].As<i64>());
      if (changed == "debuffs" || changed == "states") {
        shown.push_back(InOrder({Timed("wait", kAfterTheBlow), Changed(at, "weaken", "charm")}));
      } else if (changed == "buffs") {
        shown.push_back(Together({Node("buff", {{"chara", at},
                                                {"buffs", to.GetObject("buffs")},
                                                {"buff_details", to.GetObject("buff_details")},
                                                {"sound_name", "guard"}}),
                                  Node("effect", {{"effect_type", "unit"},
                                                  {"effect_name", "strengthen"},
                                                  {"blend_mode", "add"},
                                                  {"chara", at}})}));
      }
    }
  }
}

}  // namespace sandbox
