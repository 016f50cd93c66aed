/*
 * Passes the JSON on to Model; the field initializers do the reading.
 */
#include "records/event17010101_list.h"

namespace Korvath::Models {

Event17010101List::Event17010101List(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
