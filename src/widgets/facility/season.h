#pragma once
#include <algorithm>
#include <string>

#include "platform/system/content.h"
#include "platform/text.h"
#include "services/user_service.h"

namespace Korvath {

// The scroll that the player has hung up for the town tells its season.
inline std::string Season() {
  constexpr i64 kScrolls[] = {32020001, 32020000, 32020002, 32020003};
  constexpr const char* kSeasons[] = {"spring", "summer", "autumn", "winter"};
  const auto scroll = std::ranges::find(kScrolls, UserService::Instance()->status->background2);
  return scroll == std::end(kScrolls) ? "summer" : kSeasons[scroll - kScrolls];
}

// A building of the town: small, grown or splendid ("1" to "3"), or under scaffolding ("work"). Its roofs are
// white in winter.
inline platform::SpritePtr HousePicture(std::string_view building, std::string_view look) {
  const std::string_view snow = Season() == "winter" ? "_snow" : "";
  return platform::Content::Sprite(platform::Format("town/{0}_{1}{2}", building, look, snow));
}

}  // namespace Korvath
