#pragma once
#include "sandbox/town.h"

namespace sandbox {

// Whether somebody in this room of the pavilion can get up.
bool IsRested(const JsonDictionary& room);

// The heroes in this room of the pavilion get up, well rested, and leave it. Gives their ids.
JsonCollection GetUp(Town& town, JsonDictionary room);

}  // namespace sandbox
