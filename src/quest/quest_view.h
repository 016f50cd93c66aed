#pragma once
#include <optional>

#include "screens/view_base.h"

namespace Korvath {

// Where the quest map opens.
struct QuestSelectMemory {
  int selectIdType = 0;  // the list of parts, chapters or stages
  std::string partId, chapterId, stageId, questId;
  std::string loreCardId;  // the hero whose stories come first
  int tabId = -1;          // main, week or festival; below 0 the player's last one
};

struct QuestViewContext : ViewContext {
  enum class StartWindowType : int { Quest, Expedition, Lore };
  using SelectMemory = QuestSelectMemory;

  std::string GetViewName() const override { return "QuestView"; }
  StartWindowType eStartWindow = StartWindowType::Quest;
  std::optional<SelectMemory> memory;
};

}  // namespace Korvath
