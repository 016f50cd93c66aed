#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct QuestSelectViewContext : ViewContext {
  std::string GetViewName() const override { return "QuestSelectView"; }
};

}  // namespace Korvath
