/*
 * Carries a close callback to the screen that goes by NotClearBattleTowerPopUp.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct NotClearBattleTowerPopUpContext : ViewContext {
  std::string GetViewName() const override { return "NotClearBattleTowerPopUp"; }
  Callback<void()> onCloseEvent;
};

}  // namespace Korvath
