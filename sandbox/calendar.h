#pragma once
#include "sandbox/town.h"

namespace sandbox {

// An event of the calendar in places.json. It comes round again and again.
struct Event {
  // The one whose `key` has this value. What the calendar does not know is never on.
  Event(const Town& town, std::string_view key, const JsonObject& value);

  JsonDictionary entry;
  i64 round = 0;  // how often it was over already
  i64 day = 0;    // since it began, from 0
  i64 rest = 0;   // seconds until its end; 0 when it is not on
};

// What is collected at this stage of a festival.
JsonObject SoughtAt(const Town& town, const JsonDictionary& quest);

// A part of the quest map that is there for an event. Some are opened by the player: so often a day, each
// time for so long. Some are found on the way from another stage, and gone after a while.
class FestivalPart {
 public:
  FestivalPart(const Town& town, const JsonObject& partId);

  bool IsThere() const { return event.rest > 0 && (!IsFound() || Rest() > 0); }
  bool CanBeOpened() const { return event.rest > 0 && Rest() == 0 && Left() > 0; }
  i64 Rest() const;       // seconds for which it is open still
  i64 Countdown() const;  // the same, and 0 for what comes again at once: it never closes
  // What its stages tell of it.
  JsonDictionary Times() const;
  void Open();
  void OpenWithPasses(i64 count);  // however often it was opened today; each adds its time

 private:
  bool IsFound() const { return event.entry.GetObject("found").As<bool>(); }
  i64 OpenedToday() const;
  i64 Left() const;

  Event event;
  JsonDictionary opened;  // on which day, how often, and until when
};

// Leaves out of the status what belongs to events that are not on.
void TellEvents(const Town& town, JsonDictionary status);

}  // namespace sandbox
