#pragma once
#include "sandbox/town.h"

namespace sandbox {

// What a sortie stakes.
void TakeJewels(Town& town, i64 count);

}  // namespace sandbox
