#include "sandbox/calendar.h"

#include <set>

#include "platform/system/clock.h"
#include "sandbox/prices.h"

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

FestivalPart::FestivalPart(const Town& town, const JsonObject& partId) : event(town, "part_id", partId) {
  if (event.entry.ContainsKey("open_for"))
    opened = Member(Member(town.state, "opened_parts"), partId.ToString());
}

i64 FestivalPart::Rest() const {
  return event.entry.ContainsKey("open_for") ? std::min(event.rest, Town::Rest(opened)) : event.rest;
}

i64 FestivalPart::Countdown() const {
  const bool neverCloses =
      !event.entry.ContainsKey("open_for") && Is(event.entry, "end_date", event.entry.GetObject("next_date"));
  return neverCloses ? 0 : Rest();
}

i64 FestivalPart::OpenedToday() const {
  return Town::WasToday(opened.GetObject("day")) ? Number(opened, "times") : 0;
}

i64 FestivalPart::Left() const {
  return Number(event.entry, "open_limit_count") - OpenedToday();
}

JsonDictionary FestivalPart::Times() const {
  JsonDictionary times = JsonDictionary::Of({{"quest_rest_time", Countdown()}});
  if (!event.entry.ContainsKey("open_for") || IsFound()) return times;
  return Merge(times, JsonDictionary::Of({{"open_type", 1}, {"open_limit_count", Left()}}));
}

void FestivalPart::Open() {
  if (!CanBeOpened()) throw Refused("it cannot be opened now");
  opened.Set("times", OpenedToday() + 1);
  opened.Set("day", Town::Today());
  Town::EndIn(opened, Number(event.entry, "open_for"));
}

void FestivalPart::OpenWithPasses(i64 count) {
  if (event.rest == 0) throw Refused("nothing is there now");
  Town::EndIn(opened, Town::Rest(opened) + Number(event.entry, "open_for") * count);
}

void TellEvents(const Town& town, JsonDictionary status) {
  std::set<std::string> over;
  bool hasQuests = false;
  i64 openFor = 0;  // the part that the player has opened, or found
  for (const JsonObject& entry : World::Instance().Table("places", "events")) {
    const std::string id = entry["event_id"].ToString();
    const bool isOn = Event(town, "event_id", id).rest > 0;
    if (!isOn) over.insert(id);
    hasQuests = hasQuests || (isOn && !entry["part_id"].IsNothing());
    if (!entry["open_for"].IsNothing())
      openFor = std::max(openFor, FestivalPart(town, entry["part_id"]).Rest());
  }
  for (const char* list :
       {"event_banners", "event_badge", "event_button", "event_points", "icons", "event_light_buttons"}) {
    status.Set(list, Filter(status.GetObject(list).Collection(), [&](const JsonObject& told) {
                 return !over.contains(told["event_id"].ToString());
               }));
  }
  status.Set("is_event_quest", hasQuests);
  status.Set("quest_rest_time", openFor);
  if (JsonDictionary campaign = status.GetObject("magic_campaign_status").Dictionary(); !campaign.IsNothing())
    campaign.Set("quantity", BeadsBought(town));
}

}  // namespace sandbox
