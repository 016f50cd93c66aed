#pragma once
#include <deque>
#include <set>

#include "core/singleton.h"
#include "net/rpc_command.h"
#include "platform/outside/store.h"
#include "records/event17010101_list.h"
#include "records/shop.h"

namespace Korvath {

// Buys in the device's store. What is paid there is told to the game server, and confirmed to the store only
// when the server has granted it. Until then the store delivers it anew at every start, so nothing is lost;
// and nothing is paid twice, for what still waits is told again in place of being bought again.
class PurchaseService : public SingletonComponent<PurchaseService> {
 public:
  // A purchase was granted that nobody here waits for: it was paid in an earlier run.
  Event<const std::string& /*productId*/> onLateGrant;

  // Asks the server what it sells for money; each build has its own prices.
  static RpcCommand ListMagics();
  static RpcCommand ListBags();

  // Tells the store what is on sale; once, whatever comes of it.
  void Begin(const List<Models::Magic>& magics, const List<Models::Event17010101List::Lineup>& bags);
  bool IsBegun() const { return initializedFlag; }
  // What the store has answered, if anything.
  bool IsInitialized() const { return productInitializedFlag; }
  bool IsInitializeFailed() const { return receiveInitFailedFlag && !productInitializedFlag; }
  // Until the store has answered, but not for ever. One that is silent has failed, until it speaks.
  Step WaitForStore();

  bool IsBusy() const { return !productInitializedFlag || !purchasing.empty() || reporting.IsRunning(); }
  bool IsAvailableProduct(const std::string& productId) const;
  // Pays, and waits for the server. Gives whether it has granted the purchase.
  StepOf<bool> Purchase(std::string productId);

 private:
  // What the server is told of a purchase.
  struct SendInfo {
    std::string purchase_id, product_id, isoCurrencyCode;
    std::string signed_json, signature;  // from an Android device
    std::string receipt;                 // from an iPhone
    float price = 0;
    bool isLate = false;  // the store delivered it by itself
  };

  static SendInfo Read(const platform::Store::Product& product);
  static std::string WhatIsMissing(const SendInfo& info);
  static RpcCommand Finish(const SendInfo& info);
  void ProcessPurchase(const platform::Store::Product& product);
  void OnPurchaseFailed(const platform::Store::Product& product, platform::Store::Failure reason);
  void Report();
  Step ReportAll();
  StepOf<bool> CallRequestFinish(SendInfo info);

  bool initializedFlag = false, productInitializedFlag = false, receiveInitFailedFlag = false;
  std::string purchasing;         // the product that the store is asked for
  std::deque<SendInfo> pending;   // paid, and not yet told of or refused
  std::set<std::string> granted;  // ids of purchases
  StepHandle reporting;
};

}  // namespace Korvath
