#include "records/skill.h"

namespace Korvath::Models {

Skill::Skill(const JsonDictionary& from) : Model(from) {}
Rune::Rune(const JsonDictionary& from) : Model(from) {}
RuneEffects::RuneEffects(const JsonDictionary& from) : Model(from) {}
RuneSpecialEffects::RuneSpecialEffects(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
