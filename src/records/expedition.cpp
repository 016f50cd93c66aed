#include "records/expedition.h"

#include "platform/text.h"
#include "services/local_notification_service.h"

namespace Korvath::Models {

ExpeditionModel::ExpeditionModel(const JsonDictionary& from) : Model(from) {}
QuestExpedition::QuestExpedition(const JsonDictionary& from) : Model(from) {}
ExpeditionFinish::ExpeditionFinish(const JsonDictionary& from) : Model(from) {}

void QuestExpedition::UpdateStatusList(const JsonCollection& running) {
  status = ModelHelper::GetList<Status>(running);
}

void QuestExpedition::LocalNotificationExpeditions(const List<Status>& running) {
  using Service = LocalNotificationService;
  constexpr auto& numerals = QuestStage::Constants::KanjiNumber;
  Service::ClearLocalNotification(Service::ExpecitionAll);
  for (const Shared<Status>& status : running) {
    const bool hasTab = status->tabId >= Constants::TabType1 && status->tabId <= Constants::TabType4;
    if (status->restTime <= 0 || !hasTab || !status->deck) continue;
    const i64 number = i64{status->deck->deckIndex} + 1;
    const bool hasNumeral = number > 0 && number < std::ssize(numerals);
    const std::string text = platform::Format(Service::EXPECITION_TITLE, hasNumeral     ? numerals[number]
                                                                         : number == 10 ? "十"
                                                                                        : "一");
    Service::SetLocalNotification(Service::ExpecitionAll + status->tabId, text, status->restTime);
  }
}

List<ExpeditionModel> QuestExpedition::OfTab(i32 tabId) const {
  return expeditions.Where([&](const auto& expedition) { return expedition->tabId == tabId; });
}

}  // namespace Korvath::Models
