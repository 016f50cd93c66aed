#include "sandbox/jewels.h"

#include "sandbox/feature.h"

// One grows again every half an hour.
namespace sandbox {

namespace {

constexpr i64 kJewels = 8, kJewelSeconds = 1800;

i64 Jewels(Town& town) {
  JsonDictionary jewels = town.state.GetObject("jewels").Dictionary();
  if (jewels.IsNothing()) {
    jewels = JsonDictionary::Of({{"held", kJewels}, {"since", Town::Now()}});
    town.state.Set("jewels", jewels);
  }
  if (Town::Now() < Number(jewels, "since")) jewels.Set("since", Town::Now());  // the clock was set back
  const i64 grown = (Town::Now() - Number(jewels, "since")) / kJewelSeconds;
  const i64 held = std::min(kJewels, Number(jewels, "held") + grown);
  jewels.Set("held", held);
  jewels.Set("since", held == kJewels ? Town::Now() : Number(jewels, "since") + grown * kJewelSeconds);
  return held;
}

// All places that hold one, and the one that grows.
JsonDictionary JewelStatus(Town& town) {
  const i64 held = Jewels(town);
  return JsonDictionary::Of({{"quest_bet_status", held == kJewels ? held * 10 + 2 : (held + 1) * 10 + 1}});
}

i64 PriceOfJewels(Town& town, bool all) {
  constexpr i64 kOne = 20;
  const i64 missing = kJewels - Jewels(town);
  return kOne * (all ? missing : std::min<i64>(missing, 1));
}

JsonObject RecoverJewels(Call& call, bool all) {
  const i64 price = PriceOfJewels(call.town, all);
  if (price == 0 || call.Int(0) != price)
    return JsonDictionary::Of({{"is_change", true}, {"use_magic", price}});
  call.town.Pay(JsonDictionary::Of({{"magic", price}}));
  JsonDictionary jewels = call.town.state.GetObject("jewels").Dictionary();
  jewels.Set("held", all ? kJewels : Jewels(call.town) + 1);
  return JsonDictionary::Of({{"is_change", false}, {"use_magic", price}});
}

const Commands jewels = {
    {"Quest.get_quest_bet_status", [](Call& call) -> JsonObject { return JewelStatus(call.town); }},
    {"Quest.get_quest_bet_need_magic",
     [](Call& call) -> JsonObject {
       const i64 held = Number(call.town.Resources(), "magic"), one = PriceOfJewels(call.town, false),
                 all = PriceOfJewels(call.town, true);
       return JsonDictionary::Of({{"recovery_need_magic", one},
                                  {"is_have_recovery_need_magic", held >= one},
                                  {"minus_recovery_need_magic", held - one},
                                  {"full_recovery_need_magic", all},
                                  {"is_have_full_recovery_need_magic", held >= all},
                                  {"minus_full_recovery_need_magic", held - all}});
     }},
    {"Quest.quest_bet_recovery", [](Call& call) { return RecoverJewels(call, false); }},
    {"Quest.quest_bet_full_recovery", [](Call& call) { return RecoverJewels(call, true); }},
};

}  // namespace

void TakeJewels(Town& town, i64 count) {
  if (count > Jewels(town)) throw Refused("too few jewels");
  Add(town.state.GetObject("jewels").Dictionary(), "held", -count);
}

}  // namespace sandbox
