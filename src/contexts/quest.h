#pragma once
#include <optional>

#include "stage/view_base.h"

namespace Korvath {

struct NotClearInformationPopUpContext : Opens<"NotClearInformationPopUp"> {
  Callback<void()> onCloseEvent;
};

struct QuestFailedPopupContext : Opens<"QuestFailedPopup"> {};

struct QuestOpenPopUpContext : Opens<"QuestOpenPopUp"> {
  Callback<void()> OnOkEvent;
  int count = 0;  // how often it can still be done
};

// What quests that are open for a time yield. Its owner closes it.
struct QuestLimitOpenConfirmPopupContext : Opens<"QuestLimitOpenConfirmPopup"> {
  Callback<void()> okAction, cancelAction;
};

struct QuestSelectViewContext : Opens<"QuestSelectView"> {};

// Where the quest map opens.
struct QuestSelectMemory {
  int selectIdType = 0;  // the list of parts, chapters or stages
  std::string partId, chapterId, stageId, questId;
  std::string loreCardId;  // the hero whose stories come first
  int tabId = -1;          // main, week or festival; below 0 the player's last one
};

struct QuestViewContext : Opens<"QuestView"> {
  enum class StartWindowType : int { Quest, Expedition, Lore };
  using SelectMemory = QuestSelectMemory;

  StartWindowType eStartWindow = StartWindowType::Quest;
  std::optional<SelectMemory> memory;
};

}  // namespace Korvath
