#include "sandbox/missions.h"

#include "platform/system/clock.h"
#include "sandbox/events.h"
#include "sandbox/feature.h"
#include "sandbox/goods.h"

namespace sandbox {

namespace {

constexpr i64 kDaily = 1, kSpecial = 2, kWeekly = 4, kHour = 3600, kDay = 24 * kHour;
constexpr i64 kMorning = 5 * kHour;  // a day ends then

// Missions of a day or a week do, and missions that name their "days".
bool ComesAgain(const JsonObject& mission) {
  const i64 type = mission["mission_type"].As<i64>();
  return type == kDaily || type == kWeekly || !mission["days"].IsNothing();
}

// Nothing that comes again ends as late as that, unless the clock was wrong when it began.
constexpr i64 kFarOff = 14 * kDay;

bool IsOver(const JsonObject& mission) {
  const auto end = platform::DateTime::Read(mission["expire_date"].ToString());
  if (!end) return false;
  const i64 rest = *end - platform::Clock::Now();
  return rest <= 0 || (ComesAgain(mission) && rest > kFarOff);
}

// The next morning, that of the next Monday, or that after so many days.
std::string NextEnd(const JsonDictionary& mission) {
  const platform::DateTime now = platform::Clock::Now(), today(now.Year(), now.Month(), now.Day());
  const bool isWeekly = Number(mission, "mission_type") == kWeekly;
  platform::DateTime end = today + kMorning;
  while (end <= now || (isWeekly && end.Weekday() != 1)) end = end + kDay;
  return (end + (Number(mission, "days", 1) - 1) * kDay).Format("yyyy-MM-dd HH:mm:ss");
}

// A secret is kept until the stage that it comes after is won.
bool IsTold(const Town& town, const JsonObject& mission) {
  const JsonObject after = mission["after"];
  return after.IsNothing() || town.state.GetObject("quests").Dictionary().ContainsKey(after.ToString());
}

// What comes again begins as the table tells it today, the others end with their time. A town that was begun
// before a mission was written gets it, too.
void Renew(Town& town) {
  for (const JsonObject& row : World::Instance().Table("new_player", "missions")) {
    JsonDictionary known = FindIn(town.List("missions"), "mission_id", row["mission_id"]);
    if (!known.IsNothing() && !IsOver(known)) continue;
    JsonDictionary anew = town.Dated(row).Dictionary();
    if (!known.IsNothing()) {
      Merge(known, JsonDictionary::Of({{"attained", false}, {"confirmed", false}, {"expire_date", nullptr}}));
      Merge(known, anew);
    } else if (!IsOver(anew)) {
      town.List("missions").AddObject(anew);
    }
  }
  town.state.Set("missions",
                 Filter(town.List("missions"), [](const JsonObject& mission) { return !IsOver(mission); }));
  for (const JsonObject& mission : town.List("missions")) {
    if (ComesAgain(mission) && IsTold(town, mission) && mission["expire_date"].IsNothing())
      mission.Dictionary().Set("expire_date", NextEnd(mission.Dictionary()));
  }
}

i64 Reached(const Town& town, const JsonDictionary& mission) {
  const std::string of = mission.GetObject("of").ToString();
  if (of.empty()) return Number(mission, "keep_count") + 1;
  if (of == "expeditions") return static_cast<i64>(town.List("expeditions").Count());
  if (of != "event_quests") throw std::invalid_argument("no mission is of " + of);
  constexpr i64 kFireflies = 44;
  const JsonDictionary won = town.state.GetObject("quests").Dictionary();
  const i64 part = Number(mission, "part_id", kFireflies);
  i64 count = 0;
  for (const JsonObject& quest : World::Instance().Table("places", "event_quests")) {
    count += Is(quest, "part_id", part) && won.ContainsKey(quest["quest_id"].ToString());
  }
  return count;
}

JsonDictionary Prize(const JsonDictionary& mission) {
  return Pick(mission,
              {"resource_1", "resource_2", "resource_3", "resource_4", "money", "magic", "battle_coin"});
}

// Of what is full, nothing would arrive.
bool HasRoom(const JsonDictionary& own, const JsonDictionary& prize) {
  for (const auto& [key, amount] : prize) {
    const i64 held = Number(own, key);
    if (amount.As<i64>() > 0 && held >= Number(own, "max_" + std::string(key), held + 1)) return false;
  }
  return true;
}

// What has no room is told, and waits.
JsonDictionary Receive(Town& town, JsonDictionary mission) {
  JsonDictionary told = Copy(mission);
  if (!HasRoom(town.Resources(), Prize(mission))) {
    told.Set("item_limit", true);
    return told;
  }
  for (const char* number : {"1", "2"}) {
    const JsonObject item = mission.GetObject(std::string("item_id_") + number);
    const Room room = RoomFor(town, item, mission.GetObject("card_id"));
    if (room == Room::Enough) continue;
    told.Set(room == Room::NoneForItems ? "item_limit" : "card_limit", true);
    return told;
  }
  mission.Set("confirmed", true);
  told.Set("confirmed", true);
  town.Gain(Prize(mission));
  for (const char* number : {"1", "2"}) {
    const std::string id = std::string("item_id_") + number,
                      quantity = std::string("item_quantity_") + number;
    if (Number(mission, id) > 0) town.GainItem(mission.GetObject(id), Number(mission, quantity, 1));
  }
  if (Number(mission, "card_id") > 0) town.GainHero(mission.GetObject("card_id"));
  return told;
}

// The screen tells the end of a day's, of a week's and of secret missions, and not of these. Their last day
// goes on until the next morning.
JsonObject WithItsEnd(const JsonObject& mission) {
  const auto end = platform::DateTime::Read(mission["expire_date"].ToString());
  if (!Is(mission, "mission_type", kSpecial) || mission["days"].IsNothing() || !end) return mission;
  const platform::DateTime last = *end - kDay;
  JsonDictionary told = Copy(mission.Dictionary());
  told.Set("description", mission["description"].ToString() + "（" + std::to_string(last.Month()) + "/" +
                              std::to_string(last.Day()) + "まで）");
  return told;
}

const Commands missions = {
    {"Mission.update",
     [](Call& call) -> JsonObject {
       Renew(call.town);
       return Map(Filter(call.town.List("missions"),
                         [&](const JsonObject& mission) { return IsTold(call.town, mission); }),
                  WithItsEnd);
     }},
    {"Mission.get_attains_count",
     [](Call& call) -> JsonObject {
       return call.town.UserBlock().GetObject("status")["mission_attains_count"];
     }},
    {"Mission.confirm",
     [](Call& call) -> JsonObject {
       JsonCollection received = JsonCollection::Of({});
       for (const i64 id : call.Ints(0)) {
         const JsonDictionary mission = FindIn(call.town.List("missions"), "mission_id", id);
         if (mission.IsNothing() || !mission.GetObject("attained").As<bool>() ||
             mission.GetObject("confirmed").As<bool>())
           return false;
         received.AddObject(Receive(call.town, mission));
       }
       return received;
     }},
};

}  // namespace

bool IsCounted(const JsonObject& mission, std::string_view command) {
  const JsonObject counts = mission["counts"];
  const JsonCollection names = counts.IsCollection() ? counts.Collection() : JsonCollection::Of({counts});
  // A lesson's deeds are deeds, too.
  constexpr std::string_view kLesson = "Tutorial.";
  const std::string deed = command.starts_with(kLesson)
                               ? "Facility." + std::string(command.substr(kLesson.size()))
                               : std::string(command);
  return std::ranges::any_of(names, [&](const JsonObject& each) {
    const std::string name = each.ToString();
    if (name.empty())
      throw std::invalid_argument("mission " + mission["mission_id"].ToString() + " counts nothing");
    return deed.starts_with(name);
  });
}

void CountForMissions(Town& town, const std::string& command) {
  Renew(town);
  for (const JsonObject& counted : town.List("missions")) {
    JsonDictionary mission = counted.Dictionary();
    if (!IsCounted(counted, command) || !IsTold(town, counted) || mission.GetObject("attained").As<bool>())
      continue;
    const i64 need = Number(mission, "need_count"), reached = std::min(need, Reached(town, mission));
    mission.Set("keep_count", std::max(reached, Number(mission, "keep_count")));
    mission.Set("attained", reached >= need);
  }
  CountForWelcome(town, command);
}

}  // namespace sandbox
