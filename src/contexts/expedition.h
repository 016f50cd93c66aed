#pragma once
#include <array>

#include "records/expedition.h"
#include "stage/view_base.h"

namespace Korvath {

struct DeckSelectExpeditionViewContext : Opens<"DeckSelectExpeditionView"> {
  Shared<Models::ExpeditionModel> expedition;
  int deckIndex = -1;  // the one that went before, for another try
  Callback<void()> onStartEvent;
};

struct ExpeditionResultViewContext : Opens<"ExpeditionResultView"> {
  Shared<Models::ExpeditionFinish> expeditionFinish;
  bool isAgain = false;  // the player wants to send them once more
};

// Something that could be had at once for premium currency.
struct PayMagicViewContext : Opens<"PayMagicView"> {
  std::string title, message, yes;
  std::int64_t price = 0;
  bool isPaid = false;  // the player agrees; the caller pays
};

// The same, to wait no longer.
struct PayHurryViewContext : Opens<"PayHurryView", PayMagicViewContext> {};

// The same, to make up for resources that are short.
struct PayLackingViewContext : Opens<"PayLackingView", PayMagicViewContext> {
  std::array<std::int64_t, 4> lacking{};
};

}  // namespace Korvath
