#include "records/card.h"

#include "platform/text.h"

namespace Korvath::Models {

Base::Base(const JsonDictionary& from) : Model(from) {}
CardSecret::CardSecret(const JsonDictionary& from) : Model(from) {}

Card::LapisLazuli::LapisLazuli(const Reader& in, std::string_view numberKey, std::string_view colorKey)
    : Num(in.I64(numberKey)), Color(in.IsNothing() ? ColorTypeDefault : in.Str(colorKey, ColorTypeDefault)) {}

platform::Color Card::LapisLazuli::GetColorCode(std::string_view colorCode) {
  if (colorCode == ColorTypeYellow) return {1, 235 / 255.f, 4 / 255.f, 1};
  return {143 / 255.f, 138 / 255.f, 232 / 255.f, 1};
}

Card::Card(const JsonDictionary& from) : Elements(from) {
  const std::string id = platform::ToText(cardId);
  if (jobId == 0 && id.size() >= 8) jobId = platform::ToInteger<i64>(id.substr(0, 3)).value_or(0);
}

void Card::Update(const JsonDictionary& from) {
  if (from.IsNothing()) return;
  Card next(from);
  KeepMissing(next.equipmentList, equipmentList);
  KeepMissing(next.skillList, skillList);
  KeepMissing(next.runesList, runesList);
  KeepMissing(next.runeEffctsList, runeEffctsList);
  KeepMissing(next.runeSpecialEffctsList, runeSpecialEffctsList);
  KeepMissing(next.baseParameter, baseParameter);
  *this = std::move(next);
}

BattleTowerCard::BattleTowerCard(const JsonDictionary& from) : Card(from) {
  canRarityUp = 0;
  rarityUpped = false;
  questBadge = 0;
  if (jobId == 0) jobId = platform::ToInteger<i64>(platform::ToText(cardId).substr(0, 3)).value_or(0);
}

}  // namespace Korvath::Models
