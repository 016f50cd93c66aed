#pragma once
#include "records/card_box_all.h"
#include "records/love.h"
#include "records/quest_finish.h"
#include "stage/view_base.h"

namespace Korvath {

struct CardCollectionViewContext : Opens<"CardCollectionView"> {};

struct CardGiftSelectCardViewContext : Opens<"CardGiftSelectCardView"> {};

struct CardLoveViewContext : Opens<"CardLoveView"> {};

struct CollectionViewContext : Opens<"CollectionView"> {};

// Heroes talk when something has come to its end.
struct DailyTalkViewContext : Opens<"DailyTalkView"> {
  enum class TalkType : int { Single, Double };
  enum class WindowType : int { Quest, Expedition, Pavilion, Smithy, Garden };

  TalkType eTalkType = TalkType::Single;
  WindowType eWinType = WindowType::Quest;
  Shared<Models::DropCard> dropCard;  // who has come, with a line of theirs
  Shared<Models::Love> love;          // or a pair
  Callback<void()> onClickClose;
};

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
