#include "records/battle_tower.h"

#include <gtest/gtest.h>

#include "records/field_rows.h"
#include "support/quiet.h"

namespace Korvath::Models {
namespace {

// clang-format off
TEST(BattleTowerFields, ReadTheirOwnKeys) {
  {
    using R = Prize;
    Fields<R>()
      (&R::itemId, "item_id")(&R::itemName, "item_name")(&R::itemIconId, "item_icon_id")
      (&R::prizeType, "prize_type")(&R::quantity, "quantity")
      (&R::prizeColor, "prize_color", "white").Check();
  }
  {
    using R = BattleTowerTop;
    Fields<R>()
      (&R::resetRestTime, "reset_rest_time")(&R::startDate, "start_date")(&R::endDate, "end_date")
      (&R::towerList, "towers", Missing::Empty)(&R::monster, "monster")
      (&R::weeklyResetFlag, "weekly_reset_flag")(&R::dailyResetFlag, "daily_reset_flag")
      (&R::crewConfirmed, "crew_confirmed")(&R::resetAt, "reset_at")(&R::lastResult, "last_result")
      (&R::towerNumberRecord, "tower_number_record")(&R::amuletsCount, "amulets_count").Check();
  }
  {
    using R = BattleTowerTop::Monster;
    Fields<R>()
      (&R::battleTowerId, "battle_tower_id")(&R::towerNumber, "tower_number")
      (&R::specialEffectDescription, "special_effect_description")
      (&R::monsterList, "monsters", Missing::Empty).Check();
  }
  {
    using R = BattleTowerTop::LastResult;
    Fields<R>()
      (&R::rank, "rank")(&R::nickName, "nickname")
      (&R::completeTowerNumber, "complete_tower_number").Check();
  }
  {
    using R = BattleTowerInfo;
    Fields<R>()
      (&R::battleTowerId, "battle_tower_id")(&R::towerNumber, "tower_number")
      (&R::deckBackgroundId, "deck_background_id")(&R::status, "status")(&R::prizeList, "prizes")
      (&R::prizeCampaignFlg, "prize_campaign_flg").Check();
  }
  {
    using R = BattleTowerCrew;
    Fields<R>()
      (&R::cardSeqId, "card_seq_id")(&R::durationId, "duration_id")(&R::hp, "hp")
      (&R::confirmed, "confirmed").Check();
  }
  {
    using R = BattleTowerDeck;
    Fields<R>()
      (&R::deckIndex, "deck_index")(&R::strategyId, "strategy_id", "0")(&R::strategyName, "strategy_name")
      (&R::skipFlag, "skip_flag")(&R::skipTowerNumber, "skip_tower_number")
      (&R::cards, "cards", Missing::Empty)
      (&R::eventEquipmentActivateIds, "event_equipment_activate_ids", Missing::Empty).Check();
  }
  {
    using R = BattleTowerRankingInfo;
    Fields<R>()
      (&R::dataStatus, "data_status").Check();
  }
  {
    using R = BattleTowerRankingInfo::RankingChara;
    Fields<R>()
      (&R::userId, "user_id", -1)(&R::ranking, "rank")(&R::level, "user_level")(&R::nickname, "nickname")
      (&R::completeTowerNumber, "complete_tower_number")(&R::cardId, "main_card_id")
      (&R::round, "round_count")(&R::rarity, "rarity")(&R::colorType, "color_type")
      (&R::anonymousFlag, "anonymous_flag").Check();
  }
  {
    using R = BattleTowerResultInfo;
    Fields<R>()
      (&R::battleTowerId, "battle_tower_id")(&R::towerNumber, "tower_number")
      (&R::deckBackgroundId, "deck_background_id")(&R::prizeList, "prizes")
      (&R::specialEffectDescription, "special_effect_description")(&R::isDeadCard, "is_dead_card")
      (&R::cardList, "cards")(&R::isNext, "is_next")(&R::maxTowerNumber, "max_tower_number")
      (&R::skipPrizes, "skip_prizes")(&R::towerNumberRecord, "tower_number_record")
      (&R::totalRoundCount, "total_round_count")(&R::prizeCampaignFlg, "prize_campaign_flg").Check();
  }
}
// clang-format on

JsonDictionary Read(std::string_view text) {
  return Json::Deserialize(text).Dictionary();
}

class BattleTowerTest : public testing::Test {
  const Quiet quiet;
};

TEST_F(BattleTowerTest, RanksAreReadOnceTheyAreCounted) {
  const struct {
    const char* text;
    bool mine;
    i64 others;  // -1 for no list
  } cases[] = {
      {R"({"data_status": 2, "my_rank": {}, "ranking": [{}, {}]})", true, 2},
      {R"({"data_status": 2, "my_rank": 5})", false, 0},
      {R"({"data_status": 1, "my_rank": {}, "ranking": [{}]})", false, -1},
      {"{}", false, -1},
  };
  for (const auto& each : cases) {
    const BattleTowerRankingInfo ranks(Read(each.text));
    EXPECT_EQ(static_cast<bool>(ranks.myChara), each.mine) << each.text;
    EXPECT_EQ(ranks.charas ? i64(ranks.charas.size()) : -1, each.others) << each.text;
  }
}

TEST_F(BattleTowerTest, ADeckSumsUpTheLevelsOfItsHeroes) {
  const struct {
    const char* text;
    std::string average, sum;
    bool full;
  } cases[] = {
      {R"({"cards": [{"level": 10}, {"level": 11}, {"level": 12}]})", "11", "33", false},
      {R"({"cards": [{"level": 10}, {"level": 11}]})", "10", "21", false},
      {R"({"cards": [{"level": 2147483647}, {"level": 2147483647}, {"level": 4294967298}]})", "1431655765",
       "0", false},
      {R"({"cards": [{}, {}, {}, {}]})", "0", "0", false},
      {R"({"cards": [{}, {}, {}, {}, {}]})", "0", "0", true},
      {"{}", "--", "0", false},
  };
  for (const auto& each : cases) {
    const BattleTowerDeck deck(Read(each.text));
    EXPECT_EQ(deck.GetDeckLevelAvg(), each.average) << each.text;
    EXPECT_EQ(deck.GetDeckLevelSum(), each.sum) << each.text;
    EXPECT_EQ(deck.IsFull(), each.full) << each.text;
  }
}

TEST_F(BattleTowerTest, OnlyTheEffectsIdKeepsItsLowHalf) {
  const struct {
    const char* id;
    i64 kept;
  } cases[] = {{"4294967297", 1}, {"2147483648", -2147483648}, {"7", 7}};
  for (const auto& each : cases) {
    const JsonDictionary floor =
        JsonDictionary::Of({{"special_effect_id", each.id}, {"next_battle_tower_id", each.id}});
    EXPECT_EQ(BattleTowerInfo(floor).specialEffectId, each.kept);
    EXPECT_EQ(std::to_string(BattleTowerResultInfo(floor).nextBattleTowerId), each.id);
  }
}

TEST_F(BattleTowerTest, OnlyOneMeansTheFirstAccess) {
  EXPECT_TRUE(BattleTowerTop(Read(R"({"initial_access": 1})")).isInitialAccess);
  for (const char* text : {R"({"initial_access": 0})", R"({"initial_access": 2})", "{}"}) {
    EXPECT_FALSE(BattleTowerTop(Read(text)).isInitialAccess) << text;
  }
}

TEST_F(BattleTowerTest, YellowPrizesShowTheirAmountInYellow) {
  const platform::Color yellow{1, 0.976f, 0.286f, 1}, white{1, 1, 1, 1};
  EXPECT_EQ(Prize(Read(R"({"prize_color": "yellow"})")).GetQuentityColor(), yellow);
  for (const char* text : {R"({"prize_color": "Yellow"})", "{}"}) {
    EXPECT_EQ(Prize(Read(text)).GetQuentityColor(), white) << text;
  }
}

}  // namespace
}  // namespace Korvath::Models
