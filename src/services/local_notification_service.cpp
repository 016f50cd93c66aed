/*
 * Schedules and cancels the phone's local notifications, with switches kept in the save data
 * deciding what may be scheduled. Ids run in tens, so an id rounded down finds its switch, while a
 * group's id stands for its members when cancelling. Off a phone, or with an id outside Ruby to
 * Storage, neither setting nor clearing reaches the platform.
 */
#include "services/local_notification_service.h"

#include "core/config_service.h"
#include "platform/outside/notifications.h"
#include "platform/system/device.h"
#include "services/save_data_service.h"

namespace Korvath {

namespace {

using platform::Notifications;

// Empty for what has no switch of its own.
std::string_view GetNotificationKey(std::int64_t id) {
  // Integer division drops the last digit: 13 / 10 * 10 is 10, so the third team shares the
  // expedition switch.
  switch (id / 10 * 10) {
    case LocalNotificationService::Ruby:
      return SaveDataKeys::SpNotificationRuby;
    case LocalNotificationService::ExpecitionAll:
      return SaveDataKeys::SpNotificationExpedition;
    case LocalNotificationService::OniwabanAll:
      return SaveDataKeys::SpNotificationOniwaban;
    case LocalNotificationService::PavilionAll:
      return SaveDataKeys::SpNotificationPavilion;
    case LocalNotificationService::GardenAll:
      return SaveDataKeys::SpNotificationGarden;
    case LocalNotificationService::Storage:
      return SaveDataKeys::SpNotificationStorage;
    default:
      return {};
  }
}

// How many follow a group's id; 0 for a single notification.
int MembersOf(std::int64_t id) {
  // The id is matched as it stands, not rounded: 20 has two members, 21 has none.
  switch (id) {
    case LocalNotificationService::OniwabanAll:
      return 2;
    case LocalNotificationService::ExpecitionAll:
    case LocalNotificationService::PavilionAll:
    case LocalNotificationService::GardenAll:
      return 4;
    default:
      return 0;
  }
}

}  // namespace

void LocalNotificationService::SetLocalNotification(std::int64_t id, const std::string& message,
                                                    std::int64_t secAfter) {
  if (!IsPhone() || id < Ruby || id > Storage || !CheckOption(id)) return;
  // Clamped before it is narrowed: a negative delay becomes 0, and one beyond 2147483647 stays at
  // that instead of wrapping.
  constexpr std::int64_t kLongest = std::numeric_limits<std::int32_t>::max();
  Notifications::Instance().SendAfter(
      static_cast<std::int32_t>(id), platform::device::kProductName, message,
      static_cast<std::int32_t>(std::clamp<std::int64_t>(secAfter, 0, kLongest)));
}

void LocalNotificationService::ClearLocalNotification(std::int64_t id) {
  if (!IsPhone() || id < Ruby || id > Storage) return;
  const int members = MembersOf(id);
  // A group's own id is not cancelled, only its members: clearing 20 cancels 21 and 22.
  if (members == 0) Notifications::Instance().Cancel(static_cast<std::int32_t>(id));
  for (int member = 1; member <= members; ++member) ClearLocalNotification(id + member);
}

bool LocalNotificationService::CheckOption(std::int64_t id) {
  // Gacha has no key, so the common switch alone decides for it.
  return SaveDataService::Instance()->GetValue(SaveDataKeys::SpNotificationAll).As<bool>() &&
         (id == Gacha || GetOption(id).As<bool>());
}

JsonObject LocalNotificationService::GetOption(std::int64_t id) {
  return SaveDataService::Instance()->GetValue(GetNotificationKey(id));
}

void LocalNotificationService::SetOption(std::int64_t id, int value) {
  SaveDataService::Instance()->SetValue(GetNotificationKey(id), value);
}

}  // namespace Korvath
