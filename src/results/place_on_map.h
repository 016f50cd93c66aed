#pragma once
#include "contexts/quest.h"
#include "records/quest_finish.h"

namespace Korvath {

// Where the quest map opens: at the stage that was played, or where the next one makes a difference.
QuestSelectMemory PlaceOnMap(const Models::QuestFinish& quest);

// Wherever the player goes first, the map opens at what is new.
void RememberNext(const Models::QuestFinish& quest);

}  // namespace Korvath
