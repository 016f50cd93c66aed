#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct PavilionViewContext : Opens<"PavilionView"> {};

}  // namespace Korvath
