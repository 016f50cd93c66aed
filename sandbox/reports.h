#pragma once
#include "sandbox/world.h"

namespace sandbox {

// What waits for the player somewhere in the town, but for what was read today.
JsonDictionary ReportsFor(const Town& town, bool isGuided);

// For the town's records: "quest_count", "expedition_finish_count" …; and of one hero "quests", "led",
// "felled".
void Remember(Town& town, std::string_view deed, i64 times = 1);
void RememberOf(Town& town, const JsonObject& cardId, std::string_view deed);

}  // namespace sandbox
