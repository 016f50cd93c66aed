#include "sandbox/calendar.h"

#include <set>

#include "platform/clock.h"

namespace sandbox {

Event::Event(const Town& town, std::string_view key, const JsonObject& value)
    : entry(FindIn(World::Instance().Table("places", "events"), key, value)) {
  if (entry.IsNothing()) return;
  const auto date = [&](const char* name) {
    return platform::DateTime::Read(town.Dated(entry.GetObject(name)).ToString()).value();
  };
  const platform::DateTime start = date("start_date");
  const i64 passed = std::max<i64>(platform::Clock::Now() - start, 0), every = date("next_date") - start;
  round = passed / every;
  rest = std::max<i64>(date("end_date") - start - passed % every, 0);
}

void TellEvents(const Town& town, JsonDictionary status) {
  std::set<std::string> over;
  bool hasQuests = false;
  for (const JsonObject& entry : World::Instance().Table("places", "events")) {
    const std::string id = entry["event_id"].ToString();
    const bool isOn = Event(town, "event_id", id).rest > 0;
    if (!isOn) over.insert(id);
    hasQuests = hasQuests || (isOn && !entry["part_id"].IsNothing());
  }
  for (const char* list : {"event_banners", "event_badge", "event_button", "event_points", "icons"}) {
    status.Set(list, Filter(status.GetObject(list).Collection(), [&](const JsonObject& told) {
                 return !over.contains(told["event_id"].ToString());
               }));
  }
  status.Set("is_event_quest", hasQuests);
}

}  // namespace sandbox
