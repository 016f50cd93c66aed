#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct WorshipViewContext : ViewContext {
  std::string GetViewName() const override { return "WorshipView"; }
};

}  // namespace Korvath
