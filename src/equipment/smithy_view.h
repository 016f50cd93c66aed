#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct SmithyViewContext : ViewContext {
  std::string GetViewName() const override { return "SmithyView"; }
};

}  // namespace Korvath
