#include "sandbox/targets.h"

#include "sandbox/world.h"

namespace sandbox {

namespace {

// Of the player's heroes, those whose row says the same as the target.
i64 Heroes(const JsonDictionary& sortie, const JsonDictionary& target) {
  i64 count = 0;
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    const JsonDictionary type = World::Instance().Hero(unit["card_id"]);
    const auto isAlike = [&](const char* key) {
      return !target.ContainsKey(key) || Is(type, key, target.GetObject(key));
    };
    count += Is(unit, "side", "right") && isAlike("tribe") && isAlike("job_id");
  }
  return count;
}

i64 Count(const JsonDictionary& sortie, const JsonDictionary& target) {
  const std::string what = target.GetObject("counts").ToString();
  if (what == "victories") return sortie.GetObject("won").As<bool>();
  if (what == "falls") return sortie.ContainsKey("fell");
  if (what == "rounds") return Number(sortie, "rounds");
  if (what == "special_skills") return Number(sortie, "special_count");
  if (what == "heroes") return Heroes(sortie, target);
  if (what == "closed_boxes")
    return Number(sortie, "carried_boxes") - static_cast<i64>(sortie.GetObject("boxes").Collection().Count());
  if (what == "felled_by_special") {
    return std::ranges::count_if(
        sortie.GetObject("felled_by_special").Collection(),
        [&](const JsonObject& id) { return id.ToString() == target.GetObject("card_id").ToString(); });
  }
  throw std::invalid_argument("no target counts " + what);
}

}  // namespace

bool IsReached(const JsonDictionary& sortie, const std::string& words) {
  const JsonDictionary target =
      FindIn(World::Instance().Table("places", "targets"), "target_description", words);
  if (target.IsNothing()) throw std::invalid_argument("nobody knows how to reach: " + words);
  const i64 count = Count(sortie, target);
  return target.ContainsKey("least") ? count >= Number(target, "least") : count <= Number(target, "most");
}

}  // namespace sandbox
