#pragma once
#include "records/event_prize.h"
#include "widgets/heroes/marks.h"

// What the festival of presents adds to the screens where heroes get them.
namespace Korvath {

namespace Models {
struct Card;
}  // namespace Models

// Which festival it is, "1" to "3".
struct CardGiftEventTrustBadge : SwitchableImage {};

// How far a hero has come in it. Who takes no part has none.
struct CardGiftValentineTrustGuage : TrustGuage {
  void SetTrustInfo(const Models::Card& hero);
};

// A hero's letter, in the screen of its kind. Ends when it has been read; at once where there is no such
// kind.
Step ShowEventMessage(Shared<Models::EventMessageInfo> message);

}  // namespace Korvath
