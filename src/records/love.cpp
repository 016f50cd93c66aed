/*
 * Builds both records and reads each hero of a pair from numbered keys.
 */
#include "records/love.h"

namespace Korvath::Models {

Love::Love(const JsonDictionary& from) : Model(from) {}
LoveBonus::LoveBonus(const JsonDictionary& from) : Model(from) {}

LoveBonus::CharaData LoveBonus::Chara(const Reader& in, const std::string& ending) {
  // The values go in by position, so their order must match CharaData. With "_1" the first key is
  // "card_name_1".
  return {in.Str("card_name" + ending), in.I64("card_id" + ending), in.I32("job_id" + ending),
          in.I32("tribe" + ending),     in.I64("rarity" + ending),  in.I32("color_type" + ending)};
}

}  // namespace Korvath::Models
