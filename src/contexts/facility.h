#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct FacilityViewContext : Opens<"FacilityView"> {
  std::string moveView;  // "history" leads on to that building
};

struct GardenViewContext : Opens<"GardenView"> {};

struct StrategyViewContext : Opens<"StrategyView"> {};

}  // namespace Korvath
