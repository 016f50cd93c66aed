/*
 * Hands each dictionary to the base. The fields then fill themselves through the initialisers in
 * the header, so the bodies stay empty and a new field needs no change here.
 */
#include "records/worship.h"

namespace Korvath::Models {

Figurine::Figurine(const JsonDictionary& from) : Model(from) {}
Room::Room(const JsonDictionary& from) : Model(from) {}
Ornament::Ornament(const JsonDictionary& from) : Model(from) {}
WorshipUser::WorshipUser(const JsonDictionary& from) : Model(from) {}
PublishingStatus::PublishingStatus(const JsonDictionary& from) : Model(from) {}
UserAppendix::UserAppendix(const JsonDictionary& from) : Model(from) {}
OpenNeedData::OpenNeedData(const JsonDictionary& from) : Model(from) {}
FreindData::FreindData(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
