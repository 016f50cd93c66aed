#include "records/card_growth.h"

namespace Korvath::Models {

LapisLazuli::LapisLazuli(const JsonDictionary& from) : Model(from) {}
ClassUp::ClassUp(const JsonDictionary& from) : Model(from) {}
RarityUpSimulate::RarityUpSimulate(const JsonDictionary& from) : Model(from) {}
Synthesize::Synthesize(const JsonDictionary& from) : Model(from) {}
GrowthCard::GrowthCard(const JsonDictionary& from) : Model(from) {}
RarityUpSkill::RarityUpSkill(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
