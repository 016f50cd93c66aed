#pragma once
#include "core/model.h"

namespace Korvath::Models {

struct Card;

// A hero and the partner that it can be paired with.
struct CouplingCard : Model {
  explicit CouplingCard(const JsonDictionary& from = {});
  i64 cardId = in.I64("card_id");
  std::string cardName = in.Str("card_name");
  i64 couplingCardId = in.I64("coupling_card_id");
  std::string couplingCardName = in.Str("coupling_card_name");
};

// The pairs that can be placed together. A pair holds in its own direction only.
struct CouplingCards {
  void CreateCouplingCards(const JsonCollection& pairs);
  std::vector<i64> GetCouplingCardIds(i64 cardId) const;
  bool CheckCouplingCards(i64 cardId, i64 couplingCardId) const;

  // Two heroes by who they are, whoever is named first; zeros when one is missing.
  static std::pair<i64, i64> Pair(const Shared<Card>& one, const Shared<Card>& other);

  List<CouplingCard> cards = List<CouplingCard>::Of();
};

}  // namespace Korvath::Models
