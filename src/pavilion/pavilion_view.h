#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct PavilionViewContext : ViewContext {
  std::string GetViewName() const override { return "PavilionView"; }
};

}  // namespace Korvath
