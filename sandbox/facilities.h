#pragma once
#include "sandbox/town.h"

namespace sandbox {

// What the level of a building gives, as its text says: in percent, or so many.
i64 GainOf(const Town& town, std::string_view buildingId);
i64 HelpersIn(const Town& town, std::string_view buildingId);

// The store holds what its level says.
void MeasureStore(Town& town);

// Screens show so many. A building that grows brings some by itself; the price of a bought one that is too
// many then comes back.
constexpr i64 kMostPlaces = 4;
void GiveBackHiddenPlaces(Town& town);

// Screens have tabs for so many.
constexpr i64 kMostDecks = 9;
// Older towns could buy one more. It was never seen, so its price comes back.
void GiveBackHiddenDecks(Town& town);

}  // namespace sandbox
