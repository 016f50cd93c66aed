#include "core/model.h"

#include <gmock/gmock.h>

#include "platform/log.h"
#include "platform/system/clock.h"

namespace Korvath {
namespace {

using platform::DateTime;
using testing::ElementsAre;

JsonDictionary Parse(const char* text) {
  return Json::Deserialize(text).Dictionary();
}

struct Inner : Model {
  using Model::Model;
  i64 value = in.I64("value", 5);
};

TEST(Reader, ConvertsInTheWayThatTheFieldNames) {
  const JsonDictionary map = Parse(
      R"({"null":null,"one":1,"text":"1","true":true,"two":2,"large":4294967297,"low":2147483648,"zero":0})");
  const Reader in(map);
  EXPECT_EQ(in.I32("large"), 1);
  EXPECT_EQ(in.I32("low"), -2147483648);
  EXPECT_EQ(in.Conv<i32>("large", 7), 0);
  EXPECT_EQ(in.Conv<i32>("null", 7), 0);
  EXPECT_EQ(in.Conv<i32>("missing", 7), 7);
  EXPECT_EQ(in.Req<i64>("null"), 0);
  EXPECT_EQ(in.Req<std::string>("large"), "4294967297");
  EXPECT_THROW(in.Req<i64>("missing"), std::out_of_range);
  const struct {
    const char* key;
    bool flag, isOneText, isOneInt, notZero;
  } truths[] = {
      {"one", true, true, true, true},      {"text", true, true, true, true},
      {"true", true, false, false, false},  {"two", true, false, false, true},
      {"large", false, false, false, true}, {"zero", false, false, false, false},
      {"null", false, false, false, false}, {"missing", false, false, false, false},
  };
  for (const auto& each : truths) {
    EXPECT_EQ(in.Flag(each.key), each.flag) << each.key;
    EXPECT_EQ(in.IsOneText(each.key), each.isOneText) << each.key;
    EXPECT_EQ(in.IsOneInt(each.key), each.isOneInt) << each.key;
    EXPECT_EQ(in.NotZero(each.key), each.notZero) << each.key;
  }
  EXPECT_TRUE(in.IsOneInt("missing", 1));
  EXPECT_TRUE(in.NotZero("null", 1));
}

TEST(Reader, GivesZeroNotDefaultsWhenThereIsNothingToRead) {
  const JsonDictionary nothing;
  const Reader in(nothing);
  EXPECT_EQ(in.I64("key", 5), 0);
  EXPECT_EQ(in.Str("key", "x"), "");
  EXPECT_FALSE(in.Flag("key", true));
  EXPECT_EQ(in.Conv<i32>("key", 5), 0);
  EXPECT_EQ(in.Req<i32>("key"), 0);
  EXPECT_EQ(in.Time("key"), DateTime());
  EXPECT_FALSE(in.Recs<Inner>("key", Missing::Empty));
  EXPECT_TRUE(in.Recs<Inner>("key", Missing::AlwaysEmpty));
  EXPECT_EQ(Inner().value, 0);
  EXPECT_EQ(Inner(Parse("{}")).value, 5);
}

TEST(Reader, OpensNestedRecordsByTheirGate) {
  const JsonDictionary map = Parse(R"({"null":null,"text":"x","map":{}})");
  const Reader in(map);
  const struct {
    const char* key;
    bool notNull, present, object;
    i64 value;
  } gates[] = {{"missing", false, false, false, 0},
               {"null", false, true, false, 0},
               {"text", true, true, false, 0},
               {"map", true, true, true, 5}};
  for (const auto& each : gates) {
    EXPECT_EQ(static_cast<bool>(in.Rec<Inner>(each.key)), each.notNull) << each.key;
    EXPECT_EQ(static_cast<bool>(in.Rec<Inner>(each.key, When::Object)), each.object) << each.key;
    const Shared<Inner> present = in.Rec<Inner>(each.key, When::Present);
    ASSERT_EQ(static_cast<bool>(present), each.present) << each.key;
    if (present) EXPECT_EQ(present->value, each.value) << each.key;
  }
  EXPECT_THROW((void)in.Rec<Inner>("missing")->value, platform::MissingReference);
}

TEST(Reader, ReadsListsInOrder) {
  const JsonDictionary map = Parse(R"({"records":[{"value":1},7,{}],"texts":["a",1,null],"map":{"a":1}})");
  const Reader in(map);
  const List<Inner> records = in.Recs<Inner>("records");
  ASSERT_EQ(records.size(), 3);
  EXPECT_EQ(records[0]->value, 1);
  EXPECT_EQ(records[1]->value, 0);
  EXPECT_EQ(records[2]->value, 5);
  EXPECT_THROW(records[3], std::out_of_range);
  EXPECT_THAT(*in.Items<std::string>("texts"), ElementsAre("a", "1", ""));
  EXPECT_THAT(*in.Items<i32>("texts"), ElementsAre(0, 1, 0));
  EXPECT_FALSE(in.Recs<Inner>("map"));
  EXPECT_TRUE(in.Recs<Inner>("map", Missing::Empty));
  for (const auto& record : in.Recs<Inner>("missing")) FAIL() << record->value;
}

TEST(Reader, TakesTheTimeOfBindingForADateThatIsNone) {
  const platform::VirtualTime time(DateTime(2016, 4, 1, 12));
  platform::Clock::Use(&time);
  const JsonDictionary map =
      Parse(R"({"date":"2016-12-24 18:30:00","zero":"0000-00-00 00:00:00","null":null})");
  const Reader in(map);
  EXPECT_EQ(in.Time("date"), DateTime(2016, 12, 24, 18, 30));
  for (const char* key : {"zero", "null", "missing"})
    EXPECT_EQ(in.Time(key), DateTime(2016, 4, 1, 12)) << key;
  platform::Clock::Use(nullptr);
}

}  // namespace
}  // namespace Korvath
