#pragma once
#include <map>
#include <memory>
#include <typeindex>

#include "core/singleton.h"
#include "records/master_rows.h"

namespace Korvath {

// One master table. Rows keep the answer's order, and whoever searches takes the first match.
class Query {
 public:
  virtual ~Query() = default;
};

template <class T>
class QueryOf : public Query {
 public:
  List<T> rows = List<T>::Of();

  void Insert(Shared<T> row) { rows->push_back(std::move(row)); }
  void Insert(const JsonDictionary& row) { Insert(New<T>(row)); }
  void Insert(const JsonCollection& all) {
    for (const JsonObject& row : all) Insert(row.Dictionary());
  }
  void Remove(const Shared<T>& row) { std::erase(*rows, row); }
  void Clear() { rows->clear(); }
};

namespace Queries {

struct Jobs : QueryOf<Models::Job> {
  Shared<Models::Job> Get(i32 jobId, i32 jobRank) const;  // nothing when there is none
};
struct JobAnimations : QueryOf<Models::JobAnimation> {};
struct JobEquipmentLayers : QueryOf<Models::JobEquipmentLayer> {};
struct SpecialSkills : QueryOf<Models::SpecialSkill> {};
struct ActiveSkillsRange : QueryOf<Models::ActiveSkillsRange> {};
struct ActiveSkillCondition : QueryOf<Models::ActiveSkillCondition> {};
struct ActiveSkillAttackType : QueryOf<Models::ActiveSkillAttackType> {};
struct ActiveSkillType : QueryOf<Models::ActiveSkillType> {};
struct ActiveSkillDistance : QueryOf<Models::ActiveSkillDistance> {};
struct PassiveSkillConditionsType : QueryOf<Models::PassiveSkillConditionsType> {};

}  // namespace Queries

// The tables that the server sends once a login.
class MasterService : public SingletonComponent<MasterService> {
 public:
  // The table of a query class; empty until it is filled.
  template <class Q>
  Q& Get() {
    std::unique_ptr<Query>& query = queries[typeid(Q)];
    if (!query) query = std::make_unique<Q>();
    return static_cast<Q&>(*query);
  }
  void Clear() { queries.clear(); }

  // Adds the tables of an application-init answer to what is there. Throws when one is missing or malformed.
  void SetAppInit(const JsonDictionary& body);
  void SetAppInitForChecker(const JsonDictionary& body);  // the animations alone

 private:
  std::map<std::type_index, std::unique_ptr<Query>> queries;
};

}  // namespace Korvath
