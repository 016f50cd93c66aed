#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "platform/objects/callback.h"
#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// The device's shop for things that are bought with money and used up. Every purchase is paid at once, with
// play money.
class Store : public Replaceable<Store>, public StandIn {
 public:
  enum class Failure : std::int32_t {
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown,
  };

  struct Product {
    std::string id;
    bool available = false;
    double localizedPrice = 0;
    std::string isoCurrencyCode;
    // Of the purchase that waits for its confirmation; empty without one.
    std::string transactionId;
    std::string receipt;
  };

  struct Listener {
    Callback<void()> onInitialized;
    Callback<void()> onInitializeFailed;
    // The player has paid the product, now or in an earlier run. It is delivered again at every start until
    // it is confirmed.
    Callback<void(const Product&)> onPurchased;
    Callback<void(const Product&, Failure)> onPurchaseFailed;
    Callback<void(const Product&)> onDeferred;  // somebody else has to allow it first
  };

  // What is paid and not confirmed outlives the program only where it `keeps`.
  explicit Store(bool keeps = false) : keeps_(keeps) {}

  static std::unique_ptr<Store> MakeUsual();

  // What happens from now on.
  bool initializes = true;
  std::set<std::string> unavailable;  // products that it does not offer
  std::optional<Failure> failure;     // of every purchase

  // What somebody else on this device has paid waits until he plays again.
  void Initialize(const std::vector<std::string>& productIds, Listener listener, std::string player = {});
  std::optional<Product> Find(const std::string& productId) const;
  void Purchase(const std::string& productId, const std::string& developerPayload);
  void Confirm(const std::string& productId);

 private:
  struct Order {
    std::string player;  // nobody in particular: earlier versions did not keep it
    Product product;
  };

  bool IsOwn(const Order& order) const { return order.player.empty() || order.player == player_; }
  std::vector<Order>::iterator OwnOrder(const std::string& productId);
  Product Paid(const std::string& productId, const std::string& order) const;
  bool Read();
  bool Keep() const;

  const bool keeps_;
  std::vector<Product> products_;
  std::vector<Order> unconfirmed_;
  std::string player_;
  Listener listener_;
};

}  // namespace platform
