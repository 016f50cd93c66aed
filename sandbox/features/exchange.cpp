#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/goods.h"

// What is given for something earned: in the castle for its amulets, at the stall of the summer's event for
// fireflies.
namespace sandbox {

namespace {

constexpr const char* kShelves[] = {"items", "furniture", "backgrounds"};
constexpr i64 kFirst = 2, kLast = 4;  // their categories
constexpr i64 kMostAtOnce = 10;
constexpr const char* kFirefly = "11050008";

JsonDictionary Memory(Town& town, const char* name) {
  if (town.state.GetObject(name).IsNothing()) town.state.Set(name, JsonDictionary::Of({}));
  return town.state.GetObject(name).Dictionary();
}

std::string Counter(const Call& call) {
  return call.command.starts_with("BattleTower") ? "tower" : "firefly";
}

const JsonCollection& Goods(const Call& call, i64 category) {
  if (category < kFirst || category > kLast) throw Refused("there is no such shelf");
  return World::Instance().Table("shop", Counter(call) + "_" + kShelves[category - kFirst]);
}

// --- What is still to be had.

// What the player has taken. The stall is full again each time that its festival begins.
JsonDictionary Taken(Call& call) {
  if (Counter(call) == "tower") return Memory(call.town, "exchanged");
  const i64 round = Event(call.town, "event_id", call.command.substr(5, 8)).round;
  if (Number(Memory(call.town, "taken_at_stall"), "round", -1) != round)
    call.town.state.Set("taken_at_stall", JsonDictionary::Of({{"round", round}}));
  return Memory(call.town, "taken_at_stall");
}

// No more than the player has room for.
i64 Left(Call& call, const JsonDictionary& good) {
  const i64 had = Number(Taken(call), good.GetObject("item_shop_id").ToString());
  return std::max<i64>(std::min(Number(good, "limit") - had, RoomForGood(call.town, good)), 0);
}

JsonCollection Lineup(Call& call, i64 category) {
  const bool isSeen =
      Number(Memory(call.town, "seen_exchange"), Counter(call) + std::to_string(category)) > 0;
  return Map(Goods(call, category), [&](const JsonObject& row) {
    JsonDictionary offer = ShownGood(row.Dictionary(), category);
    const i64 left = Left(call, offer);
    offer.Set("buy_limit", left);
    offer.Set("can_purchase_count", std::min(left, kMostAtOnce));
    offer.Set("sold_out_flg", left == 0);
    offer.Set("new", row["new"].As<bool>() && !isSeen);
    return offer;
  });
}

JsonObject AllLineup(Call& call) {
  JsonDictionary all = JsonDictionary::Of({});
  for (i64 category = kFirst; category <= kLast; ++category)
    all.Set(std::to_string(category), Lineup(call, category));
  return all;
}

// --- Something is taken.

void PayFrom(JsonDictionary purse, const char* key, i64 price) {
  if (Number(purse, key) < price) throw Refused("that is too dear");
  Add(purse, key, -price);
}

void Pay(Call& call, const JsonDictionary& good, i64 price) {
  Town& town = call.town;
  if (Counter(call) == "tower")
    return PayFrom(town.state.GetObject("tower").Dictionary(), "amulets_count", price);
  switch (Number(good, "price_type")) {
    case 2:
      return town.Pay(JsonDictionary::Of({{"money", price}}));
    case 3:
      return town.Pay(JsonDictionary::Of({{"battle_coin", price}}));
    default:
      return PayFrom(FindIn(town.Status().GetObject("event_points").Collection(), "icon_id", kFirefly),
                     "quantity", price);
  }
}

JsonObject Buy(Call& call) {
  const i64 count = call.Int(1);
  if (count < 1) throw Refused("nothing is taken");
  for (i64 category = kFirst; category <= kLast; ++category) {
    const JsonDictionary good = FindIn(Goods(call, category), "item_shop_id", call.Arg(0));
    if (good.IsNothing()) continue;
    if (count > Left(call, good)) throw Refused("there are not so many");
    const i64 price = Number(good, "price_value") * count;
    for (const auto& [currency, assumed] : call.Arg(2).Dictionary()) {
      if (assumed.As<i64>() != price) throw Refused("the price is another one");
    }
    Pay(call, good, price);
    HandOver(call.town, good, count);
    Add(Taken(call), call.Arg(0).ToString(), count);
    return JsonDictionary::Of({{"item_shop_id", call.Arg(0)},
                               {"quantity", count},
                               {"amulets_count", call.town.state.GetObject("tower")["amulets_count"]}});
  }
  throw Refused("nobody offers that");
}

JsonObject ResetNews(Call& call) {
  for (const JsonObject& category : call.Arg(0)["categories"].Collection())
    Memory(call.town, "seen_exchange").Set(Counter(call) + category.ToString(), 1);
  return JsonDictionary::Of({{"done", true}});
}

JsonObject OneLineup(Call& call) {
  return Lineup(call, call.Int(0));
}

// The stall closes some days after the festival.
template <Answerer answer>
JsonObject WhileOpen(Call& call) {
  return Event(call.town, "event_id", call.command.substr(5, 8)).rest > 0 ? answer(call) : JsonObject(false);
}

const Commands exchange = {
    {"BattleTower.get_all_lineup", AllLineup},
    {"BattleTower.get_lineup", OneLineup},
    {"BattleTower.buy", Buy},
    {"BattleTower.reset_news", ResetNews},
    {"Event16122801.get_all_lineup", WhileOpen<AllLineup>},
    {"Event16122801.get_lineup", WhileOpen<OneLineup>},
    {"Event16122801.buy", WhileOpen<Buy>},
    {"Event16122801.reset_news", ResetNews},
};

}  // namespace

}  // namespace sandbox
