#pragma once
#include "sandbox/records.h"

namespace sandbox {

// What a fighter is under for some rounds. It stands in the fighter's record as the client reads it: names
// for the icons, and a detail for each.

// The names that tables use: a number of the fighter's ("attack", "evasion" …), which the value lifts or,
// below 0, lowers; or "guard", "endure", "poison", "sleep", "paralysis". A new one takes the place of the
// same old one. Gives the list that changed: "buffs", "debuffs" or "states"; none for who resists it.
std::string_view Put(JsonDictionary unit, std::string_view state, i64 value, i64 rounds);
void Lose(JsonDictionary unit, std::string_view state);
bool IsUnder(const JsonDictionary& unit, std::string_view state);

// One of the fighter's numbers as it is now.
i64 Strength(const JsonDictionary& unit, std::string_view state);

void ClearBadStates(JsonDictionary unit, bool weaknessToo);
void ClearStates(JsonDictionary unit);
void FadeStates(JsonDictionary unit);  // all last a round less

}  // namespace sandbox
