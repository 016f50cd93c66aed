/*
 * Checks the splitting and repairing of UTF-8, the conversion between numbers and text, and the
 * filling of patterns. Most tests run a table of inputs against expected results, and text that is
 * no number has to give nullopt.
 */
#include "platform/text.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

TEST(Text, CountsAndSplitsByCharacter) {
  // A byte that belongs to no valid sequence counts as one character and one UTF-16 unit, and
  // becomes one U+FFFD. In the second case the emoji needs two units, so four characters make 5.
  const struct {
    std::string text;
    std::vector<std::string_view> characters;
    std::size_t utf16;
    std::string valid;
  } cases[] = {
      {"", {}, 0, ""},
      {"aé戦😀", {"a", "é", "戦", "😀"}, 5, "aé戦😀"},
      {"a\xFF\xE6\x88", {"a", "\xFF", "\xE6", "\x88"}, 4, "a\uFFFD\uFFFD\uFFFD"},  // cut short
      {"\xC0\xAF", {"\xC0", "\xAF"}, 2, "\uFFFD\uFFFD"},                           // longer than needed
      {"\xED\xA0\x80", {"\xED", "\xA0", "\x80"}, 3, "\uFFFD\uFFFD\uFFFD"},         // half a pair
      {"\xF4\x90\x80\x80", {"\xF4", "\x90", "\x80", "\x80"}, 4, "\uFFFD\uFFFD\uFFFD\uFFFD"},  // too high
  };
  for (const auto& each : cases) {
    EXPECT_EQ(SplitCharacters(each.text), each.characters) << each.text;
    EXPECT_EQ(CountCharacters(each.text), each.characters.size()) << each.text;
    EXPECT_EQ(CountUtf16(each.text), each.utf16) << each.text;
    EXPECT_EQ(ValidUtf8(each.text), each.valid) << each.text;
  }
}

TEST(Text, WritesNumbers) {
  // Numbers from 1e15 upwards and below 0.0001 are written with an exponent. Fifteen digits are
  // kept, which turns 0.30000000000000004 into 0.3, and a negative zero loses its sign.
  const std::pair<double, std::string> cases[] = {
      {0.5, "0.5"},       {2.0, "2"},         {1e20, "1E+20"},
      {0.00001, "1E-05"}, {0.0001, "0.0001"}, {123456789012345.0, "123456789012345"},
      {1e15, "1E+15"},    {0.1 + 0.2, "0.3"}, {-1.25, "-1.25"},
      {-0.0, "0"},
  };
  for (const auto& [number, text] : cases) EXPECT_EQ(ToText(number), text);
  // A float must not be written as a double, where 0.1f would show as 0.100000001490116.
  EXPECT_EQ(ToText(0.1f), "0.1");
  EXPECT_EQ(ToText(1e7f), "1E+07");
  // This number has no positive counterpart in its type, so it cannot be written by negating it
  // first.
  EXPECT_EQ(ToText(std::numeric_limits<std::int64_t>::min()), "-9223372036854775808");
}

TEST(Text, ReadsWholeNumbersThatFit) {
  // The text has to be a whole number in ASCII digits from end to end. The last one is the largest
  // 64-bit value plus one.
  for (const char* text :
       {"", " ", "+", "-", "--1", "1.0", "1e3", "1,000", "0x10", "1 2", "９", "9223372036854775808"}) {
    EXPECT_EQ(ToInteger<std::int64_t>(text), std::nullopt) << text;
  }
  EXPECT_EQ(ToInteger<std::int64_t>(" +12\n"), 12);
  EXPECT_EQ(ToInteger<std::int64_t>("-9223372036854775808"), std::numeric_limits<std::int64_t>::min());
  EXPECT_EQ(ToInteger<std::uint64_t>("18446744073709551615"), std::numeric_limits<std::uint64_t>::max());
  EXPECT_EQ(ToInteger<std::int8_t>("-128"), -128);
  EXPECT_EQ(ToInteger<std::int8_t>("128"), std::nullopt);
  EXPECT_EQ(ToInteger<std::uint8_t>("300"), std::nullopt);
  // A negative number is refused for an unsigned type and does not wrap round to 255.
  EXPECT_EQ(ToInteger<std::uint8_t>("-1"), std::nullopt);
}

TEST(Text, ReadsDecimals) {
  for (const char* text : {"", "abc", "inf", "nan", "-inf", "0x10", "1.5.", "1,5e", "+-1", "1e999", ","}) {
    EXPECT_EQ(ToDecimal(text), std::nullopt) << text;
  }
  // Commas between digits are skipped here, whereas ToInteger refuses "1,000".
  const std::pair<const char*, double> cases[] = {{" 12 ", 12},  {"0.25", 0.25}, {"+1,000.5", 1000.5},
                                                  {"-.5", -0.5}, {"2E3", 2000},  {"1e-2", 0.01}};
  for (const auto& [text, number] : cases) EXPECT_EQ(ToDecimal(text), number) << text;
}

TEST(Format, FillsPatterns) {
  EXPECT_EQ(Format("{0}-{1}-{0}", 7, "x"), "7-x-7");
  // The zeros set a least width, so 123 is not cut to two digits. The sign does not count towards
  // D3.
  EXPECT_EQ(Format("{0:00}:{1:00}:{2:D3}", 5, 123, -7), "05:123:-007");
  EXPECT_EQ(Format("{0:#,0} {1:#,0} {2:#,0} {3:#,0}", 0, 999, 1234567, -1000), "0 999 1,234,567 -1,000");
  // Halves are rounded away from zero: 0.25 gives 0.3, 2.5 gives 3 and 1234.5 gives 1,235.
  EXPECT_EQ(Format("{0:F1} {1:0.0} {2:F0} {3:#,0}", 0.25, 3, 2.5, 1234.5), "0.3 3.0 3 1,235");
  // Doubled braces stand for single ones, and braces inside an inserted text are not filled again.
  EXPECT_EQ(Format("{{{0}}} {1}", 1.5, std::string("{0}")), "{1.5} {0}");
  EXPECT_EQ(Format("{0:D2}", "text"), "text");
  // A positive width pads on the left, a negative one on the right, and the format is applied
  // before the padding. A width that is no number leaves the placeholder as it was.
  EXPECT_EQ(Format("[{0, 4}|{0,-4}|{0, 8:D3}|{0,x}]", 12), "[  12|12  |     012|{0,x}]");
  // An index without an argument, a name and an open brace stay as written.
  EXPECT_EQ(Format("{1} {x} {", 1), "{1} {x} {");
}

}  // namespace
}  // namespace platform
