/*
 * Covers an expedition from offer to outcome. ExpeditionModel describes one on offer,
 * QuestExpedition gathers the offers by tab along with the decks that are away, and
 * ExpeditionFinish holds the result and the rewards. All of them fill their fields from JSON on
 * construction; afterwards UpdateStatusList can renew the list of running expeditions without
 * reloading the offers.
 */
#pragma once
#include "records/deck.h"
#include "records/quest_finish.h"

namespace Korvath::Models {

// An expedition on offer.
struct ExpeditionModel : Model {
  // Serves for both success and great success, which differ only in the list that holds it.
  struct SuccessPrize : Model {
    using Model::Model;
    i32 displayOrder = in.I32("display_order");
    // Resources and items have separate quantities, so pick the one that belongs to the kind of
    // prize being shown.
    i32 resourceNumber = in.I32("resource_number");
    // The ids here are text with "0" as fallback, so an absent id is not an empty string.
    std::string itemId = in.Str("item_id", "0");
    std::string iconId = in.Str("icon_id", "0");
    i32 resourceQuantity = in.I32("resource_quantity");
    i32 itemQuantity = in.I32("item_quantity");
    std::string itemName = in.Str("item_name", "0");
  };

  explicit ExpeditionModel(const JsonDictionary& from = {});
  std::string expeditionId = in.Str("expedition_id", "0");
  std::string expeditionName = in.Str("expedition_name");
  i32 badge = in.I32("badge");
  i32 difficulty = in.I32("difficulty");
  // Decides which tab list of QuestExpedition takes the expedition in.
  i32 tabId = in.I32("tab_id");
  i64 needMoney = in.I64("need_money");
  i64 needTime = in.I64("need_time");
  std::string areaName = in.Str("area_name");
  std::string mapImage = in.Str("map_image", "0");
  // The member's spelling differs from its JSON key, so a search for one does not find the other.
  std::string discription = in.Str("description");
  List<std::string> conditions = in.Items<std::string>("conditions", Missing::Empty);
  List<SuccessPrize> greatSuccessPrizes = in.Recs<SuccessPrize>("great_success_prize", Missing::Empty);
  List<SuccessPrize> successPrizes = in.Recs<SuccessPrize>("success_prize", Missing::Empty);
};

// All expeditions on offer, and the decks that are away.
struct QuestExpedition : Model {
  struct Constants {
    // These match ExpeditionModel::tabId; a fifth tab would need a constant here and a list of its
    // own below.
    static constexpr i32 TabType1 = 1, TabType2 = 2, TabType3 = 3, TabType4 = 4;
    // Badges start at 0 for none, while the tabs, difficulties and states start at 1.
    static constexpr i32 BadgeTypeNon = 0, BadgeTypeNew = 1, BadgeTypeSuccess = 2, BadgeTypeGreat = 3;
    static constexpr i32 DifficultyType1 = 1, DifficultyType2 = 2, DifficultyType3 = 3, DifficultyType4 = 4;
    static constexpr i32 ResourceType1 = 1, ResourceType2 = 2, ResourceType3 = 3, ResourceType4 = 4;
    static constexpr i32 StateTypePlay = 1, StateTypeEnd = 2;
    static constexpr i32 ProbabilityTypeLow = 1, ProbabilityTypeMid = 2, ProbabilityTypeHigh = 3;
    static constexpr i32 JobCheckNg = 0, JobCheckOk = 1;
  };

  struct Status : Model {
    using Model::Model;
    std::string expeditionId = in.Str("expedition_id", "0");
    std::string expeditionName = in.Str("expedition_name");
    i32 tabId = in.I32("tab_id");
    // Can be null, so test it before reading the heroes.
    Shared<Deck> deck = in.Rec<Deck>("deck", When::Object);
    i32 state = in.I32("state");
    std::string situation = in.Str("situation");
    i64 needTime = in.I64("need_time");
    // Unlike completeAt, which names a point in time, this is an amount that was right when the
    // JSON was made and does not count down by itself.
    i64 restTime = in.I64("rest_time");
    platform::DateTime completeAt = in.Time("complete_at");
  };

  explicit QuestExpedition(const JsonDictionary& from = {});
  void UpdateStatusList(const JsonCollection& running);
  // Tells the player later of each deck that comes back.
  static void LocalNotificationExpeditions(const List<Status>& running);

  // Must stay above the four tab lists, which are filtered from it during construction.
  List<ExpeditionModel> expeditions = in.Recs<ExpeditionModel>("expeditions", Missing::AlwaysEmpty);
  // Each tab is filtered once, so replacing expeditions later does not change it. An expedition
  // whose tabId is 7, say, lands in no tab and is found only in the full list.
  List<ExpeditionModel> tab1Expeditions = OfTab(Constants::TabType1);
  List<ExpeditionModel> tab2Expeditions = OfTab(Constants::TabType2);
  List<ExpeditionModel> tab3Expeditions = OfTab(Constants::TabType3);
  List<ExpeditionModel> tab4Expeditions = OfTab(Constants::TabType4);
  List<Status> status = in.Recs<Status>("status", Missing::AlwaysEmpty);

 private:
  List<ExpeditionModel> OfTab(i32 tabId) const;
};

// How an expedition ended.
struct ExpeditionFinish : Model {
  struct Constants {
    // Results start at 1, so a resultId of 0 matches none of them.
    static constexpr i32 ExpeditionResultFailure = 1, ExpeditionResultSuccess = 2,
                         ExpeditionResultGreatSuccess = 3;
  };

  // A fixed set of four amounts, one field per resource, used for both the regular reward and the
  // bonus.
  struct Resource : Model {
    using Model::Model;
    i64 resource1 = in.I64("resource_1");
    i64 resource2 = in.I64("resource_2");
    i64 resource3 = in.I64("resource_3");
    i64 resource4 = in.I64("resource_4");
  };

  struct Prize : Model {
    using Model::Model;
    i64 itemId = in.I64("item_id");
    std::string itemName = in.Str("item_name");
    i64 iconId = in.I64("icon_id");
    // Read from item_quantity, not from a key named like the member.
    i64 quantity = in.I64("item_quantity");
  };

  explicit ExpeditionFinish(const JsonDictionary& from = {});
  std::string expeditionId = in.Str("expedition_id", "0");
  std::string expeditionName = in.Str("expedition_name");
  i32 deckIndex = in.I32("deck_index");
  i32 resultId = in.I32("result_id");
  // Not read from the JSON: it stays 0 until other code sets it.
  i64 questId = 0;
  i64 playerExp = in.I64("player_exp");
  i64 cardExp = in.I64("card_exp");
  // The reward and the bonus are separate records and either can be null, so a total has to add
  // them field by field after checking both.
  Shared<Resource> prizeResource = in.Rec<Resource>("prize_resource", When::Object);
  Shared<Resource> bonusResource = in.Rec<Resource>("bonus_resource", When::Object);
  List<Prize> getPrizes = in.Recs<Prize>("prize_item", Missing::Empty);
  Shared<QuestFinish::UserLevel> userLevel = in.Rec<QuestFinish::UserLevel>("user_level", When::Object);
  Shared<DropCard> dropCard = in.Rec<DropCard>("drop_card", When::Object);
  List<GrowthCard> growthCardList = in.Recs<GrowthCard>("growth_cards", Missing::Empty);
  List<EventPointPrize> eventPointPrizes = in.Recs<EventPointPrize>("event_point_prizes", Missing::Empty);
};

}  // namespace Korvath::Models
