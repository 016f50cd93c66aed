#pragma once
#include "sandbox/records.h"

// The castle's floors, which are the same for all who climb them. A "tower" is what the player has of it.
namespace sandbox {

inline constexpr i64 kFloors = 100, kFirstFloorId = 1000;
inline constexpr i64 kMasters = 10;  // so many floors from one to the next
inline constexpr i64 kPlaces = 6;    // on either side of a fight

// Prizes that are no things.
inline constexpr i64 kMoney = 60'020'001, kMagic = 60'010'001, kAmulet = 60'040'001;

// Whose heroes hit harder there, if any do, and what the player reads of it.
struct FloorEffect {
  const char* element;
  const char* words;
};
const FloorEffect& EffectOf(i64 floor);

// Every other week the castle gives twice as much.
bool IsGenerous(const JsonDictionary& tower);

// Money grows with the height only for who fights there: a floor that is passed by pays like the first ones.
JsonCollection PrizesOf(const JsonDictionary& tower, i64 floor, bool isSkipped = false);

JsonDictionary Floor(const JsonDictionary& tower, i64 floor);

// More of them, and stronger ones, the higher they live; every tenth floor has a master.
JsonCollection Enemies(i64 floor);
JsonDictionary Team(i64 floor);  // as they are shown before the fight

}  // namespace sandbox
