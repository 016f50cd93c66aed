#include "records/deck.h"

namespace Korvath::Models {

Deck::Deck(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
