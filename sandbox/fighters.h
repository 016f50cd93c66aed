#pragma once
#include "sandbox/records.h"

namespace sandbox {

// Who fights, as a round knows them: a row of a quest's "enemies", and a hero's record.
JsonDictionary EnemyFighter(const JsonDictionary& placed);
JsonDictionary OwnFighter(const JsonDictionary& hero, i64 slot, bool leader);

}  // namespace sandbox
