/*
 * Tries out the tables that Fields collects. For each row, Check builds new records from small
 * JSON objects, and Read turns the one field into text, which is compared with the expected text.
 * Without supplies that text for a missing key, and a table of sample values supplies it for a
 * present one. Since fields are reached by their byte offset, this code needs no knowledge of the
 * record's type.
 */
#include "records/field_rows.h"

#include <gtest/gtest.h>

#include "platform/log.h"

namespace Korvath {

namespace {

JsonObject EmptyMap() {
  return JsonDictionary::Of({});
}

// What the field holds when its key is missing or null; with `zero`, in a record made from nothing.
std::string Without(const FieldRow& row, bool zero) {
  switch (row.kind) {
    case FieldKind::Text:
      return zero ? "" : row.text;
    case FieldKind::Record:
      return "nothing";
    case FieldKind::List:
      // Shows "0" for an empty list. Missing::Empty gives one only if there was an object to read,
      // AlwaysEmpty in both cases.
      return row.missing == Missing::AlwaysEmpty || (!zero && row.missing == Missing::Empty) ? "0"
                                                                                             : "nothing";
    default:
      return platform::ToText(zero ? 0 : row.number);
  }
}

}  // namespace

void FieldRows::Add(const FieldRow& row) {
  // The row is copied but its key and text remain pointers, so they must outlive the table, as
  // string literals do.
  rows_.push_back(row);
}

std::string FieldRows::Read(const FieldRow& row, const JsonDictionary& from) const {
  // The record lives only until the end of this statement, which is long enough because `show`
  // returns a string of its own.
  return row.show(static_cast<const char*>(make_(from).get()) + row.place);
}

void FieldRows::Check() const {
  // Kinds are told apart by what becomes of a text, of a number that only 64 bits hold, and of a truth value.
  const struct {
    JsonObject value;
    // A kind that is not named for a value is not tried with it. The number 4294967297 is 2^32 +
    // 1, so a 32-bit field keeps just 1.
    std::map<FieldKind, std::string> field;
  } outcomes[] = {
      {"12",
       {{FieldKind::I64, "12"}, {FieldKind::I32, "12"}, {FieldKind::Text, "12"}, {FieldKind::Truth, "1"}}},
      {(i64{1} << 32) + 1,
       {{FieldKind::I64, "4294967297"},
        {FieldKind::I32, "1"},
        {FieldKind::Text, "4294967297"},
        {FieldKind::Truth, "0"}}},
      {true,
       {{FieldKind::I64, "0"}, {FieldKind::I32, "0"}, {FieldKind::Text, "True"}, {FieldKind::Truth, "1"}}},
      {EmptyMap(), {{FieldKind::Record, "record"}}},
      {JsonCollection::Of({1, nullptr}), {{FieldKind::List, "2"}}},
  };
  platform::log::Enable(false);  // every missing key is worth a warning
  for (const FieldRow& row : rows_) {
    // Sets only the row's own key, so a field that reads another key falls back to its default and
    // fails.
    const auto read = [&](JsonObject value) { return Read(row, JsonDictionary::Of({{row.key, value}})); };
    EXPECT_EQ(Read(row, nullptr), Without(row, true)) << row.key;
    EXPECT_EQ(Read(row, JsonDictionary::Of({})), Without(row, false)) << row.key;
    EXPECT_EQ(read(nullptr), Without(row, false)) << row.key;
    for (const auto& [value, fields] : outcomes) {
      const auto outcome = fields.find(row.kind);
      if (outcome != fields.end())
        EXPECT_EQ(read(value), outcome->second) << row.key << ": " << value.ToString();
    }
    // An object in place of a list counts as a missing key.
    if (row.kind == FieldKind::List) EXPECT_EQ(read(EmptyMap()), Without(row, false)) << row.key;
  }
  const JsonObject odd[] = {"x",
                            -1,
                            2.5,
                            true,
                            JsonDictionary::Of({{"x", 1}}),
                            JsonCollection::Of({"x", 1, JsonCollection::Of({})})};
  for (const JsonObject& value : odd) {
    JsonDictionary from;
    // All keys get the same value at once, and what the fields then hold does not matter, only
    // that nothing is thrown.
    for (const FieldRow& row : rows_) from.Set(row.key, value);
    EXPECT_NO_THROW(make_(from)) << value.ToString();
  }
  platform::log::Enable(true);
}

}  // namespace Korvath
