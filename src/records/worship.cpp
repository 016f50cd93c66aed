#include "records/worship.h"

namespace Korvath::Models {

Figurine::Figurine(const JsonDictionary& from) : Model(from) {}
Room::Room(const JsonDictionary& from) : Model(from) {}
Ornament::Ornament(const JsonDictionary& from) : Model(from) {}
WorshipUser::WorshipUser(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
