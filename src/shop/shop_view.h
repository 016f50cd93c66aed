#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct ShopViewContext : ViewContext {
  std::string GetViewName() const override { return "ShopView"; }
  void OnMissing() override { onCloseEvent(); }
  Event<> onCloseEvent;
  int tabType = 1;  // resources, items, furniture or backgrounds
};

}  // namespace Korvath
