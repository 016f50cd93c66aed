#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct GachaSelectGeneration1ViewContext : Opens<"GachaSelectGeneration1View"> {};

struct GachaSelectGeneration2ViewContext : Opens<"GachaSelectGeneration2View"> {};

struct GachaViewContext : Opens<"GachaView"> {};

}  // namespace Korvath
