#pragma once
#include "sandbox/town.h"

namespace sandbox {

// A quest's stage as the player finds it: which targets are reached, whether it is new, and open.
JsonDictionary StageRecord(const Town& town, const JsonDictionary& quest);
bool IsOpen(const Town& town, const JsonDictionary& quest);

// The one behind it on the same road; nothing after the last.
JsonDictionary NextStage(const JsonDictionary& quest);

// "main-1-2-3": part, chapter, stage.
std::string StoryName(const JsonDictionary& quest);

// A line of a story that no file tells.
JsonDictionary Line(i64 id, const char* command, std::vector<JsonObject> args, const JsonObject& text = {});

constexpr i64 kTrustOfATrip = 10;

// Gives a hero what an outing has taught, and tells of it.
JsonDictionary Grow(Town& town, JsonDictionary hero, i64 exp, i64 trust = kTrustOfATrip);

// Instead of a hero who is here already, as one who was born early may be, somebody comes whom no story
// brings: a founder last, and rather one of the same craft. Nobody when all are here.
JsonObject WhoComes(const Town& town, const JsonObject& cardId);

// A hero who was met on the way moves in, no weaker than the stage, and says who he is. As long as the
// player has arranged nothing else, he takes a free place of the first squad at once, for the way leads from
// one victory to the next stage. A guest stays for good once there is a bond.
JsonDictionary Newcomer(Town& town, const JsonObject& cardId, i64 level, bool isGuest = false);

}  // namespace sandbox
