#include "sandbox/feature.h"

// Decks that are away for hours.
namespace sandbox {

namespace {

// Every one is on offer at each of its landing stages.
JsonCollection Offers() {
  JsonCollection offers = JsonCollection::Of({});
  for (const JsonObject& expedition : World::Instance().Table("places", "expeditions")) {
    for (const JsonObject& tab : expedition["tab_ids"].Collection()) {
      JsonDictionary offer = Copy(expedition.Dictionary());
      offer.Set("tab_id", tab);
      offers.AddObject(offer);
    }
  }
  return offers;
}

JsonCollection Away(const Town& town) {
  return Map(town.List("expeditions"), [&](const JsonObject& out) {
    JsonDictionary status = Town::Timed(Copy(out.Dictionary()));
    const JsonDictionary expedition = World::Instance().Expedition(status.GetObject("expedition_id"));
    status.Set("expedition_name", expedition.GetObject("expedition_name"));
    status.Set("state", Number(status, "rest_time") > 0 ? 1 : 2);
    if (Number(status, "state") == 1) status.Set("situation", expedition.GetObject("situation"));
    status.Set("deck", town.DeckRecord(town.Deck(status.GetObject("deck_index"))));
    return status;
  });
}

const Commands expeditions = {
    {"Expedition.get_expedition_list",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of({{"expeditions", Offers()}, {"status", Away(call.town)}});
     }},
};

}  // namespace

}  // namespace sandbox
