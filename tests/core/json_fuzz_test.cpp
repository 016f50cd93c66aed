/*
 * Feeds 20,000 damaged JSON texts to the reader and checks that each is either refused or read
 * into a value that can be written, read again and turned into a record without an exception.
 * Damage makes the texts from a few whole ones, and the test takes them one by one.
 */
#include <gtest/gtest.h>

#include <random>

#include "core/json.h"
#include "platform/log.h"
#include "records/card_box_all.h"

namespace Korvath {
namespace {

// Damages real texts at random, the same way in every run.
class Damage {
 public:
  // Takes one of the whole texts and damages it up to five times, each time on top of the last.
  // About one text in six gets no damage at all, so the good path is tried as well.
  std::string Next() {
    std::string text(kTexts[Below(std::size(kTexts))]);
    for (std::size_t times = Below(6); times > 0; --times) {
      // The added 1 lets at be the very end of the text and keeps the limit above 0 when the text
      // has become empty. With 10 characters and at 7, length is 0 to 3.
      const std::size_t at = Below(text.size() + 1), length = Below(text.size() - at + 1);
      switch (Below(6)) {
        case 0:
          // at may be one past the last character, where there is nothing to replace.
          if (at < text.size()) text[at] = static_cast<char>(Below(256));
          break;
        case 1:
          text.erase(at, length);
          break;
        case 2:
          text.insert(at, text.substr(at, length));
          break;
        case 3:
          text.resize(at);
          break;
        case 4:
          text.insert(at, kPieces[Below(std::size(kPieces))]);
          break;
        case 5:
          // Up to 399 times the same character: brackets nest deeply, nines make a huge number,
          // and backslashes and quotes upset the strings.
          text.insert(at, std::string(Below(400), "[{\" 9\\"[Below(6)]));
          break;
      }
    }
    return text;
  }

 private:
  static constexpr std::string_view kTexts[] = {
      R"({"cards":[{"card_seq_id":7,"card_id":"10325001","card_name":"霧の剣士","rarity":3,"leader":true,)"
      R"("skills":[{"active_skill_id":5},{"passive_skill_id":"6"}],"equipments":[{"card":{"hp":1.50}}],)"
      R"("base":{"attack":12}},{"card_seq_id":8,"card_type":8,"card_id":10325002}],"crows":[]})",
      R"([1,-0.5,1e3,12345678901234567890,"\u3042\ud83d\ude00\n",null,true,{"a":1,"b":[],"a":{}}])",
      R"({"":{"":{"":[[[["deep"]]]]}}})",
  };
  // Pieces of JSON that are right in one place and wrong in another, and bytes that are not valid
  // UTF-8, such as a lone \xFF.
  static constexpr std::string_view kPieces[] = {",",
                                                 ":",
                                                 "{",
                                                 "}",
                                                 "[",
                                                 "]",
                                                 "\"",
                                                 "\"a\":",
                                                 "null",
                                                 "true",
                                                 "-",
                                                 "1.5e+9",
                                                 "\\u",
                                                 "\\ud83d",
                                                 "\xEF\xBB\xBF",
                                                 "\xFF",
                                                 "\xF0\x9F",
                                                 "\xED\xA0\x80",
                                                 "{\"cards\":",
                                                 "0",
                                                 ".",
                                                 " "};

  // limit must not be 0, as it is the divisor.
  std::size_t Below(std::size_t limit) { return chance_() % limit; }
  // The fixed seed makes a failure come back in the next run.
  std::mt19937 chance_{20160401};
};

TEST(JsonFuzz, DamagedTextsAreReadOrRefused) {
  // Refused texts are expected here by the thousand, so the log is silent until the end.
  platform::log::Enable(false);
  Damage damage;
  int read = 0;
  for (int i = 0; i < 20'000; ++i) {
    const std::string text = damage.Next();
    const JsonObject value = Json::Deserialize(text);
    // To refuse a text is a good answer; only what was read is checked further.
    if (value.IsNothing()) continue;
    ++read;
    // The first writing may change a number ("1E+20" reads as 0); from then on nothing is lost.
    const std::string once = Json::Serialize(Json::Deserialize(Json::Serialize(value)));
    ASSERT_EQ(Json::Serialize(Json::Deserialize(once)), once) << text;
    // The value may be a list or a number as well, and the record has to bear that too.
    ASSERT_NO_THROW(Models::CardBoxAll{value.Dictionary()}) << text;
  }
  // If nearly everything were refused, the checks above would hardly run and the test would pass
  // for nothing.
  EXPECT_GT(read, 2'000);
  platform::log::Enable(true);
}

}  // namespace
}  // namespace Korvath
