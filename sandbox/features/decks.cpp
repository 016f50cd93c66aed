#include "sandbox/decks.h"

#include "sandbox/calendar.h"
#include "sandbox/facilities.h"
#include "sandbox/feature.h"
#include "sandbox/terms.h"

// Which heroes go out together, in which places, under whom.
namespace sandbox {

namespace {

constexpr i64 kPlaces = 6;

// As many as the strategy hall has room for.
JsonCollection Decks(const Town& town) {
  JsonCollection decks = town.List("decks");
  for (i64 index = decks.Count(); index < Number(town.Status(), "deck_max"); ++index) {
    decks.AddObject(JsonDictionary::Of({{"deck_index", index},
                                        {"strategy_id", "101"},
                                        {"max_expandable_deck_capacity", kMostDecks},
                                        {"cards", JsonCollection::Of({})}}));
  }
  return Map(town.List("decks"), [&](const JsonObject& deck) { return town.DeckRecord(deck.Dictionary()); });
}

JsonObject Answer(const Town& town, const JsonObject& deckIndex) {
  return town.DeckRecord(town.Deck(deckIndex));
}

JsonCollection HeroesIn(const Town& town, const JsonObject& deckIndex) {
  return town.Deck(deckIndex).GetObject("cards").Collection();
}

JsonDictionary HeroAt(const Town& town, const JsonObject& deckIndex, i64 slot) {
  for (const JsonObject& id : HeroesIn(town, deckIndex)) {
    const JsonDictionary hero = town.Hero(id);
    if (Number(hero, "slot") == slot) return hero;
  }
  return nullptr;
}

// Also one who sleeps in the pavilion: he keeps his place in the deck.
bool IsInADeck(const JsonDictionary& hero) {
  return Number(hero, "deck_index", -1) >= 0;
}

// A hero who is at work or on a voyage cannot leave his deck; one who rests leaves it and sleeps on. The
// tower's decks stand apart.
void TakeOut(Town& town, JsonDictionary hero) {
  const i64 location = Number(hero, "location");
  if (location != kAtHome && location != kInADeck && location != kInTheTower && location != kInThePavilion)
    throw Refused("that hero is busy");
  if (IsInADeck(hero)) {
    JsonDictionary deck = town.Deck(hero.GetObject("deck_index"));
    deck.Set("cards", Filter(deck.GetObject("cards").Collection(), [&](const JsonObject& id) {
               return id.As<i64>() != Number(hero, "card_seq_id");
             }));
  }
  if (location != kInThePavilion) hero.Set("location", i64{kAtHome});
  Merge(hero, JsonDictionary::Of({{"deck_index", -1}, {"slot", 0}, {"leader", false}}));
}

void PutIn(Town& town, JsonDictionary hero, const JsonObject& deckIndex, i64 slot) {
  if (slot < 0 || slot >= kPlaces) throw Refused("there is no such place");
  if (HeroesIn(town, deckIndex).Count() >= kMostInSquad) throw Refused("the deck is full");
  if (!FindIn(town.List("expeditions"), "deck_index", deckIndex).IsNothing())
    throw Refused("the deck is away");
  HeroesIn(town, deckIndex).AddObject(hero.GetObject("card_seq_id"));
  if (Number(hero, "location") != kInThePavilion) hero.Set("location", i64{kInADeck});
  hero.Set("deck_index", deckIndex.As<i64>());
  hero.Set("slot", slot);
}

// A deck always has one, and the first deck always has somebody.
void ChooseLeader(Town& town, const JsonObject& deckIndex) {
  JsonDictionary first;
  for (const JsonObject& id : HeroesIn(town, deckIndex)) {
    const JsonDictionary hero = town.Hero(id);
    if (hero.GetObject("leader").As<bool>()) return;
    if (!hero.GetObject("provisional").As<bool>() &&
        (first.IsNothing() || Number(hero, "slot") < Number(first, "slot")))
      first = hero;
  }
  if (!first.IsNothing()) {
    first.Set("leader", true);
  } else if (deckIndex.As<i64>() == 0) {
    throw Refused("the first deck needs a leader");
  }
}

JsonObject SetSlot(Call& call) {
  Town& town = call.town;
  const i64 slot = call.Int(1);
  JsonDictionary hero = town.Hero(call.Arg(2)), other = HeroAt(town, call.Arg(0), slot);
  const bool isMove = Is(hero, "deck_index", call.Arg(0));
  if (isMove) {
    if (!other.IsNothing()) other.Set("slot", hero.GetObject("slot"));
    hero.Set("slot", slot);
  } else {
    const JsonObject from = hero.GetObject("deck_index");
    const bool wasInADeck = IsInADeck(hero);
    if (!other.IsNothing()) TakeOut(town, other);
    TakeOut(town, hero);
    PutIn(town, hero, call.Arg(0), slot);
    if (wasInADeck) ChooseLeader(town, from);
  }
  ChooseLeader(town, call.Arg(0));
  return Answer(town, call.Arg(0));
}

JsonObject Move(Call& call) {
  Town& town = call.town;
  JsonDictionary hero = HeroAt(town, call.Arg(0), call.Int(1)),
                 other = HeroAt(town, call.Arg(2), call.Int(3));
  if (hero.IsNothing()) throw Refused("nobody stands there");
  if (!other.IsNothing() && Is(other, "card_seq_id", hero.GetObject("card_seq_id"))) return Decks(town);
  TakeOut(town, hero);
  if (!other.IsNothing()) {
    TakeOut(town, other);
    PutIn(town, other, call.Arg(0), call.Int(1));
  }
  PutIn(town, hero, call.Arg(2), call.Int(3));
  ChooseLeader(town, call.Arg(0));
  ChooseLeader(town, call.Arg(2));
  return Decks(town);
}

JsonObject UnsetAll(Call& call) {
  Town& town = call.town;
  const JsonCollection all = Copy(town.Deck(call.Arg(0))).GetObject("cards").Collection();
  for (const JsonObject& id : all) {
    const bool stays = call.Int(0) == 0 && town.Hero(id).GetObject("leader").As<bool>();
    if (!stays) TakeOut(town, town.Hero(id));
  }
  return Answer(town, call.Arg(0));
}

JsonObject SetLeader(Call& call) {
  JsonDictionary chosen = HeroAt(call.town, call.Arg(0), call.Int(1));
  if (chosen.IsNothing()) throw Refused("nobody stands there");
  if (call.Int(0) == 0 && chosen.GetObject("provisional").As<bool>())
    throw Refused("a guest cannot lead the first deck");
  for (const JsonObject& id : HeroesIn(call.town, call.Arg(0))) {
    call.town.Hero(id).Set("leader", Is(chosen, "card_seq_id", id));
  }
  return Answer(call.town, call.Arg(0));
}

const Commands decks = {
    {"Deck.get_all", [](Call& call) -> JsonObject { return Decks(call.town); }},
    {"Deck.get", [](Call& call) -> JsonObject { return Answer(call.town, call.Arg(0)); }},
    {"Deck.set_slot", SetSlot},
    {"Deck.move_between_decks", Move},
    {"Deck.unset_slot",
     [](Call& call) -> JsonObject {
       const JsonDictionary hero = HeroAt(call.town, call.Arg(0), call.Int(1));
       if (hero.IsNothing()) throw Refused("nobody stands there");
       TakeOut(call.town, hero);
       ChooseLeader(call.town, call.Arg(0));
       return Answer(call.town, call.Arg(0));
     }},
    {"Deck.unset_all", UnsetAll},
    {"Deck.set_leader", SetLeader},
    {"Deck.set_strategy",
     [](Call& call) -> JsonObject {
       JsonDictionary deck = call.town.Deck(call.Arg(0));
       const JsonCollection known = call.town.List("strategies");
       if (std::ranges::none_of(known, [&](const JsonObject& id) { return id.ToString() == call.Text(1); }))
         throw Refused("that strategy is not known here");
       deck.Set("strategy_id", call.Text(1));
       return Answer(call.town, call.Arg(0));
     }},
    {"Facility.get_strategies",
     [](Call& call) -> JsonObject {
       const JsonCollection known = call.town.List("strategies");
       return Map(World::Instance().Table("strategies", "strategies"), [&](const JsonObject& strategy) {
         JsonDictionary record =
             Pick(strategy.Dictionary(), {"strategy_id", "strategy_name", "need_point", "strategy_category"});
         record.Set("owned", std::ranges::any_of(known, [&](const JsonObject& id) {
                      return Is(strategy, "strategy_id", id);
                    }));
         return record;
       });
     }},
    {"Quest.get_data",
     [](Call& call) -> JsonObject {
       JsonDictionary data = Commands::Find("Quest.get_quest_bet_status")(call).Dictionary();
       if (const JsonDictionary quest = World::Instance().Quest(call.Arg(0));
           Number(quest, "quest_type") == kFestivalQuest)
         data.Set("quest_rest_time", FestivalPart(call.town, quest.GetObject("part_id")).Countdown());
       if (call.Arg(1).As<bool>()) data.Set("decks", Decks(call.town));
       return data;
     }},
};

}  // namespace

void JoinFirstSquad(Town& town, JsonDictionary hero) {
  i64 slot = 0;
  while (!HeroAt(town, 0, slot).IsNothing()) ++slot;
  PutIn(town, hero, 0, slot);
  hero.Set("locked", true);
}

}  // namespace sandbox
