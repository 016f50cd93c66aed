#pragma once
#include "core/singleton.h"
#include "records/quest_shared.h"

namespace Korvath {

// The running battle: there is one as long as its screen is open.
class BattleEngine : public SingletonComponent<BattleEngine> {
 public:
  Korvath::Shared<Models::QuestShared> Shared;  // the sortie that it belongs to
};

}  // namespace Korvath
