/*
 * Fills a strategy from a dictionary, and refills it only when one is given.
 */
#include "records/strategy.h"

namespace Korvath::Models {

Strategy::Strategy(const JsonDictionary& from) : Model(from) {}

void Strategy::UpdateCommand(const JsonDictionary& from) {
  if (!from.IsNothing()) *this = Strategy(from);
}

}  // namespace Korvath::Models
