#include "sandbox/feature.h"

// The storehouse: what lies there, what is used of it, and what is sold.
namespace sandbox {

namespace {

constexpr i64 kMaterials = 1, kSupplies = 3, kBoosters = 5;
constexpr i64 kHour = 3600;

JsonCollection Items(const Town& town, i64 category) {
  const JsonCollection all =
      Map(town.List("items"), [&](const JsonObject& owned) { return town.ItemRecord(owned.Dictionary()); });
  return Filter(all, [&](const JsonObject& item) { return item["category"].As<i64>() == category; });
}

// At the altar, where they are burnt.
JsonObject BoostersForBirth(Call& call) {
  return Map(Items(call.town, kBoosters), [](const JsonObject& item) {
    item.Dictionary().Set("can_use", 1);
    return item;
  });
}

// Whoever needs it most.
JsonDictionary Weakest(const Town& town, const char* now, const char* most) {
  JsonDictionary weakest;
  double least = 1;
  for (const JsonObject& hero : town.List("cards")) {
    const double share = static_cast<double>(hero[now].As<i64>()) / std::max<i64>(1, hero[most].As<i64>());
    if (share >= least) continue;
    least = share;
    weakest = hero.Dictionary();
  }
  if (weakest.IsNothing()) throw Refused("everybody is well");
  return weakest;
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
  if (Number(item, "sub_category") >= 3400) {
    const i64 end = std::max(Town::Now(), Number(effect, "ends_at")) + kHour * count;
    effect.Set("ends_at", end);
    effect.Set("expire_date", Town::TimeText(end));
  } else {
    Add(effect, "stack_count", count);
  }
}

void Use(Town& town, const JsonDictionary& item, i64 count) {
  const i64 kind = Number(item, "sub_category");
  if (const i64 soul = Number(item, "soul"); soul > 0) {
    for (i64 time = 0; time < count; ++time) {
      JsonDictionary hero = Weakest(town, "soul", "max_soul");
      hero.Set("soul", std::min(Number(hero, "soul") + soul, Number(hero, "max_soul")));
    }
  } else if (Number(item, "heals") > 0) {
    for (i64 time = 0; time < count; ++time) {
      JsonDictionary hero = Weakest(town, "hp", "max_hp");
      hero.Set("hp", hero.GetObject("max_hp"));
    }
  } else if (const i64 exp = Number(item, "exp"); exp > 0) {
    town.GainExp(MainHero(town), exp * count);
  } else if (kind == 3301) {
    JsonDictionary building = FindIn(town.List("buildings"), "building_id", "strategy");
    Add(building.GetObject("strategy_data").Dictionary(), "strategy_point", count);
  } else {
    Work(town, item, count);
  }
}

const Commands items = {
    {"ItemBox.get_material_items_all", [](Call& call) -> JsonObject { return Items(call.town, kMaterials); }},
    {"ItemBox.get_supply_items_all", [](Call& call) -> JsonObject { return Items(call.town, kSupplies); }},
    {"ItemBox.get_booster_items_all", [](Call& call) -> JsonObject { return Items(call.town, kBoosters); }},
    {"ItemBox.get_gacha_generation_1_items_all", BoostersForBirth},
    {"ItemBox.get_gacha_generation_2_items_all", BoostersForBirth},
    {"ItemBox.get_furniture_items_all",
     [](Call& call) -> JsonObject {
       return Map(call.town.List("furniture"),
                  [&](const JsonObject& owned) { return call.town.ItemRecord(owned.Dictionary()); });
     }},
    {"ItemBox.use",
     [](Call& call) -> JsonObject {
       const JsonDictionary item = World::Instance().Item(call.Arg(0));
       const i64 count = call.args.Count() > 2 ? call.Int(2) : call.Int(1);
       if (Number(item, "can_use") == 0 || count < 1) throw Refused("that cannot be used here");
       if (call.town.Quantity(call.Arg(0)) < count) throw Refused("there are fewer of them");
       const i64 kind = Number(item, "sub_category");
       if (kind >= 3200 && kind < 3300) {  // hung up, and still there
         call.town.Status().Set(kind == 3202 ? "background_2" : "background_1", item.GetObject("item_id"));
       } else {
         Use(call.town, item, count);
         call.town.GainItem(call.Arg(0), -count);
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
