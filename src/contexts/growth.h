#pragma once
#include "records/card_box_all.h"
#include "stage/view_base.h"

namespace Korvath {

// What every screen of growth is given.
struct GrowthContext : ViewContext {
  Shared<Models::Card> cardInfo;
  Shared<Models::CardBoxAll> cardBoxAll;
  AllUnitCardType cardType = AllUnitCardType::All;
};

struct SynthesisViewContext : Opens<"SynthesisView", GrowthContext> {};
struct ClassUpViewContext : Opens<"ClassUpView", GrowthContext> {};
struct RarityUpViewContext : Opens<"RarityUpView", GrowthContext> {};

}  // namespace Korvath
