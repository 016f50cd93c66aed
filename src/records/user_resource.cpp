/*
 * Hands the dictionary to the base, from which the header's field initialisers read.
 */
#include "records/user_resource.h"

namespace Korvath::Models {

UserResource::UserResource(const JsonDictionary& from) : Model(from) {}
ExternalServiceStatus::ExternalServiceStatus(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
