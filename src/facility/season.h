#pragma once
#include <algorithm>
#include <string>

#include "records/user_service.h"

namespace Korvath {

// The scroll that the player has hung up for the town tells its season.
inline std::string Season() {
  constexpr i64 kScrolls[] = {32020001, 32020000, 32020002, 32020003};
  constexpr const char* kSeasons[] = {"spring", "summer", "autumn", "winter"};
  const auto scroll = std::ranges::find(kScrolls, UserService::Instance()->status->background2);
  return scroll == std::end(kScrolls) ? "summer" : kSeasons[scroll - kScrolls];
}

}  // namespace Korvath
