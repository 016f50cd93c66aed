#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct TestSelectViewContext : ViewContext {
  std::string GetViewName() const override { return "TestSelectView"; }
};

}  // namespace Korvath
