/*
 * Passes the dictionary to Model for the initializers to read.
 */
#include "records/item_box.h"

namespace Korvath::Models {

ItemBox::ItemBox(const JsonDictionary& from) : Model(from) {}

}  // namespace Korvath::Models
