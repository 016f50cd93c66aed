#include "sandbox/events.h"

#include <limits>

#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/goods.h"
#include "sandbox/missions.h"
#include "sandbox/stages.h"

namespace sandbox {

namespace {

// --- Festivals and their prizes.

Event EventOf(const Call& call) {
  return {call.town, "event_id", call.command.substr(5, 8)};
}

// What the player has collected of one thing, anew each time that the event comes. What a stall takes is
// counted apart, or a prize could be reached twice.
JsonDictionary PointsOf(Town& town, const Event& event, const JsonObject& iconId) {
  const JsonCollection all = town.Status().GetObject("event_points").Collection();
  const JsonObject id = event.entry.GetObject("event_id");
  for (const JsonObject& known : all) {
    if (!Is(known, "event_id", id) || !Is(known, "icon_id", iconId)) continue;
    JsonDictionary points = known.Dictionary();
    if (Number(points, "round") != event.round)
      Merge(points, JsonDictionary::Of({{"round", event.round}, {"quantity", 0}}));
    return points;
  }
  JsonDictionary points = JsonDictionary::Of({{"event_id", id},
                                              {"icon_id", iconId},
                                              {"round", event.round},
                                              {"quantity", 0},
                                              {"disp_view_ids", JsonCollection::Of({1})}});
  Merge(points, Pick(event.entry, {"disp_view_ids"}));
  JsonCollection(all).AddObject(points);
  return points;
}

// Of several things, what there is least of counts.
i64 Collected(Town& town, const Event& event) {
  if (!event.entry.ContainsKey("icon_ids"))
    return Number(PointsOf(town, event, event.entry.GetObject("icon_id")), "quantity");
  i64 least = std::numeric_limits<i64>::max();
  for (const JsonObject& icon : event.entry.GetObject("icon_ids").Collection())
    least = std::min(least, Number(PointsOf(town, event, icon), "quantity"));
  return least;
}

JsonObject OnceGiven(const Event& event) {
  constexpr std::pair<const char*, i64> kHeroes[] = {
      {"17061501", 10823001}, {"17053101", 10723001}, {"17051102", 10224001}};
  for (const auto& [id, hero] : kHeroes) {
    if (Is(event.entry, "event_id", id)) return hero;
  }
  return {};
}

// Where a prize is a hero who is here already, another one comes, or else there are beads. That prize stays
// as it was given until the event comes round again. Older towns did not remember it, and gave others.
JsonDictionary WithWhoComes(const Town& town, const Event& event, const JsonDictionary& prize, i64 before) {
  constexpr i64 kThing = 1, kBeads = 60010001, kWorthOfAHero = 100;
  const JsonObject given = town.state.GetObject("hero_prizes")[event.entry.GetObject("event_id").ToString()];
  if (Is(given, "round", event.round)) return Copy(given["prize"].Dictionary());
  const JsonObject id =
      Number(prize, "total_point") <= before ? OnceGiven(event) : WhoComes(town, prize.GetObject("card_id"));
  const JsonDictionary other = id.IsNothing()
                                   ? JsonDictionary::Of({{"prize_type", kThing},
                                                         {"quantity", kWorthOfAHero},
                                                         {"card_id", 0},
                                                         {"item_id", kBeads},
                                                         {"item_name", "御統珠"},
                                                         {"item_icon_id", kBeads}})
                                   : Pick(World::Instance().Hero(id), {"card_id", "card_name", "rarity"});
  return Merge(Copy(prize), other);
}

// What was reached with the points before has been given.
JsonCollection PrizesAt(const Town& town, const Event& event, i64 points, i64 before) {
  return Map(event.entry.GetObject("prizes").Collection(), [&](const JsonObject& prize) {
    JsonDictionary told = prize["card_id"].IsNothing()
                              ? Copy(prize.Dictionary())
                              : WithWhoComes(town, event, prize.Dictionary(), before);
    told.Set("received", Number(told, "total_point") <= points ? 1 : 0);
    told.Set("now_quantity", points);
    return told;
  });
}

JsonDictionary NextPrize(const JsonCollection& prizes) {
  for (const JsonObject& prize : prizes) {
    if (prize["received"].As<i64>() == 0) return prize.Dictionary();
  }
  return nullptr;
}

void GainPrize(Town& town, const JsonDictionary& prize) {
  constexpr std::pair<i64, const char*> kResources[] = {
      {60010001, "magic"},      {60020001, "money"},      {60030001, "battle_coin"}, {61010001, "resource_1"},
      {61020001, "resource_2"}, {61030001, "resource_3"}, {61040001, "resource_4"}};
  const i64 quantity = Number(prize, "quantity", 1);
  for (const auto& [itemId, resource] : kResources) {
    if (Number(prize, "item_id") == itemId) return town.Gain(JsonDictionary::Of({{resource, quantity}}));
  }
  const JsonObject hero = prize.GetObject("card_id");
  if (RoomFor(town, 0, hero) == Room::NoneForHeroes)
    return town.SendHero(hero, "祭りの景品", "英傑所持枠が一杯だったので、瓦版でお待ちします。");
  town.Gain(Pick(prize, {"item_id", "quantity", "card_id"}));
  // Every recipe is known in this town, so the piece itself comes with it.
  for (const JsonObject& type : World::Instance().Table("equipment", "equipment")) {
    if (!prize.GetObject("recipe_id").IsNothing() &&
        Is(type["recipe"], "recipe_id", prize.GetObject("recipe_id")))
      town.GainEquipment(type["equipment_id"]);
  }
}

JsonObject FestivalData(Call& call) {
  const Event event = EventOf(call);
  if (event.rest == 0) return false;
  const i64 points = Collected(call.town, event);
  JsonDictionary data = JsonDictionary::Of({{"action", "guide"}, {"quest_rest_time", event.rest}});
  if (const JsonDictionary next = NextPrize(PrizesAt(call.town, event, points, points)); !next.IsNothing()) {
    data.Set("next_prize", next);
    data.Set("next_quantity", Number(next, "total_point") - points);
  }
  return data;
}

JsonObject FestivalPrizes(Call& call) {
  const Event event = EventOf(call);
  const i64 points = Collected(call.town, event);
  return PrizesAt(call.town, event, points, points);
}

// --- The town's opening: four panels of missions. What is done is given when the page asks, and presented
// there.

constexpr i64 kLastPanel = 4;

JsonCollection MissionsOf(i64 panel) {
  return Filter(World::Instance().Table("welcome", "missions"),
                [&](const JsonObject& mission) { return Is(mission, "panel", panel); });
}

// The panel, how often each mission's deed was done, and whose prizes have been given.
JsonDictionary Progress(Town& town) {
  if (town.state.GetObject("welcome").IsNothing()) {
    town.state.Set("welcome",
                   JsonDictionary::Of(
                       {{"panel", 1}, {"done", JsonDictionary::Of({})}, {"given", JsonDictionary::Of({})}}));
  }
  return town.state.GetObject("welcome").Dictionary();
}

bool IsAllGiven(const JsonDictionary& progress) {
  for (const JsonObject& mission : MissionsOf(Number(progress, "panel"))) {
    if (!progress.GetObject("given").Dictionary().ContainsKey(mission["mission_id"].ToString())) return false;
  }
  return true;
}

// How a prize is shown.
JsonDictionary PrizeRecord(const JsonDictionary& prize) {
  for (const JsonObject& resource : World::Instance().Table("welcome", "resources")) {
    const std::string key = resource["key"].ToString();
    if (!prize.ContainsKey(key)) continue;
    return JsonDictionary::Of({{"title", resource["name"].ToString() + " " + prize.GetObject(key).ToString()},
                               {"description", resource["description"]},
                               {"icon_id", resource["icon_id"].ToString()},
                               {"prize_category", resource["category"]},
                               {"word", "×" + prize.GetObject(key).ToString()}});
  }
  const JsonDictionary item = World::Instance().Item(prize.GetObject("item_id"));
  const std::string quantity = "×" + std::to_string(Number(prize, "quantity", 1));
  return JsonDictionary::Of({{"title", item.GetObject("item_name").ToString() + " " + quantity},
                             {"description", item.GetObject("description")},
                             {"icon_id", item.GetObject("icon_id").ToString()},
                             {"prize_category", ""},
                             {"word", quantity}});
}

JsonObject WelcomeData(Call& call) {
  Town& town = call.town;
  JsonDictionary progress = Progress(town);
  const bool wasAllGiven = IsAllGiven(progress),
             isOver = wasAllGiven && Number(progress, "panel") == kLastPanel;
  if (wasAllGiven && !isOver) {
    town.state.Set("welcome", JsonDictionary::Of({{"panel", Number(progress, "panel") + 1},
                                                  {"done", JsonDictionary::Of({})},
                                                  {"given", JsonDictionary::Of({})}}));
    progress = Progress(town);
  }
  JsonCollection missions = JsonCollection::Of({}), prizes = JsonCollection::Of({});
  for (const JsonObject& entry : MissionsOf(Number(progress, "panel"))) {
    const std::string id = entry["mission_id"].ToString();
    const i64 need = entry["need_count"].As<i64>(),
              done = Number(progress.GetObject("done").Dictionary(), id);
    JsonDictionary given = progress.GetObject("given").Dictionary();
    const JsonDictionary prize = PrizeRecord(entry["prize"].Dictionary());
    JsonDictionary mission =
        Pick(entry.Dictionary(), {"mission_id", "description", "destination", "tool_tip"});
    Merge(mission, Pick(prize, {"icon_id", "prize_category"}));
    Merge(mission, JsonDictionary::Of({{"progress", done},
                                       {"threshold", need},
                                       {"disp_word", prize.GetObject("word")},
                                       {"completed", done >= need},
                                       {"received", given.ContainsKey(id)}}));
    missions.AddObject(mission);
    if (!isOver) {
      prizes.AddObject(JsonDictionary::Of(
          {{"mission_id", entry["mission_id"]}, {"description", entry["description"]}, {"prizes", prize}}));
    }
    if (done < need || given.ContainsKey(id)) continue;
    given.Set(id, true);
    town.Gain(entry["prize"].Dictionary());
  }
  if (!isOver && Number(progress, "panel") == kLastPanel && IsAllGiven(progress)) {
    for (const JsonObject& item : World::Instance().Table("welcome", "last_prizes")) town.GainItem(item, 1);
  }
  return JsonDictionary::Of(
      {{"now_panel_id", progress.GetObject("panel")}, {"mission_datas", missions}, {"prizes", prizes}});
}

// --- Once a day the main hero has something to say, and to give.

JsonObject HeartMessage(Call& call) {
  Town& town = call.town;
  if (Town::WasToday(town.state.GetObject("thanked_on"))) return JsonDictionary::Of({});
  town.state.Set("thanked_on", Town::Today());
  const JsonDictionary status = town.UserBlock().GetObject("status").Dictionary(),
                       hero = World::Instance().Hero(status.GetObject("main_card_id"));
  constexpr i64 kDumplings = 16010002, kManners = 4;
  // Said in the hero's own voice.
  constexpr std::array<const char*, kManners> kWords = {"greeting", "fond", "silence", "fond"};
  const i64 manner = Town::Now() / 86400 % kManners;
  const JsonDictionary item = World::Instance().Item(kDumplings);
  town.GainItem(kDumplings, 1);
  JsonDictionary prize = Pick(item, {"item_id", "icon_id", "item_name", "description"});
  prize.Set("quantity", 1);
  return JsonDictionary::Of(
      {{"prize", prize},
       {"event_message_info", JsonDictionary::Of({{"event_id", "17020801"},
                                                  {"item_id", kDumplings},
                                                  {"card_id", status.GetObject("main_card_id")},
                                                  {"card_name", hero.GetObject("card_name")},
                                                  {"message", hero.GetObject("lines")[kWords[manner]]},
                                                  {"animation_status", manner + 1}})}});
}

const Commands events = {
    {"Event16111701.get_event_data", WelcomeData},      {"Event17020801.get_main_card_message", HeartMessage},
    {"Event17061501.get_event_data", FestivalData},     {"Event17061501.get_event_prizes", FestivalPrizes},
    {"Event17053101.get_event_data", FestivalData},     {"Event17053101.get_event_prizes", FestivalPrizes},
    {"Event17051102.get_event_data", FestivalData},     {"Event17051102.get_event_prizes", FestivalPrizes},
    {"Event17033102.get_event_prizes", FestivalPrizes},
};

}  // namespace

void CountForWelcome(Town& town, const std::string& command) {
  const JsonDictionary progress = Progress(town);
  JsonDictionary done = progress.GetObject("done").Dictionary();
  for (const JsonObject& mission : MissionsOf(Number(progress, "panel"))) {
    const std::string id = mission["mission_id"].ToString();
    if (IsCounted(mission, command) && Number(done, id) < mission["need_count"].As<i64>()) Add(done, id, 1);
  }
}

// Who set out in time still brings them home.
JsonCollection GainEventPoints(Town& town, const JsonDictionary& quest) {
  JsonCollection gained = JsonCollection::Of({});
  const i64 found = Number(quest, "event_point");
  if (found == 0) return gained;
  const Event event(town, "part_id", quest.GetObject("part_id"));
  const i64 before = Collected(town, event);
  const JsonObject icon = SoughtAt(town, quest);
  for (const JsonObject& points : town.Status().GetObject("event_points").Collection())
    if (Is(points, "icon_id", icon)) Add(points.Dictionary(), "quantity", found);
  const i64 now = Collected(town, event);
  const JsonCollection prizes = PrizesAt(town, event, now, before);
  for (const JsonObject& entry : prizes) {
    JsonDictionary prize = entry.Dictionary();
    if (Number(prize, "total_point") <= before || Number(prize, "total_point") > now) continue;
    GainPrize(town, prize);
    if (prize.ContainsKey("card_id"))
      Member(town.state, "hero_prizes")
          .Set(event.entry.GetObject("event_id").ToString(),
               JsonDictionary::Of({{"round", event.round}, {"prize", Copy(prize)}}));
    JsonDictionary told = Copy(prize);
    if (const JsonDictionary next = NextPrize(prizes); !next.IsNothing()) told.Set("next_prize", next);
    gained.AddObject(told);
  }
  return gained;
}

}  // namespace sandbox
