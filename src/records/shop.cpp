/*
 * Starts a product's price list with its own row and appends the rows that AddType brings.
 */
#include "records/shop.h"

namespace Korvath::Models {

Shop::Shop(const JsonDictionary& from) : Model(from) {
  if (!from.IsNothing()) prices = List<Price>::Of({New<Price>(from)});
}
Magic::Magic(const JsonDictionary& from) : Model(from) {}
MagicWeekPrize::MagicWeekPrize(const JsonDictionary& from) : Model(from) {}

void Shop::AddType(const JsonDictionary& from) {
  // A product made from nothing has no price list, and the added entry is then ignored.
  if (prices) prices->push_back(New<Price>(from));
}

// An entry lists amounts but sells the first one.
i32 Shop::Quantity(const Reader& in) {
  const List<i32> quantities = in.Items<i32>("quantities");
  // Amounts of 30 and 10 give 30; an empty list gives 0.
  return quantities.empty() ? 0 : quantities[0];
}

}  // namespace Korvath::Models
