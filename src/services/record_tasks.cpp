// What records and commands do with the help of a service. Their own folders know none.
#include "assets/lwf_bundle_loader.h"
#include "net/commands/birth.h"
#include "platform/text.h"
#include "records/battle_unit.h"
#include "records/expedition.h"
#include "records/quest_jewel.h"
#include "services/local_notification_service.h"
#include "services/user_service.h"

namespace Korvath::Models {

Unit::Unit(const JsonDictionary& from) : Card(from) {
  maxSoul = in.Conv<i64>("max_soul", 1);
  // Only a positive id replaces the unit's own. The loader's value is static, so it holds for each
  // unit made while it is set.
  if (LWFBundleLoader::skillId > 0) skillId = LWFBundleLoader::skillId;  // the one being previewed
}

void QuestExpedition::LocalNotificationExpeditions(const List<Status>& running) {
  using Service = LocalNotificationService;
  constexpr auto& numerals = QuestStage::Constants::KanjiNumber;
  // All teams are cleared first, so one that is no longer running does not keep its old
  // notification.
  Service::ClearLocalNotification(Service::ExpecitionAll);
  for (const Shared<Status>& status : running) {
    const bool hasTab = status->tabId >= Constants::TabType1 && status->tabId <= Constants::TabType4;
    // The tab is added to the group's id below, so one out of range would hit another
    // notification. The deck is tested because its index is read next.
    if (status->restTime <= 0 || !hasTab || !status->deck) continue;
    // Decks count from 0, the text from 1: index 2 is the third team.
    const i64 number = i64{status->deck->deckIndex} + 1;
    // Entry 0 of the table is passed over. Numbers without an entry become 十 for 10 and 一
    // otherwise.
    const bool hasNumeral = number > 0 && number < std::ssize(numerals);
    const std::string text = platform::Format(Service::EXPECITION_TITLE, hasNumeral     ? numerals[number]
                                                                         : number == 10 ? "十"
                                                                                        : "一");
    Service::SetLocalNotification(Service::ExpecitionAll + status->tabId, text, status->restTime);
  }
}

void QuestJewel::LocalNotificationJewel(i64 jewels) {
  using Service = LocalNotificationService;
  // Clamping keeps the difference between 0 and the maximum, so a surplus counts as full.
  const i64 missing = Constants::MaxJewelNum - std::clamp<i64>(jewels, 0, Constants::MaxJewelNum);
  if (missing == 0) return Service::ClearLocalNotification(Service::Ruby);
  // The delay covers full recoveries: with 3 missing it is three times OneRecoveryJewelSec.
  Service::SetLocalNotification(Service::Ruby, Service::RUBY_TITLE, missing * Constants::OneRecoveryJewelSec);
}

}  // namespace Korvath::Models

namespace Korvath::Commands {

RpcCommand Gacha::GetDischargeList() {
  return {"Gacha.get_discharge_list", JsonCollection::Of({UserService::Instance()->userId}), true};
}

}  // namespace Korvath::Commands
