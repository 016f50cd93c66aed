#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct FormationViewContext : Opens<"FormationView"> {};

}  // namespace Korvath
