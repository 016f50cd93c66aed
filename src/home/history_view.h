#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct HistoryViewContext : ViewContext {
  std::string GetViewName() const override { return "HistoryView"; }
};

}  // namespace Korvath
