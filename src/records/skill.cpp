/*
 * Hands each row on to the base class; the member initialisers in the header then read the fields.
 */
#include "records/skill.h"

namespace Korvath::Models {

Skill::Skill(const JsonDictionary& from) : Model(from) {}
Rune::Rune(const JsonDictionary& from) : Model(from) {}
RuneEffects::RuneEffects(const JsonDictionary& from) : Elements(from) {}
RuneSpecialEffects::RuneSpecialEffects(const JsonDictionary& from) : RuneEffects(from) {}

}  // namespace Korvath::Models
