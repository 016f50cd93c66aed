#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct FacilityViewContext : ViewContext {
  std::string GetViewName() const override { return "FacilityView"; }
  std::string moveView;  // "history" leads on to that building
};

}  // namespace Korvath
