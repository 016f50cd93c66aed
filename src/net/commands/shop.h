/*
 * Names the shop commands that the server knows and fixes the argument types of each. Listings are
 * Retryable, while whatever buys, finishes, cancels or resets is Once.
 */
#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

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
  // Six arguments of one type stand in a row, so two swapped by mistake still compile. Their order
  // here is the order in which a caller must give them.
  static constexpr Once<void(Text purchaseId, Text productId, Text price, Text signedJson, Text signature,
                             Text countryCode)>
      Finish_googleplay{"MagicShop.finish_googleplay"};
  static constexpr Retryable<void()> List_ios{"MagicShop.list_ios"};
  // Here too only the two i32 values differ in type from their Text neighbours.
  static constexpr Once<void(Text purchaseId, Text transactionId, i32 transactionState,
                             i32 transactionErrorCode, Text transactionErrorDomain, Text receipt,
                             Text productId, Text price, Text countryCode)>
      Finish_ios{"MagicShop.finish_ios"};
  static constexpr Retryable<void()> GetWeekPrizes{"MagicShop.get_week_prizes"};
};

}  // namespace Korvath::Commands
