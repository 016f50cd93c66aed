#include "records/quest_jewel.h"

#include "services/local_notification_service.h"

namespace Korvath::Models {

QuestJewel::QuestJewel(const JsonDictionary& from) {
  UpdateJewel(from);
}

// One number holds them all: its tens are the slots, its ones the status of the last.
void QuestJewel::UpdateJewel(const JsonDictionary& from) {
  if (from.IsNothing()) return;
  const i32 status = Reader(from).I32("quest_bet_status");
  const i64 count = status / 10;
  jewels = List<Jewel>::Of();
  for (i64 position = 0; position < std::min(count, Constants::MaxJewelNum); ++position) {
    const bool isLast = position == count - 1;
    jewels->push_back(New<Jewel>(Jewel{position, isLast ? status % 10 : Constants::JewelTypeFull}));
  }
}

void QuestJewel::SetRecovery(const JsonDictionary& from) {
  if (!from.IsNothing()) recovery = New<Recovery>(from);
}

void QuestJewel::LocalNotificationJewel(i64 jewels) {
  using Service = LocalNotificationService;
  const i64 missing = Constants::MaxJewelNum - std::clamp<i64>(jewels, 0, Constants::MaxJewelNum);
  if (missing == 0) return Service::ClearLocalNotification(Service::Ruby);
  Service::SetLocalNotification(Service::Ruby, Service::RUBY_TITLE, missing * Constants::OneRecoveryJewelSec);
}

}  // namespace Korvath::Models
