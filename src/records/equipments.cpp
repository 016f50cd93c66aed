#include "records/equipments.h"

#include "records/card.h"

namespace Korvath::Models {

Equipments::Equipments(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
