#pragma once
#include "records/quest_shared.h"
#include "stage/view_base.h"

namespace Korvath {

// How the player reads. It stays from one scene of a story to the next.
struct TalkState {
  enum class PlayMode : int { Normal, Auto, Fast, PullOutWaiting, EndWaiting, HideWindow };
  PlayMode playMode = PlayMode::Normal;
  bool isGiveUp = false, isChecker = false, isCouplingQuest = false, isCollection = false;
};

struct TalkViewContext : Opens<"TalkView"> {
  explicit TalkViewContext(Shared<Models::QuestShared> shared = nullptr, Callback<void()> onAdd = {},
                           bool isDemoCollection = false);
  Shared<Models::QuestShared> shared;
  Callback<void()> onAdd;  // for whoever gives it a script of its own
  bool isDemoCollection = false;

  inline static TalkState state;
  static void ResetStaticParam() { state = {}; }
};

inline TalkViewContext::TalkViewContext(Shared<Models::QuestShared> shared, Callback<void()> onAdd,
                                        bool isDemoCollection)
    : shared(std::move(shared)), onAdd(std::move(onAdd)), isDemoCollection(isDemoCollection) {
  if (isDemoCollection && this->shared) this->shared->IsDemo = this->shared->IsDemoCollection = true;
}

struct PrologueViewContext : Opens<"PrologueView"> {
  bool isDemoCollection = false;  // whether it is seen again from the story collection
};

struct ScenarioCollectionViewContext : Opens<"ScenarioCollectionView"> {};

}  // namespace Korvath
