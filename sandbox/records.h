#pragma once
#include <string>
#include <string_view>

#include "core/json.h"

namespace sandbox {

using Korvath::Json;
using Korvath::JsonCollection;
using Korvath::JsonDictionary;
using Korvath::JsonObject;
using i64 = std::int64_t;

// A record only refers to what is in it, so const would not keep it from being changed. What merges into one
// or adds to it asks for this.
template <class Record>
concept Changeable = !std::is_const_v<std::remove_reference_t<Record>>;

// Small things that every feature does with records.
JsonDictionary Copy(const JsonDictionary& record);                          // all the way down
JsonDictionary Merge(Changeable auto&& onto, const JsonDictionary& news) {  // changes and gives the first
  for (const auto& [key, value] : news) onto.Set(key, value);
  return onto;
}
i64 Number(const JsonDictionary& record, std::string_view key, i64 otherwise = 0);
void Add(Changeable auto&& record, std::string_view key, i64 amount) {
  record.Set(key, Number(record, key) + amount);
}
JsonDictionary Member(JsonDictionary record,
                      const std::string& key);  // a record of its own, made where missing
JsonDictionary Pick(const JsonDictionary& record, std::initializer_list<std::string_view> keys);
bool Is(const JsonObject& record, std::string_view key, const JsonObject& value);  // 12 and "12" are alike
JsonDictionary FindIn(const JsonCollection& records, std::string_view key, const JsonObject& value);
JsonObject MovedBy(const JsonObject& value, i64 days);  // with all dates in it
template <class Keep>
JsonCollection Filter(const JsonCollection& records, Keep keep) {
  JsonCollection kept = JsonCollection::Of({});
  for (const JsonObject& record : records) {
    if (keep(record)) kept.AddObject(record);
  }
  return kept;
}
template <class Change>
JsonCollection Map(const JsonCollection& records, Change change) {
  JsonCollection changed = JsonCollection::Of({});
  for (const JsonObject& record : records) changed.AddObject(change(record));
  return changed;
}

}  // namespace sandbox
