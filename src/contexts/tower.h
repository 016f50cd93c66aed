#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct BattleTowerViewContext : Opens<"BattleTowerView"> {};

struct NotClearBattleTowerPopUpContext : Opens<"NotClearBattleTowerPopUp"> {
  Callback<void()> onCloseEvent;
};

}  // namespace Korvath
