#include "core/json.h"

#include <gmock/gmock.h>

#include "platform/log.h"

namespace Korvath {
namespace {

using testing::ElementsAre;

struct Warnings : platform::Living {
  std::vector<std::string> heard;
  Warnings() {
    platform::log::Written().Add(this,
                                 [this](const platform::log::Entry& entry) { heard.push_back(entry.text); });
  }
};

TEST(Json, ReadsEveryKindOfValue) {
  const struct {
    const char* text;
    JsonKind kind;
    std::string form;
  } cases[] = {
      {"", JsonKind::Nothing, ""},
      {"abc", JsonKind::Nothing, ""},
      {"null", JsonKind::Nothing, ""},
      {"false", JsonKind::Truth, "False"},
      {"\"あ\"", JsonKind::Text, "あ"},
      {"-12", JsonKind::Integer, "-12"},
      {"9223372036854775807", JsonKind::Integer, "9223372036854775807"},
      {"9223372036854775808", JsonKind::Integer, "0"},
      {"1e3", JsonKind::Integer, "0"},
      {"0.50", JsonKind::Double, "0.5"},
      {"1.0e20", JsonKind::Double, "1E+20"},
      {"{\"a\":[1, null]}", JsonKind::Dictionary, "{\"a\":[1,null]}"},
      {"[]", JsonKind::Collection, "[]"},
  };
  for (const auto& each : cases) {
    const JsonObject value = Json::Deserialize(each.text);
    EXPECT_EQ(value.Kind(), each.kind) << each.text;
    EXPECT_EQ(value.ToString(), each.form) << each.text;
    EXPECT_EQ(value.IsPrimitive(), each.kind != JsonKind::Dictionary && each.kind != JsonKind::Collection);
  }
}

TEST(Json, ARepeatedKeyKeepsItsPlaceAndTakesTheLastValue) {
  const JsonDictionary twice =
      Json::Deserialize(R"([{"a":1,"b":5,"a":2,"c":6}, {"a":1,"b":5,"a":3,"c":7}])")[1].Dictionary();
  EXPECT_EQ(Json::Serialize(JsonObject(twice)), R"({"a":3,"b":5,"c":7})");
  EXPECT_EQ(twice.GetObject("c").As<int>(), 7);
}

// Maps of one answer share their keys as far as they agree.
TEST(Json, MapsWithLikeKeysStayApart) {
  const std::string text =
      R"([{"a":1,"b":2},{"a":3},{"a":4,"c":5},{},{"b":6,"a":7},{"a":8,"b":{"a":9}},{"a":10,"b":11}])";
  const JsonObject list = Json::Deserialize(text);
  EXPECT_EQ(list.ToString(), text);
  JsonDictionary first = list[0].Dictionary();
  first.AddObject("c", 12);
  first.Set("a", "x");
  EXPECT_EQ(list[0].ToString(), R"({"a":"x","b":2,"c":12})");
  EXPECT_EQ(list[6].ToString(), R"({"a":10,"b":11})");
}

TEST(JsonObject, ConvertsByWayOfItsText) {
  const struct {
    JsonObject value;
    bool truth;
    std::int64_t integer;
    double decimal;
  } cases[] = {
      {nullptr, false, 0, 0},
      {1, true, 1, 1},
      {" 1 ", true, 1, 1},
      {" true", true, 0, 0},
      {"TRUE", true, 0, 0},
      {true, true, 0, 0},
      {false, false, 0, 0},
      {"false", false, 0, 0},
      {"abc", false, 0, 0},
      {"", false, 0, 0},
      {0, false, 0, 0},
      {12, true, 12, 12},
      {"12", true, 12, 12},
      {2.0, true, 2, 2},
      {2.5, false, 0, 2.5},
      {0.5f, false, 0, 0.5},
      {std::int64_t{1} << 32, false, std::int64_t{1} << 32, 4294967296.0},
      {"1,000", false, 0, 1000},
      {"1,000.5", false, 0, 1000.5},
      {"0x10", false, 0, 0},
      {JsonDictionary::Of({{"a", 1}}), false, 0, 0},
      {JsonCollection::Of({1}), false, 0, 0},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(each.value.As<bool>(), each.truth) << each.value.ToString();
    EXPECT_EQ(each.value.As<std::int64_t>(), each.integer) << each.value.ToString();
    EXPECT_EQ(each.value.As<double>(), each.decimal) << each.value.ToString();
  }
  EXPECT_EQ(JsonObject(300).As<std::uint8_t>(), 0);
  EXPECT_EQ(JsonObject("-1").As<std::uint64_t>(), 0);
  EXPECT_EQ(JsonObject(-1).As<std::uint64_t>(), 0);
  EXPECT_EQ(JsonObject(1e300).As<float>(), 0);
}

TEST(JsonObject, ForgivesAWrongKeyKindOrPosition) {
  JsonObject map = Json::Deserialize(R"({"a":[1,2],"n":null})");
  EXPECT_EQ(map["a"][1].As<int>(), 2);
  for (const JsonObject& nothing :
       {map["b"], map["n"], map["a"][2], map["a"][-1], map["a"]["x"], map[0], map["b"]["c"][1]}) {
    EXPECT_TRUE(nothing.IsNothing());
  }
  EXPECT_TRUE(map["a"].Dictionary().IsNothing());
  EXPECT_TRUE(map.Collection().IsNothing());
  map.Replace("b", 1);
  map["a"].Replace(2, 1);
  EXPECT_EQ(map.ToString(), R"({"a":[1,2],"n":null})");
  map["a"].Replace(1, "x");
  map.Replace("n", 3);
  EXPECT_EQ(map.ToString(), R"({"a":[1,"x"],"n":3})");
}

TEST(JsonDictionary, KnowsMissingFromNull) {
  Warnings warnings;
  const JsonDictionary map = Json::Deserialize(R"({"n":null,"t":"0","i":7})").Dictionary();
  EXPECT_TRUE(map.ContainsKey("n"));
  EXPECT_TRUE(map.At("n").IsNothing());
  EXPECT_THROW(map.At("x"), std::out_of_range);
  EXPECT_TRUE(map.GetObject("x").IsNothing());
  EXPECT_THAT(warnings.heard, ElementsAre());

  EXPECT_EQ(map.GetValue("n", 7), 7);
  EXPECT_EQ(map.GetValue("x", "0"), "0");
  EXPECT_EQ(map.GetValue("x", true), true);
  EXPECT_THAT(warnings.heard,
              ElementsAre("'n' is not valid key.", "'x' is not valid key.", "'x' is not valid key."));
  EXPECT_EQ(map.GetValue("t", true), false);
  EXPECT_EQ(map.GetValue("i", ""), "7");
  EXPECT_EQ(map.GetValue("i", -1), 7);
}

TEST(JsonDictionary, KeepsTheFirstOfTwoAddedValues) {
  Warnings warnings;
  JsonDictionary map;
  EXPECT_TRUE(map.IsNothing());
  map.AddObject("a", 1);
  map.AddObject("a", 2);
  EXPECT_EQ(map.GetObject("a").As<int>(), 1);
  EXPECT_THAT(warnings.heard, ElementsAre("add same key to dictionary. 'a' is exists."));
  EXPECT_FALSE(JsonDictionary::Of({}).IsNothing());
}

TEST(Json, WritesPlainTrees) {
  const JsonObject tree = JsonCollection::Of(
      {7, std::int64_t{1} << 40, true, nullptr, 0.1f, 0.1, 1.0 / 3, 1e300, "a\"\\\b\f\n\r\t/\x7F\x01", "あ😀",
       JsonDictionary::Of({{"resource_1", 5}}), JsonCollection::Of({})});
  const std::string text = Json::Serialize(tree);
  EXPECT_EQ(text,
            R"([7,1099511627776,true,null,0.1,0.1,0.33333333333333331,1E+300,"a\"\\\b\f\n\r\t/\u007f\u0001",)"
            R"("\u3042\ud83d\ude00",{"resource_1":5},[]])");
  EXPECT_EQ(Json::Deserialize(text)[9].ToString(), "あ😀");
}

TEST(Json, WritesTheMembersOfADictionaryAsTexts) {
  EXPECT_EQ(
      Json::Serialize(JsonDictionary::Of({{"i", 5}, {"f", 0.5f}, {"t", true}, {"s", "x"}, {"n", nullptr}})),
      R"({"i":"5","f":"0.5","t":"True","s":"x","n":null})");
  EXPECT_EQ(Json::Serialize(JsonCollection::Of({1})), R"(["1"])");
}

}  // namespace
}  // namespace Korvath
