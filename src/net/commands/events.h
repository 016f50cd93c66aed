/*
 * Groups the requests of the single events, one struct per event, next to the general Event
 * commands. Several events offer the same shop-like set of lineup, buy and news commands, but each
 * struct repeats it with its own request prefix, and the argument types and retry flags differ in
 * places. Code written for one event therefore can't be moved to another by changing the struct
 * name alone. Apart from GetQuestBadge and three of the GetAllLineup commands, the requests here
 * are Once, including those that only look like reads.
 */
#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct Event {
  static constexpr Once<void()> ConfirmPopup{"Event.confirm_popup"};
  static constexpr Retryable<void()> GetQuestBadge{"Event.get_quest_badge"};
};

struct Event16072701 {
  static constexpr Once<void()> Get{"Event16072701.get"};
  static constexpr Once<void(i32 prizeRank)> GetPrize{"Event16072701.get_prize"};
};

struct Event16092901 {
  static constexpr Once<void()> IsQuestPeriod{"Event16092901.is_quest_period"};
  static constexpr Once<void(i32 category)> GetLineup{"Event16092901.get_lineup"};
  // The arguments are packed as [shopId, quantity, assumedResource]. The first two are both i32,
  // so swapping them compiles and sends the wrong purchase.
  static constexpr Once<void(i32 shopId, i32 quantity, JsonObject assumedResource)> Buy{"Event16092901.buy"};
};

struct Event16101301 {
  static constexpr Once<void()> IsFirstAccess{"Event16101301.is_first_access"};
  static constexpr Once<void()> IsQuestPeriod{"Event16101301.is_quest_period"};
  static constexpr Once<void()> GetEventProgress{"Event16101301.get_event_progress"};
  // Takes no category, unlike the GetLineup of the other events, so it packs an empty argument
  // list.
  static constexpr Once<void()> GetLineup{"Event16101301.get_lineup"};
  static constexpr Once<void(i32 shopId, i32 quantity, JsonObject assumedResource)> Buy{"Event16101301.buy"};
};

struct Event16111701 {
  static constexpr Once<void()> GetEventData{"Event16111701.get_event_data"};
};

struct Event16121501 {
  static constexpr Once<void()> IsQuestPeriod{"Event16121501.is_quest_period"};
  static constexpr Once<void(i32 category)> GetLineup{"Event16121501.get_lineup"};
  static constexpr Once<void(i32 shopId, i32 quantity, JsonObject assumedResource)> Buy{"Event16121501.buy"};
};

struct Event16122101 {
  static constexpr Once<void()> IsCompleteMagicQuantity{"Event16122101.is_complete_magic_quantity"};
};

struct Event16122801 {
  static constexpr Once<void()> GetEventData{"Event16122801.get_event_data"};
  // Retryable, while GetLineup just below is Once: a caller that relies on resending gets it for
  // the full lineup but not for a single category.
  static constexpr Retryable<void()> GetAllLineup{"Event16122801.get_all_lineup"};
  static constexpr Once<void(i32 category)> GetLineup{"Event16122801.get_lineup"};
  static constexpr Once<void(i32 shopId, i32 quantity, JsonObject assumedResource)> Buy{"Event16122801.buy"};
  // A JsonObject goes through ToJson unchanged and counts as one argument. To name several
  // categories, the caller has to build the collection itself; a std::vector is only converted
  // where the signature declares one.
  static constexpr Once<void(JsonObject categories)> ResetNews{"Event16122801.reset_news"};
};

// Holds three pairs of a list and a finish command: a plain one, one for iOS and one for Google
// Play. The finish commands differ in their arguments, so the caller must pick the pair that fits
// the platform.
struct Event17010101 {
  static constexpr Once<void()> List{"Event17010101.list"};
  static constexpr Once<void(Text paymentId)> Finish{"Event17010101.finish"};
  static constexpr Once<void()> ListIos{"Event17010101.list_ios"};
  // Packs nine arguments by position. The last four are all Text, and transactionState and
  // transactionErrorCode are both i32, so a swap within either group compiles unnoticed. The price
  // is Text too, which leaves its formatting to the caller.
  static constexpr Once<void(Text purchaseId, Text transactionId, i32 transactionState,
                             i32 transactionErrorCode, Text transactionErrorDomain, Text receipt,
                             Text productId, Text price, Text countryCode)>
      FinishIos{"Event17010101.finish_ios"};
  static constexpr Once<void()> ListGoogleplay{"Event17010101.list_googleplay"};
  // All six arguments are Text, so only their order tells them apart; productId and price come
  // before signedJson here, but after the receipt in FinishIos.
  static constexpr Once<void(Text purchaseId, Text productId, Text price, Text signedJson, Text signature,
                             Text countryCode)>
      FinishGoogleplay{"Event17010101.finish_googleplay"};
};

struct Event17011901 {
  static constexpr Once<void()> GetEventData{"Event17011901.get_event_data"};
  // Once here, although the other events with this command declare it Retryable.
  static constexpr Once<void()> GetAllLineup{"Event17011901.get_all_lineup"};
  // Selects by an i64 priceType where other events use an i32 category; Buy and ResetNews below
  // follow the same scheme with itemShopId and priceTypes.
  static constexpr Once<void(i64 priceType)> GetLineup{"Event17011901.get_lineup"};
  static constexpr Once<void(i64 itemShopId, i32 quantity, JsonObject assumedResource)> Buy{
      "Event17011901.buy"};
  static constexpr Once<void(JsonObject priceTypes)> ResetNews{"Event17011901.reset_news"};
};

struct Event17020801 {
  static constexpr Once<void(i32 panelId)> GetMissions{"Event17020801.get_missions"};
  static constexpr Once<void()> GetMainCardMessage{"Event17020801.get_main_card_message"};
  static constexpr Once<void(i64 cardSeqId)> GetTrustMaxPrize{"Event17020801.get_trust_max_prize"};
};

struct Event17022201 {
  // The quoted string is what is sent, exactly as spelled. Renaming the constant leaves the
  // request alone, but editing the string changes which command is asked for.
  static constexpr Once<void()> GetPageInfomation{"Event17022201.get_page_infomation"};
  static constexpr Once<void()> Get{"Event17022201.get"};
  static constexpr Once<void(i32 displayStatus)> NameSetting{"Event17022201.name_setting"};
  // All three arguments are i64, so a quantity put in the place of a card id compiles. Vote(3, 8,
  // 10) packs [3, 8, 10].
  static constexpr Once<void(i64 cardId1, i64 cardId2, i64 quantity)> Vote{"Event17022201.vote"};
  static constexpr Once<void()> History{"Event17022201.history"};
  static constexpr Once<void()> VoteResult{"Event17022201.vote_result"};
};

struct Event17022802 {
  static constexpr Once<void()> GetEventData{"Event17022802.get_event_data"};
  static constexpr Once<void()> IsQuestPeriod{"Event17022802.is_quest_period"};
  static constexpr Retryable<void()> GetAllLineup{"Event17022802.get_all_lineup"};
  static constexpr Once<void(i32 category)> GetLineup{"Event17022802.get_lineup"};
  static constexpr Once<void(i32 shopId, i32 quantity, JsonObject assumedResource)> Buy{"Event17022802.buy"};
  static constexpr Once<void(JsonObject categories)> ResetNews{"Event17022802.reset_news"};
};

struct Event17031602 {
  static constexpr Once<void()> GetEventData{"Event17031602.get_event_data"};
  static constexpr Once<void()> IsQuestPeriod{"Event17031602.is_quest_period"};
};

struct Event17032302 {
  static constexpr Retryable<void()> GetAllLineup{"Event17032302.get_all_lineup"};
  static constexpr Once<void(i32 category)> GetLineup{"Event17032302.get_lineup"};
  static constexpr Once<void(i32 shopId, i32 quantity, JsonObject assumedResource)> Buy{"Event17032302.buy"};
  static constexpr Once<void(JsonObject categories)> ResetNews{"Event17032302.reset_news"};
};

struct Event17033102 {
  static constexpr Once<void()> GetEventData{"Event17033102.get_event_data"};
  static constexpr Once<void()> GetEventPrizes{"Event17033102.get_event_prizes"};
};

struct Event17051102 {
  static constexpr Once<void()> GetEventData{"Event17051102.get_event_data"};
  static constexpr Once<void()> GetEventPrizes{"Event17051102.get_event_prizes"};
};

struct Event17053101 {
  static constexpr Once<void()> GetEventData{"Event17053101.get_event_data"};
  static constexpr Once<void()> GetEventPrizes{"Event17053101.get_event_prizes"};
};

struct Event17061501 {
  static constexpr Once<void()> GetEventData{"Event17061501.get_event_data"};
  static constexpr Once<void()> GetEventPrizes{"Event17061501.get_event_prizes"};
};

}  // namespace Korvath::Commands
