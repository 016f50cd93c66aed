#include "results/place_on_map.h"

#include "services/save_data_service.h"

namespace Korvath {

QuestSelectMemory PlaceOnMap(const Models::QuestFinish& quest) {
  enum { Parts, Chapters, Stages };
  constexpr int kWeek = 1, kFestival = 2;
  const bool isMain = quest.questType == Models::QuestFinish::Constants::QuestTypeMain;
  const bool isWeek = quest.questType == Models::QuestFinish::Constants::QuestTypeWeek;
  QuestSelectMemory memory;
  memory.tabId = isMain ? 0 : isWeek ? kWeek : kFestival;
  const auto set = [&](int level, i64 part, i64 chapter, i64 stage, const std::string& questId) {
    memory.selectIdType = level;
    memory.partId = std::to_string(part);
    memory.chapterId = std::to_string(chapter);
    memory.stageId = std::to_string(stage);
    memory.questId = questId;
  };
  set(isWeek && quest.isTop ? Parts : Stages, quest.partId, quest.chapterId, quest.stageId,
      std::to_string(quest.questId));
  if (!quest.firstAttained || !quest.nextQuest || (isWeek && quest.isTop)) return memory;
  const Models::QuestStage& next = *quest.nextQuest;
  const int level = next.partId != quest.partId                    ? Parts
                    : !isWeek && next.chapterId != quest.chapterId ? Chapters
                                                                   : Stages;
  set(level, next.partId, next.chapterId, next.stageId, next.questId);
  return memory;
}

void RememberNext(const Models::QuestFinish& quest) {
  if (quest.questType != Models::QuestFinish::Constants::QuestTypeMain || !quest.firstAttained ||
      !quest.nextQuest)
    return;
  const QuestSelectMemory next = PlaceOnMap(quest);
  SaveDataService& settings = *SaveDataService::Instance();
  settings.SetValue(SaveDataKeys::SelectKeyQuestWindow, next.selectIdType);
  settings.SetValue(SaveDataKeys::SelectKeyQuestPart, next.partId);
  settings.SetValue(SaveDataKeys::SelectKeyQuestChapter, next.chapterId);
  settings.SetValue(SaveDataKeys::SelectKeyQuestStage, next.stageId);
  settings.Save();
}

}  // namespace Korvath
