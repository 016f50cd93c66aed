#include "sandbox/records.h"

#include <regex>

#include "platform/system/clock.h"

namespace sandbox {

template <class Visit>
static JsonObject Rewritten(const JsonObject& value, const Visit& text) {
  if (value.IsDictionary()) {
    JsonDictionary copy = JsonDictionary::Of({});
    for (const auto& [key, member] : value.Dictionary()) copy.Set(key, Rewritten(member, text));
    return copy;
  }
  if (value.IsCollection()) {
    return Map(value.Collection(), [&](const JsonObject& element) { return Rewritten(element, text); });
  }
  return value.Kind() == Korvath::JsonKind::Text ? text(value.ToString()) : value;
}

JsonDictionary Copy(const JsonDictionary& record) {
  return Rewritten(JsonObject(record), [](const std::string& text) { return JsonObject(text); }).Dictionary();
}

i64 Number(const JsonDictionary& record, std::string_view key, i64 otherwise) {
  const JsonObject* member = record.Find(key);
  return member ? member->As<i64>() : otherwise;
}

JsonDictionary Member(JsonDictionary record, const std::string& key) {
  if (!record.ContainsKey(key)) record.Set(key, JsonDictionary::Of({}));
  return record.GetObject(key).Dictionary();
}

JsonDictionary Pick(const JsonDictionary& record, std::initializer_list<std::string_view> keys) {
  JsonDictionary picked = JsonDictionary::Of({});
  for (const std::string_view key : keys) {
    if (const JsonObject* member = record.Find(key)) picked.Set(key, *member);
  }
  return picked;
}

bool Is(const JsonObject& record, std::string_view key, const JsonObject& value) {
  return record[key].ToString() == value.ToString();
}

JsonDictionary FindIn(const JsonCollection& records, std::string_view key, const JsonObject& value) {
  const std::string wanted = value.ToString();
  for (const JsonObject& record : records) {
    if (record[key].ToString() == wanted) return record.Dictionary();
  }
  return nullptr;
}

JsonObject MovedBy(const JsonObject& value, i64 days) {
  return Rewritten(value, [days](const std::string& text) -> JsonObject {
    static const std::regex date(R"((20\d\d)([-/])(\d\d)[-/](\d\d)(.*))");
    std::smatch match;
    if (!std::regex_match(text, match, date)) return text;
    const platform::DateTime moved =
        platform::DateTime(std::stoi(match[1]), std::stoi(match[3]), std::stoi(match[4])) + days * 86400;
    return moved.Format(match[2] == "/" ? "yyyy/MM/dd" : "yyyy-MM-dd") + match[5].str();
  });
}

}  // namespace sandbox
