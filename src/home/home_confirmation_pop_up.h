#pragma once
#include "records/love.h"
#include "screens/view_base.h"

namespace Korvath {

struct HomeConfirmationPopUpContext : ViewContext {
  std::string GetViewName() const override { return "HomeConfirmationPopUp"; }
  Callback<void()> OnCloseEvent;
  List<Models::LoveBonus> loveBonus;
};

}  // namespace Korvath
