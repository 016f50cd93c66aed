/*
 * Builds the expedition records and sorts those on offer into tabs.
 */
#include "records/expedition.h"

namespace Korvath::Models {

ExpeditionModel::ExpeditionModel(const JsonDictionary& from) : Model(from) {}
QuestExpedition::QuestExpedition(const JsonDictionary& from) : Model(from) {}
ExpeditionFinish::ExpeditionFinish(const JsonDictionary& from) : Model(from) {}

// Replaces the running list as a whole; the offers and their tabs stay as they were.
void QuestExpedition::UpdateStatusList(const JsonCollection& running) {
  status = ModelHelper::GetList<Status>(running);
}

// Runs while the object is still being constructed, so it must read no member declared after
// expeditions.
List<ExpeditionModel> QuestExpedition::OfTab(i32 tabId) const {
  return expeditions.Where([&](const auto& expedition) { return expedition->tabId == tabId; });
}

}  // namespace Korvath::Models
