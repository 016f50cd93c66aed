#include "platform/outside/store.h"

#include <sstream>

#include "platform/files.h"
#include "platform/outside/mailbox.h"
#include "platform/preferences.h"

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

void Store::Initialize(const std::vector<std::string>& productIds, Listener listener) {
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
  if (keeps_) Read();
  Mailbox::Post(listener_.onInitialized);
  for (const auto& [id, product] : unconfirmed_) Mailbox::Post(listener_.onPurchased, product);
}

std::optional<Store::Product> Store::Find(const std::string& productId) const {
  for (const Product& product : products_) {
    if (product.id == productId) return product;
  }
  return {};
}

Store::Product Store::Paid(const std::string& productId, const std::string& order) const {
  Product product = Find(productId).value_or(Product{productId, false, kPrice, "JPY"});
  const std::string purchase = "{\"orderId\":" + Quote(order) + ",\"productId\":" + Quote(productId) +
                               ",\"purchaseToken\":" + Quote(order) + "}";
  const std::string payload = "{\"json\":" + Quote(purchase) + ",\"signature\":\"play money\"}";
  product.transactionId = order;
  product.receipt = "{\"TransactionID\":" + Quote(order) + ",\"Payload\":" + Quote(payload) + "}";
  return product;
}

// The last order, then each product with its own.
void Store::Read() {
  std::istringstream text(Preferences(files::DataFolder() + "/store").Get("purchases").value_or(""));
  unconfirmed_.clear();
  text >> lastOrder_;
  for (std::string product, order; text >> product >> order;) unconfirmed_[product] = Paid(product, order);
}

void Store::Keep() const {
  if (!keeps_) return;
  std::string text = std::to_string(lastOrder_);
  for (const auto& [id, product] : unconfirmed_) text += "\n" + id + " " + product.transactionId;
  Preferences(files::DataFolder() + "/store").Set("purchases", text);
}

void Store::Purchase(const std::string& productId, const std::string& developerPayload) {
  Record("Purchase", productId, developerPayload);
  Product product = Find(productId).value_or(Product{productId});
  std::optional<Failure> refused = failure;
  if (!product.available) refused = Failure::ProductUnavailable;
  if (unconfirmed_.contains(productId)) refused = Failure::ExistingPurchasePending;
  if (refused) {
    Mailbox::Post(listener_.onPurchaseFailed, product, *refused);
    return;
  }
  product = Paid(productId, "order-" + std::to_string(++lastOrder_));
  unconfirmed_[productId] = product;
  Keep();
  Mailbox::Post(listener_.onPurchased, product);
}

void Store::Confirm(const std::string& productId) {
  Record("Confirm", productId);
  unconfirmed_.erase(productId);
  Keep();
}

std::unique_ptr<Store> Store::MakeUsual() {
  return std::make_unique<Store>(true);
}

}  // namespace platform
