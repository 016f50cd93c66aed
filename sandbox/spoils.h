#pragma once
#include "sandbox/town.h"

namespace sandbox {

// A story without a fight that the player knows: it brings nothing more, and is no victory.
bool IsToldAgain(const Town& town, const JsonDictionary& quest);

// Gives what a sortie has won, and tells of it.
JsonDictionary BringHome(Town& town, const JsonDictionary& sortie);

// It is over, and its heroes are tired.
void ComeHome(Town& town, const JsonDictionary& sortie);

}  // namespace sandbox
