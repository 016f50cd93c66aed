#pragma once
#include "sandbox/world.h"

namespace sandbox {

// An event of the calendar in places.json. It comes round again and again.
struct Event {
  // The one whose `key` has this value. What the calendar does not know is never on.
  Event(const Town& town, std::string_view key, const JsonObject& value);

  JsonDictionary entry;
  i64 round = 0;  // how often it was over already
  i64 rest = 0;   // seconds until its end; 0 when it is not on
};

// Leaves out of the status what belongs to events that are not on.
void TellEvents(const Town& town, JsonDictionary status);

}  // namespace sandbox
