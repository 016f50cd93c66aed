#pragma once
#include "records/all_unit_card_type.h"
#include "records/gift.h"
#include "records/love.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Card;
struct CardBoxAll;
struct DropCard;
}  // namespace Models

// The book of all who have been met.
struct CardCollectionViewContext : Opens<"CardCollectionView"> {};
struct CardCollectionDetailViewContext : Opens<"CardCollectionDetailView"> {
  std::vector<JsonObject> cards;
  int index = 0;
  bool isGeneration1 = false, isShowPagerButtons = true;
  Callback<void(i64 cardId)> resetNewIconAction;  // the player looks at this hero
};
struct CardCollectionDetailZoomViewContext : Opens<"CardCollectionDetailZoomView"> {
  i64 cardId = 0;
  std::string expression;
};
struct CardCollectionDetailHistoryViewContext : Opens<"CardCollectionDetailHistoryView"> {
  JsonCollection histories;
};
struct MessageCollectionViewContext : Opens<"MessageCollectionView"> {
  JsonObject card;
};

// Who gets a present, what, how many, and what it has opened.
struct CardGiftSelectCardViewContext : Opens<"CardGiftSelectCardView"> {
  List<Models::Card> allCardList;  // without one the server is asked
  Shared<Models::Card> selectCard;
};
struct CardGiftSelectGiftViewContext : Opens<"CardGiftSelectGiftView"> {
  Shared<Models::Card> cardInfo;
  List<Models::Card> allCardList;
  JsonCollection getGiftResult;
  i32 campaignType = 0;
  bool enableSpecialEffectTrustLevel = false;
};
struct CardGiftSelectQuantityViewContext : Opens<"CardGiftSelectQuantityView"> {
  Shared<Models::GiftGet> giftInfo;
  Callback<void(i32)> closeWindow;  // with the number, when the player gives
};
struct CardGiftLevelUpViewContext : Opens<"CardGiftLevelUpView"> {
  Shared<Models::Card> beforeCardInfo;
  Shared<Models::GiftGive> giftGive;
};
struct CardGiftEventLevelUpViewContext : Opens<"CardGiftEventLevelUpView"> {
  Shared<Models::Card> beforeCardInfo, afterCardInfo;
  Shared<Models::GiftGive::EventTrustLevelPrize> prize;
  i32 maxEventTrustLevelStatus = 0;
};

// Pairs, and how fond they are of each other.
struct CardLoveViewContext : Opens<"CardLoveView"> {
  // Behind one of their stories: the pair that told it.
  Shared<Models::Card> card;
  List<Models::Card> cards;
  i64 partnerId = 0;
};
struct CardLoveDetailViewContext : Opens<"CardLoveDetailView"> {
  Shared<Models::Card> card;
  List<Models::Card> cards;
  i64 partnerId = 0;  // who is shown first
};
struct OpenLovePopUpContext : Opens<"OpenLovePopUp"> {
  Shared<Models::Love> love;
};
struct CompleteLovePopUpContext : Opens<"CompleteLovePopUp"> {
  Shared<Models::Love::LoveBonus> loveBonus;
};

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
struct CardSaleCheckBulkViewContext : Opens<"CardSaleCheckBulkView"> {
  std::vector<Shared<Models::Card>> saleCardList;
  Callback<void()> closeWindow;  // they have gone
};
struct CardSaleCheckViewContext : Opens<"CardSaleCheckView"> {
  Shared<Models::Card> saleCard;
  Shared<Models::CardBoxAll> cardBoxAll;
  AllUnitCardType cardType = AllUnitCardType::All;
};

}  // namespace Korvath
