/*
 * Feeds texts to the JSON reader and compares the events it reports, written down as one line of
 * words, with the expected line. The listener adds a word for each event in the order of the
 * calls, so order, nesting and repeated keys all show in the result. Texts that are not exactly
 * one complete value must be refused.
 */
#include "platform/json_reader.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

// Writes down what it hears.
struct Listener final : JsonEvents {
  std::string heard;
  void Null() override { heard += "null "; }
  void Truth(bool value) override { heard += value ? "yes " : "no "; }
  // Whole numbers and numbers given as text are both written with #, so the expected lines do not
  // tell which of the two events came.
  void Whole(std::int64_t number) override { heard.append("#").append(std::to_string(number)) += ' '; }
  void Number(std::string_view text) override { heard.append("#").append(text) += ' '; }
  void String(std::string_view text) override { heard.append("'").append(text) += "' "; }
  void BeginObject() override { heard += "{ "; }
  void Key(std::string_view name) override { heard.append(name) += ": "; }
  void EndObject() override { heard += "} "; }
  void BeginList() override { heard += "[ "; }
  void EndList() override { heard += "] "; }
};

std::string Read(std::string_view text) {
  Listener listener;
  // Events may already have been heard before an error is found; they are dropped, and only the
  // refusal counts.
  return ReadJson(text, listener) ? listener.heard : "refused";
}

TEST(JsonReader, TellsEverythingInTheOrderOfTheText) {
  const std::pair<std::string, std::string> cases[] = {
      {R"( {"b" : 1, "a":[ ], "b":{}, "":[true ,false,null, "x"]} )",
       "{ b: #1 a: [ ] b: { } : [ yes no null 'x' ] } "},
      {"[1.0, -0, 1e3, 2E-2, 12345678901234567890]", "[ #1.0 #-0 #1e3 #2E-2 #12345678901234567890 ] "},
      {R"(["\"\\\/\b\f\n\r\t", "\u3042あ\ud83d\ude00", "\u0000"])",
       std::string("[ '\"\\/\b\f\n\r\t' 'ああ😀' '") + '\0' + "' ] "},
      {R"({"\u0061\n":"{[,:]}"})", "{ a\n: '{[,:]}' } "},
      {R"(["\ud83d", "\ude00x", "\ud83d\u0041"])", "[ '\uFFFD' '\uFFFDx' '\uFFFDA' ] "},
      {"\xEF\xBB\xBF\"marked\"", "'marked' "},
      {"\"\xFFx\xE3\x81\"", "'\uFFFDx\uFFFD\uFFFD' "},
      {"false", "no "},
      {"[7, 10 ,99999999,100000000,0]", "[ #7 #10 #99999999 #100000000 #0 ] "},
      {" 12\n", "#12 "},
  };
  for (const auto& [text, heard] : cases) EXPECT_EQ(Read(text), heard) << text;
}

TEST(JsonReader, RefusesWhatIsNotOneWholeText) {
  // A zero byte after a number must be refused too; the length of 2 is given because the string
  // would otherwise end before it and be a valid 1. The last two texts open 100,000 lists without
  // closing them: such depth has to end in a refusal, not in a crash.
  const std::string cases[] = {"",
                               " ",
                               "\xEF\xBB\xBF",
                               "abc",
                               "nul",
                               "nulll",
                               "{",
                               "}",
                               "[",
                               "]",
                               "[1",
                               "[1,",
                               "[1,]",
                               "[,1]",
                               "[1 2]",
                               "[1]]",
                               "[] []",
                               "1 2",
                               "{\"a\"}",
                               "{\"a\":}",
                               "{\"a\":1,}",
                               "{\"a\" 1}",
                               "{a:1}",
                               "{1:1}",
                               "{\"a\":1]",
                               "[1}",
                               "\"cut",
                               "\"a\"b",
                               "\"\\",
                               "\"\\x\"",
                               "\"\\u12\"",
                               "\"\\u12g4\"",
                               "\"\\u-123\"",
                               "\"\n\"",
                               "01",
                               "+1",
                               "-",
                               ".5",
                               "1.",
                               "1e",
                               "1e+",
                               "0x10",
                               "NaN",
                               "- 1",
                               "[1x, 10000000]",
                               "[1:, 10000000]",
                               "[1/2, 10000000]",
                               "[00, 10000000]",
                               "1\v",
                               ":",
                               ",",
                               std::string("1\0", 2),
                               std::string(100'000, '['),
                               "{\"a\":" + std::string(100'000, '[')};
  // Only the first 50 characters go into the message, because two of the texts are over 99,999
  // characters long.
  for (const std::string& text : cases) EXPECT_EQ(Read(text), "refused") << text.substr(0, 50);
}

}  // namespace
}  // namespace platform
