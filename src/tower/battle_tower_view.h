#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct BattleTowerViewContext : ViewContext {
  std::string GetViewName() const override { return "BattleTowerView"; }
};

}  // namespace Korvath
