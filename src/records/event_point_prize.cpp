#include "records/event_point_prize.h"

#include "platform/text.h"

namespace Korvath::Models {

namespace {

// These items are resources, which show their icon alone.
constexpr i64 kResourceIcons[] = {60010001, 60020001, 60030001, 61010001, 61020001, 61030001, 61040001};

std::string Points(i64 points) {
  return points >= 1'000'000'000 ? "99999999+" : platform::ToText(points);
}

}  // namespace

EventPointPrize::EventPointPrize(const JsonDictionary& from) : Model(from) {}

std::string EventPointPrize::GetQuantityString() const {
  if (item && std::count(std::begin(kResourceIcons), std::end(kResourceIcons), item->itemIconId)) return {};
  return quantity < 1000 ? platform::ToText(quantity) : "999＋";
}

std::string EventPointPrize::GetName() const {
  if (item) return item->itemName;
  if (recipe) return recipe->recipeName;
  if (card) return card->cardName;
  if (quest) return quest->questName;
  return {};
}

std::string EventPointPrize::GetCompleteName() const {
  return quantity >= 2 ? GetName() + "x" + platform::ToText(quantity) : GetName();
}

i64 EventPointPrize::GetNextQuantity() const {
  i64 rest = 0;
  if (!nextEventPointPrize || nextEventPointPrize->totalPoint <= nowQuantity) return 0;
  const bool tooFar = __builtin_sub_overflow(nextEventPointPrize->totalPoint, nowQuantity, &rest);
  return tooFar ? std::numeric_limits<i64>::max() : rest;
}

std::string EventPointPrize::GetNextQuantityString() const {
  return Points(GetNextQuantity());
}
std::string EventPointPrize::GetNowQuantityString() const {
  return Points(nowQuantity);
}

}  // namespace Korvath::Models
