#pragma once
#include "sandbox/town.h"

namespace sandbox {

// Whether somebody in this room of the pavilion can get up.
bool IsRested(const JsonDictionary& room);

// Whoever lies there leaves the room, well rested: their ids.
JsonCollection GetUp(Town& town, JsonDictionary room);

}  // namespace sandbox
