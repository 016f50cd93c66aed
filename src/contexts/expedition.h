#pragma once
#include <array>

#include "core/model.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct ExpeditionFinish;
struct ExpeditionModel;
}  // namespace Models

struct DeckSelectExpeditionViewContext : Opens<"DeckSelectExpeditionView"> {
  Shared<Models::ExpeditionModel> expedition;
  int deckIndex = -1;  // the one that went before, for another try
  Callback<void()> onStartEvent;
};

struct ExpeditionResultViewContext : Opens<"ExpeditionResultView"> {
  Shared<Models::ExpeditionFinish> expeditionFinish;
  bool isAgain = false;  // the player wants to send them once more
};

// A wait or a lack that beads could end at once.
struct PayMagicViewContext : Opens<"PayMagicView"> {
  std::string title, message, yes;
  std::string before, after;  // of what the message names, where there will be more of it
  std::string picture;        // of that; without one a lock opens
  std::string remark;         // what it is good for
  std::int64_t price = 0;
  bool isPaid = false;  // the player agrees; the caller pays
};

// Beads to wait no longer.
struct PayHurryViewContext : Opens<"PayHurryView", PayMagicViewContext> {};

// Beads in place of resources that are short.
struct PayLackingViewContext : Opens<"PayLackingView", PayMagicViewContext> {
  std::array<std::int64_t, 4> lacking{};
};

// The price was another one than the player had agreed to.
struct ChangeNeedMagicWarningPopUpContext : Opens<"ChangeNeedMagicWarningPopUp"> {
  std::string message;
  std::int64_t beforeText = 0, afterText = 0;
};

}  // namespace Korvath
