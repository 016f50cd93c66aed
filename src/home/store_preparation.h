#pragma once
#include "platform/base.h"

namespace Korvath {

// Asks the game server what is sold for money, and tells the device's store; once.
Step PrepareStore();

}  // namespace Korvath
