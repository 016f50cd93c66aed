#pragma once
#include "core/model.h"
#include "platform/geometry.h"
#include "records/all_unit_card_type.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Card;
struct CardBoxAll;
struct ClassUp;
struct LapisLazuli;
struct RarityUpSimulate;
struct Synthesize;
}  // namespace Models

// What every screen of growth is given.
struct GrowthContext : ViewContext {
  Shared<Models::Card> cardInfo;
  Shared<Models::CardBoxAll> cardBoxAll;
  AllUnitCardType cardType = AllUnitCardType::All;
};

struct SynthesisViewContext : Opens<"SynthesisView", GrowthContext> {};
struct ClassUpViewContext : Opens<"ClassUpView", GrowthContext> {};
struct RarityUpViewContext : Opens<"RarityUpView", GrowthContext> {};

// What synthesis would do, before it is done.
struct SynthesisCheckViewContext : Opens<"SynthesisCheckView"> {
  Shared<Models::Card> cardInfo;
  i64 exp = 0, cost = 0, totalLapisLazuli = 0;
  platform::Color totalLapisLazuliColor;
  std::vector<Shared<Models::Card>> saleCardList;
  Callback<void(JsonObject)> closeWindow;  // with the answer, once it is done
};
struct SynthesisEffectViewContext : Opens<"SynthesisEffectView"> {
  Shared<Models::Synthesize> synthesizeInfo;
  std::vector<Shared<Models::Card>> saleCardList;
  AllUnitCardType cardType = AllUnitCardType::All;
};
struct SynthesisResultViewContext : Opens<"SynthesisResultView"> {
  Shared<Models::Synthesize> synthesize;
  Shared<Models::Card> baseCard;  // from whose experience the gauge starts
  AllUnitCardType cardType = AllUnitCardType::All;
};

// What a hero was and has become, with the box that knows it.
struct GrownContext : ViewContext {
  Shared<Models::Card> beforeCardInfo, afterCardInfo;
  Shared<Models::CardBoxAll> cardBoxAll;
  AllUnitCardType cardType = AllUnitCardType::All;
};
struct ClassUpContext : GrownContext {
  std::string message;  // the hero's own words
  Shared<Models::ClassUp> classUpInfo;
};
struct ClassUpEffectViewContext : Opens<"ClassUpEffectView", ClassUpContext> {};
struct ClassUpResultViewContext : Opens<"ClassUpResultView", ClassUpContext> {};
struct RarityUpCheckViewContext : Opens<"RarityUpCheckView"> {
  Shared<Models::Card> beforeCardInfo, afterCardInfo;
  Callback<void()> okCallback;
};
struct RarityUpContext : GrownContext {
  Shared<Models::RarityUpSimulate> rarityUpInfo;
};
struct RarityUpEffectViewContext : Opens<"RarityUpEffectView", RarityUpContext> {};
struct RarityUpResultViewContext : Opens<"RarityUpResultView", RarityUpContext> {};

// How much lapis lazuli heroes have left behind.
struct LapisLazuliGetViewContext : Opens<"LapisLazuliGetView"> {
  Shared<Models::LapisLazuli> lapisLazuliInfo;
  Callback<void()> closeClick;
};

}  // namespace Korvath
