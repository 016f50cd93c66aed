#pragma once
#include "sandbox/town.h"

namespace sandbox {

// Gives what a sortie has won, and tells of it.
JsonDictionary BringHome(Town& town, const JsonDictionary& sortie);

// It is over, and its heroes are tired.
void ComeHome(Town& town, const JsonDictionary& sortie);

}  // namespace sandbox
