#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct WorshipViewContext : Opens<"WorshipView"> {};

}  // namespace Korvath
