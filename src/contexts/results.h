#pragma once
#include "core/json.h"
#include "records/quest_finish.h"
#include "stage/view_base.h"

// What a sortie has brought, screen by screen.
namespace Korvath {

namespace Models {
struct EventPointPrize;
struct ExpeditionFinish;
struct QuestShared;
}  // namespace Models

struct QuestResultViewContext : Opens<"QuestResultView"> {
  explicit QuestResultViewContext(JsonObject resultInfo = {}, Shared<Models::QuestShared> shared = nullptr)
      : resultInfo(std::move(resultInfo)), shared(std::move(shared)) {}
  JsonObject resultInfo;  // the answer that ended it
  Shared<Models::QuestShared> shared;
};

// Of a quest, or of an expedition.
struct QuestResultDeckViewContext : Opens<"QuestResultDeckView"> {
  enum class WindowType : int { Quest, Expedition };

  WindowType eWindowType = WindowType::Quest;
  Shared<Models::QuestFinish> questFinishInfo;
  Shared<Models::ExpeditionFinish> expeditionFinishInfo;
  Shared<Models::QuestShared> shared;
  Callback<void()> onCloseEvent;
  Callback<void(Ref<ViewBase>)> startDeckSelectEvent;  // an expedition can set out again
};

// --- What may follow, one after the other.

struct QuestResultLevelUpViewContext : Opens<"QuestResultLevelUpView"> {
  Shared<Models::QuestFinish::UserLevel> userlevelInfo;
};

struct QuestResultGetEventPrizePopupContext : Opens<"QuestResultGetEventPrizePopup"> {
  Shared<Models::EventPointPrize> EventPointPrize;
};

struct QuestResultLimitEventViewContext : Opens<"QuestResultLimitEventView"> {};

struct QuestResultFirstClearViewContext : Opens<"QuestResultFirstClearView"> {
  int popupType = 0;  // see QuestFinish
  bool isTutorial = false;
  bool isNext = false;  // the player wants to go on at once
};

struct QuestResultDropCardViewContext : Opens<"QuestResultDropCardView"> {
  Shared<Models::DropCard> dropCardInfo;
};

}  // namespace Korvath
