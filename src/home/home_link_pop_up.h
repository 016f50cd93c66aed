#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct HomeLinkPopUpContext : ViewContext {
  std::string GetViewName() const override { return "HomeLinkPopUp"; }
  Callback<void()> OnCloseEvent;
};

}  // namespace Korvath
