#pragma once
#include "core/model.h"
#include "records/all_unit_card_type.h"
#include "records/card.h"

namespace Korvath::Models {

// The player's heroes, and apart from them the crows: heroes that serve for synthesis.
struct CardBoxAll : Model {
  explicit CardBoxAll(const JsonDictionary& from = {});

  List<Card> GetAll() const;  // a new list; the others are the box's own
  List<Card> GetAllByCardType(AllUnitCardType tab) const;
  const List<Card>& GetCardAll() const { return cards; }
  const List<Card>& GetCrowAll() const { return crows; }
  // `All` sorts the heroes into both lists; a single tab takes the list as it is.
  CardBoxAll& SetCardByCardType(const List<Card>& list, AllUnitCardType tab);
  CardBoxAll& SetCardAll(const List<Card>& list);
  CardBoxAll& SetCrowAll(const List<Card>& list);
  void Replace(const Shared<Card>& card);               // in whichever list it stands
  Shared<Card> Newest(const Shared<Card>& card) const;  // that hero as he is now; else himself

  List<Card> cards = in.Recs<Card>("cards", Missing::AlwaysEmpty);
  List<Card> crows = in.Recs<Card>("crows", Missing::AlwaysEmpty);
};

}  // namespace Korvath::Models
