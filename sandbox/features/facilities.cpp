#include "sandbox/facilities.h"

#include "sandbox/feature.h"
#include "sandbox/pairs.h"
#include "sandbox/pavilion.h"
#include "sandbox/prices.h"
#include "sandbox/terms.h"

// The town: its buildings, who works in them and what the strategy hall teaches.
namespace sandbox {

namespace {

constexpr const char *kIdle = "0", *kBuilding = "1", *kKeepers = "2";
constexpr i64 kPlace = 1;  // among what can be bought

// --- Buildings.

JsonDictionary Owned(const Call& call) {
  const JsonDictionary building = FindIn(call.town.List("buildings"), "building_id", call.Arg(0));
  if (building.IsNothing()) throw Refused("there is no such building");
  return building;
}

JsonDictionary Level(const JsonDictionary& building, i64 level) {
  const JsonCollection levels =
      World::Instance().Building(building.GetObject("building_id")).GetObject("levels").Collection();
  return FindIn(levels, "level", level);
}

// Places for heroes: those of its level, and those that were bought.
i64 Places(const JsonDictionary& building) {
  return Number(Level(building, Number(building, "level")), "assign_capacity") +
         Number(building, "bought_places");
}

JsonCollection Heroes(const Town& town, const JsonObject& ids) {
  return Map(ids.Collection(), [&](const JsonObject& id) { return town.HeroRecord(town.Hero(id)); });
}

// With every level of the hall there may be some more heroes.
JsonDictionary StrategyData(const Town& town, const JsonDictionary& hall) {
  constexpr i64 kFirstTimes = 9, kFirstHeroes = 100, kFirstDecks = 6;
  JsonDictionary data = Copy(hall.GetObject("strategy_data").Dictionary());
  const i64 times = kFirstTimes + GainOf(town, "strategy");
  data.Set("max_expandable_card_times", times);
  data.Set("max_expandable_card_capacity", kFirstHeroes + times * Number(data, "update_card_capacity"));
  data.Set("max_expandable_deck_times", kMostDecks - kFirstDecks);
  data.Set("max_expandable_deck_capacity", kMostDecks);
  return data;
}

JsonDictionary Record(const Town& town, const JsonDictionary& owned) {
  const JsonDictionary type = World::Instance().Building(owned.GetObject("building_id"));
  const i64 level = Number(owned, "level");
  const JsonDictionary now = Level(owned, level), next = Level(owned, level + 1);
  JsonDictionary current = Town::Timed(Pick(owned, {"level", "state", "need_time", "ends_at"}));
  Merge(current, Pick(type, {"max_level", "name", "description", "ability_text", "ability_text_2"}));
  // The smithy's second craft waits for the stage that brings its lesson.
  const std::string lesson = type.GetObject("engraves_after").ToString();
  current.Set("full_spec_flg", town.state.GetObject("quests").Dictionary().ContainsKey(lesson) ? 1 : 0);
  const std::string gain = type.GetObject("gain").ToString();
  const auto share = [](const JsonDictionary& at) { return std::to_string(Number(at, "value")) + "％"; };
  current.Set("description_lvup", gain.empty()       ? (next.IsNothing() ? now : next).GetObject("ability")
                                  : next.IsNothing() ? gain + "\n+" + share(now)
                                                     : gain + "\n+" + share(now) + " → +" + share(next));
  current.Set("assign_capacity", Places(owned));
  current.Set("guard_capacity", now.GetObject("guard_capacity"));

  JsonDictionary record = Pick(owned, {"building_id"});
  if (owned.ContainsKey("strategy_data")) record.Set("strategy_data", StrategyData(town, owned));
  if (Is(owned, "building_id", "pavilion")) {
    const bool isRested = std::ranges::any_of(
        town.List("pavilion_rooms"), [](const JsonObject& room) { return IsRested(room.Dictionary()); });
    record.Set("pavilion_data", JsonDictionary::Of({{"room_completed", isRested}}));
  }
  record.Set("current", current);
  if (!next.IsNothing()) {
    JsonDictionary costs = Copy(next);
    if (!gain.empty())
      costs.Set("ability", gain + "が、+" + share(now) + "から+" + share(next) + "になります。");
    if (const JsonObject material = next.GetObject("need_material_id"); material.As<i64>() > 0) {
      costs.Set("material_owned", town.Quantity(material));
      costs.Set("material_found", World::Instance().Item(material).GetObject("found"));
    }
    record.Set("next", costs);
  }
  record.Set("assign", JsonDictionary::Of({{"assign_cards", Heroes(town, owned.GetObject("assign_cards"))},
                                           {"ability", now.GetObject("ability")},
                                           {"assign_capacity", Places(owned)}}));
  record.Set("guard", JsonDictionary::Of({{"guard_cards", Heroes(town, owned.GetObject("guard_cards"))},
                                          {"ability", type.GetObject("ability_text_2")}}));
  return record;
}

JsonObject Show(const Call& call) {
  return Record(call.town, Owned(call));
}

JsonObject ShowAll(Call& call) {
  JsonDictionary all = JsonDictionary::Of({});
  for (const JsonObject& owned : call.town.List("buildings")) {
    const std::string id = owned["building_id"].ToString();
    if (id != "worship" && id != "history") all.Set(id, Record(call.town, owned.Dictionary()));
  }
  return all;
}

JsonObject Upgrade(Call& call, bool withMagic) {
  JsonDictionary building = Owned(call);
  const JsonDictionary next = Level(building, Number(building, "level") + 1);
  if (!Is(building, "state", kIdle)) throw Refused("somebody works there already");
  if (next.IsNothing() || Number(next, "level") != call.Int(1)) throw Refused("there is no such level");
  JsonDictionary price = JsonDictionary::Of({{"money", next.GetObject("need_money")}});
  for (const std::string resource : kResources) price.Set(resource, next.GetObject("need_" + resource));
  if (const JsonObject material = next.GetObject("need_material_id"); material.As<i64>() > 0) {
    if (call.town.Quantity(material) < Number(next, "material_quantity"))
      throw Refused("material is missing");
    call.town.GainItem(material, -Number(next, "material_quantity"));
  }
  if (withMagic) {
    PayWithMagic(call.town, price);
  } else {
    call.town.Pay(price);
  }
  building.Set("level", next.GetObject("level"));
  building.Set("state", kBuilding);
  building.Set("need_time", next.GetObject("need_time"));
  Town::EndIn(building, Number(next, "need_time"));
  GiveBackHiddenPlaces(call.town);
  return Show(call);
}

JsonObject CompleteUpgrade(Call& call) {
  constexpr i64 kPointsForLevel = 3;
  JsonDictionary building = Owned(call);
  if (!Is(building, "state", kBuilding) || Town::Rest(building) > 0) throw Refused("it is not finished");
  building.Set("state", kIdle);
  if (Is(building, "building_id", "strategy"))
    Add(building.GetObject("strategy_data").Dictionary(), "strategy_point", kPointsForLevel);
  MeasureStore(call.town);
  return Show(call);
}

// It is over from now on, and still to be looked at.
JsonObject Skip(Call& call, const char* state) {
  JsonDictionary building = Owned(call);
  if (!Is(building, "state", state)) throw Refused("nothing is under way");
  const i64 price = SkipWait(call.town, building);
  return Merge(Record(call.town, building),
               JsonDictionary::Of({{"estimate_magic", call.Int(1)}, {"consume_magic", price}}));
}

// --- Heroes at work. A hero is in one place at a time.

i64 Workplace(const JsonDictionary& building, bool asKeeper) {
  const bool isGarden = Is(building, "building_id", "garden");
  return asKeeper ? (isGarden ? kKeepingTheGarden : kKeepingAHouse)
                  : (isGarden ? kAtWorkInTheGarden : kAtWork);
}

JsonDictionary FreeHero(const Town& town, const JsonObject& id) {
  const JsonDictionary hero = town.Hero(id);
  if (const i64 location = Number(hero, "location"); location != kAtHome && location != kInTheTower)
    throw Refused("that hero is busy elsewhere");
  return hero;
}

JsonObject Assign(Call& call) {
  JsonDictionary building = Owned(call);
  const i64 coming = call.Int(1), leaving = call.Int(2);
  const JsonCollection before = building.GetObject("assign_cards").Collection();
  FreeHero(call.town, coming).Set("location", Workplace(building, false));
  JsonCollection workers = Map(before, [&](const JsonObject& id) -> JsonObject {
    if (id.As<i64>() != leaving) return id;
    call.town.Hero(leaving).Set("location", i64{kAtHome});
    return coming;
  });
  if (std::ranges::none_of(workers, [&](const JsonObject& id) { return id.As<i64>() == coming; })) {
    if (static_cast<i64>(workers.Count()) >= Places(building)) throw Refused("no place is free");
    workers.AddObject(coming);
  }
  building.Set("assign_cards", workers);
  return Show(call);
}

JsonObject Unassign(Call& call, bool all) {
  JsonDictionary building = Owned(call);
  JsonCollection stay = JsonCollection::Of({});
  for (const JsonObject& id : building.GetObject("assign_cards").Collection()) {
    if (all || id.As<i64>() == call.Int(1)) {
      call.town.Hero(id).Set("location", i64{kAtHome});
    } else {
      stay.AddObject(id);
    }
  }
  building.Set("assign_cards", stay);
  return Show(call);
}

JsonObject StartGuard(Call& call) {
  constexpr i64 kSeconds = 7200;
  JsonDictionary building = Owned(call);
  const std::vector<i64> ids = call.Ints(1);
  if (!Is(building, "state", kIdle)) throw Refused("somebody works there already");
  if (ids.empty() || ids.size() > 2) throw Refused("one or two keepers go");
  JsonCollection keepers = JsonCollection::Of({});
  for (const i64 id : ids) {
    FreeHero(call.town, id).Set("location", Workplace(building, true));
    keepers.AddObject(id);
  }
  building.Set("guard_cards", keepers);
  building.Set("state", kKeepers);
  building.Set("need_time", std::to_string(kSeconds));
  Town::EndIn(building, kSeconds);
  return Show(call);
}

JsonDictionary EndGuard(Call& call) {
  JsonDictionary building = Owned(call);
  if (!Is(building, "state", kKeepers)) throw Refused("no keepers are out");
  for (const JsonObject& id : building.GetObject("guard_cards").Collection())
    call.town.Hero(id).Set("location", i64{kAtHome});
  building.Set("guard_cards", JsonCollection::Of({}));
  building.Set("state", kIdle);
  return building;
}

JsonObject CompleteGuard(Call& call) {
  constexpr i64 kExp = 600, kTrust = 40, kLove = 8;
  Town& town = call.town;
  const JsonDictionary building = Owned(call);
  if (Town::Rest(building) > 0) throw Refused("the keepers are still out");
  const JsonCollection keepers = building.GetObject("guard_cards").Collection();
  for (const JsonObject& id : keepers) {
    town.GainExp(town.Hero(id), kExp);
    town.GainTrust(town.Hero(id), kTrust);
  }
  EndGuard(call);
  JsonDictionary answer = Record(town, building);
  if (keepers.Count() == 2)
    Merge(answer, GrowFonder(town, keepers.At(0), keepers.At(1), kLove,
                             building.GetObject("building_id").ToString()));
  return answer;
}

// --- What can be bought.

JsonObject ExpandPlaces(Call& call) {
  JsonDictionary building = Owned(call);
  if (call.Int(1) != Places(building) + 1) throw Refused("one place at a time");
  call.town.Pay(JsonDictionary::Of({{"magic", PurchasePrice(kPlace)}}));
  Add(building, "bought_places", 1);
  return Show(call);
}

JsonDictionary StrategyHall(const Call& call) {
  return FindIn(call.town.List("buildings"), "building_id", "strategy");
}

// More heroes or decks, `kind` says which.
JsonObject Expand(Call& call, const std::string& kind, const char* capacity) {
  JsonDictionary hall = StrategyHall(call), data = hall.GetObject("strategy_data").Dictionary();
  const std::string times = "now_expanded_" + kind + "_times";
  if (Number(data, times) >= Number(StrategyData(call.town, hall), "max_expandable_" + kind + "_times"))
    throw Refused("there cannot be more");
  call.town.Pay(JsonDictionary::Of({{"magic", data.GetObject("need_magic_expand_" + kind)}}));
  const i64 more = Number(data, "update_" + kind + "_capacity");
  Add(data, times, 1);
  Add(data, "now_expanded_" + kind + "_capacity", more);
  Add(call.town.Status(), capacity, more);
  if (kind == "card") Add(call.town.Status(), "max_crow_count", more);  // sold as room for both
  return Record(call.town, hall);
}

JsonObject AddStrategy(Call& call) {
  const JsonDictionary strategy = World::Instance().Strategy(call.Arg(0));
  JsonDictionary hall = StrategyHall(call), data = hall.GetObject("strategy_data").Dictionary();
  JsonCollection known = call.town.List("strategies");
  const i64 price = Number(strategy, "need_point", 1);
  if (strategy.IsNothing() || Number(data, "strategy_point") < price) throw Refused("it cannot be learned");
  for (const JsonObject& id : known) {
    if (id.ToString() == call.Text(0)) throw Refused("it is known already");
  }
  Add(data, "strategy_point", -price);
  known.AddObject(call.Text(0));
  return Record(call.town, hall);
}

const Commands facilities = {
    {"Facility.get_all_buildings", ShowAll},
    {"Facility.get_building", [](Call& call) -> JsonObject { return Show(call); }},
    {"Facility.upgrade_building", [](Call& call) -> JsonObject { return Upgrade(call, false); }},
    {"Facility.upgrade_building_magic", [](Call& call) -> JsonObject { return Upgrade(call, true); }},
    {"Facility.complete_upgrade", CompleteUpgrade},
    {"Facility.skip_wait", [](Call& call) -> JsonObject { return Skip(call, kBuilding); }},
    {"Facility.skip_wait_guard", [](Call& call) -> JsonObject { return Skip(call, kKeepers); }},
    {"Facility.estimate_magic",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of({{"need_magic", PriceOfLacking(call.town, call.Arg(0).Dictionary())}});
     }},
    {"Facility.get_magic_price",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of({{"need_magic", PurchasePrice(call.Int(1))}});
     }},
    {"Facility.assign", Assign},
    {"Facility.unassign", [](Call& call) -> JsonObject { return Unassign(call, false); }},
    {"Facility.unassign_all", [](Call& call) -> JsonObject { return Unassign(call, true); }},
    {"Facility.expand_assign", ExpandPlaces},
    {"Facility.start_guard", StartGuard},
    {"Facility.stop_guard",
     [](Call& call) -> JsonObject {
       EndGuard(call);
       return Show(call);
     }},
    {"Facility.complete_guard", CompleteGuard},
    {"CardLove.get_love",
     [](Call& call) -> JsonObject {
       const JsonDictionary pair = Pair(call.Arg(0), call.Arg(1));
       const i64 love = pair.IsNothing() ? 0 : LoveOf(call.town, pair);
       return JsonDictionary::Of({{"card_love", love}});
     }},
    {"Facility.expand_card_capacity",
     [](Call& call) -> JsonObject { return Expand(call, "card", "max_card_count"); }},
    {"Facility.expand_deck_capacity",
     [](Call& call) -> JsonObject { return Expand(call, "deck", "deck_max"); }},
    {"Facility.add_strategy", AddStrategy},
};

JsonDictionary House(const Town& town, std::string_view id) {
  return FindIn(town.List("buildings"), "building_id", std::string(id));
}

}  // namespace

// While the builders are there, it gives what it gave before.
i64 GainOf(const Town& town, std::string_view buildingId) {
  const JsonDictionary house = House(town, buildingId);
  return Number(Level(house, Number(house, "level") - Is(house, "state", kBuilding)), "value");
}

i64 HelpersIn(const Town& town, std::string_view buildingId) {
  return static_cast<i64>(House(town, buildingId).GetObject("assign_cards").Collection().Count());
}

void MeasureStore(Town& town) {
  constexpr i64 kAlways = 9000;
  for (const char* resource : kResources)
    town.Resources().Set(std::string("max_") + resource, kAlways + GainOf(town, "storage"));
}

void GiveBackHiddenPlaces(Town& town) {
  for (const JsonObject& owned : town.List("buildings")) {
    JsonDictionary building = owned.Dictionary();
    const i64 hidden = Places(building) - kMostPlaces;
    if (hidden <= 0) continue;
    Add(building, "bought_places", -hidden);
    town.Gain(JsonDictionary::Of({{"magic", hidden * PurchasePrice(kPlace)}}));
  }
}

void GiveBackHiddenDecks(Town& town) {
  const i64 hidden = Number(town.Status(), "deck_max") - kMostDecks;
  if (hidden <= 0) return;
  JsonDictionary data = House(town, "strategy").GetObject("strategy_data").Dictionary();
  for (const char* count : {"now_expanded_deck_times", "now_expanded_deck_capacity"})
    Add(data, count, -hidden);
  Add(town.Status(), "deck_max", -hidden);
  town.state.Set("decks", Filter(town.List("decks"), [](const JsonObject& deck) {
                   return deck["deck_index"].As<i64>() < kMostDecks;
                 }));
  town.Gain(JsonDictionary::Of({{"magic", hidden * Number(data, "need_magic_expand_deck")}}));
}

}  // namespace sandbox
