/*
 * Both constructors only hand the JSON to Model; the field initializers read it.
 */
#include "records/event_prize.h"

namespace Korvath::Models {

EventMessageInfo::EventMessageInfo(const JsonDictionary& from) : Model(from) {}
EventPrize::EventPrize(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
