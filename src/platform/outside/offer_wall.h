#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "platform/outside/mailbox.h"
#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// Offers of partners that pay the player in premium currency.
class OfferWall : public Replaceable<OfferWall> {
 public:
  using Result = std::optional<std::int32_t>;  // nothing when the answer carries none
  static constexpr std::int32_t kSuccess = 0;
  using Answer = Callback<void(Result)>;

  struct Keys {
    std::string consumerKey, secretKey, actionId;
  };

  virtual void SetDebugMode(bool on) = 0;
  virtual void Suspend() = 0;
  virtual void Resume() = 0;
  // Reports the action as well when somebody waits for `onCommit`.
  virtual void Connect(const Keys& keys, Answer onConnect, Answer onCommit = nullptr) = 0;
  virtual void SetPlayerId(const std::string& id, Answer onSet) = 0;
  virtual bool HasOffers() const = 0;
  virtual void Open(const std::string& playerId, Answer onAnswer) = 0;
  virtual void CloseBanner() = 0;

  static std::unique_ptr<OfferWall> MakeUsual();
};

class OfferWallStandIn : public OfferWall, public StandIn {
 public:
  // What it answers from now on.
  Result connected = kSuccess;
  Result committed = kSuccess;
  bool hasOffers = true;

  void SetDebugMode(bool on) override { Record("SetDebugMode", on); }
  void Suspend() override { Record("Suspend"); }
  void Resume() override { Record("Resume"); }
  void Connect(const Keys& keys, Answer onConnect, Answer onCommit) override {
    Record("Connect", keys.consumerKey, keys.actionId);
    Mailbox::Post(onConnect, connected);
    if (connected == kSuccess) Mailbox::Post(onCommit, committed);
  }
  void SetPlayerId(const std::string& id, Answer onSet) override {
    Record("SetPlayerId", id);
    Mailbox::Post(onSet, kSuccess);
  }
  bool HasOffers() const override { return hasOffers; }
  void Open(const std::string& playerId, Answer onAnswer) override {
    Record("Open", playerId);
    Mailbox::Post(onAnswer, kSuccess);
  }
  void CloseBanner() override { Record("CloseBanner"); }
};

inline std::unique_ptr<OfferWall> OfferWall::MakeUsual() {
  return std::make_unique<OfferWallStandIn>();
}

}  // namespace platform
