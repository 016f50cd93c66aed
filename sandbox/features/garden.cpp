#include "sandbox/facilities.h"
#include "sandbox/feature.h"
#include "sandbox/prices.h"
#include "sandbox/tutorials.h"

namespace sandbox {

namespace {

enum : i64 { kLocked = -1, kEmpty, kGrowing, kGrown };

JsonDictionary Seed(const JsonObject& id) {
  return FindIn(World::Instance().Table("seeds", "seeds"), "item_id", id);
}

i64 State(const JsonDictionary& bed) {
  const i64 state = Number(bed, "seedbed_state");
  return state == kGrowing && Town::Rest(bed) == 0 ? i64{kGrown} : state;
}

JsonDictionary Bed(const JsonDictionary& owned) {
  JsonDictionary bed = Merge(JsonDictionary::Of({{"emission_flg", i64{0}}}), Town::Timed(Copy(owned)));
  bed.Set("seedbed_state", State(owned));
  return bed;
}

JsonDictionary OwnedBed(const Call& call, i64 state) {
  const JsonDictionary bed = FindIn(call.town.List("seedbeds"), "seedbed_number", call.Arg(0));
  if (bed.IsNothing() || State(bed) != state) throw Refused("that bed is not ready for it");
  return bed;
}

// What is left of a whole one ripens with the next seed.
i64 Yield(Town& town, i64 quantity) {
  constexpr i64 kForAHelper = 25;
  const i64 hundredths = quantity * (100 + GainOf(town, "garden") + kForAHelper * HelpersIn(town, "garden")) +
                         Number(town.state, "unripe");
  town.state.Set("unripe", hundredths % 100);
  return hundredths / 100;
}

JsonObject Plant(Call& call, Pays pays) {
  constexpr i64 kLeast = 200, kForOneMore = 250, kRich = 1000;  // of all four resources together
  JsonDictionary bed = OwnedBed(call, kEmpty);
  const JsonDictionary seed = Seed(call.Arg(1)), given = call.Arg(2).Dictionary();
  if (seed.IsNothing() || (pays != Pays::Nothing && call.town.Quantity(call.Arg(1)) < 1))
    throw Refused("there is no such seed");
  i64 sum = 0;
  for (const auto& [key, amount] : given) {
    if (!key.starts_with("resource_") || amount.As<i64>() < 0) throw Refused("that does not make seeds grow");
    sum += amount.As<i64>();
  }
  if (pays == Pays::Magic) PayWithMagic(call.town, given);
  if (pays == Pays::Resources) call.town.Pay(given);
  if (pays != Pays::Nothing) call.town.GainItem(call.Arg(1), -1);
  Merge(bed, Pick(seed, {"need_time", "finish_item_id", "icon_id"}));
  bed.Set("seedbed_state", i64{kGrowing});
  bed.Set("seed_item_id", call.Text(1));
  bed.Set("item_name", seed.GetObject("finish_item_name"));
  bed.Set("quantity", Yield(call.town, Number(seed, "finish_quantity", 1) +
                                           std::max<i64>(0, sum - kLeast) / kForOneMore));
  bed.Set("emission_flg", i64{sum >= kRich});
  bed.Set("animation_status", Number(seed, "animation_status"));
  Town::EndIn(bed, Number(bed, "need_time"));
  return Bed(bed);
}

JsonObject Ripen(Call& call, bool isFree) {
  JsonDictionary bed = FindIn(call.town.List("seedbeds"), "seedbed_number", call.Arg(0));
  if (Number(bed, "seedbed_state") != kGrowing)
    throw Refused("nothing grows there");  // or it has just ripened
  const i64 price = SkipWait(call.town, bed, isFree);
  return Merge(Bed(bed), JsonDictionary::Of({{"estimate_magic", call.Int(1)}, {"consume_magic", price}}));
}

JsonObject Harvest(Call& call) {
  JsonDictionary bed = OwnedBed(call, kGrown);
  const JsonObject id = bed.GetObject("finish_item_id");
  call.town.GainItem(id, Number(bed, "quantity", 1));
  bed.Set("seedbed_state", i64{kEmpty});
  bed.Set("emission_flg", i64{0});
  JsonDictionary answer = Bed(bed);
  answer.Set("finish_item",
             Pick(World::Instance().Item(id), {"item_id", "item_name", "description", "icon_id"}));
  return answer;
}

JsonObject Seeds(Call& call) {
  JsonCollection seeds = JsonCollection::Of({});
  for (const JsonObject& seed : World::Instance().Table("seeds", "seeds")) {
    const i64 quantity = call.town.Quantity(seed["item_id"]);
    if (quantity < 1) continue;
    JsonDictionary record = Copy(seed.Dictionary());
    record.Set("quantity", quantity);
    seeds.AddObject(record);
  }
  return seeds;
}

// The guide brings one along.
JsonObject LessonSeeds(Call&) {
  const JsonObject first = World::Instance().Table("seeds", "seeds").At(0);
  return JsonCollection::Of({Merge(Copy(first.Dictionary()), JsonDictionary::Of({{"quantity", i64{1}}}))});
}

JsonObject AddSeedbed(Call& call) {
  constexpr i64 kPurchase = 2;
  JsonDictionary bed = OwnedBed(call, kLocked);
  call.town.Pay(JsonDictionary::Of({{"magic", PurchasePrice(kPurchase)}}));
  bed.Set("seedbed_state", i64{kEmpty});
  return Bed(bed);
}

const Commands garden = {
    {"Facility.get_seedbeds",
     [](Call& call) -> JsonObject {
       return Map(call.town.List("seedbeds"), [](const JsonObject& bed) { return Bed(bed.Dictionary()); });
     }},
    {"Facility.get_seeds", Seeds},
    {"Facility.start_plant", [](Call& call) -> JsonObject { return Plant(call, Pays::Resources); }},
    {"Facility.start_plant_magic", [](Call& call) -> JsonObject { return Plant(call, Pays::Magic); }},
    {"Facility.harvest", Harvest},
    {"Facility.add_seedbed", AddSeedbed},
    {"Facility.skip_wait_plant", [](Call& call) -> JsonObject { return Ripen(call, false); }},
    // While somebody is being shown the garden it costs nothing.
    {"Tutorial.get_seeds", LessonSeeds},
    {"Tutorial.start_plant", [](Call& call) -> JsonObject { return Plant(call, Pays::Nothing); }},
    {"Tutorial.skip_wait_plant", [](Call& call) -> JsonObject { return Ripen(call, true); }},
    {"Tutorial.harvest",
     [](Call& call) -> JsonObject {
       JsonObject harvest = Harvest(call);
       EndLesson(call.town, kGardenLesson);  // there is one for nothing
       return harvest;
     }},
};

}  // namespace

}  // namespace sandbox
