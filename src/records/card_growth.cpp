#include "records/card_growth.h"

namespace Korvath::Models {

LapisLazuli::LapisLazuli(const JsonDictionary& from) : Model(from) {}

LapisLazuliTotal::LapisLazuliTotal(const std::vector<Shared<Card>>& cards, Card::LapisLazuli Card::*yield) {
  std::string_view seen = Card::LapisLazuli::ColorTypeDefault;
  for (const Shared<Card>& card : cards) {
    const Card::LapisLazuli& stones = (*card).*yield;
    number += stones.Num;
    if (stones.Color != Card::LapisLazuli::ColorTypeDefault) seen = stones.Color;
  }
  color = Card::LapisLazuli::GetColorCode(seen);
}
ClassUp::ClassUp(const JsonDictionary& from) : Model(from) {}
RarityUpSimulate::RarityUpSimulate(const JsonDictionary& from) : Model(from) {}
Synthesize::Synthesize(const JsonDictionary& from) : Model(from) {}
GrowthCard::GrowthCard(const JsonDictionary& from) : Model(from) {}
RarityUpSkill::RarityUpSkill(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
