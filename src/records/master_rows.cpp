#include "records/master_rows.h"

#include "platform/text.h"

namespace Korvath::Models {

i32 JobAnimation::GetInt(std::string_view text) {
  std::string digits(text);
  std::erase(digits, '_');
  if (const std::optional<i32> number = platform::ToInteger<i32>(digits)) return *number;
  throw std::invalid_argument("master data: \"" + std::string(text) + "\" is no number");
}

}  // namespace Korvath::Models
