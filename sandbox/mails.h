#pragma once
#include "sandbox/world.h"

namespace sandbox {

// A hero, or a spirit, waits among the presents until somebody has room.
void SendHero(Town& town, const JsonObject& cardId, const std::string& subject, const std::string& text);

}  // namespace sandbox
