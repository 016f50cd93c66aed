/*
 * Carries the gift days of a beginner and the close callback to the screen registered as
 * "LoginBonusBeginnerView".
 */
#pragma once
#include "records/login_bonus.h"
#include "screens/view_base.h"

namespace Korvath {

struct LoginBonusBeginnerViewContext : ViewContext {
  std::string GetViewName() const override { return "LoginBonusBeginnerView"; }
  Callback<void()> onCloseEvent;
  List<Models::LoginBonus::BeginnersBonus> beginnersBonusList;
};

}  // namespace Korvath
