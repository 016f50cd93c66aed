#pragma once
#include "sandbox/world.h"

namespace sandbox {

// A quest's stage as the player finds it: which targets are reached, whether it is new, and open.
JsonDictionary StageRecord(const Town& town, const JsonDictionary& quest);
bool IsOpen(const Town& town, const JsonDictionary& quest);

// The one behind it on the same road; nothing after the last.
JsonDictionary NextStage(const JsonDictionary& quest);

// "main-1-2-3": part, chapter, stage.
std::string StoryName(const JsonDictionary& quest);

// Gives a hero what an outing has taught, and tells of it.
JsonDictionary Grow(Town& town, JsonDictionary hero, i64 exp);

}  // namespace sandbox
