#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct PrologueViewContext : ViewContext {
  std::string GetViewName() const override { return "PrologueView"; }
  bool isDemoCollection = false;  // whether it is seen again from the story collection
};

}  // namespace Korvath
