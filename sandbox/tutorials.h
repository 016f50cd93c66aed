#pragma once
#include "sandbox/town.h"

namespace sandbox {

inline constexpr i64 kMapLesson = 2, kTownLesson = 6, kGardenLesson = 7, kSmithyLesson = 8,
                     kEngravingLesson = 9, kCastleLesson = 31;

// The guide has no more to say about it. Whom the town's lesson has put to bed gets up, also when the player
// passes over the rest.
void EndLesson(Town& town, const JsonObject& id);

// Somebody comes home without the guide: a lesson that was running has been cut off in the middle.
void LeaveLesson(Town& town);

}  // namespace sandbox
