/*
 * Picks the last recipe, pairs items with their quantities and cuts month and day out of a date.
 */
#include "records/login_bonus.h"

#include "platform/text.h"

namespace Korvath::Models {

LoginBonus::LoginBonus(const JsonDictionary& from) : Model(from) {}

Shared<Recipe> LoginBonus::LastRecipe(const Reader& in) {
  const List<Recipe> recipes = in.Recs<Recipe>("recipe");
  // An empty list has no back(), so it gives null.
  return recipes.empty() ? nullptr : recipes->back();
}

Shared<LoginBonus::MonthBonus::ItemData> LoginBonus::MonthBonus::Item(const Reader& in,
                                                                      std::string_view itemKey,
                                                                      std::string_view quantityKey) {
  const auto item = in.Rec<ItemBox>(itemKey, When::Object);
  // Without an item the quantity is dropped too, and the caller gets null.
  return item ? New<ItemData>(ItemData{item, in.I64(quantityKey)}) : nullptr;
}

// "2017-04-29", or without the year, then mostly as "4/29".
std::string LoginBonus::DatePart(std::string date, std::size_t position) {
  std::erase(date, ' ');
  std::vector<std::string_view> parts = platform::Split(date, '-');
  if (parts.size() < 3) parts = platform::Split(date, '/');
  // Positions count from the year. Without one they move down: in "4/29" month 1 becomes 0, "4",
  // and day 2 becomes 1, "29". Position must be at least 1.
  if (parts.size() != 3) --position;
  return position < parts.size() ? std::string(parts[position]) : std::string();
}

}  // namespace Korvath::Models
