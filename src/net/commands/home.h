#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct Home {
  static constexpr Retryable<void(bool unNaviFlg)> Get{"Home.get"};
};

struct History {
  static constexpr Retryable<void()> GetAll{"History.get_all"};
};

struct LoginBonus {
  static constexpr Once<void()> GetUnreadInfo{"LoginBonus.get_unread_info"};
};

struct MailBox {
  static constexpr Retryable<void()> Update{"MailBox.update"};
  static constexpr Retryable<void()> GetSummary{"MailBox.get_summary"};
  static constexpr Retryable<void()> GetSubjects{"MailBox.get_subjects"};
  static constexpr Once<void(std::vector<i64> mailIds)> Open{"MailBox.open"};
};

struct Mission {
  static constexpr Retryable<void()> GetAttainsCount{"Mission.get_attains_count"};
  static constexpr Retryable<void()> Update{"Mission.update"};
  static constexpr Once<void(std::vector<i64> missionIds)> Confirm{"Mission.confirm"};
  static constexpr Once<void(i32 type, i32 count)> Countup{"Mission.countup"};
};

struct Report {
  static constexpr Retryable<void(bool unNaviFlg)> GetReports{"Report.get_reports"};
  static constexpr Retryable<void(Text reportId)> ConfirmReport{"Report.confirm_report"};
};

struct NewsSender {
  static constexpr Once<void()> post_session_platform{"NewsSender.post_session_platform"};
};

struct Orvane {
  static constexpr Retryable<void(Text guestId, Text loginToken)> Index{"Orvane.index"};
};

struct Poster {
  static constexpr Once<void()> Get{"Poster.get"};
};

struct Gacha {
  static constexpr Once<void(i64 cardId1, i64 cardId2, i64 effectType, i64 magic)> DrawGeneration_1{
      "Gacha.draw_generation_1"};
  static constexpr Once<void(i64 cardSeqId1, i64 cardSeqId2, i64 effectType, i64 magic)> DrawGeneration_2{
      "Gacha.draw_generation_2"};
  static constexpr Retryable<void()> GetGeneration_1{"Gacha.get_generation_1"};
  // Without an item (0) there is no argument.
  static RpcCommand GetNeedMagic(i64 itemId) {
    return {"Gacha.get_need_magic", itemId == 0 ? JsonCollection::Of({}) : JsonCollection::Of({itemId}),
            true};
  }
  static RpcCommand GetDischargeList();  // for the player who is logged in
  static constexpr Retryable<void()> GetPosters{"Gacha.get_posters"};
  static constexpr Retryable<void()> GetSelectData{"Gacha.get_select_data"};
};

struct ItemBox {
  static constexpr Retryable<void(bool confirmed)> GetMaterialItemsAll{"ItemBox.get_material_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetSupplyItemsAll{"ItemBox.get_supply_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetFurnitureItemsAll{"ItemBox.get_furniture_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetBoosterItemsAll{"ItemBox.get_booster_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetGachaGeneration_1ItemsAll{
      "ItemBox.get_gacha_generation_1_items_all"};
  static constexpr Retryable<void(bool confirmed)> GetGachaGeneration_2ItemsAll{
      "ItemBox.get_gacha_generation_2_items_all"};
  static constexpr Once<void(std::vector<i32> itemIds, i32 quantity)> Sale{"ItemBox.sale"};
  static RpcCommand Use(i32 itemId, i32 quantity) {
    return {"ItemBox.use", JsonCollection::Of({itemId, quantity})};
  }
  static RpcCommand Use(i32 itemId, const Text& text, i32 quantity) {
    return {"ItemBox.use", JsonCollection::Of({itemId, text, quantity})};
  }
};

struct ItemShop {
  static constexpr Retryable<void()> GetAllLineup{"ItemShop.get_all_lineup"};
  static constexpr Retryable<void(i32 category)> GetLineup{"ItemShop.get_lineup"};
  static constexpr Once<void(i32 shopId, i32 quantity, JsonObject assumedResource)> Buy{"ItemShop.buy"};
  static constexpr Once<void(JsonObject categories)> ResetNews{"ItemShop.reset_news"};
};

struct MagicShop {
  static constexpr Retryable<void()> List{"MagicShop.list"};
  static constexpr Once<void(Text paymentId)> Finish{"MagicShop.finish"};
  static constexpr Once<void(Text paymentId)> Cancel{"MagicShop.cancel"};
  static constexpr Retryable<void()> List_googleplay{"MagicShop.list_googleplay"};
  static constexpr Once<void(Text purchaseId, Text productId, Text price, Text signedJson, Text signature,
                             Text countryCode)>
      Finish_googleplay{"MagicShop.finish_googleplay"};
  static constexpr Retryable<void()> List_ios{"MagicShop.list_ios"};
  static constexpr Once<void(Text purchaseId, Text transactionId, i32 transactionState,
                             i32 transactionErrorCode, Text transactionErrorDomain, Text receipt,
                             Text productId, Text price, Text countryCode)>
      Finish_ios{"MagicShop.finish_ios"};
  static constexpr Retryable<void()> GetWeekPrizes{"MagicShop.get_week_prizes"};
};

struct Age {
  static constexpr Once<void(i32 ageType)> Set{"Age.set"};
};

}  // namespace Korvath::Commands
