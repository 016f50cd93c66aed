#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct AllUnitViewContext : ViewContext {
  std::string GetViewName() const override { return "AllUnitView"; }
};

}  // namespace Korvath
