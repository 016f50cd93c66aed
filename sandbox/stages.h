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

// What it costs to have so many seconds over at once.
i64 SkipPrice(i64 rest);

// What the player lacks can be had for beads.
i64 PriceOfLacking(const Town& town, const JsonDictionary& needed);
void PayWithMagic(Town& town, const JsonDictionary& needed);

// Of places, beds and what else the buildings sell.
i64 PurchasePrice(i64 purchase);

// How two heroes stand to each other; nothing for those who are no pair.
JsonDictionary Pair(const JsonObject& one, const JsonObject& other);
JsonDictionary Love(const Town& town, const JsonDictionary& pair);
// Two who have spent their time together, at "work" or "rest". Gives what the answer tells of it.
JsonDictionary GrowFonder(Town& town, const JsonObject& one, const JsonObject& other, i64 more,
                          const std::string& together);

// Heroes who are said to be away, although no ship has them, stand in their deck again.
void WelcomeTheLost(Town& town);

// Whether somebody in this room of the pavilion can get up.
bool IsRested(const JsonDictionary& room);

}  // namespace sandbox
