#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct SmithyViewContext : Opens<"SmithyView"> {};

}  // namespace Korvath
