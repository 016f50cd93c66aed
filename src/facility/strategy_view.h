/*
 * Names the strategy screen, so that a view change can open it.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct StrategyViewContext : ViewContext {
  std::string GetViewName() const override { return "StrategyView"; }
};

}  // namespace Korvath
