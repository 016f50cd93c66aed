#include "platform/outside/store.h"

#include "platform/outside/mailbox.h"

namespace platform {

namespace {

constexpr double kPrice = 120;

std::string Quote(std::string_view text) {
  std::string result = "\"";
  for (const char c : text) {
    if (c == '"' || c == '\\') result += '\\';
    result += c;
  }
  return result + '"';
}

}  // namespace

void StoreStandIn::Initialize(const std::vector<std::string>& productIds, Listener listener) {
  Record("Initialize");
  listener_ = std::move(listener);
  products_.clear();
  if (!initializes) {
    Mailbox::Post(listener_.onInitializeFailed);
    return;
  }
  for (const std::string& id : productIds) {
    products_.push_back({id, !unavailable.contains(id), kPrice, "JPY"});
  }
  Mailbox::Post(listener_.onInitialized);
  for (const auto& [id, product] : unconfirmed_) Mailbox::Post(listener_.onPurchased, product);
}

std::vector<Store::Product> StoreStandIn::Products() const {
  return products_;
}

std::optional<Store::Product> StoreStandIn::Find(const std::string& productId) const {
  for (const Product& product : products_) {
    if (product.id == productId) return product;
  }
  return {};
}

void StoreStandIn::Purchase(const std::string& productId, const std::string& developerPayload) {
  Record("Purchase", productId, developerPayload);
  Product product = Find(productId).value_or(Product{productId});
  std::optional<Failure> refused = failure;
  if (!product.available) refused = Failure::ProductUnavailable;
  if (unconfirmed_.contains(productId)) refused = Failure::ExistingPurchasePending;
  if (refused) {
    Mailbox::Post(listener_.onPurchaseFailed, product, *refused);
    return;
  }
  const std::string order = "order-" + std::to_string(++lastOrder_);
  const std::string purchase = "{\"orderId\":" + Quote(order) + ",\"productId\":" + Quote(productId) +
                               ",\"purchaseToken\":" + Quote(order) + "}";
  const std::string payload = "{\"json\":" + Quote(purchase) + ",\"signature\":\"play money\"}";
  product.transactionId = order;
  product.receipt = "{\"TransactionID\":" + Quote(order) + ",\"Payload\":" + Quote(payload) + "}";
  unconfirmed_[productId] = product;
  Mailbox::Post(listener_.onPurchased, product);
}

void StoreStandIn::Confirm(const std::string& productId) {
  Record("Confirm", productId);
  unconfirmed_.erase(productId);
}

void StoreStandIn::RestoreTransactions(Callback<void(bool)> onRestored) {
  Record("RestoreTransactions");
  Mailbox::Post(onRestored, true);
}

std::unique_ptr<Store> Store::MakeUsual() {
  return std::make_unique<StoreStandIn>();
}

}  // namespace platform
