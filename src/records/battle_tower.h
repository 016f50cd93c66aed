#pragma once
#include "platform/geometry.h"
#include "records/battle_unit.h"
#include "records/deck.h"
#include "records/shop.h"

namespace Korvath::Models {

// What a floor of the tower gives.
struct Prize : Model {
  struct Constants {
    static constexpr i64 PrizeTypeNormal = 1, PrizeTypeSpecial = 2;
  };

  explicit Prize(const JsonDictionary& from = {});
  platform::Color GetQuentityColor() const;

  i64 itemId = in.I64("item_id");
  std::string itemName = in.Str("item_name");
  i64 itemIconId = in.I64("item_icon_id");
  i32 prizeType = in.I32("prize_type");
  i64 quantity = in.I64("quantity");
  std::string prizeColor = in.Str("prize_color", "white");
};

// One floor.
struct BattleTowerInfo : Model {
  struct Constants {
    static constexpr i32 StatusNone = 0, StatusNow = 1, StatusClear = 2;
  };

  explicit BattleTowerInfo(const JsonDictionary& from = {});
  i64 battleTowerId = in.I64("battle_tower_id");
  i32 towerNumber = in.I32("tower_number");
  i32 deckBackgroundId = in.I32("deck_background_id");
  i32 status = in.I32("status");
  List<Prize> prizeList = in.Recs<Prize>("prizes");
  i64 specialEffectId = in.I32("special_effect_id");
  i32 prizeCampaignFlg = in.I32("prize_campaign_flg");
};

// The whole tower.
struct BattleTowerTop : Model {
  // The enemies on the player's floor.
  struct Monster : Model {
    using Model::Model;
    i64 battleTowerId = in.I64("battle_tower_id");
    i32 towerNumber = in.I32("tower_number");
    std::string specialEffectDescription = in.Str("special_effect_description");
    List<MonstorCard> monsterList = in.Recs<MonstorCard>("monsters", Missing::Empty);
  };

  // How the player did last season.
  struct LastResult : Model {
    using Model::Model;
    i64 rank = in.I64("rank");
    std::string nickName = in.Str("nickname");
    i64 completeTowerNumber = in.I64("complete_tower_number");
  };

  explicit BattleTowerTop(const JsonDictionary& from = {});
  void UpdateAmuletsCount(i64 count) { amuletsCount = count; }

  i64 amuletsCount = in.I64("amulets_count");  // what the tower's shop is paid with
  i64 resetRestTime = in.I64("reset_rest_time");
  std::string startDate = in.Str("start_date");
  std::string endDate = in.Str("end_date");
  List<BattleTowerInfo> towerList = in.Recs<BattleTowerInfo>("towers", Missing::Empty);
  Shared<Monster> monster = in.Rec<Monster>("monster");
  i32 weeklyResetFlag = in.I32("weekly_reset_flag");
  i32 dailyResetFlag = in.I32("daily_reset_flag");
  i32 crewConfirmed = in.I32("crew_confirmed");
  std::string resetAt = in.Str("reset_at");
  Shared<LastResult> lastResult = in.Rec<LastResult>("last_result");
  i32 towerNumberRecord = in.I32("tower_number_record");
  bool isInitialAccess = in.IsOneInt("initial_access");
};

// A hero that the tower's crew has on loan.
struct BattleTowerCrew : Model {
  explicit BattleTowerCrew(const JsonDictionary& from = {});
  i64 cardSeqId = in.I64("card_seq_id");
  i64 durationId = in.I64("duration_id");
  i64 hp = in.I64("hp");
  i32 confirmed = in.I32("confirmed");
};

struct BattleTowerDeck : Model {
  using EventEquipmentActivateId = Deck::EventEquipmentActivateId;

  explicit BattleTowerDeck(const JsonDictionary& from = {});
  bool IsFull() const { return cards.size() > 4; }
  std::string GetDeckLevelAvg() const;
  std::string GetDeckLevelSum() const;

  i32 deckIndex = in.I32("deck_index");
  std::string strategyId = in.Str("strategy_id", "0");
  std::string strategyName = in.Str("strategy_name");
  bool skipFlag = in.Flag("skip_flag");
  i64 skipTowerNumber = in.I64("skip_tower_number");
  List<Card> cards = in.Recs<Card>("cards", Missing::Empty);
  List<EventEquipmentActivateId> eventEquipmentActivateIds =
      in.Recs<EventEquipmentActivateId>("event_equipment_activate_ids", Missing::Empty);

 private:
  i64 LevelSum() const;
};

struct BattleTowerRankingInfo : Model {
  struct Constants {
    static constexpr i32 DataStatusNon = 0, DataStatusAggregate = 1, DataStatusReferable = 2;
  };

  struct RankingChara : Model {
    using Model::Model;
    i64 userId = in.I64("user_id", -1);
    i32 ranking = in.I32("rank");
    i32 level = in.I32("user_level");
    std::string nickname = in.Str("nickname");
    i32 completeTowerNumber = in.I32("complete_tower_number");
    i64 cardId = in.I64("main_card_id");
    i64 round = in.I64("round_count");
    i64 rarity = in.I64("rarity");
    i32 colorType = in.I32("color_type");
    bool anonymousFlag = in.Flag("anonymous_flag");
  };

  explicit BattleTowerRankingInfo(const JsonDictionary& from = {});
  i32 dataStatus = in.I32("data_status");
  // Nothing until the ranks are counted.
  Shared<RankingChara> myChara;
  List<RankingChara> charas;
};

// How the player left a floor.
struct BattleTowerResultInfo : Model {
  explicit BattleTowerResultInfo(const JsonDictionary& from = {});
  i64 battleTowerId = in.I64("battle_tower_id");
  i32 towerNumber = in.I32("tower_number");
  i32 deckBackgroundId = in.I32("deck_background_id");
  List<Prize> prizeList = in.Recs<Prize>("prizes");
  std::string specialEffectDescription = in.Str("special_effect_description");
  i64 nextBattleTowerId = in.I64("next_battle_tower_id");
  i32 isDeadCard = in.I32("is_dead_card");
  List<Card> cardList = in.Recs<Card>("cards");
  i32 isNext = in.I32("is_next");
  i32 maxTowerNumber = in.I32("max_tower_number");
  List<Prize> skipPrizes = in.Recs<Prize>("skip_prizes");
  i32 towerNumberRecord = in.I32("tower_number_record");
  i32 totalRoundCount = in.I32("total_round_count");
  i32 prizeCampaignFlg = in.I32("prize_campaign_flg");
};

struct BattleTowerShop : Shop {
  using Shop::Shop;
};

}  // namespace Korvath::Models
