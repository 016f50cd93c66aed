/*
 * Looks up the next rank of a job in the master tables and turns keys with underlines into
 * numbers.
 */
#include "records/master_rows.h"

#include "platform/text.h"
#include "records/master_service.h"

namespace Korvath::Models {

Shared<Job> Job::GetNextJob() const {
  // Rank 2 asks for rank 3 of the same jobId.
  return MasterService::Instance()->Get<Queries::Jobs>().Get(static_cast<i32>(jobId),
                                                             static_cast<i32>(jobRank + 1));
}

i32 JobAnimation::GetInt(std::string_view text) {
  std::string digits(text);
  // Underlines go wherever they stand, and the error below still quotes the text as it came.
  std::erase(digits, '_');
  if (const std::optional<i32> number = platform::ToInteger<i32>(digits)) return *number;
  throw std::invalid_argument("master data: \"" + std::string(text) + "\" is no number");
}

}  // namespace Korvath::Models
