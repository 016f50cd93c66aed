#include "records/expedition.h"

namespace Korvath::Models {

ExpeditionModel::ExpeditionModel(const JsonDictionary& from) : Model(from) {}
QuestExpedition::QuestExpedition(const JsonDictionary& from) : Model(from) {}
ExpeditionFinish::ExpeditionFinish(const JsonDictionary& from) : Model(from) {}

void QuestExpedition::UpdateStatusList(const JsonCollection& running) {
  status = List<Status>::Of();
  for (const JsonObject& deck : running) status->push_back(New<Status>(deck.Dictionary()));
}

List<ExpeditionModel> QuestExpedition::OfTab(i32 tabId) const {
  const auto found = List<ExpeditionModel>::Of();
  for (const Shared<ExpeditionModel>& expedition : expeditions) {
    if (expedition->tabId == tabId) found->push_back(expedition);
  }
  return found;
}

}  // namespace Korvath::Models
