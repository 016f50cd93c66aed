/*
 * Picks the user's event points that belong on a view and shows them in up to two widgets. The
 * manager filters the list by view, and on the event page by event too, then hands the ingredients
 * to the pot and the first other item to the single display.
 */
#include "widgets/events/event_points_manager.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

using Points = Models::UserStatus::EventPoints;

// The order is that of the pot's four texts: the second id here fills quantity2Text.
constexpr std::array kIngredients = {Points::Constants::IconIdYasai, Points::Constants::IconIdNiku,
                                     Points::Constants::IconIdGyokai, Points::Constants::IconIdOkome};

const platform::Part<EventPointsManager> part;

bool IsIngredient(const Shared<Points>& points) {
  return std::ranges::find(kIngredients, points->iconId) != kIngredients.end();
}

}  // namespace

void EventPoint::Setup(const Points& points) {
  quantityText->text = platform::ToText(points.quantity);
  // An icon id that is not in the list clears picture and name, but the quantity is still shown.
  const auto pair = std::ranges::find(pairList, points.iconId, &Kind::key);
  icon->sprite = pair == pairList.end() ? nullptr : pair->sprite;
  nameText->text = pair == pairList.end() ? "" : pair->name;
  icon->SetNativeSize();
}

void PotEventPoint::Setup(const List<Points>& points) {
  const std::array texts = {quantity1Text, quantity2Text, quantity3Text, quantity4Text};
  for (const auto& one : points) {
    const auto place = std::ranges::find(kIngredients, one->iconId);
    if (place != kIngredients.end())
      texts[place - kIngredients.begin()]->text = platform::ToText(one->quantity);
  }
}

void EventPointsManager::Setup(int dispViewId, const std::string& eventId) {
  const List<Points> all = UserService::Instance()->status->eventPointList;
  const List<Points> shown = all.Where([&](const Shared<Points>& points) {
    const bool isOnPage = dispViewId != Points::Constants::DispViewIdEventPage || points->eventId == eventId;
    return isOnPage && std::ranges::find(points->dispViewIds, dispViewId) != points->dispViewIds.end();
  });
  // The pot appears only if exactly four entries are ingredients; with three of them it is not
  // switched on.
  if (std::ranges::count_if(shown, IsIngredient) == std::ssize(kIngredients)) {
    potEventPoint->object.SetActive(true);
    potEventPoint->Setup(all);
  }
  const auto other = std::ranges::find_if_not(shown, IsIngredient);
  if (other != shown.end()) {
    eventPoint->object.SetActive(true);
    eventPoint->Setup(**other);
  }
}

}  // namespace Korvath
