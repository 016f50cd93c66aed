#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "platform/outside/mailbox.h"
#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"
#include "platform/system/device.h"

namespace platform {

// Offers of partners that pay the player in beads.
class OfferWall : public Replaceable<OfferWall>, public StandIn {
 public:
  using Result = std::optional<std::int32_t>;  // nothing when the answer carries none
  static constexpr std::int32_t kSuccess = 0;
  using Answer = Callback<void(Result)>;

  struct Keys {
    std::string consumerKey, secretKey, actionId;
  };

  // What it answers from now on.
  Result connected = kSuccess;
  Result committed = kSuccess;
  bool hasOffers = true;

  void SetDebugMode(bool on) { Record("SetDebugMode", on); }
  void Suspend() { Record("Suspend"); }
  void Resume() { Record("Resume"); }
  // Reports the action as well when somebody waits for `onCommit`.
  void Connect(const Keys& keys, Answer onConnect, Answer onCommit = nullptr) {
    Record("Connect", keys.consumerKey, keys.actionId);
    Mailbox::Post(onConnect, connected);
    if (connected == kSuccess) Mailbox::Post(onCommit, committed);
  }
  void SetPlayerId(const std::string& id, Answer onSet) {
    Record("SetPlayerId", id);
    Mailbox::Post(onSet, kSuccess);
  }
  bool HasOffers() const { return hasOffers; }
  virtual void Open(const std::string& playerId, Answer onAnswer) {
    Record("Open", playerId);
    Mailbox::Post(onAnswer, kSuccess);
  }
  void CloseBanner() { Record("CloseBanner"); }
};

// A desktop shows the offers in the browser, where there is a page of them.
class OfferPage : public OfferWall {
 public:
  explicit OfferPage(std::string address) : address_(std::move(address)) { hasOffers = !address_.empty(); }
  void Open(const std::string& playerId, Answer onAnswer) override {
    OfferWall::Open(playerId, std::move(onAnswer));
    device::OpenAddress(address_);
  }

 private:
  const std::string address_;
};

}  // namespace platform
