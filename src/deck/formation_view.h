#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct FormationViewContext : ViewContext {
  std::string GetViewName() const override { return "FormationView"; }
};

}  // namespace Korvath
