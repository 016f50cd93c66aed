#pragma once
#include "sandbox/feature.h"

namespace sandbox {

// The castle as it stands now: in a new week it has begun anew, on a new day its crew is well again.
JsonDictionary Tower(const Call& call);

// Not in the first hour of a week.
bool AreRanksCounted();

// Who has climbed highest, and "my_rank" for a player who has climbed at all.
JsonDictionary TowerRanking(const Call& call);

}  // namespace sandbox
