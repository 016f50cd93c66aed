/*
 * Hands the login bonus record, which may be null, and the close callback to "LoginBonusView".
 */
#pragma once
#include "records/login_bonus.h"
#include "screens/view_base.h"

namespace Korvath {

struct LoginBonusViewContext : ViewContext {
  std::string GetViewName() const override { return "LoginBonusView"; }
  Callback<void()> onCloseEvent;
  Shared<Models::LoginBonus> loginBonusInfo;
};

}  // namespace Korvath
