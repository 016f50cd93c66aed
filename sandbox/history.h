#pragma once
#include "sandbox/town.h"

namespace sandbox {

// For the town's records: "quest_count", "expedition_finish_count" …; and of one hero "quests", "led",
// "felled".
void Remember(Town& town, std::string_view deed, i64 times = 1);
void RememberOf(Town& town, const JsonObject& cardId, std::string_view deed);

}  // namespace sandbox
