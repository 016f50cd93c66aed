#pragma once
#include "records/card_box_all.h"
#include "stage/view_base.h"

namespace Korvath {

struct CardCollectionViewContext : Opens<"CardCollectionView"> {};

struct CardGiftSelectCardViewContext : Opens<"CardGiftSelectCardView"> {};

struct CardLoveViewContext : Opens<"CardLoveView"> {};

struct CollectionViewContext : Opens<"CollectionView"> {};

// Heroes who leave: several at once, or the one who is looked at.
struct CardSaleBulkViewContext : Opens<"CardSaleBulkView"> {
  Shared<Models::CardBoxAll> cardBoxAll;
  Shared<Models::Card> selectCard;
  AllUnitCardType cardType = AllUnitCardType::All;
};
struct CardSaleCheckViewContext : Opens<"CardSaleCheckView"> {
  Shared<Models::Card> saleCard;
  Shared<Models::CardBoxAll> cardBoxAll;
  AllUnitCardType cardType = AllUnitCardType::All;
};

}  // namespace Korvath
