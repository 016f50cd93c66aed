#pragma once
#include "sandbox/town.h"

namespace sandbox {

// How two heroes stand to each other; nothing for those who are no pair.
JsonDictionary Pair(const JsonObject& one, const JsonObject& other);
i64 LoveOf(const Town& town, const JsonDictionary& pair);
// Two who have spent their time together in a building. Gives what the answer tells of it.
JsonDictionary GrowFonder(Town& town, const JsonObject& one, const JsonObject& other, i64 more,
                          const std::string& buildingId);

}  // namespace sandbox
