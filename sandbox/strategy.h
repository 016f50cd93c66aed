#pragma once
#include "sandbox/records.h"

namespace sandbox {

// What a deck's strategy does to those who meet, from "works" in world/strategies.json.
void FightBy(const JsonObject& strategyId, const JsonCollection& units);

}  // namespace sandbox
