#include "sandbox/expeditions.h"

#include "sandbox/feature.h"
#include "sandbox/history.h"
#include "sandbox/prices.h"
#include "sandbox/stages.h"
#include "sandbox/terms.h"

// Decks that are away for hours.
namespace sandbox {

namespace {

constexpr i64 kDeck = 5;

// Every one is on offer at each of its landing stages, under a number of its own: 203 is the third one from
// the second stage.
constexpr i64 kLanding = 100;

i64 OfferId(const JsonObject& expedition, const JsonObject& landing) {
  return landing.As<i64>() * kLanding + expedition.As<i64>();
}

i64 LandingOf(const JsonObject& offer) {
  return offer.As<i64>() / kLanding;
}

JsonDictionary ExpeditionOf(const JsonObject& offer) {
  return World::Instance().Expedition(offer.As<i64>() % kLanding);
}

JsonCollection Offers(const Town& town) {
  JsonCollection offers = JsonCollection::Of({});
  for (const JsonObject& expedition : World::Instance().Table("places", "expeditions")) {
    for (const JsonObject& tab : expedition["tab_ids"].Collection()) {
      JsonDictionary offer = Copy(expedition.Dictionary());
      offer.Set("tab_id", tab);
      for (const char* own : {"levels", "asks"}) offer.Set(own, nullptr);  // the conditions tell them
      const JsonObject badge =
          town.state.GetObject("expedition_badges")[offer.GetObject("expedition_id").ToString()];
      if (!badge.IsNothing()) offer.Set("badge", badge);
      offer.Set("expedition_id", std::to_string(OfferId(offer.GetObject("expedition_id"), tab)));
      offers.AddObject(offer);
    }
  }
  return offers;
}

JsonCollection Away(const Town& town) {
  return Map(town.List("expeditions"), [&](const JsonObject& out) {
    JsonDictionary status = Town::Timed(Copy(out.Dictionary()));
    const JsonObject id = status.GetObject("expedition_id");
    const JsonDictionary expedition = World::Instance().Expedition(id);
    status.Set("expedition_id", std::to_string(OfferId(id, status.GetObject("tab_id"))));
    status.Set("expedition_name", expedition.GetObject("expedition_name"));
    status.Set("state", Number(status, "rest_time") > 0 ? 1 : 2);
    if (Number(status, "state") == 1) status.Set("situation", expedition.GetObject("situation"));
    status.Set("deck", town.DeckRecord(town.Deck(status.GetObject("deck_index"))));
    return status;
  });
}

// --- How it will go: 3 is very likely, 1 a gamble.

i64 Levels(const Town& town, const JsonObject& deckIndex) {
  i64 levels = 0;
  for (const JsonObject& id : town.Deck(deckIndex).GetObject("cards").Collection())
    levels += Number(town.Hero(id), "level");
  return levels;
}

// "asks" counts what the conditions tell the player in words.
bool Meets(const Town& town, const JsonObject& deckIndex, const JsonObject& ask) {
  const JsonCollection heroes = town.Deck(deckIndex).GetObject("cards").Collection();
  const i64 count = std::ranges::count_if(heroes, [&](const JsonObject& id) {
    const JsonDictionary type = World::Instance().Hero(town.Hero(id).GetObject("card_id"));
    return std::ranges::all_of(std::array{"tribe", "job_id", "element"}, [&](const char* kind) {
      const JsonCollection wanted = ask[kind].Collection();
      return wanted.IsNothing() || std::ranges::any_of(wanted, [&](const JsonObject& each) {
               return each.ToString() == type.GetObject(kind).ToString();
             });
    });
  });
  return Number(ask.Dictionary(), "least") <= count && count <= Number(ask.Dictionary(), "most", count);
}

i64 Chance(const Town& town, const JsonDictionary& expedition, const JsonObject& deckIndex) {
  const i64 needed = Number(expedition, "levels"), levels = Levels(town, deckIndex);
  const bool isSuited =
      std::ranges::all_of(expedition.GetObject("asks").Collection(),
                          [&](const JsonObject& ask) { return Meets(town, deckIndex, ask); });
  return !isSuited || levels < needed ? 1 : levels < needed * 3 / 2 ? 2 : 3;
}

// 3 is a great success, 2 a success, 1 none. Luck goes by turns, and each landing stage has its own: squads
// that always sail together fare alike. Whoever was told that it looks well never comes home with nothing.
i64 Result(i64 chance, i64 luck) {
  return std::clamp<i64>(chance - (luck % 3 == 0 ? 1 : 0) + (luck % 5 == 0 ? 1 : 0), std::min<i64>(chance, 2),
                         3);
}

JsonObject Depart(Call& call) {
  Town& town = call.town;
  const JsonDictionary expedition = ExpeditionOf(call.Arg(0)), deck = town.Deck(call.Arg(1));
  const i64 landing = LandingOf(call.Arg(0));
  const JsonCollection landings = expedition.GetObject("tab_ids").Collection();
  if (std::ranges::none_of(landings, [=](const JsonObject& each) { return each.As<i64>() == landing; }))
    throw Refused("there is no such expedition");
  if (deck.GetObject("cards").Collection().Count() == 0) throw Refused("nobody is in that deck");
  if (!FindIn(town.List("expeditions"), "tab_id", landing).IsNothing()) throw Refused("that ship is out");
  for (const JsonObject& id : deck.GetObject("cards").Collection()) {
    if (Number(town.Hero(id), "location") != kInADeck || Number(town.Hero(id), "soul") <= 0)
      throw Refused("somebody in that deck is busy, or tired");
  }
  for (const JsonObject& id : deck.GetObject("cards").Collection())
    town.Hero(id).Set("location", i64{kOnAVoyage});
  town.Pay(JsonDictionary::Of({{"money", expedition.GetObject("need_money")}}));
  const std::string stage = std::to_string(landing);
  JsonDictionary departures = Member(town.state, "departures");
  Add(departures, stage, 1);
  JsonDictionary out = JsonDictionary::Of(
      {{"expedition_id", expedition.GetObject("expedition_id")},
       {"tab_id", landing},
       {"deck_index", call.Int(1)},
       {"need_time", expedition.GetObject("need_time")},
       {"result_id", Result(Chance(town, expedition, call.Arg(1)), Number(departures, stage))}});
  Town::EndIn(out, Number(expedition, "need_time"));
  town.List("expeditions").AddObject(out);
  return Away(town);
}

JsonDictionary Running(const Call& call) {
  const JsonDictionary out = FindIn(call.town.List("expeditions"), "tab_id", LandingOf(call.Arg(0)));
  if (out.IsNothing() || OfferId(out.GetObject("expedition_id"), out.GetObject("tab_id")) != call.Int(0))
    throw Refused("that expedition is not out");
  return out;
}

// The heroes stand in their deck again.
void ComeHome(Town& town, const JsonDictionary& out) {
  for (const JsonObject& id : town.Deck(out.GetObject("deck_index")).GetObject("cards").Collection())
    town.Hero(id).Set("location", i64{kInADeck});
  town.state.Set("expeditions", Filter(town.List("expeditions"), [&](const JsonObject& other) {
                   return !Is(other, "tab_id", out.GetObject("tab_id"));
                 }));
}

// The badge of an expedition: 0 for one that failed so far, 2 for a success, 3 for a great one.
void RememberBest(Town& town, const std::string& id, i64 result) {
  if (town.state.GetObject("expedition_badges").IsNothing())
    town.state.Set("expedition_badges", JsonDictionary::Of({}));
  JsonDictionary badges = town.state.GetObject("expedition_badges").Dictionary();
  const i64 badge = result == 1 ? 0 : result;
  badges.Set(id, std::max(badge, badges.GetObject(id).As<i64>()));
}

// Every third time somebody is met on the way, as long as there is somebody whom no story brings.
JsonObject WhoIsMet(const Town& town) {
  constexpr i64 kNowAndThen = 3;
  if (Number(town.state.GetObject("history").Dictionary(), "expedition_finish_count") % kNowAndThen != 0)
    return {};
  for (const JsonObject& hero : World::Instance().Table("heroes", "heroes")) {
    const JsonObject id = hero["card_id"];
    if (!hero["lines"]["found"].IsNothing() && !town.IsHere(id) &&
        FindIn(World::Instance().Table("places", "main_quests"), "newcomer", id).IsNothing())
      return id;
  }
  return {};
}

JsonObject Complete(Call& call) {
  Town& town = call.town;
  const JsonDictionary out = Running(call);
  if (Town::Rest(out) > 0) throw Refused("it is still on its way");
  const JsonDictionary expedition = ExpeditionOf(call.Arg(0));
  const i64 result = Number(out, "result_id", 2), levelBefore = Number(town.Status(), "level");
  const i64 part = result == 1 ? 4 : 1;  // of the experience, when nothing was found
  const i64 cardExp = Number(expedition, "card_exp") / part,
            userExp = Number(expedition, "player_exp") / part;

  JsonCollection grown = JsonCollection::Of({}), items = JsonCollection::Of({});
  for (const JsonObject& id : town.Deck(out.GetObject("deck_index")).GetObject("cards").Collection())
    grown.AddObject(Grow(town, town.Hero(id), cardExp));
  JsonDictionary resources = JsonDictionary::Of({}), bonus = JsonDictionary::Of({});
  const char* prizes = result == 3 ? "great_success_prize" : result == 2 ? "success_prize" : "";
  for (const JsonObject& prize : expedition.GetObject(prizes).Collection()) {
    if (const i64 number = prize["resource_number"].As<i64>(); number > 0) {
      const std::string name = "resource_" + std::to_string(number);
      town.Gain(JsonDictionary::Of({{name, prize["resource_quantity"]}}));
      resources.Set(name, prize["resource_quantity"]);
      if (const i64 more = prize["resource_quantity"].As<i64>() / 4; result == 3) {
        town.Gain(JsonDictionary::Of({{name, more}}));
        bonus.Set(name, more);
      }
    } else {
      town.GainItem(prize["item_id"], prize["item_quantity"].As<i64>());
      items.AddObject(prize);
    }
  }
  town.GainUserExp(userExp);
  Remember(town, "expedition_finish_count");
  ComeHome(town, out);
  RememberBest(town, expedition.GetObject("expedition_id").ToString(), result);
  JsonDictionary finish = Pick(expedition, {"expedition_name"});
  for (const auto& [key, value] :
       std::initializer_list<std::pair<const char*, JsonObject>>{{"expedition_id", call.Text(0)},
                                                                 {"deck_index", out.GetObject("deck_index")},
                                                                 {"result_id", result},
                                                                 {"player_exp", userExp},
                                                                 {"card_exp", cardExp},
                                                                 {"prize_resource", resources},
                                                                 {"bonus_resource", bonus},
                                                                 {"prize_item", items},
                                                                 {"growth_cards", grown}}) {
    finish.Set(key, value);
  }
  if (const JsonObject met = WhoIsMet(town); result > 1 && !met.IsNothing())
    finish.Set("drop_card", Newcomer(town, met, Number(expedition, "levels") / kDeck));
  if (const i64 risen = Number(town.Status(), "level") - levelBefore; risen > 0)
    finish.Set("user_level", JsonDictionary::Of({{"diff_user_level", risen}}));
  return JsonDictionary::Of({{"status", Away(town)}, {"result", finish}});
}

const Commands expeditions = {
    {"Expedition.get_expedition_list",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of({{"expeditions", Offers(call.town)}, {"status", Away(call.town)}});
     }},
    {"Expedition.estimate_probability",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of({{"probability", Chance(call.town, ExpeditionOf(call.Arg(0)), call.Arg(1))},
                                  {"total_level", Levels(call.town, call.Arg(1))}});
     }},
    {"Expedition.depart", Depart},
    {"Expedition.force_return",
     [](Call& call) -> JsonObject {
       ComeHome(call.town, Running(call));
       return Away(call.town);
     }},
    {"Expedition.skip_wait",
     [](Call& call) -> JsonObject {
       const i64 price = SkipWait(call.town, Running(call));
       return JsonDictionary::Of(
           {{"estimate_magic", call.Int(1)}, {"consume_magic", price}, {"status", Away(call.town)}});
     }},
    {"Expedition.complete", Complete},
    {"Facility.estimate_skip_magic",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of({{"need_magic", SkipPrice(call.Int(1))}});
     }},
};

}  // namespace

void WelcomeTheLost(Town& town) {
  for (const JsonObject& each : town.List("cards")) {
    JsonDictionary hero = each.Dictionary();
    if (Number(hero, "location") == kOnAVoyage &&
        FindIn(town.List("expeditions"), "deck_index", hero.GetObject("deck_index")).IsNothing())
      hero.Set("location", i64{kInADeck});
  }
}

}  // namespace sandbox
