#pragma once
#include <map>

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

// Whether the reader wants to leave a story: a quest's, with what would be lost, or one read again.
struct EndConfirmViewContext : Opens<"EndConfirmView"> {
  Callback<void()> endCallback;  // home, where there is none
  Callback<void()> notEndCallback;
};
struct PullOutConfirmViewContext : Opens<"PullOutConfirmView"> {
  Callback<void()> endCallback;  // gives the quest up, where there is none
  Callback<void()> notEndCallback;
  std::map<std::int32_t, std::int32_t> boxes;  // how many were gained, by rarity
};

struct MovieViewContext : Opens<"MovieView"> {
  bool isDemoCollection = false;
};

struct PrologueViewContext : Opens<"PrologueView"> {
  bool isDemoCollection = false;  // whether it is seen again from the story collection
};

struct ScenarioCollectionViewContext : Opens<"ScenarioCollectionView"> {};

}  // namespace Korvath
