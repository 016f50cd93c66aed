/*
 * Fills the master tables from an application-init answer. Flat lists go through Fill straight
 * into their table, while the two job tables come as nested objects: Flatten walks down them and
 * RowOf turns the keys on the way into a plain row. Rows land in the MasterService that is passed
 * along, whose Get makes a table on first use. They are appended, so a second answer adds to the
 * first until Clear is called.
 */
#include "records/master_service.h"

namespace Korvath {

namespace {

// Q has to be the table class itself, since Get files tables by that type. The list is checked
// first, so a bad one adds no rows.
template <class Q>
void Fill(MasterService& master, const JsonDictionary& body, std::string_view table) {
  const JsonCollection rows = body.At(table).Collection();
  if (rows.IsNothing()) throw std::invalid_argument("master data: \"" + std::string(table) + "\" is no list");
  master.Get<Q>().Insert(rows);
}

// Goes down one level for each name. The keys on the way become members of the row, and `leaf` adds the rest.
template <class Leaf>
void Flatten(const JsonObject& level, std::span<const char* const> names, std::vector<std::string>& keys,
             const Leaf& leaf) {
  // The number of keys held is the depth: with five names, `leaf` runs once five keys are there.
  // Before that, names[keys.size()] is the level being opened, which the error below reports.
  if (keys.size() == names.size()) return leaf(level);
  const JsonDictionary members = level.Dictionary();
  if (members.IsNothing()) {
    throw std::invalid_argument("master data: no objects by " + std::string(names[keys.size()]));
  }
  for (const auto [key, value] : members) {
    keys.emplace_back(key);
    Flatten(value, names, keys, leaf);
    // Takes the key off again, so that the next sibling starts from the same path.
    keys.pop_back();
  }
}

// Needs a key for each name, which holds where Flatten calls its leaf. Ids are set as the text of
// their key too.
JsonDictionary RowOf(std::span<const char* const> names, const std::vector<std::string>& keys) {
  JsonDictionary row = JsonDictionary::Of({});
  for (std::size_t i = 0; i < names.size(); ++i) row.Set(names[i], keys[i]);
  return row;
}

void FillAnimations(MasterService& master, const JsonDictionary& body) {
  constexpr const char* kLevels[] = {"card_id", "job_id", "job_rank", "gender", "animation_name"};
  Queries::JobAnimations& animations = master.Get<Queries::JobAnimations>();
  std::vector<std::string> keys;
  Flatten(body.At("job_animations"), kLevels, keys, [&](const JsonObject& leaf) {
    JsonDictionary row = RowOf(kLevels, keys);
    row.Set("frames", leaf["frames"]);
    row.Set("loop", leaf["loop"]);
    animations.Insert(row);
  });
}

void FillLayers(MasterService& master, const JsonDictionary& body) {
  constexpr const char* kLevels[] = {"card_id", "job_id",         "job_rank", "job_type", "gender",
                                     "side",    "animation_name", "layer",    "frame"};
  Queries::JobEquipmentLayers& layers = master.Get<Queries::JobEquipmentLayers>();
  std::vector<std::string> keys;
  // The value below "frame" is stored whole as the order; no members are picked from it.
  Flatten(body.At("job_equipment_layers"), kLevels, keys, [&](const JsonObject& order) {
    JsonDictionary row = RowOf(kLevels, keys);
    row.Set("order", order);
    layers.Insert(row);
  });
}

}  // namespace

Shared<Models::Job> Queries::Jobs::Get(i32 jobId, i32 jobRank) const {
  for (const Shared<Models::Job>& job : rows) {
    if (job->jobId == jobId && job->jobRank == jobRank) return job;
  }
  return nullptr;
}

// Tables are filled in this order, and a throw leaves the earlier ones filled.
void MasterService::SetAppInit(const JsonDictionary& body) {
  Fill<Queries::Jobs>(*this, body, "jobs");
  FillAnimations(*this, body);
  FillLayers(*this, body);
  Fill<Queries::SpecialSkills>(*this, body, "special_skills");
  Fill<Queries::ActiveSkillsRange>(*this, body, "active_skills_range");
  Fill<Queries::ActiveSkillCondition>(*this, body, "active_skill_condition");
  Fill<Queries::ActiveSkillAttackType>(*this, body, "active_skill_attack_type");
  Fill<Queries::ActiveSkillType>(*this, body, "active_skill_type");
  Fill<Queries::ActiveSkillDistance>(*this, body, "active_skill_distance_type");
  Fill<Queries::PassiveSkillConditionsType>(*this, body, "passive_skill_conditions_type");
}

void MasterService::SetAppInitForChecker(const JsonDictionary& body) {
  FillAnimations(*this, body);
}

}  // namespace Korvath
