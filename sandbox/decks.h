#pragma once
#include "sandbox/town.h"

namespace sandbox {

// The hero takes the first free place of the first squad.
void JoinFirstSquad(Town& town, JsonDictionary hero);

}  // namespace sandbox
