#include "platform/outside/store.h"

#include <sstream>

#include "platform/log.h"
#include "platform/outside/mailbox.h"
#include "platform/system/crypto.h"
#include "platform/system/files.h"
#include "platform/system/preferences.h"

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

void Store::Initialize(const std::vector<std::string>& productIds, Listener listener, std::string player) {
  Record("Initialize");
  listener_ = std::move(listener);
  player_ = std::move(player);
  products_.clear();
  for (const std::string& id : productIds) {
    products_.push_back({id, !unavailable.contains(id), kPrice, "JPY"});
  }
  if (!initializes || (keeps_ && !Read())) {
    Mailbox::Post(listener_.onInitializeFailed);
    return;
  }
  Mailbox::Post(listener_.onInitialized);
  for (const Order& order : unconfirmed_) {
    if (IsOwn(order)) Mailbox::Post(listener_.onPurchased, order.product);
  }
}

std::vector<Store::Order>::iterator Store::OwnOrder(const std::string& productId) {
  return std::ranges::find_if(
      unconfirmed_, [&](const Order& order) { return order.product.id == productId && IsOwn(order); });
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

// A product, its order and its player a line. Earlier versions kept no player, and the first of them began
// with a line that holds a number alone.
bool Store::Read() {
  const Preferences book(files::DataFolder() + "/store");
  if (book.IsUnreadable()) return false;
  std::istringstream lines(book.Get("purchases").value_or(""));
  unconfirmed_.clear();
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string product, order, player;
    if (!(words >> product >> order)) continue;
    words >> player;
    unconfirmed_.push_back({player, Paid(product, order)});
  }
  return true;
}

bool Store::Keep() const {
  if (!keeps_) return true;
  std::string text;
  for (const auto& [player, product] : unconfirmed_)
    text += product.id + " " + product.transactionId + " " + player + "\n";
  return Preferences(files::DataFolder() + "/store").Set("purchases", text);
}

void Store::Purchase(const std::string& productId, const std::string& developerPayload) {
  Record("Purchase", productId, developerPayload);
  Product product = Find(productId).value_or(Product{productId});
  std::optional<Failure> refused = failure;
  if (!product.available) refused = Failure::ProductUnavailable;
  if (OwnOrder(productId) != unconfirmed_.end()) refused = Failure::ExistingPurchasePending;
  if (refused) {
    Mailbox::Post(listener_.onPurchaseFailed, product, *refused);
    return;
  }
  constexpr std::size_t kOrderBytes = 8;  // random: a number that is counted could start anew
  product = Paid(productId, "order-" + ToHex(RandomBytes(kOrderBytes)));
  unconfirmed_.push_back({player_, product});
  if (!Keep()) {  // it could be paid and forgotten
    unconfirmed_.pop_back();
    Mailbox::Post(listener_.onPurchaseFailed, product, Failure::Unknown);
    return;
  }
  Mailbox::Post(listener_.onPurchased, product);
}

void Store::Confirm(const std::string& productId) {
  Record("Confirm", productId);
  if (const auto order = OwnOrder(productId); order != unconfirmed_.end()) unconfirmed_.erase(order);
  if (!Keep()) log::Warning("the purchase of " + productId + " will be told of again");
}

std::unique_ptr<Store> Store::MakeUsual() {
  return std::make_unique<Store>(true);
}

}  // namespace platform
