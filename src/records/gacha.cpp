/*
 * Hands the dictionaries to Model, after which the members' initializers read them.
 */
#include "records/gacha.h"

namespace Korvath::Models {

GachaDraw::GachaDraw(const JsonDictionary& from) : Model(from) {}
GachaGetNeedMagic::GachaGetNeedMagic(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
