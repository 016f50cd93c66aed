/*
 * Builds the history from its dictionary and supplies an empty dictionary for each part that is
 * absent.
 */
#include "records/history_data.h"

namespace Korvath::Models {

HistoryData::HistoryData(const JsonDictionary& from) : Model(from) {}

JsonDictionary HistoryData::Part(const Reader& in, std::string_view key) {
  const JsonDictionary part = in.Object(key).Dictionary();
  return part.IsNothing() ? JsonDictionary::Of({}) : part;
}

}  // namespace Korvath::Models
