#pragma once
#include "core/json.h"
#include "records/quest_shared.h"
#include "stage/view_base.h"

namespace Korvath {

struct BattleTowerViewContext : Opens<"BattleTowerView"> {};

struct BattleTowerBattleViewContext : Opens<"BattleTowerBattleView"> {
  explicit BattleTowerBattleViewContext(Shared<Models::QuestShared> shared = nullptr)
      : shared(std::move(shared)) {}
  Shared<Models::QuestShared> shared;
};

struct BattleTowerResultViewContext : Opens<"BattleTowerResultView"> {
  JsonObject resultInfo;  // the answer that ended it
};

struct NotClearBattleTowerPopUpContext : Opens<"NotClearBattleTowerPopUp"> {
  Callback<void()> onCloseEvent;
};

}  // namespace Korvath
