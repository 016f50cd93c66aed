#include "sandbox/states.h"

namespace sandbox {

namespace {

struct Kind {
  const char *names, *details;
};
constexpr Kind kBuffs{"buffs", "buff_details"}, kDebuffs{"debuffs", "debuff_details"},
    kBad{"states", "state_details"};
constexpr Kind kKinds[] = {kBuffs, kDebuffs, kBad};

// What can be lifted and lowered, and whether by points instead of percent.
struct Trait {
  std::string_view state, key;
  const char* words;
  bool isPoints = false;
};
constexpr Trait kTraits[] = {{"attack", "attack", "物攻"},
                             {"mattack", "mattack", "魔攻"},
                             {"defence", "defense", "物防"},
                             {"mdefence", "mdefence", "魔防"},
                             {"agi", "agi", "敏捷"},
                             {"evasion", "evasion", "回避", true},
                             {"critical", "critical", "会心", true},
                             {"mends", "mends", "癒やし", true}};

struct Condition {
  std::string_view state;
  Kind kind;
  const char* words;
};
constexpr Condition kConditions[] = {{"guard", kBuffs, "敵の攻撃を引きつける"},
                                     {"endure", kBuffs, "一度だけ、倒れずにこらえる"},
                                     {"poison", kBad, "動くたび、体力がへる"},
                                     {"sleep", kBad, "眠っていて、動けない"},
                                     {"paralysis", kBad, "しびれて、動けない"}};

const Trait* TraitOf(std::string_view state) {
  const auto* found = std::ranges::find(kTraits, state, &Trait::state);
  return found == std::end(kTraits) ? nullptr : found;
}

template <class Stays>
void Keep(JsonDictionary unit, const Kind& kind, Stays stays) {
  const JsonCollection left = Filter(unit.GetObject(kind.details).Collection(), stays);
  unit.Set(kind.names, Map(left, [](const JsonObject& detail) { return detail["type"]; }));
  unit.Set(kind.details, left);
}

void Clear(const JsonDictionary& unit, const Kind& kind) {
  Keep(unit, kind, [](const JsonObject&) { return false; });
}

i64 ValueIn(const JsonDictionary& unit, const Kind& kind, std::string_view state) {
  return Number(FindIn(unit.GetObject(kind.details).Collection(), "type", std::string(state)), "value");
}

}  // namespace

std::string_view Put(JsonDictionary unit, std::string_view state, i64 value, i64 rounds) {
  constexpr const char* kTenths[] = {"少し", "一割", "二割", "三割", "四割",
                                     "五割", "六割", "七割", "八割", "九割"};
  const Trait* trait = TraitOf(state);
  const auto* condition = std::ranges::find(kConditions, state, &Condition::state);
  if (!trait && condition == std::end(kConditions))
    throw std::invalid_argument("no such state: " + std::string(state));
  const Kind& kind = !trait ? condition->kind : value < 0 ? kDebuffs : kBuffs;
  if (kind.names != kBuffs.names &&
      std::ranges::any_of(unit.GetObject("resists").Collection(),
                          [&](const JsonObject& resisted) { return resisted.ToString() == state; }))
    return {};
  std::string words;
  if (trait) {
    words = std::string(trait->words) + "が" + kTenths[std::clamp<i64>(std::abs(value) / 10, 0, 9)] +
            (value < 0 ? "下がる" : "上がる");
  } else {
    words = condition->words;
  }
  Keep(unit, kind, [&](const JsonObject& detail) { return detail["type"].ToString() != state; });
  unit.GetObject(kind.names).Collection().AddObject(std::string(state));
  unit.GetObject(kind.details)
      .Collection()
      .AddObject(JsonDictionary::Of({{"type", std::string(state)},
                                     {"value", std::abs(value)},
                                     {"period_type", "round"},
                                     {"period_count", std::to_string(rounds)},
                                     {"icon_description", words}}));
  return kind.names;
}

void Lose(JsonDictionary unit, std::string_view state) {
  for (const Kind& kind : kKinds)
    Keep(unit, kind, [&](const JsonObject& detail) { return detail["type"].ToString() != state; });
}

bool IsUnder(const JsonDictionary& unit, std::string_view state) {
  return std::ranges::any_of(kKinds, [&](const Kind& kind) {
    return !FindIn(unit.GetObject(kind.details).Collection(), "type", std::string(state)).IsNothing();
  });
}

i64 Strength(const JsonDictionary& unit, std::string_view state) {
  const Trait& trait = *TraitOf(state);
  const i64 plain = Number(unit, trait.key, state == "mdefence" ? Number(unit, "mdefense") : 0),
            lift = Number(unit.GetObject("gifts").Dictionary(), state) + ValueIn(unit, kBuffs, state) -
                   ValueIn(unit, kDebuffs, state);
  return std::max<i64>(trait.isPoints ? plain + lift : plain * (100 + lift) / 100, 0);
}

void ClearBadStates(JsonDictionary unit, bool weaknessToo) {
  Clear(unit, kBad);
  if (weaknessToo) Clear(unit, kDebuffs);
}

void ClearStates(JsonDictionary unit) {
  for (const Kind& kind : kKinds) Clear(unit, kind);
}

void FadeStates(JsonDictionary unit) {
  for (const Kind& kind : kKinds) {
    unit.Set(kind.details, Map(unit.GetObject(kind.details).Collection(), [](const JsonObject& detail) {
               return Merge(Copy(detail.Dictionary()),
                            JsonDictionary::Of(
                                {{"period_count", std::to_string(detail["period_count"].As<i64>() - 1)}}));
             }));
    Keep(unit, kind, [](const JsonObject& detail) { return detail["period_count"].As<i64>() > 0; });
  }
}

}  // namespace sandbox
