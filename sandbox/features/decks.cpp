#include "sandbox/feature.h"

// Which heroes go out together, in which order, under whom.
namespace sandbox {

namespace {

JsonCollection Decks(const Town& town) {
  return Map(town.List("decks"), [&](const JsonObject& deck) { return town.DeckRecord(deck.Dictionary()); });
}

const Commands decks = {
    {"Deck.get_all", [](Call& call) -> JsonObject { return Decks(call.town); }},
    {"Deck.get", [](Call& call) -> JsonObject { return call.town.DeckRecord(call.town.Deck(call.Arg(0))); }},
    {"Quest.get_data",
     [](Call& call) -> JsonObject {
       JsonDictionary data = Commands::Find("Quest.get_quest_bet_status")(call).Dictionary();
       data.Set("quest_rest_time", World::Instance().Quest(call.Arg(0)).GetObject("quest_rest_time"));
       if (call.Arg(1).As<bool>()) data.Set("decks", Decks(call.town));
       return data;
     }},
};

}  // namespace

}  // namespace sandbox
