#pragma once
#include <map>

#include "records/quest_shared.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Card;
struct ScenarioCollectionMainQuests;
}  // namespace Models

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

// The opening film.
struct MovieViewContext : Opens<"MovieView"> {
  Callback<void()> onCloseEvent;
  bool isDemoCollection = false;
};

// The story that follows it, with its battles.
struct DemoBattleViewContext : Opens<"DemoBattleView"> {
  bool isDemoCollection = false;
};

struct PrologueViewContext : Opens<"PrologueView"> {
  bool isDemoCollection = false;  // whether it is seen again from the story collection
};

// --- Stories that are read again. The first of these screens asks for all of them; each of the others is
// handed what it shows, and hands it back.
struct ScenarioCollectionViewContext : Opens<"ScenarioCollectionView"> {};

struct ScenarioCollectionMainViewContext : Opens<"ScenarioCollectionMainView"> {
  Shared<Models::ScenarioCollectionMainQuests> quests;
};
struct ScenarioCollectionSelectChapterViewContext : Opens<"ScenarioCollectionSelectChapterView"> {
  std::string partId;
  Shared<Models::ScenarioCollectionMainQuests> quests;
};
struct ScenarioCollectionSelectStoryViewContext : Opens<"ScenarioCollectionSelectStoryView"> {
  std::string partId, chapterId;
  Shared<Models::ScenarioCollectionMainQuests> quests;
};

struct ScenarioCollectionCardQuestViewContext : Opens<"ScenarioCollectionCardQuestView"> {
  JsonDictionary quests;  // by hero
};
struct ScenarioCollectionSelectCardQuestViewContext : Opens<"ScenarioCollectionSelectCardQuestView"> {
  Shared<Models::Card> card;
  JsonDictionary quests;
};

struct FestivalQuestViewContext : Opens<"FestivalQuestView"> {
  JsonCollection quests;
};
struct FestivalQuestSelectStoryViewContext : Opens<"FestivalQuestSelectStoryView"> {
  std::size_t dispId = 0;  // which of the festivals
  JsonCollection quests;
};

struct ScenarioCollectionSelectCouplingViewContext : Opens<"ScenarioCollectionSelectCouplingView"> {
  int toggleIndex = 0;
  JsonDictionary quests;  // by group and pair
};
struct ScenarioCollectionSelectCouplingQuestViewContext : Opens<"ScenarioCollectionSelectCouplingQuestView"> {
  int toggleIndex = 0;
  JsonCollection coupling;  // the stories of one pair
  JsonDictionary quests;
};

// Tells one story outside its quest.
struct CollectionTalkViewContext : Opens<"CollectionTalkView"> {
  enum class CollectionType : int {
    CardLove,  // a pair's, for the first time
    ScenarioCollectionMain,
    ScenarioCollectionCardQuest,
    ScenarioCollectionCouplingQuest,
    ScenarioCollectionFestival
  };
  CollectionTalkViewContext() = default;
  CollectionTalkViewContext(CollectionType type, std::string questId, std::shared_ptr<ViewContext> next)
      : type(type), questId(std::move(questId)), next(std::move(next)) {}

  CollectionType type = CollectionType::CardLove;
  std::string questId;
  std::shared_ptr<ViewContext> next;  // the screen that follows: the list from which the story was chosen
};

}  // namespace Korvath
