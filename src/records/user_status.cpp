/*
 * Builds the player's status, carries some old values over into the next one, and answers
 * questions about it. The field initialisers read first, then the constructor sorts the popups;
 * Update builds a complete second record this way before it replaces the current one. The lookups
 * search in list order and give an empty result, zero or false when no entry fits. Numbers and
 * TimeOfDay serve the initialisers, and log odd text instead of failing.
 */
#include "records/user_status.h"

#include "platform/log.h"
#include "platform/text.h"

namespace Korvath::Models {

UserStatus::UserStatus(const JsonDictionary& from) : Model(from) {
  // The list may be null when the answer has none. Popups with an equal index keep the order in
  // which they came.
  if (!eventPopupList) return;
  std::stable_sort(eventPopupList.begin(), eventPopupList.end(),
                   [](const auto& a, const auto& b) { return a->index < b->index; });
}

void UserStatus::Update(const JsonDictionary& from) {
  UserStatus next(from);
  KeepMissing(next.mailBoxCount, mailBoxCount);
  KeepMissing(next.eventBanners, eventBanners);
  KeepMissing(next.eventBadges, eventBadges);
  KeepMissing(next.eventButtons, eventButtons);
  KeepMissing(next.eventPopupList, eventPopupList);
  KeepMissing(next.eventFixBanner, eventFixBanner);
  // Only a value sent as false keeps the old time. A key left out clears it, since TimeOfDay then
  // gives an empty string.
  if (from.GetObject("next_maintenance_time").ToString() == "False")
    next.nextMaintenanceTime = nextMaintenanceTime;
  *this = std::move(next);
}

std::string UserStatus::questRestTimeString() const {
  if (questRestTime == 0) return "0";
  const bool days = questRestTime >= 86400, hours = questRestTime >= 3600;
  const i64 unit = days ? 86400 : hours ? 3600 : 60;
  // Any remainder counts as a full unit: 90000 seconds are one day with 3600 left over and read
  // 2日, and 61 seconds read 2分.
  const i64 count = questRestTime / unit + (questRestTime % unit > 0);
  return platform::ToText(count) + (days ? "日" : hours ? "時間" : "分");
}

JsonDictionary UserStatus::GetEffect(i32 effectType) const {
  for (const JsonObject& effect : effects) {
    if (effect.IsDictionary() && effect["effect_type"].As<i32>() == effectType) return effect.Dictionary();
  }
  return {};
}

i64 UserStatus::GetEventPointQuentity(std::string_view iconId) const {
  for (const Shared<EventPoints>& points : eventPointList) {
    if (points->iconId == iconId) return points->quantity;
  }
  return 0;
}

i64 UserStatus::GetEventPointQuentityByEventId(std::string_view eventId) const {
  const List<EventPoints> points = GetEventPoints(eventId);
  return points.empty() ? 0 : points[0]->quantity;
}

List<UserStatus::EventPoints> UserStatus::GetEventPoints(std::string_view eventId) const {
  return eventPointList.Where([&](const auto& points) { return points->eventId == eventId; });
}

bool UserStatus::CheckLightButton(i32 lightButton) const {
  return std::any_of(eventLightButtonList.begin(), eventLightButtonList.end(), [&](const auto& event) {
    return std::count(event->lightButtons.begin(), event->lightButtons.end(), lightButton) > 0;
  });
}

List<i32> UserStatus::Numbers(const Reader& in, std::string_view key) {
  const auto numbers = List<i32>::Of();
  for (const std::string& text : in.Items<std::string>(key)) {
    if (const auto number = platform::ToInteger<i32>(text)) {
      numbers->push_back(*number);
    } else {
      // A bad entry is dropped with a warning, and the numbers around it are kept.
      platform::log::Warning([&] { return platform::Format("'{0}' holds \"{1}\", no number.", key, text); });
    }
  }
  return numbers;
}

std::string UserStatus::TimeOfDay(const Reader& in, std::string_view key) {
  constexpr std::size_t length = std::string_view("hh:mm:ss").size();
  const std::string time = in.Str(key);
  const std::vector<std::string_view> characters = platform::SplitCharacters(time);
  if (characters.size() >= length) {
    // Takes the last eight characters, so a date and time of 19 characters is cut at index 11. The
    // views point into `time`, which turns a count of characters into an offset in bytes.
    return time.substr(characters[characters.size() - length].data() - time.data());
  }
  // "False" is an expected value, which Update looks for, so it is not logged.
  if (!time.empty() && time != "False") {
    platform::log::Warning([&] { return platform::Format("'{0}' holds \"{1}\", no time.", key, time); });
  }
  return {};
}

}  // namespace Korvath::Models
