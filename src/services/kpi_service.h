#pragma once
#include "core/singleton.h"
#include "platform/outside/store.h"

namespace Korvath {

// Tells the attribution service about purchases.
class KPIService : public Singleton<KPIService> {
 public:
  enum class EventId : int { Test = 0, PayMonay = 1, BuySuccess = 2, BuyInvalid = 3 };

  KPIService();
  void SendEvent(EventId id);
  // In the price and currency of the player's own store.
  void PayMoney(const platform::Store::Product& product);
};

}  // namespace Korvath
