#pragma once
#include "sandbox/town.h"

namespace sandbox {

// Heroes who are said to be away, although no ship has them, stand in their deck again.
void WelcomeTheLost(Town& town);

}  // namespace sandbox
