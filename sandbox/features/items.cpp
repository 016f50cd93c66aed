#include "platform/system/clock.h"
#include "sandbox/calendar.h"
#include "sandbox/feature.h"

// The storehouse: what lies there, what is used of it, and what is sold.
namespace sandbox {

namespace {

constexpr i64 kMaterials = 1, kSupplies = 3, kFurniture = 4, kBoosters = 5;
constexpr i64 kCostume = 3501, kHandbook = 3301, kTimed = 3400;  // kinds of supplies
constexpr i64 kHour = 3600;

// Whoever needs it most; nobody when all are well.
JsonDictionary Weakest(const Town& town, const char* now, const char* most) {
  JsonDictionary weakest;
  double least = 1;
  for (const JsonObject& hero : town.List("cards")) {
    const double share = static_cast<double>(hero[now].As<i64>()) / std::max<i64>(1, hero[most].As<i64>());
    if (share >= least) continue;
    least = share;
    weakest = hero.Dictionary();
  }
  return weakest;
}

bool IsNeeded(const Town& town, const JsonDictionary& item) {
  if (Number(item, "soul") > 0) return !Weakest(town, "soul", "max_soul").IsNothing();
  return Number(item, "heals") == 0 || !Weakest(town, "hp", "max_hp").IsNothing();
}

// As the player sees them; from then on they are not new.
JsonCollection Show(Town& town, const char* list, i64 category) {
  JsonCollection items = JsonCollection::Of({});
  for (const JsonObject& owned : town.List(list)) {
    JsonDictionary item = town.ItemRecord(owned.Dictionary());
    if (Number(item, "category") != category) continue;
    if (!IsNeeded(town, item)) item.Set("can_use", 0);
    if (!item.ContainsKey("can_sale_flg")) item.Set("can_sale_flg", 0);  // seeds
    items.AddObject(item);
    owned.Dictionary().Set("new", false);
  }
  return items;
}

// At the altar, where they are burnt.
JsonObject BoostersForBirth(Call& call) {
  return Map(Show(call.town, "items", kBoosters), [](const JsonObject& item) {
    item.Dictionary().Set("can_use", 1);
    return item;
  });
}

JsonDictionary MainHero(const Town& town) {
  return FindIn(town.List("cards"), "main_card", true);
}

// It works for an hour, or for as many pieces of work as were used.
void Work(Town& town, const JsonDictionary& item, i64 count) {
  JsonDictionary status = town.Status();
  if (status.GetObject("effects").IsNothing()) status.Set("effects", JsonCollection::Of({}));
  JsonCollection effects = status.GetObject("effects").Collection();
  JsonDictionary effect = FindIn(effects, "item_id", item.GetObject("item_id"));
  if (effect.IsNothing()) {
    effect = Copy(item);
    effect.Set("effect_type", item.GetObject("sub_category"));
    effects.AddObject(effect);
  }
  if (Number(item, "sub_category") >= kTimed) {
    Town::EndIn(effect, Town::Rest(effect) + kHour * count);
    // Shown as it comes, so in the way of the presents' dates.
    const platform::DateTime end = platform::Clock::ToLocal(Number(effect, "ends_at"));
    effect.Set("expire_date", end.Format("yyyy/MM/dd HH:mm").substr(2) + "まで");
  } else {
    Add(effect, "stack_count", count);
  }
}

// Gives how many were needed.
i64 Use(Town& town, const JsonDictionary& item, i64 count) {
  if (const i64 soul = Number(item, "soul"), heals = Number(item, "heals"); soul + heals > 0) {
    const char* now = soul > 0 ? "soul" : "hp";
    const char* most = soul > 0 ? "max_soul" : "max_hp";
    for (i64 used = 0; used < count; ++used) {
      JsonDictionary hero = Weakest(town, now, most);
      if (hero.IsNothing()) return used;
      hero.Set(now, soul > 0 ? std::min(Number(hero, now) + soul, Number(hero, most)) : Number(hero, most));
    }
  } else if (const i64 exp = Number(item, "exp"); exp > 0) {
    town.GainExp(MainHero(town), exp * count);
  } else if (const JsonObject part = item.GetObject("opens_part"); !part.IsNothing()) {
    FestivalPart(town, part).OpenWithPasses(count);
  } else if (Number(item, "sub_category") == kHandbook) {
    JsonDictionary building = FindIn(town.List("buildings"), "building_id", "strategy");
    Add(building.GetObject("strategy_data").Dictionary(), "strategy_point", count);
  } else {
    Work(town, item, count);
  }
  return count;
}

// Hung up, and still there; so is what hung there before, and what hung there first.
void HangUp(Town& town, const JsonDictionary& scroll) {
  const bool isOfTheTown = Number(scroll, "sub_category") == 3202;
  const std::string wall = isOfTheTown ? "background_2" : "background_1";
  const JsonObject first = isOfTheTown ? 32020001 : 3203003;
  for (const JsonObject& taken : {town.Status().GetObject(wall), first}) {
    if (town.Quantity(taken) == 0) town.GainItem(taken, 1);
  }
  town.Status().Set(wall, scroll.GetObject("item_id"));
}

// The crow wears it in every room, or takes it off again.
void Dress(const Town& town) {
  constexpr i64 kPlain = 1, kInOilskin = 2;
  const bool isDressed = Is(town.List("rooms").At(0), "eight_crow_id", kInOilskin);
  for (const JsonObject& room : town.List("rooms"))
    room.Dictionary().Set("eight_crow_id", isDressed ? kPlain : kInOilskin);
}

const Commands items = {
    {"ItemBox.get_material_items_all",
     [](Call& call) -> JsonObject { return Show(call.town, "items", kMaterials); }},
    {"ItemBox.get_supply_items_all",
     [](Call& call) -> JsonObject { return Show(call.town, "items", kSupplies); }},
    {"ItemBox.get_booster_items_all",
     [](Call& call) -> JsonObject { return Show(call.town, "items", kBoosters); }},
    {"ItemBox.get_gacha_generation_1_items_all", BoostersForBirth},
    {"ItemBox.get_gacha_generation_2_items_all", BoostersForBirth},
    {"ItemBox.get_furniture_items_all",
     [](Call& call) -> JsonObject { return Show(call.town, "furniture", kFurniture); }},
    {"ItemBox.use",
     [](Call& call) -> JsonObject {
       const JsonDictionary item = World::Instance().Item(call.Arg(0));
       const i64 count = call.args.Count() > 2 ? call.Int(2) : call.Int(1);
       if (Number(item, "can_use") == 0 || count < 1) throw Refused("that cannot be used here");
       if (call.town.Quantity(call.Arg(0)) < count) throw Refused("there are fewer of them");
       const i64 kind = Number(item, "sub_category");
       if (kind >= 3200 && kind < 3300) {
         HangUp(call.town, item);
       } else if (kind == kCostume) {
         Dress(call.town);
       } else {
         call.town.GainItem(call.Arg(0), -Use(call.town, item, count));
       }
       return JsonDictionary::Of({{"item_id", call.Arg(0)}, {"quantity", count}});
     }},
    {"ItemBox.sale",
     [](Call& call) -> JsonObject {
       const i64 count = call.Int(1);
       if (count < 1) throw Refused("nothing is sold");
       for (const i64 id : call.Ints(0)) {
         const JsonDictionary item = World::Instance().Item(id);
         if (Number(item, "can_sale_flg") == 0) throw Refused("nobody buys that");
         call.town.GainItem(id, -count);
         call.town.Gain(
             JsonDictionary::Of({{item.GetObject("price_type").ToString(), Number(item, "price") * count}}));
       }
       return JsonDictionary::Of({{"done", true}});
     }},
};

}  // namespace

}  // namespace sandbox
