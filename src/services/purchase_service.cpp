/*
 * Takes a purchase from the device's store to the game server and back to the store for
 * confirmation. The store's callbacks turn each paid product into an entry in pending; ReportAll
 * sends the entries one by one, and those granted are confirmed and removed. Purchase waits on two
 * shared signals: purchasing, which a callback empties when the store is done, and reporting, the
 * single run that talks to the server. Begin must have come first, since nothing can be bought
 * until the store has initialized.
 */
#include "services/purchase_service.h"

#include "core/config_service.h"
#include "core/json.h"
#include "net/commands/events.h"
#include "net/commands/shop.h"
#include "net/rpc_caller.h"
#include "platform/log.h"
#include "platform/system/clock.h"
#include "platform/system/crypto.h"
#include "platform/text.h"
#include "services/error_service.h"
#include "services/kpi_service.h"
#include "services/rpc_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"

namespace Korvath {

namespace {

using platform::Store;

constexpr double kPatience = 10;  // seconds for a store that says nothing
constexpr i32 kGranted = 1, kRefused = 2;

bool IsBag(std::string_view productId) {
  constexpr std::string_view bags[] = {"jp.co.halvex.games.sunderwick.item2011",
                                       "jp.co.halvex.games.sunderwick.item2012",
                                       "jp.co.halvex.games.sunderwick.item2013"};
  return std::ranges::find(bags, productId) != std::end(bags);
}

bool IsIPhone() {
  return ConfigService::Instance().General.OSPlatform == Configs::General::kIPhone;
}

}  // namespace

RpcCommand PurchaseService::ListMagics() {
  using Shop = Commands::MagicShop;
  if (!IsPhone()) return Shop::List();
  return IsIPhone() ? Shop::List_ios() : Shop::List_googleplay();
}

RpcCommand PurchaseService::ListBags() {
  using Bags = Commands::Event17010101;
  if (!IsPhone()) return Bags::List();
  return IsIPhone() ? Bags::ListIos() : Bags::ListGoogleplay();
}

void PurchaseService::Begin(const List<Models::Magic>& magics,
                            const List<Models::Event17010101List::Lineup>& bags) {
  // The exchange comes last, so a call with a missing list does not use up the one start. After a
  // real start, further calls return here.
  if (!magics || !bags || std::exchange(initializedFlag, true)) return;
  std::vector<std::string> products;
  for (const auto& magic : magics) products.push_back(magic->product_id);
  for (const auto& bag : bags) products.push_back(bag->product_id);
  // A deferred purchase empties purchasing without adding to pending, so the waiting Purchase
  // gives false. If it is paid later, ProcessPurchase treats it as late.
  Store::Instance().Initialize(
      products,
      {.onInitialized = {this, [this] { productInitializedFlag = true; }},
       .onInitializeFailed = {this, [this] { receiveInitFailedFlag = true; }},
       .onPurchased = {this, [this](const Store::Product& product) { ProcessPurchase(product); }},
       .onPurchaseFailed = {this, [this](const Store::Product& product,
                                         Store::Failure reason) { OnPurchaseFailed(product, reason); }},
       .onDeferred = {this, [this](const Store::Product&) { purchasing.clear(); }}},
      UserService::Instance()->userId);
}

Step PurchaseService::WaitForStore() {
  const double end = platform::Clock::RealTime() + kPatience;
  co_await platform::Until([this, end] {
    // Without Begin there is no answer to wait for, so the wait ends at once.
    return !initializedFlag || productInitializedFlag || receiveInitFailedFlag ||
           platform::Clock::RealTime() > end;
  });
  // Silence counts as failure, but not for good: IsInitializeFailed also looks at
  // productInitializedFlag, so a late success overrides this.
  if (!productInitializedFlag) receiveInitFailedFlag = true;
}

bool PurchaseService::IsAvailableProduct(const std::string& productId) const {
  const std::optional<Store::Product> product = Store::Instance().Find(productId);
  return productInitializedFlag && product && product->available;
}

StepOf<bool> PurchaseService::Purchase(std::string productId) {
  // Waited for before the busy check, because IsBusy is true while a report runs and the purchase
  // would be turned down.
  if (reporting.IsRunning()) {  // of what an earlier run has left
    const LoadingCover cover;
    co_await reporting;
  }
  if (IsBusy()) co_return false;
  const auto isIt = [&](const SendInfo& info) { return info.product_id == productId; };
  auto paid = std::ranges::find_if(pending, isIt);
  // Something already paid for this product skips the store and goes straight to the server.
  if (paid == pending.end()) {
    if (!IsAvailableProduct(productId)) co_return false;
    purchasing = productId;
    constexpr std::size_t kIdBytes = 16;
    Store::Instance().Purchase(productId, "userid_" + platform::ToHex(platform::RandomBytes(kIdBytes)));
    // Emptied by success, failure or deferral alike; only success leaves an entry in pending. The
    // search is repeated for that reason, and because adding to a deque invalidates the earlier
    // iterator.
    co_await platform::Until([this] { return purchasing.empty(); });
    paid = std::ranges::find_if(pending, isIt);
    if (paid == pending.end()) co_return false;
  }
  // The player is waiting now, so errors are shown and onLateGrant stays silent, even if the store
  // had delivered this one by itself.
  paid->isLate = false;
  // Copied because ReportAll erases the entry once it is granted, which leaves paid dangling.
  const std::string id = paid->purchase_id;
  Report();
  co_await reporting;
  co_return granted.contains(id);
}

// --- The store has something to say.

PurchaseService::SendInfo PurchaseService::Read(const Store::Product& product) {
  // The receipt is nested JSON. An iPhone's Payload is passed on whole; otherwise Payload is again
  // JSON, holding a signature and a "json" text that must be parsed once more for the purchase id.
  const JsonDictionary receipt = Json::Deserialize(product.receipt).Dictionary();
  const std::string papers = receipt.GetObject("Payload").ToString();
  SendInfo info;
  info.product_id = product.id;
  info.price = static_cast<float>(product.localizedPrice);
  info.isoCurrencyCode = product.isoCurrencyCode;
  if (IsIPhone()) {
    info.purchase_id = product.transactionId;
    info.receipt = papers;
    return info;
  }
  const JsonDictionary payload = Json::Deserialize(papers).Dictionary();
  // Kept as text and not rebuilt from the parsed form, since the signature is made over exactly
  // these characters.
  info.signed_json = payload.GetObject("json").ToString();
  info.signature = payload.GetObject("signature").ToString();
  const JsonDictionary purchase = Json::Deserialize(info.signed_json).Dictionary();
  info.purchase_id =
      purchase.GetObject(purchase.ContainsKey("orderId") ? "orderId" : "purchaseToken").ToString();
  return info;
}

// Told of whether it is still on offer or not: it has been paid.
void PurchaseService::ProcessPurchase(const Store::Product& product) {
  SendInfo info = Read(product);
  // Read before purchasing is cleared below, which would make every delivery look late.
  const bool isAwaited = purchasing == product.id;
  info.isLate = !isAwaited;
  // The store may deliver the same purchase again. One that is granted or already waiting is not
  // added twice.
  const bool isKnown =
      granted.contains(info.purchase_id) || std::ranges::any_of(pending, [&](const SendInfo& other) {
        return other.product_id == info.product_id && other.purchase_id == info.purchase_id;
      });
  if (!isKnown) pending.push_back(std::move(info));
  if (isAwaited) {
    purchasing.clear();  // whoever bought it goes on, and tells the server
  } else {
    Report();
  }
}

void PurchaseService::OnPurchaseFailed(const Store::Product& product, Store::Failure reason) {
  // Only a failure of the product being bought may end the wait in Purchase.
  if (purchasing != product.id) return;
  purchasing.clear();
  // The store has explained the others by itself, on an iPhone all of them.
  if (IsIPhone()) return;
  if (reason == Store::Failure::Unknown || reason == Store::Failure::DuplicateTransaction ||
      reason == Store::Failure::ExistingPurchasePending) {
    ErrorService::ShowError(-1, "課金に失敗しました。\nエラーコード : P0001");
  }
}

// --- The server hears of it.

void PurchaseService::Report() {
  // At most one run at a time. A running one searches pending afresh each round, so it also finds
  // entries added meanwhile.
  if (!reporting.IsRunning()) reporting = StartStep(ReportAll());
}

// One after another; each is confirmed by itself. What is refused stays for the next time.
Step PurchaseService::ReportAll() {
  // Refused entries stay in pending, so this set gives each one attempt per run; without it the
  // loop would pick the same one for ever.
  std::set<std::string> told;
  for (;;) {
    const auto next = std::ranges::find_if(
        pending, [&](const SendInfo& info) { return !told.contains(info.product_id + info.purchase_id); });
    if (next == pending.end()) co_return;
    // A copy, because pending can change while the server is being asked.
    const SendInfo info = *next;
    told.insert(info.product_id + info.purchase_id);
    const bool isGranted = co_await CallRequestFinish(info);
    if (!isGranted) continue;
    if (const std::optional<Store::Product> product = Store::Instance().Find(info.product_id))
      KPIService::Instance().PayMoney(*product);
    // Reached only after the grant. Confirming earlier would end the store's redelivery while the
    // server might still refuse.
    Store::Instance().Confirm(info.product_id);
    // Remembered so that a repeated delivery is recognised once the entry has left pending.
    granted.insert(info.purchase_id);
    std::erase_if(pending, [&](const SendInfo& other) { return other.purchase_id == info.purchase_id; });
    if (info.isLate) onLateGrant(info.product_id);
  }
}

std::string PurchaseService::WhatIsMissing(const SendInfo& info) {
  // Gives the code of the first gap, or nothing when the papers are complete. An iPhone purchase
  // needs only its id here.
  if (info.purchase_id.empty()) return "P0001";
  if (IsIPhone()) return "";
  if (info.product_id.empty()) return "P0002";
  if (info.price == 0) return "P0003";
  if (info.signed_json.empty()) return "P0004";
  return info.signature.empty() ? "P0005" : "";
}

RpcCommand PurchaseService::Finish(const SendInfo& info) {
  using Magics = Commands::MagicShop;
  using Bags = Commands::Event17010101;
  const std::string price = platform::ToText(info.price);
  const bool isBag = IsBag(info.product_id);
  if (IsIPhone()) {
    constexpr i32 kPurchased = 1, kNoError = 0;
    // The choice between the two compiles only while both commands have the same type, so their
    // parameters must change together. The same holds for the pair below.
    const auto& finish = isBag ? Bags::FinishIos : Magics::Finish_ios;
    return finish(info.purchase_id, info.purchase_id, kPurchased, kNoError, "", info.receipt, info.product_id,
                  price, info.isoCurrencyCode);
  }
  const auto& finish = isBag ? Bags::FinishGoogleplay : Magics::Finish_googleplay;
  return finish(info.purchase_id, info.product_id, price, info.signed_json, info.signature,
                info.isoCurrencyCode);
}

// Of a purchase from an earlier run a failure is only noted: its error would come back at every start, and
// nobody could play.
StepOf<bool> PurchaseService::CallRequestFinish(SendInfo info) {
  // Incomplete papers never reach the server. The entry stays in pending and is looked at again in
  // the next run.
  if (const std::string missing = WhatIsMissing(info); !missing.empty()) {
    if (info.isLate || IsIPhone()) {
      platform::log::Warning("a purchase without its papers: " + info.product_id + ", " + missing);
    } else {
      ErrorService::ShowError(-1, "課金に失敗しました。\nエラーコード : " + missing);
    }
    co_return false;
  }
  JsonObject answer;
  if (info.isLate) {
    // A quiet call that fails becomes a null answer, where CallWait would show the error popup.
    answer = (co_await RpcService::Instance()->CallQuietly(Finish(info))).value_or(nullptr);
  } else {
    // CallWait comes back only with a success, so from here the status inside the body decides.
    answer = co_await RpcService::Instance()->CallWait(Finish(info));
  }
  const i32 status = answer["status_code"].As<i32>();
  if (status == kRefused && !info.isLate) ErrorService::ShowError(RpcStatusCode::PAYMENT_ERROR);
  co_return status == kGranted;
}

}  // namespace Korvath
