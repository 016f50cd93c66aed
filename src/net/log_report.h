#pragma once
#include "core/json.h"
#include "platform/base.h"

namespace Korvath {

// Keeps the reports of failures on the device until a later start can upload them: the failure may have been
// the network's.
class LogReport {
 public:
  static std::string FilePath();
  static void Write(JsonDictionary report);
  static JsonCollection Read();  // oldest first; nothing when there are none
  // Uploads what is stored, and forgets it once the server has heard all of it. What it refuses is not told
  // again.
  static Step SendLogReport(std::string guestId, std::string loginToken);
};

}  // namespace Korvath
