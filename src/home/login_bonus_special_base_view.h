#pragma once
#include "records/login_bonus.h"
#include "screens/view_base.h"

namespace Korvath {

// Each event has a screen of its own, "Event17053101LoginBonusView" and so on.
struct LoginBonusSpecialEventViewContext : ViewContext {
  std::string GetViewName() const override { return "LoginBonusSpecialBaseView"; }
  Callback<void()> onCloseEvent;
  Shared<Models::LoginBonus> loginBonusInfo;
  List<Models::LoginBonus::SpecialBonus> specialBonusList;
};

}  // namespace Korvath
