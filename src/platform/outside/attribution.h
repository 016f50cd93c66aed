#pragma once
#include <string>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// Counts what players do and buy, event by event; each event has a token.
class Attribution : public Replaceable<Attribution> {
 public:
  virtual void Enable() = 0;
  virtual void Track(const std::string& token) = 0;
  virtual void TrackRevenue(const std::string& token, double revenue, const std::string& currency) = 0;

  static std::unique_ptr<Attribution> MakeUsual();
};

class AttributionStandIn : public Attribution, public StandIn {
 public:
  void Enable() override { Record("Enable"); }
  void Track(const std::string& token) override { Record("Track", token); }
  void TrackRevenue(const std::string& token, double revenue, const std::string& currency) override {
    Record("TrackRevenue", token, revenue, currency);
  }
};

inline std::unique_ptr<Attribution> Attribution::MakeUsual() {
  return std::make_unique<AttributionStandIn>();
}

}  // namespace platform
