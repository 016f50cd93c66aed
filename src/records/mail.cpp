/*
 * Hands the dictionaries of the mail records to Model for their initializers to read.
 */
#include "records/mail.h"

namespace Korvath::Models {

Mail::Mail(const JsonDictionary& from) : Model(from) {}
ResultOfOpening::ResultOfOpening(const JsonDictionary& from) : Model(from) {}
ResultsOfOpening::ResultsOfOpening(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
