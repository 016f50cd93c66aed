#include "platform/system/clock.h"
#include "sandbox/calendar.h"
#include "sandbox/feature.h"

namespace sandbox {

namespace {

constexpr i64 kToCome = 0, kToday = 1, kReceived = 2;

// Days of a campaign, of which so many have come.
JsonCollection Stamped(const JsonCollection& days, i64 come) {
  i64 index = 0;
  return Map(days, [&](const JsonObject& day) {
    ++index;
    return Merge(Copy(day.Dictionary()), JsonDictionary::Of({{"index_no", index},
                                                             {"state", index < come    ? kReceived
                                                                       : index == come ? kToday
                                                                                       : kToCome}}));
  });
}

void Gain(Town& town, const JsonCollection& days) {
  const JsonDictionary today = FindIn(days, "state", kToday);
  if (today.IsNothing()) return;
  town.Gain(Pick(today, {"money", "magic", "battle_coin"}));
  town.Gain(today.GetObject("card").Dictionary());
  // Every recipe is known in this town, so the piece itself comes with it.
  for (const JsonObject& recipe : today.GetObject("recipe").Collection()) town.Gain(recipe.Dictionary());
  for (const auto& [item, quantity] : {std::pair{"item", "quantity"}, {"item_1", "quantity_1"}}) {
    if (const JsonObject id = today.GetObject(item)["item_id"]; id.As<i64>() > 0)
      town.GainItem(id, Number(today, quantity));
  }
}

// From the week in which the player is, then the next.
JsonCollection Weeks(const JsonCollection& days, i64 come) {
  JsonCollection weeks = JsonCollection::Of({});
  const auto count = static_cast<i64>(days.Count()), first = (come - 1) / 7 * 7;
  for (i64 at = 0; at < count; ++at) weeks.AddObject(days.At((first + at) % count));
  return weeks;
}

// While an event is on, a hero begins to have something for each visit, and goes on until all of it is given.
// Each time that it comes round, anew. `isPutOff`: the first thing comes with the next visit.
JsonCollection Festive(Town& town, const JsonDictionary& bonus, bool isPutOff) {
  const Event event(town, "event_id", bonus.GetObject("event_id"));
  JsonDictionary state = town.state;
  const bool hasBegun = Number(state, "festive_round", -1) == event.round;
  if (event.rest == 0 && !hasBegun) return JsonCollection::Of({});
  if (!hasBegun) state.Set("festive_greetings", 0);
  state.Set("festive_round", event.round);
  if (isPutOff) return JsonCollection::Of({});
  Add(state, "festive_greetings", 1);
  const i64 come = Number(state, "festive_greetings");
  const JsonCollection days = bonus.GetObject("special_bonus").Collection();
  if (come > static_cast<i64>(days.Count())) return JsonCollection::Of({});
  const JsonObject hero = bonus.GetObject("character");
  const JsonDictionary who = JsonDictionary::Of(
      {{"image_id", hero}, {"character_name", World::Instance().Hero(hero).GetObject("card_name")}});
  return Map(Stamped(days, come), [&](const JsonObject& day) { return Merge(day.Dictionary(), who); });
}

// Each time that a festival comes round, its first greeting brings a present.
void Congratulate(Town& town) {
  JsonDictionary given = Member(town.state, "festival_presents");
  for (const JsonObject& entry : World::Instance().Table("places", "events")) {
    const std::string id = entry["event_id"].ToString();
    const Event event(town, "event_id", id);
    if (entry["present"].IsNothing() || event.rest == 0 || Number(given, id, -1) == event.round) continue;
    given.Set(id, event.round);
    town.Send(entry["present"].Dictionary());
  }
}

// Some towns were lived in before their first greeting.
i64 DaysBefore(const Town& town) {
  const auto first = platform::DateTime::Read(town.state.GetObject("history")["create_at"].ToString()),
             begun = platform::DateTime::Read(town.state.GetObject("begun_on").ToString());
  return first && begun ? std::max<i64>(0, *begun - *first) / 86400 : 0;
}

JsonObject Greet(Call& call) {
  JsonDictionary state = call.town.state;
  if (Town::WasToday(state.GetObject("greeted_on"))) throw Refused("today's bonus was given");
  state.Set("days_in_a_row",
            Is(state, "greeted_on", Town::Today(-1)) ? Number(state, "days_in_a_row") + 1 : 1);
  state.Set("greeted_on", Town::Today());
  Add(state, "greetings", 1);

  JsonDictionary bonus = call.Written(call.command).Dictionary();
  const i64 total = DaysBefore(call.town) + Number(state, "greetings");
  // Who is new here has one board to look at. All others begin a day later.
  const bool isFirst = total == 1;
  if (isFirst) state.Set("first_greeting", 1);
  const i64 come = Number(state, "greetings") - Number(state, "first_greeting");
  bonus.Set("total_count", total);
  bonus.Set("seq_count", state.GetObject("days_in_a_row"));
  const JsonCollection regular =
      isFirst ? JsonCollection::Of({})
              : Stamped(Weeks(bonus.GetObject("regular_bonus").Collection(), come), (come - 1) % 7 + 1);
  bonus.Set("regular_bonus", regular);
  Gain(call.town, regular);

  const JsonCollection totals =
      Filter(bonus.GetObject("total_bonus").Collection(),
             [&](const JsonObject& goal) { return goal["login_total"].As<i64>() >= total; });
  for (const JsonObject& goal : totals)
    goal.Dictionary().Set("state", goal["login_total"].As<i64>() == total ? kToday : kToCome);
  bonus.Set("total_bonus", totals);
  Gain(call.town, totals);

  const JsonCollection month = Stamped(bonus.GetObject("month_bonus").Collection(), come);
  const bool isOver = come > static_cast<i64>(month.Count());
  bonus.Set("month_bonus", isFirst || isOver ? JsonCollection::Of({}) : month);
  bonus.Set("start_date", Town::Today(1 - come));
  bonus.Set("end_date", Town::Today(static_cast<i64>(month.Count()) - come));
  Gain(call.town, month);

  const JsonCollection festive = Festive(call.town, bonus, isFirst);
  bonus.Set("special_bonus", festive);
  Gain(call.town, festive);

  const JsonCollection first = Stamped(bonus.GetObject("beginners_bonus").Collection(), total);
  const bool isNew = total <= static_cast<i64>(first.Count());
  bonus.Set("beginners_bonus", isNew ? first : JsonCollection::Of({}));
  Gain(call.town, first);
  Congratulate(call.town);
  return bonus;
}

const Commands bonuses = {{"LoginBonus.get_unread_info", Greet}};

}  // namespace

}  // namespace sandbox
