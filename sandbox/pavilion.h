#pragma once
#include "sandbox/world.h"

namespace sandbox {

// Whether somebody in this room of the pavilion can get up.
bool IsRested(const JsonDictionary& room);

}  // namespace sandbox
