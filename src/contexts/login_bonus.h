#pragma once
#include "records/login_bonus.h"
#include "stage/view_base.h"

namespace Korvath {

struct LoginBonusBeginnerViewContext : Opens<"LoginBonusBeginnerView"> {
  Callback<void()> onCloseEvent;
  List<Models::LoginBonus::BeginnersBonus> beginnersBonusList;
};

struct LoginBonusContinueViewContext : Opens<"LoginBonusContinueView"> {
  Callback<void()> onCloseEvent;
  Shared<Models::LoginBonus> loginBonusInfo;
};

// Each event has a screen of its own, "Event17053101LoginBonusView" and so on.
struct LoginBonusSpecialEventViewContext : Opens<"LoginBonusSpecialBaseView"> {
  Callback<void()> onCloseEvent;
  Shared<Models::LoginBonus> loginBonusInfo;
  List<Models::LoginBonus::SpecialBonus> specialBonusList;
};

struct LoginBonusViewContext : Opens<"LoginBonusView"> {
  Callback<void()> onCloseEvent;
  Shared<Models::LoginBonus> loginBonusInfo;
};

struct LoginReward;
struct LoginBonusGetPopUpContext : Opens<"LoginBonusGetPopUp"> {
  std::shared_ptr<LoginReward> reward;
  bool isTotal = false;  // for many days in all
};

}  // namespace Korvath
