#pragma once
#include "sandbox/town.h"

namespace sandbox {

constexpr std::size_t kMostInSquad = 5;  // one of its six places stays free

// The hero takes the first free place of the first squad, and is locked: a new player gives nobody away by
// mistake.
void JoinFirstSquad(Town& town, JsonDictionary hero);

}  // namespace sandbox
