/*
 * Covers what the home records do beyond reading a key: splitting dates, choosing a recipe,
 * building nested parts and composing a link. Most tests parse a short JSON text with Read,
 * construct a record from the dictionary and compare its members; two build the dictionary
 * directly to control the type of a value. Odd input, such as null or a number in place of an
 * object, is expected to give defaults and not an exception.
 */
#include <gtest/gtest.h>

#include "core/config_service.h"
#include "platform/text.h"
#include "records/history_data.h"
#include "records/login_bonus.h"
#include "records/love.h"
#include "records/mail.h"
#include "records/poster.h"
#include "support/quiet.h"

namespace Korvath::Models {
namespace {

JsonDictionary Read(std::string_view text) {
  return Json::Deserialize(text).Dictionary();
}

class HomeRecordsTest : public testing::Test {
  // The test framework builds a new fixture for each test, so this member lives from before the
  // test body until after it.
  const Quiet quiet;
};

TEST_F(HomeRecordsTest, ALoginBonusNamesItsMonthsAndDays) {
  // Three parts skip the year, two parts are month and day, and a lone part counts as the month
  // with an empty day. Both "-" and "/" separate, spaces are dropped, and digits stay as written,
  // so "4" does not become "04".
  const struct {
    std::string date, month, day;
  } cases[] = {
      {"2017-04-29", "04", "29"},
      {" 2017 - 04 - 29 ", "04", "29"},
      {"2017/4/29", "4", "29"},
      {"4/29", "4", "29"},
      {"2000-00-00", "00", "00"},
      {"soon", "soon", ""},
      {"", "", ""},
  };
  for (const auto& each : cases) {
    const LoginBonus bonus(JsonDictionary::Of({{"start_date", each.date}, {"end_date", each.date}}));
    EXPECT_EQ(bonus.StartDateMonth(), each.month) << each.date;
    EXPECT_EQ(bonus.StartDateDay(), each.day) << each.date;
    EXPECT_EQ(bonus.EndDateMonth(), each.month) << each.date;
    EXPECT_EQ(bonus.EndDateDay(), each.day) << each.date;
  }
}

TEST_F(HomeRecordsTest, ADayGivesTheLastOfItsRecipes) {
  // The last array entry wins, so ids 1 and 2 give "2". An empty array, a bare object or no key
  // leaves the recipe null.
  const struct {
    const char* text;
    std::string recipe;
  } cases[] = {
      {R"({"recipe": [{"recipe_id": 1}, {"recipe_id": 2}]})", "2"},
      {R"({"recipe": []})", "none"},
      {R"({"recipe": {"recipe_id": 1}})", "none"},
      {"{}", "none"},
  };
  for (const auto& each : cases) {
    const LoginBonus::Bonus day(Read(each.text));
    EXPECT_EQ(day.recipe ? day.recipe->recipeId : "none", each.recipe) << each.text;
  }
}

TEST_F(HomeRecordsTest, AMonthlyDayHasUpToTwoItems) {
  // item_1 is an object and is paired with quantity_1. item_2 is the number 7, so no second item
  // is made even though quantity_2 is present.
  const LoginBonus::MonthBonus day(
      Read(R"({"state": 2, "item_1": {"item_id": 5}, "quantity_1": 6, "item_2": 7, "quantity_2": 8})"));
  EXPECT_EQ(day.state, LoginBonus::MonthBonus::State::AlreadyGet);
  EXPECT_EQ(day.item1->item->itemId, 5);
  EXPECT_EQ(day.item1->quantity, 6);
  EXPECT_FALSE(day.item2);
}

TEST_F(HomeRecordsTest, APresentIsOpenedByAOne) {
  // Only 1 counts, as text or as a number. A JSON true does not, so these flags cannot be read as
  // ordinary booleans.
  const struct {
    JsonObject value;
    bool is;
  } cases[] = {{"1", true}, {1, true}, {true, false}, {2, false}, {nullptr, false}};
  for (const auto& each : cases) {
    EXPECT_EQ(Mail(JsonDictionary::Of({{"opened", each.value}})).opened, each.is);
    EXPECT_EQ(ResultOfOpening(JsonDictionary::Of({{"received", each.value}})).received, each.is);
  }
}

TEST_F(HomeRecordsTest, AHistoryHasAllItsParts) {
  // Keys 101 to 108 carry the counts 3 to 10, all different, so two jobs swapped in the record
  // would change the text compared below.
  const HistoryData history(Read(R"({"quest_progress": {"part_id": 1}, "quest_target_count":
      {"rank_1_count": 2}, "collect_card_counts": {"101": {"collect_count": 3}, "102": {"collect_count": 4},
      "103": {"collect_count": 5}, "104": {"collect_count": 6}, "105": {"collect_count": 7},
      "106": {"collect_count": 8}, "107": {"collect_count": 9}, "108": {"collect_count": 10},
      "total": {"total_count": 11}}, "card_quest_count": {"card_id": 12}, "card_leader_quest_count":
      {"card_id": 13}, "card_monster_kill_count": {"card_id": 14}})"));
  const HistoryData::CollectCardCounts& counts = history.collectCardCounts;
  EXPECT_EQ(history.questProgress.partId, 1);
  EXPECT_EQ(history.questTargetCount.rank1Count, 2);
  std::string jobs;
  for (const auto* job : {&counts.swordsman, &counts.demon, &counts.samurai, &counts.heaven, &counts.musician,
                          &counts.shaman, &counts.star, &counts.shinobi, &counts.allChara}) {
    // Writes collected/total for each entry. The jobs have no total and give 3/0 and so on, while
    // allChara comes from "total" and gives 0/11.
    jobs += platform::Format("{0}/{1} ", job->collectCount, job->totalCount);
  }
  EXPECT_EQ(jobs, "3/0 4/0 5/0 6/0 7/0 8/0 9/0 10/0 0/11 ");
  EXPECT_EQ(history.cardQuestCount.cardId, "12");
  EXPECT_EQ(history.cardLeaderQuestCount.cardId, "13");
  EXPECT_EQ(history.cardMonsterKillCount.cardId, "14");

  // Null, a number and absent keys still leave every part usable: names are "0" and counts 0.
  const HistoryData empty(Read(R"({"card_quest_count": null, "collect_card_counts": 5})"));
  EXPECT_EQ(empty.cardQuestCount.cardName, "0");
  EXPECT_EQ(empty.cardLeaderQuestCount.cardName, "0");
  EXPECT_EQ(empty.collectCardCounts.star.totalCount, 0);
}

TEST_F(HomeRecordsTest, ALoveBonusKnowsBothHeroes) {
  // The flat keys ending in _1 and _2 are gathered into two heroes. The second hero's numbers are
  // ten higher, so a value taken from the wrong side shows.
  const LoveBonus bonus(Read(R"({"card_name_1": "a", "card_id_1": 1, "job_id_1": 2, "tribe_1": 3,
      "rarity_1": 4, "color_type_1": 5, "card_name_2": "b", "card_id_2": 11, "job_id_2": 12, "tribe_2": 13,
      "rarity_2": 14, "color_type_2": 15})"));
  std::string heroes;
  for (const auto* hero : {&bonus.charaData1, &bonus.charaData2}) {
    heroes += platform::Format("{0} {1} {2} {3} {4} {5}|", hero->cardName, hero->cardId, hero->jobId,
                               hero->tribe, hero->rarity, hero->colorType);
  }
  EXPECT_EQ(heroes, "a 1 2 3 4 5|b 11 12 13 14 15|");
}

TEST_F(HomeRecordsTest, APosterLinksBelowTheGameServer) {
  // GetUrl takes the server and platform from this shared instance, so both are set before the
  // call. AppUri ends in a slash and the url starts with one, yet the result has a single slash on
  // either side of "android".
  Configs::General& general = ConfigService::Instance().General;
  general.AppUri = "https://game.example/";
  general.OSPlatform = Configs::General::kAndroid;
  EXPECT_EQ(Poster(Read(R"({"url": "/information/5"})")).GetUrl(),
            "https://game.example/android/information/5");
}

}  // namespace
}  // namespace Korvath::Models
