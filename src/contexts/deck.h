#pragma once
#include "contexts/quest.h"
#include "core/model.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Deck;
struct QuestShared;
struct QuestStage;
}  // namespace Models

struct FormationViewContext : Opens<"FormationView"> {
  int deckIndex = 0;                               // on view first
  Callback<void(List<Models::Deck>)> closeWindow;  // where it lies over another screen; else it leads home
};

struct DeckDetailViewContext : Opens<"DeckDetailView"> {
  std::int32_t deckIndex = 0;
  Callback<void(bool isDirty)> callback;  // once it closes
};

// Which deck goes to a stage. Opened over the quest map it tells when it closes; otherwise it leads there.
struct DeckChoiceContext : Opens<"DeckSelectView"> {
  Shared<Models::QuestStage> data;
  bool isRetry = false;
  Shared<Models::QuestShared> shared;  // of the sortie before, for another try
  std::optional<QuestSelectMemory> selectMemory;
  Callback<void()> onCloseEvent;
};
struct DeckSelectViewContext : Opens<"DeckSelectView", DeckChoiceContext> {};
struct DeckSelectWeekViewContext : Opens<"DeckSelectWeekView", DeckChoiceContext> {};
struct DeckSelectFestivalViewContext : Opens<"DeckSelectFestivalView", DeckSelectWeekViewContext> {};

// A hero's own story; its stage is a LoreStage.
struct DeckSelectLoreViewContext : Opens<"DeckSelectLoreView", DeckChoiceContext> {};

// Jewels for quests, paid with beads.
struct BuyRubyPopUpContext : Opens<"BuyRubyPopUp"> {
  bool hasBought = false;  // by the time it closes
};

}  // namespace Korvath
