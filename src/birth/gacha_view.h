/*
 * Ties a view context to the screen registered as GachaView.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct GachaViewContext : ViewContext {
  std::string GetViewName() const override { return "GachaView"; }
};

}  // namespace Korvath
