#pragma once
#include <string>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// Counts what players do and buy, event by event; each event has a token.
class Attribution : public Replaceable<Attribution>, public StandIn {
 public:
  void Enable() { Record("Enable"); }
  void Track(const std::string& token) { Record("Track", token); }
  void TrackRevenue(const std::string& token, double revenue, const std::string& currency) {
    Record("TrackRevenue", token, revenue, currency);
  }
};

}  // namespace platform
