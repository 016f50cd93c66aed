#pragma once
#include "sandbox/town.h"

namespace sandbox {

// What waits for the player somewhere in the town, but for what was read today.
JsonDictionary ReportsFor(Town& town, bool isGuided);

}  // namespace sandbox
