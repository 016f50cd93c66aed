/*
 * Its string must match the name CardLoveView is registered under.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct CardLoveViewContext : ViewContext {
  std::string GetViewName() const override { return "CardLoveView"; }
};

}  // namespace Korvath
