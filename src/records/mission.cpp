/*
 * Hands the JSON to Model; the header's field initializers do the reading.
 */
#include "records/mission.h"

namespace Korvath::Models {

Mission::Mission(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
