/*
 * Hands the JSON to Elements, whose fields are read before those declared here.
 */
#include "records/equipments.h"

#include "records/card.h"

namespace Korvath::Models {

Equipments::Equipments(const JsonDictionary& from) : Elements(from) {}

}  // namespace Korvath::Models
