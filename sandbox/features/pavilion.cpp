#include "sandbox/pavilion.h"

#include "sandbox/facilities.h"
#include "sandbox/feature.h"
#include "sandbox/pairs.h"
#include "sandbox/prices.h"
#include "sandbox/terms.h"

// The pavilion: four rooms in which heroes rest, alone or in pairs, until their souls are whole.
namespace sandbox {

namespace {

enum : i64 { kLocked = -1, kFree, kResting, kRested };
constexpr i64 kHighestBed = 3;
constexpr i64 kBeds[] = {1, 2};

std::string Status(i64 bed) {
  return "bed_" + std::to_string(bed) + "_status";
}
std::string Level(i64 bed) {
  return "bed_" + std::to_string(bed) + "_level";
}
std::string Guest(i64 bed) {
  return "card_seq_id_" + std::to_string(bed);
}

JsonDictionary OwnedRoom(const Call& call) {
  const JsonDictionary room = FindIn(call.town.List("pavilion_rooms"), "room_number", call.Arg(0));
  if (room.IsNothing()) throw Refused("there is no such room");
  return room;
}

bool IsTaken(const JsonDictionary& room) {
  return Number(room, Status(1)) > kFree || Number(room, Status(2)) > kFree;
}

JsonDictionary Room(const Town& town, const JsonDictionary& owned) {
  JsonDictionary room = Town::Timed(Copy(owned));
  const bool isRested = IsRested(owned);
  for (const i64 bed : kBeds) {
    if (Number(owned, Status(bed)) <= kFree) continue;
    JsonDictionary hero = town.HeroRecord(town.Hero(owned.GetObject(Guest(bed))));
    if (isRested) hero.Set("soul", hero.GetObject("max_soul"));
    room.Set(Status(bed), i64{isRested ? kRested : kResting});
    room.Set("card_" + std::to_string(bed), hero);
    room.Set("complete_at_" + std::to_string(bed), room.GetObject("complete_at"));
  }
  return room;
}

JsonObject Rooms(Call& call) {
  return JsonDictionary::Of({{"max_bed_level", kHighestBed},
                             {"rooms", Map(call.town.List("pavilion_rooms"), [&](const JsonObject& room) {
                                return Room(call.town, room.Dictionary());
                              })}});
}

// The better the bed and the house, the shorter the rest.
JsonDictionary Estimate(const Town& town, i64 level, i64 bedLevel, i64 soul, i64 maxSoul) {
  constexpr i64 kSeconds = 120;
  const i64 lacking = std::max<i64>(0, maxSoul - soul);
  return JsonDictionary::Of({{"need_resource_1", lacking * 2 + level},
                             {"need_resource_2", lacking + level},
                             {"need_resource_3", lacking},
                             {"need_resource_4", lacking / 5},
                             {"need_time", lacking * kSeconds * (100 - GainOf(town, "pavilion")) / 100 /
                                               (1 + std::clamp<i64>(bedLevel, 1, kHighestBed))}});
}

JsonObject Start(Call& call, Pays pays) {
  JsonDictionary room = OwnedRoom(call);
  if (IsTaken(room)) throw Refused("somebody rests there");
  JsonDictionary price = JsonDictionary::Of({});
  i64 seconds = 0;
  for (const i64 bed : kBeds) {
    const i64 id = call.Int(static_cast<std::size_t>(bed));
    if (id == 0) continue;
    JsonDictionary hero = call.town.Hero(id);
    const i64 location = Number(hero, "location");
    if (location != kAtHome && location != kInADeck && location != kInTheTower)
      throw Refused("that hero is busy elsewhere");
    if (Number(hero, "soul") >= Number(hero, "max_soul")) throw Refused("that hero is not tired");
    if (Number(room, Status(bed)) != kFree) throw Refused("there is no such bed");
    const JsonDictionary cost = Estimate(call.town, Number(hero, "level"), Number(room, Level(bed)),
                                         Number(hero, "soul"), Number(hero, "max_soul"));
    for (const std::string resource : kResources) Add(price, resource, Number(cost, "need_" + resource));
    seconds += Number(cost, "need_time");
    hero.Set("location", i64{kInThePavilion});
    room.Set(Status(bed), i64{kResting});
    room.Set(Guest(bed), std::to_string(id));
  }
  if (seconds == 0) throw Refused("nobody rests");
  if (pays == Pays::Magic) PayWithMagic(call.town, price);
  if (pays == Pays::Resources) call.town.Pay(price);
  Town::EndIn(room, seconds);
  return Room(call.town, room);
}

JsonObject Complete(Call& call) {
  constexpr i64 kLove = 5;
  JsonDictionary room = OwnedRoom(call);
  if (!IsRested(room)) throw Refused("nobody has finished resting there");
  const JsonCollection rested = GetUp(call.town, room);
  JsonDictionary answer = Room(call.town, room);
  if (rested.Count() == 2)
    Merge(answer, GrowFonder(call.town, rested.At(0), rested.At(1), kLove, "pavilion"));
  answer.Set("love_raise", answer.GetObject("love_raise").As<bool>());  // elsewhere it is a number
  return answer;
}

JsonObject Skip(Call& call, bool isFree) {
  JsonDictionary room = OwnedRoom(call);
  if (!IsTaken(room)) throw Refused("nobody rests there");
  const i64 price = SkipWait(call.town, room, isFree);
  return Merge(Room(call.town, room),
               JsonDictionary::Of({{"estimate_magic", call.Int(1)}, {"consume_magic", price}}));
}

i64 BedOf(const Call& call, const JsonDictionary& room, i64 status) {
  const i64 bed = call.Int(1);
  if ((bed != 1 && bed != 2) || Number(room, Status(bed)) != status) throw Refused("not with that bed");
  return bed;
}

JsonObject AddBed(Call& call) {
  constexpr i64 kPurchase = 3;
  JsonDictionary room = OwnedRoom(call);
  const i64 bed = BedOf(call, room, kLocked);
  call.town.Pay(JsonDictionary::Of({{"magic", PurchasePrice(kPurchase)}}));
  room.Set(Status(bed), i64{kFree});
  room.Set("beds_count", 2);
  return Room(call.town, room);
}

JsonObject UpgradeBed(Call& call) {
  constexpr i64 kToSilver = 4, kToGold = 5;
  JsonDictionary room = OwnedRoom(call);
  const i64 bed = BedOf(call, room, kFree), next = Number(room, Level(bed)) + 1;
  if (next != call.Int(2) || next > kHighestBed) throw Refused("there is no such level");
  call.town.Pay(JsonDictionary::Of({{"magic", PurchasePrice(next == 2 ? kToSilver : kToGold)}}));
  room.Set(Level(bed), next);
  return Room(call.town, room);
}

JsonObject TellEstimate(Call& call) {
  return Estimate(call.town, call.Int(0), call.Int(1), call.Int(2), call.Int(3));
}
// While somebody is being shown the house it costs nothing.
JsonObject TellTimeOfLesson(Call& call) {
  const JsonObject estimate = TellEstimate(call);
  return Pick(estimate.Dictionary(), {"need_time"});
}

const Commands pavilion = {
    {"Facility.get_all_pavilion_rooms", Rooms},
    {"Facility.estimate_time_resource", TellEstimate},
    {"Facility.start_soul_recovery", [](Call& call) -> JsonObject { return Start(call, Pays::Resources); }},
    {"Facility.start_soul_recovery_magic", [](Call& call) -> JsonObject { return Start(call, Pays::Magic); }},
    {"Facility.skip_wait_soul_recovery", [](Call& call) -> JsonObject { return Skip(call, false); }},
    {"Facility.complete_soul_recovery", Complete},
    {"Facility.add_bed", AddBed},
    {"Facility.upgrade_bed", UpgradeBed},
    {"Tutorial.estimate_time_resource", TellTimeOfLesson},
    {"Tutorial.start_soul_recovery", [](Call& call) -> JsonObject { return Start(call, Pays::Nothing); }},
    {"Tutorial.skip_wait_soul_recovery", [](Call& call) -> JsonObject { return Skip(call, true); }},
};

}  // namespace

JsonCollection GetUp(Town& town, JsonDictionary room) {
  JsonCollection rested = JsonCollection::Of({});
  for (const i64 bed : kBeds) {
    if (Number(room, Status(bed)) <= kFree) continue;
    JsonDictionary hero = town.Hero(room.GetObject(Guest(bed)));
    hero.Set("soul", hero.GetObject("max_soul"));
    hero.Set("location", i64{Number(hero, "deck_index", -1) >= 0 ? kInADeck : kAtHome});
    rested.AddObject(hero.GetObject("card_seq_id"));
    room.Set(Status(bed), i64{kFree});
    room.Set(Guest(bed), "0");
  }
  return rested;
}

bool IsRested(const JsonDictionary& room) {
  return Town::Rest(room) == 0 && (Number(room, "bed_1_status") > 0 || Number(room, "bed_2_status") > 0);
}

}  // namespace sandbox
