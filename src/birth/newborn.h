#pragma once
#include <cstdint>

namespace Korvath {

constexpr std::int64_t kFromTheDark = 6;  // the rarity of those who rise out of black

constexpr std::int64_t RarityOf(std::int64_t cardId) {
  return cardId / 1000 % 10;
}

// Which light a hero is born in, and stands in from then on: the rarer, the later; those from the dark last.
constexpr int LightOf(std::int64_t cardId) {
  const std::int64_t rarity = RarityOf(cardId);
  return rarity == kFromTheDark ? 3 : rarity >= 5 ? 2 : rarity >= 3 ? 1 : 0;
}

}  // namespace Korvath
