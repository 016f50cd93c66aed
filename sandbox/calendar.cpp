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
  const i64 passed = platform::Clock::Now() - start, every = date("next_date") - start;
  round = passed / every - (passed % every < 0 ? 1 : 0);
  day = (passed - round * every) / 86400;
  rest = std::max<i64>(date("end_date") - start - (passed - round * every), 0);
}

JsonObject SoughtAt(const Town& town, const JsonDictionary& quest) {
  const JsonObject own = quest.GetObject("point_icon");
  return own.IsNothing() ? Event(town, "part_id", quest.GetObject("part_id")).entry.GetObject("icon_id")
                         : own;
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

// What an event that is on collects is shown from the first day, and what was left of its last time is not.
static void TellPoints(JsonCollection told, const JsonDictionary& entry, const Event& event) {
  for (const JsonObject& icon : entry.GetObject("icon_ids").Collection()) {
    if (FindIn(told, "icon_id", icon).IsNothing())
      told.AddObject(Merge(Pick(entry, {"event_id", "disp_view_ids"}),
                           JsonDictionary::Of({{"icon_id", icon}, {"quantity", 0}})));
  }
  for (const JsonObject& points : told) {
    if (!Is(points, "event_id", entry.GetObject("event_id"))) continue;
    Merge(points.Dictionary(), Pick(entry, {"disp_view_ids"}));
    // What a stall takes stays the player's.
    if (entry.ContainsKey("prizes") && Number(points.Dictionary(), "round") != event.round)
      points.Dictionary().Set("quantity", 0);
  }
}

// A screen shows the first that belongs on it: what was found at a festival goes before what a stall takes.
static JsonCollection Points(const JsonCollection& told) {
  const auto isFound = [](const JsonObject& points) {
    return points["quantity"].As<i64>() > 0 &&
           FindIn(World::Instance().Table("places", "events"), "event_id", points["event_id"])
               .ContainsKey("disp_view_ids");
  };
  JsonCollection sorted = Filter(told, isFound);
  for (const JsonObject& points : told) {
    if (!isFound(points)) sorted.AddObject(points);
  }
  return sorted;
}

// One place of a screen has room for one badge.
static JsonCollection Badges(const JsonCollection& told) {
  std::set<std::string> taken;
  return Filter(told, [&](const JsonObject& badge) {
    std::string place;
    for (const char* key : {"view_id", "set_id", "general_id_1"}) place += badge[key].ToString() + " ";
    return taken.insert(place).second;
  });
}

// The missions' button is lit only when there is something to fetch.
static JsonCollection Lights(const JsonDictionary& status) {
  constexpr i64 kMissions = 1;
  const bool isAttained = Number(status, "mission_attains_count") > 0;
  return Map(status.GetObject("event_light_buttons").Collection(), [&](const JsonObject& light) {
    const JsonCollection buttons = Filter(light["light_buttons"].Collection(), [&](const JsonObject& button) {
      return isAttained || button.As<i64>() != kMissions;
    });
    return Merge(Pick(light.Dictionary(), {"event_id"}), JsonDictionary::Of({{"light_buttons", buttons}}));
  });
}

// After its festival a stall stays for who still has something to spend there.
static bool IsStallOfNoUse(const Town& town, const JsonDictionary& entry, const JsonDictionary& status) {
  return entry.ContainsKey("stall_of") && Event(town, "event_id", entry.GetObject("stall_of")).rest == 0 &&
         Number(
             FindIn(status.GetObject("event_points").Collection(), "event_id", entry.GetObject("event_id")),
             "quantity") == 0;
}

void TellEvents(const Town& town, JsonDictionary status) {
  std::set<std::string> over;
  bool hasQuests = false;
  i64 openFor = 0;  // the part that the player has opened, or found
  for (const JsonObject& entry : World::Instance().Table("places", "events")) {
    const std::string id = entry["event_id"].ToString();
    const Event event(town, "event_id", id);
    const bool isOn = event.rest > 0 && !IsStallOfNoUse(town, entry.Dictionary(), status);
    if (isOn) {
      TellPoints(status.GetObject("event_points").Collection(), entry.Dictionary(), event);
    } else {
      over.insert(id);
    }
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
  status.Set("event_points", Points(status.GetObject("event_points").Collection()));
  status.Set("event_badge", Badges(status.GetObject("event_badge").Collection()));
  status.Set("event_light_buttons", Lights(status));
  status.Set("is_event_quest", hasQuests);
  status.Set("quest_rest_time", openFor);
  if (const Event bargains(town, "event_id", kBargains); bargains.rest > 0) {
    const platform::DateTime now = platform::Clock::Now();
    status.Set("magic_campaign_status",
               JsonDictionary::Of({{"start_date", (now - bargains.day * 86400).Format("yyyy-MM-dd")},
                                   {"end_date", (now + bargains.rest).Format("yyyy-MM-dd")},
                                   {"quantity", BeadsBought(town)}}));
  }
}

}  // namespace sandbox
