#pragma once
#include "core/singleton.h"
#include "records/event17010101_list.h"
#include "records/shop.h"

namespace Korvath {

// The device's store. What was bought there stays unconfirmed until the game server has granted it.
class PurchaseService : public SingletonComponent<PurchaseService> {
 public:
  // Tells the store what is on sale; once, whatever comes of it.
  void Begin(const List<Models::Magic>& magics, const List<Models::Event17010101List::Lineup>& bags);
  bool IsBegun() const { return initializedFlag; }
  // What the store has answered, if anything.
  bool IsInitialized() const { return productInitializedFlag; }
  bool IsInitializeFailed() const { return receiveInitFailedFlag; }

 private:
  bool initializedFlag = false, productInitializedFlag = false, receiveInitFailedFlag = false;
};

}  // namespace Korvath
