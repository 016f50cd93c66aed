#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct MagicViewContext : ViewContext {
  std::string GetViewName() const override { return "MagicView"; }
  void OnMissing() override { onCloseEvent(); }
  Event<> onCloseEvent;
};

}  // namespace Korvath
