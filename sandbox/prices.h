#pragma once
#include "sandbox/town.h"

namespace sandbox {

// What it costs to have so many seconds over at once.
i64 SkipPrice(i64 rest);

// The player pays for that, and what had been under way has ended. Gives the price; a lesson's work costs
// nothing.
i64 SkipWait(Town& town, JsonDictionary record, bool isFree = false);

// How work is paid: with resources, or with beads for those that are lacking. A lesson's costs nothing.
enum class Pays : std::uint8_t { Resources, Magic, Nothing };

// What the player lacks can be had for beads.
i64 PriceOfLacking(const Town& town, const JsonDictionary& needed);
void PayWithMagic(Town& town, const JsonDictionary& needed);

// The event during which some beads are cheaper.
constexpr const char* kBargains = "bargains";

// How many beads the player has bought since that began this time.
i64 BeadsBought(const Town& town);

// Of places, beds and what else the buildings sell.
i64 PurchasePrice(i64 purchase);

}  // namespace sandbox
