#pragma once
#include "sandbox/town.h"

namespace sandbox {

// What waits for the player somewhere in the town, but for what was read today.
JsonDictionary ReportsFor(const Town& town, bool isGuided);

// The hero whose new skill the player has not heard of.
JsonDictionary WhoHasLearned(const Town& town);

}  // namespace sandbox
