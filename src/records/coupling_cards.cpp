/*
 * Keeps the list of hero pairs and answers who can partner whom by scanning it from the start.
 * Until CreateCouplingCards has filled the list, lookups find nothing.
 */
#include "records/coupling_cards.h"

#include "platform/log.h"
#include "records/card.h"

namespace Korvath::Models {

CouplingCard::CouplingCard(const JsonDictionary& from) : Model(from) {}

void CouplingCards::CreateCouplingCards(const JsonCollection& pairs) {
  platform::log::Info(Json::Serialize(JsonObject(pairs)));
  // Starting a new list keeps the pairs of an earlier call from piling up.
  cards = List<CouplingCard>::Of();
  for (const JsonObject& pair : pairs) {
    cards->push_back(New<CouplingCard>(pair.Dictionary()));
    platform::log::Info(cards->back()->couplingCardName);
  }
}

std::vector<i64> CouplingCards::GetCouplingCardIds(i64 cardId) const {
  std::vector<i64> ids;
  for (const auto& pair : cards) {
    if (pair->cardId == cardId) ids.push_back(pair->couplingCardId);
  }
  return ids;
}

bool CouplingCards::CheckCouplingCards(i64 cardId, i64 couplingCardId) const {
  return std::any_of(cards.begin(), cards.end(), [&](const auto& pair) {
    return pair->cardId == cardId && pair->couplingCardId == couplingCardId;
  });
}

// The smaller id comes first, so 7 with 3 and 3 with 7 both give {3, 7}.
std::pair<i64, i64> CouplingCards::Pair(const Shared<Card>& one, const Shared<Card>& other) {
  if (!one || !other) return {};
  return std::minmax({one->cardId, other->cardId});
}

}  // namespace Korvath::Models
