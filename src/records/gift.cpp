/*
 * Hands each dictionary to Model, so that the members' initializers can read it.
 */
#include "records/gift.h"

namespace Korvath::Models {

GiftGet::GiftGet(const JsonDictionary& from) : Model(from) {}
GiftGetCampaign::GiftGetCampaign(const JsonDictionary& from) : Model(from) {}
GiftGive::GiftGive(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
