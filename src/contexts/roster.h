#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct AllUnitViewContext : Opens<"AllUnitView"> {};

}  // namespace Korvath
