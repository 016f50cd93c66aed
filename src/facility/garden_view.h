#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct GardenViewContext : ViewContext {
  std::string GetViewName() const override { return "GardenView"; }
};

}  // namespace Korvath
