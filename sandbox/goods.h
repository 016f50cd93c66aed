#pragma once
#include "sandbox/town.h"

namespace sandbox {

// What a row of a shop's table sells, an "item_id", an "equipment_id" or a "card_id": as the shelf shows it.
JsonDictionary ShownGood(const JsonDictionary& good, i64 category);
// How many more the player can keep.
i64 RoomForGood(const Town& town, const JsonDictionary& good);
void HandOver(Town& town, const JsonDictionary& good, i64 count);

// The shop's categories, from 1.
constexpr const char* kShelves[] = {"resources", "items", "furniture", "backgrounds"};
bool WasSeen(const Town& town, i64 category);
// How many the player has not looked at yet.
i64 NewGoods(const Town& town, i64 category);

// Whether the player can take one more.
enum class Room { Enough, NoneForItems, NoneForHeroes };
Room RoomFor(const Town& town, const JsonObject& itemId, const JsonObject& cardId);

}  // namespace sandbox
