#pragma once
#include <algorithm>
#include <cmath>

#include "contexts/expedition.h"
#include "net/rpc_service.h"
#include "platform/text.h"

namespace Korvath {

// How long something still takes. The device's date plays no part in it.
class Countdown {
 public:
  Countdown() = default;
  explicit Countdown(i64 seconds) : end(Clock::RealTime() + static_cast<double>(seconds)) {}
  i64 Rest() const { return static_cast<i64>(std::ceil(std::max(0.0, end - Clock::RealTime()))); }

 private:
  double end = 0;
};

inline std::string TimeText(i64 seconds) {
  return platform::Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// Asks the server what something costs, and then the player, who has agreed when `isPaid` is set.
Step OfferForMagic(std::shared_ptr<PayMagicViewContext> offer, RpcCommand estimate);

// The price may have fallen between the question and the answer.
Step TellPriceChange(JsonDictionary answer);

// Something has come to its end, here or while the game slept; the caller asks the server how things stand.
Step TellTimeIsUp();

}  // namespace Korvath
