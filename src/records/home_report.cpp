/*
 * Passes the dictionary to Model for the initializers to read.
 */
#include "records/home_report.h"

namespace Korvath::Models {

HomeReport::HomeReport(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
