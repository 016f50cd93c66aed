#pragma once
#include "sandbox/records.h"

namespace sandbox {

// Whether a sortie has done what one of its stage's targets asks, by "targets" in world/places.json. Words
// that do not stand there throw.
bool IsReached(const JsonDictionary& sortie, const std::string& words);

}  // namespace sandbox
