#include "sandbox/strategy.h"

#include "sandbox/world.h"

namespace sandbox {

namespace {

bool IsMeant(const JsonDictionary& work, const JsonDictionary& unit) {
  if (!Is(unit, "side", work.GetObject("side"))) return false;
  const JsonDictionary who = World::Instance().Hero(unit.GetObject("card_id"));
  return std::ranges::all_of(
      std::initializer_list<const char*>{"job_id", "element", "generation"}, [&](const char* key) {
        const JsonObject& wanted = work.GetObject(key);
        return wanted.IsNothing() || std::ranges::any_of(wanted.Collection(), [&](const JsonObject& each) {
                 return Is(who, key, each);
               });
      });
}

}  // namespace

void FightBy(const JsonObject& strategyId, const JsonCollection& units) {
  const JsonDictionary strategy = World::Instance().Strategy(strategyId);
  for (const JsonObject& work : strategy.GetObject("works").Collection()) {
    for (const JsonObject& met : units) {
      JsonDictionary unit = met.Dictionary();
      if (!IsMeant(work.Dictionary(), unit)) continue;
      for (const auto& [key, percent] : work["percent"].Dictionary()) {
        if (unit.ContainsKey(key)) Add(unit, key, Number(unit, key) * percent.As<i64>() / 100);
      }
      for (const auto& [key, points] : work["points"].Dictionary()) Add(unit, key, points.As<i64>());
      for (const char* key : {"resists", "mends"}) {
        if (!work[key].IsNothing()) unit.Set(key, work[key]);
      }
    }
  }
}

}  // namespace sandbox
