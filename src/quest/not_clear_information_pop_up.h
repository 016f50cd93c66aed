/*
 * Carries the callback that the popup runs once the unfinished quest is given up.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct NotClearInformationPopUpContext : ViewContext {
  std::string GetViewName() const override { return "NotClearInformationPopUp"; }
  Callback<void()> onCloseEvent;
};

}  // namespace Korvath
