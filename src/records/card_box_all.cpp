#include "records/card_box_all.h"

namespace Korvath::Models {

CardBoxAll::CardBoxAll(const JsonDictionary& from) : Model(from) {}

List<Card> CardBoxAll::GetAll() const {
  List<Card> all = List<Card>::Of({cards.begin(), cards.end()});
  all->insert(all->end(), crows.begin(), crows.end());
  return all;
}

List<Card> CardBoxAll::GetAllByCardType(AllUnitCardType tab) const {
  switch (tab) {
    case AllUnitCardType::All:
      return GetAll();
    case AllUnitCardType::Card:
      return cards;
    case AllUnitCardType::Crow:
      return crows;
    default:
      return List<Card>::Of();
  }
}

CardBoxAll& CardBoxAll::SetCardByCardType(const List<Card>& list, AllUnitCardType tab) {
  if (tab == AllUnitCardType::Card) return SetCardAll(list);
  if (tab == AllUnitCardType::Crow) return SetCrowAll(list);
  const auto heroes = List<Card>::Of(), synthesis = List<Card>::Of();
  for (const Shared<Card>& card : list) {
    (card->cardType == Card::Constants::CardTypeSynthesis ? synthesis : heroes)->push_back(card);
  }
  return SetCardAll(heroes).SetCrowAll(synthesis);
}

CardBoxAll& CardBoxAll::SetCardAll(const List<Card>& list) {
  cards = list;
  return *this;
}

CardBoxAll& CardBoxAll::SetCrowAll(const List<Card>& list) {
  crows = list;
  return *this;
}

void CardBoxAll::Replace(const Shared<Card>& card) {
  for (const List<Card>& list : {cards, crows}) {
    for (Shared<Card>& each : list) {
      if (each->cardSeqId == card->cardSeqId) each = card;
    }
  }
}

Shared<Card> CardBoxAll::Newest(const Shared<Card>& card) const {
  for (const List<Card>& list : {cards, crows}) {
    for (const Shared<Card>& each : list) {
      if (card && each->cardSeqId == card->cardSeqId) return each;
    }
  }
  return card;
}

}  // namespace Korvath::Models
