/*
 * Produces the texts and numbers shown for an event prize. Names come from whichever of the four
 * detail records is set, and items whose icon is in the resource table count as resources. The
 * distance to the next prize is worked out from nextEventPointPrize and nowQuantity.
 */
#include "records/event_point_prize.h"

#include "platform/text.h"

namespace Korvath::Models {

namespace {

// Items that are resources, by their icons. Layouts have pictures for them.
constexpr std::pair<i64, std::string_view> kResources[] = {
    {60010001, "magic"},      {60020001, "money"},      {60030001, "battle_Coin"}, {61010001, "resource_1"},
    {61020001, "resource_2"}, {61030001, "resource_3"}, {61040001, "resource_4"},
};

// Empty for other items.
std::string_view ResourceOf(i64 itemIconId) {
  for (const auto& [icon, name] : kResources) {
    if (icon == itemIconId) return name;
  }
  // The views point at string literals, so they stay valid after the prize is gone.
  return {};
}

std::string Points(i64 points) {
  return points >= 1'000'000'000 ? "99999999+" : platform::ToText(points);
}

}  // namespace

EventPointPrize::EventPointPrize(const JsonDictionary& from) : Model(from) {}

// Resources get no text here. Otherwise 999 gives "999", and from 1000 on the text stays at
// "999＋".
std::string EventPointPrize::GetQuantityString() const {
  if (!GetResourceKey().empty()) return {};
  return quantity < 1000 ? platform::ToText(quantity) : "999＋";
}

// The order of the tests does not matter, because prizeType can match only one of the four kinds.
std::string EventPointPrize::GetName() const {
  if (item) return item->itemName;
  if (recipe) return recipe->recipeName;
  if (card) return card->cardName;
  if (quest) return quest->questName;
  return {};
}

// A quantity of 3 adds "x3" to the name; 1 or less leaves the name alone.
std::string EventPointPrize::GetCompleteName() const {
  return quantity >= 2 ? GetName() + "x" + platform::ToText(quantity) : GetName();
}

i64 EventPointPrize::GetNextQuantity() const {
  i64 rest = 0;
  // Without a next prize, or once its total is reached, nothing is left to earn. With a total of
  // 500 and 320 now, the rest is 180.
  if (!nextEventPointPrize || nextEventPointPrize->totalPoint <= nowQuantity) return 0;
  // The total is larger at this point, so the subtraction can overflow only when nowQuantity is
  // negative; the result is then held at the maximum.
  const bool tooFar = __builtin_sub_overflow(nextEventPointPrize->totalPoint, nowQuantity, &rest);
  return tooFar ? std::numeric_limits<i64>::max() : rest;
}

std::string EventPointPrize::GetNextQuantityString() const {
  return Points(GetNextQuantity());
}
std::string EventPointPrize::GetNowQuantityString() const {
  return Points(nowQuantity);
}

std::string_view EventPointPrize::GetResourceKey() const {
  return item ? ResourceOf(item->itemIconId) : std::string_view();
}

}  // namespace Korvath::Models
