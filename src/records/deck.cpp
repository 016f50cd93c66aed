/*
 * Adds up the hero levels of a deck; an empty deck gives 0.
 */
#include "records/deck.h"

namespace Korvath::Models {

Deck::Deck(const JsonDictionary& from) : Model(from) {}

i64 Deck::GetLevelSum() const {
  i64 levels = 0;
  for (const Shared<Card>& hero : cards) levels += hero->level;
  return levels;
}

}  // namespace Korvath::Models
