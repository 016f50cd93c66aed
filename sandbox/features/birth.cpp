#include "sandbox/birth.h"

#include "sandbox/calendar.h"
#include "sandbox/decks.h"
#include "sandbox/feature.h"
#include "sandbox/terms.h"

// Heroes are born of two others. A birth is free once a day; before that it costs the more the more of the
// day is left. Who waits for a second day gets the rarest who may come.
namespace sandbox {

namespace {

constexpr i64 kDay = 86400, kDearest = 120;
constexpr i64 kWhiteLight = 50010001, kRainbowLight = 50010005;

JsonDictionary Waiting(const Town& town) {
  return town.state.GetObject("birth").Dictionary();
}

// In its light nobody has to wait: it is as if the player had.
JsonDictionary RainbowLight(const Town& town) {
  return town.AtWork("item_id", kRainbowLight);
}

i64 RestTime(const Town& town) {
  if (!RainbowLight(town).IsNothing()) return 0;
  return town.state.ContainsKey("birth") ? Town::Rest(Waiting(town)) : 0;
}

// An item of these kinds takes the place of the price.
bool IsLight(const JsonObject& itemId) {
  const JsonDictionary item = World::Instance().Item(itemId);
  if (item.IsNothing()) return false;
  const i64 kind = Number(item, "sub_category");
  return kind == kFan || kind == kFire;
}

i64 Price(const Call& call, const JsonObject& itemId) {
  const i64 dearest = call.town.AtWork("item_id", kWhiteLight).IsNothing() ? kDearest : kDearest / 2;
  return IsLight(itemId) ? 0 : (RestTime(call.town) * dearest + kDay - 1) / kDay;
}

// How long the player has waited beyond the day.
i64 Patience(const Call& call) {
  if (!RainbowLight(call.town).IsNothing()) return kDay;
  if (!call.town.state.ContainsKey("birth")) return 0;
  return std::clamp<i64>(Town::Now() - Number(Waiting(call.town), "ends_at"), 0, kDay);
}

JsonObject NeedMagic(Call& call) {
  return JsonDictionary::Of({{"need_magic", Price(call, call.Arg(0))},
                             {"need_time", kDay},
                             {"rest_time", RestTime(call.town)},
                             {"over_limt_time", kDay},
                             {"over_time", -Patience(call)}});
}

// A founder comes back through two who are close to him.
bool IsChildOf(const JsonDictionary& hero, const JsonDictionary& parent) {
  return std::ranges::any_of(std::array{"parents", "reborn_of"}, [&](const char* key) {
    const JsonCollection ids = hero.GetObject(key).Collection();
    return std::ranges::any_of(ids, [&](const JsonObject& id) { return Is(parent, "card_id", id); });
  });
}

// Somebody whom a later stage brings, or who waits at the bridge for a new player. The founders wait for no
// stage.
bool ComesAnyway(const Town& town, const JsonObject& cardId) {
  if (World::Instance().Hero(cardId).ContainsKey("reborn_of")) return false;
  const JsonDictionary won = town.state.GetObject("quests").Dictionary();
  const JsonCollection friends = town.List("companions");
  return std::ranges::any_of(World::Instance().Table("places", "main_quests"),
                             [&](const JsonObject& stage) {
                               return Is(stage, "newcomer", cardId) &&
                                      !won.ContainsKey(stage["quest_id"].ToString());
                             }) ||
         std::ranges::any_of(friends,
                             [&](const JsonObject& id) { return id.ToString() == cardId.ToString(); });
}

// Whom a stage brings is born before it only while there is somebody whom that stage can send instead, else
// nobody would join there. Those of his own generation are born before him.
bool HasStandIn(const Town& town, i64 bornBefore = 0) {
  return std::ranges::any_of(World::Instance().Table("heroes", "heroes"), [&](const JsonObject& hero) {
    const JsonObject id = hero["card_id"];
    const i64 generation = hero["generation"].As<i64>();
    return generation > 1 && generation != bornBefore && !town.IsHere(id) && !ComesAnyway(town, id);
  });
}

// First those who are missing and would not come otherwise. Once nobody of that generation is left, a founder
// comes back through any two of their children.
std::vector<JsonDictionary> WhoMayCome(const Town& town, const JsonDictionary& one,
                                       const JsonDictionary& other) {
  std::vector<JsonDictionary> all, known, missing, best, founders;
  for (const JsonObject& record : World::Instance().Table("heroes", "heroes")) {
    const JsonDictionary hero = record.Dictionary();
    const JsonObject id = hero.GetObject("card_id");
    const bool isHere = town.IsHere(id), comes = !isHere && ComesAnyway(town, id);
    const bool isFounder = hero.ContainsKey("reborn_of");
    if (isFounder && !isHere && Number(one, "generation") > 1) founders.push_back(hero);
    const bool isReborn = isFounder && IsChildOf(hero, one) && IsChildOf(hero, other) &&
                          !Is(one, "card_id", other.GetObject("card_id"));
    if (Number(hero, "generation") != Number(one, "generation") + 1 && !isReborn) continue;
    all.push_back(hero);
    if (!comes) known.push_back(hero);
    if (!isHere) missing.push_back(hero);
    if (!isHere && !comes) best.push_back(hero);
  }
  if (!best.empty()) return best;
  if (!missing.empty() && HasStandIn(town)) return missing;
  if (!founders.empty()) return founders;
  return known.empty() ? all : known;
}

// Of those, whoever has most from both: its parents, or else a job of theirs. Who has waited long enough gets
// the rarest. Those that are alike take turns.
JsonDictionary ChildOf(const Call& call, const JsonDictionary& one, const JsonDictionary& other) {
  constexpr i64 kAStar = 100;  // more than there is to have from anybody
  const bool isPatient = Patience(call) == kDay;
  std::vector<JsonDictionary> best;
  i64 most = -1;
  for (const JsonDictionary& hero : WhoMayCome(call.town, one, other)) {
    i64 claim = isPatient ? kAStar * Number(hero, "rarity") : 0;
    for (const JsonDictionary& parent : {one, other}) {
      claim += IsChildOf(hero, parent) ? 3 : 0;
      claim += Number(hero, "job_id") == Number(parent, "job_id") ? 2 : 0;
      claim += Number(hero, "tribe") == Number(parent, "tribe") ? 1 : 0;
    }
    if (claim > most) best.clear();
    if (claim >= most) best.push_back(hero);
    most = std::max(most, claim);
  }
  if (best.empty()) throw Refused("nobody can be born of these two");
  return best[call.town.state.GetObject("births").As<i64>() % std::ssize(best)];
}

JsonDictionary Line(const JsonDictionary& hero, const char* occasion) {
  return JsonDictionary::Of(
      {{"card_id", hero.GetObject("card_id")},
       {"card_name", hero.GetObject("card_name")},
       {"message", hero.GetObject("lines").Dictionary().GetObject(occasion)},
       {"open_voice_name",
        World::Instance().File("heroes").Dictionary().GetObject("voices").Dictionary().GetObject(occasion)}});
}

JsonCollection Runes(const JsonDictionary& hero) {
  JsonCollection runes = JsonCollection::Of({});
  for (const JsonObject& id : hero.GetObject("runes").Collection()) {
    const JsonDictionary rune = World::Instance().Rune(id);
    if (!rune.IsNothing()) runes.AddObject(Copy(rune));
  }
  return runes;
}

void CheckParents(const JsonDictionary& one, const JsonDictionary& other, i64 generation) {
  if (one.IsNothing() || other.IsNothing() || Number(one, "generation") != generation ||
      Number(other, "generation") != generation)
    throw Refused("these two cannot be parents here");
}

// What a parent hands on: the first that is not there yet.
JsonObject FirstNew(const JsonObject& ids, const JsonCollection& known) {
  for (const JsonObject& id : ids.Collection()) {
    if (std::ranges::none_of(known, [&](const JsonObject& one) { return one.ToString() == id.ToString(); }))
      return id;
  }
  return {};
}

// The new hero moves in, with a rune and a skill from each parent.
JsonDictionary Welcome(const Call& call, const JsonDictionary& one, const JsonDictionary& other, i64 price) {
  constexpr i64 kRare = 5;
  Town& town = call.town;
  const JsonDictionary child = ChildOf(call, one, other);
  JsonDictionary born = town.GainHero(child.GetObject("card_id"));
  JsonCollection runes = JsonCollection::Of({});
  born.Set("skills", Filter(born.GetObject("skills").Collection(), [](const JsonObject& skill) {
             return skill["inheritance_type"].As<i64>() == 0;  // these parents decide
           }));
  JsonCollection known = Copy(child).GetObject("skills").Collection();
  const char* tribe = "parent_tribe1";
  for (const JsonDictionary& parent : {one, other}) {
    born.Set(std::exchange(tribe, "parent_tribe2"), parent.GetObject("tribe"));
    if (const JsonObject rune = FirstNew(parent.GetObject("runes"), runes); !rune.IsNothing())
      runes.AddObject(rune);
    JsonObject skill = FirstNew(parent.GetObject("skills"), known);
    if (skill.IsNothing()) skill = FirstNew(child.GetObject("inherited_skills"), known);
    if (skill.IsNothing()) continue;
    known.AddObject(skill);
    town.Inherit(born, skill);
  }
  born.Set("runes", runes);
  town.RecordBirth(born, one.GetObject("card_id"), other.GetObject("card_id"));
  town.state.Set("births", town.state.GetObject("births").As<i64>() + 1);
  return JsonDictionary::Of({{"cards", JsonCollection::Of({town.HeroRecord(born)})},
                             {"need_magic", price},
                             {"special_effect_flg", Number(child, "rarity") >= kRare ? 1 : 0},
                             {"messages", JsonDictionary::Of({{"message_type", 1},
                                                              {"message_1", Line(one, "blessing")},
                                                              {"message_2", Line(other, "blessing")},
                                                              {"born_message", Line(child, "born")}})}});
}

JsonObject Bear(Call& call, i64 generation, const JsonObject& firstId, const JsonObject& secondId) {
  const JsonDictionary one = World::Instance().Hero(firstId), other = World::Instance().Hero(secondId);
  CheckParents(one, other, generation);
  const i64 price = Price(call, call.Arg(2));
  call.town.Pay(JsonDictionary::Of({{"magic", price}}));
  if (IsLight(call.Arg(2)) && Price(call, 0) > 0) call.town.GainItem(call.Arg(2), -1);  // never for nothing
  JsonDictionary answer = Welcome(call, one, other, price);
  // By a rainbow light, the day's own birth is still to come.
  if (call.town.UseUp(RainbowLight(call.town))) return answer;
  JsonDictionary waiting = JsonDictionary::Of({});
  Town::EndIn(waiting, kDay);
  call.town.state.Set("birth", waiting);
  return answer;
}

// A new player's first hero. Until the player decides, the next one takes its place.
JsonObject BearFirst(Call& call) {
  Town& town = call.town;
  if (FindIn(town.Status().GetObject("tutorial_ids").Collection(), "tutorial_id", 1).IsNothing())
    throw Refused("only a new player is led");
  const JsonDictionary one = World::Instance().Hero(call.Arg(0)), other = World::Instance().Hero(call.Arg(1));
  CheckParents(one, other, 1);
  if (const JsonObject last = town.state.GetObject("first_born"); !last.IsNothing())
    town.RemoveHeroes({last.As<i64>()});
  JsonDictionary answer = Welcome(call, one, other, 0);
  town.state.Set("first_born", answer.GetObject("cards").Collection().At(0)["card_seq_id"]);
  return answer;
}

// The first-born leads the first squad. Two of those who wait at the bridge go along.
void GatherSquad(Town& town, const JsonObject& firstBorn) {
  constexpr std::size_t kSquad = 3;
  const JsonCollection friends = town.List("companions");
  if (friends.IsNothing()) return;
  const JsonCollection squad = town.Deck(0).GetObject("cards").Collection();
  JsonDictionary first = town.Hero(firstBorn);
  Merge(first, JsonDictionary::Of({{"leader", true}, {"main_card", true}}));
  JoinFirstSquad(town, first);
  for (const JsonObject& cardId : friends) {
    if (squad.Count() < kSquad && !Is(first, "card_id", cardId)) JoinFirstSquad(town, town.GainHero(cardId));
  }
  town.state.Set("companions", nullptr);
}

// Nobody is promised who can't be born yet.
JsonObject DischargeList(Call& call) {
  constexpr i64 kRare = 5;
  const Town& town = call.town;
  const JsonCollection born =
      Filter(World::Instance().Table("heroes", "heroes"), [&](const JsonObject& hero) {
        const JsonObject id = hero["card_id"];
        return town.IsHere(id) || !ComesAnyway(town, id) || HasStandIn(town, hero["generation"].As<i64>());
      });
  return Map(born, [](const JsonObject& hero) {
    JsonDictionary row =
        Pick(hero.Dictionary(), {"card_id", "card_name", "rarity", "job_id", "generation", "tribe"});
    row.Set("color_type", Number(hero.Dictionary(), "color_type"));
    row.Set("pickup", Number(row, "rarity") >= kRare ? 1 : 0);
    return row;
  });
}

JsonObject OwnedAs(const Call& call, std::size_t at) {
  return call.town.Hero(call.Arg(at)).GetObject("card_id");
}

const Commands birth = {
    {"Gacha.get_select_data",
     [](Call& call) -> JsonObject {
       const auto poster = [](const char* id, const char* picture, const char* page) -> JsonObject {
         return JsonDictionary::Of({{"poster_id", id}, {"image_url", picture}, {"url", page}});
       };
       const JsonObject first =
           JsonDictionary::Of({{"set_id", 1}, {"badge_type", 1}, {"img_path", "banner/gate.png"}});
       JsonCollection posters = JsonCollection::Of({poster("1", "banner/birth.png", "information")});
       if (Event(call.town, "event_id", "17061501").rest > 0)
         posters.AddObject(poster("2", "banner/firefly.png", "information"));
       posters.AddObject(poster("3", "banner/guide.png", "guide"));
       return JsonDictionary::Of(
           {{"posters", posters},
            {"button_images",
             JsonCollection::Of({first, JsonDictionary::Of({{"set_id", 2}, {"badge_type", 2}})})}});
     }},
    {"Gacha.get_generation_1",
     [](Call&) -> JsonObject {
       const JsonCollection all = World::Instance().Table("heroes", "heroes");
       const JsonCollection first =
           Filter(all, [](const JsonObject& hero) { return Is(hero, "generation", 1); });
       return Map(first, [](const JsonObject& hero) {
         JsonDictionary record =
             Pick(hero.Dictionary(), {"card_id", "card_name", "rarity", "job_id", "job_rank", "job_type",
                                      "generation", "tribe", "gender"});
         record.Set("runes", Runes(hero.Dictionary()));
         return record;
       });
     }},
    {"Gacha.get_discharge_list", DischargeList},
    {"Tutorial.get_discharge_list", DischargeList},
    {"Gacha.get_need_magic", NeedMagic},
    {"Tutorial.get_need_magic",
     [](Call&) -> JsonObject {
       return JsonDictionary::Of({{"need_magic", 0}, {"need_time", kDay}, {"rest_time", 0}});
     }},
    {"Tutorial.draw_tutorial_1", BearFirst},
    {"Tutorial.draw_tutorial_2", BearFirst},
    {"Tutorial.decide_tutorial_2",
     [](Call& call) -> JsonObject {
       if (const JsonObject born = call.town.state.GetObject("first_born"); !born.IsNothing())
         GatherSquad(call.town, born);
       call.town.state.Set("first_born", nullptr);
       constexpr i64 kHomeStage = 2;  // whoever leaves during the film comes back there
       if (JsonDictionary first =
               FindIn(call.town.Status().GetObject("tutorial_ids").Collection(), "tutorial_id", 1);
           !first.IsNothing())
         first.Set("tutorial_stage", kHomeStage);
       return true;
     }},
    {"Gacha.draw_generation_1", [](Call& call) { return Bear(call, 1, call.Arg(0), call.Arg(1)); }},
    {"Gacha.draw_generation_2",
     [](Call& call) {
       if (call.Int(0) == call.Int(1)) throw Refused("it takes two");
       return Bear(call, 2, OwnedAs(call, 0), OwnedAs(call, 1));
     }},
};

}  // namespace

bool IsBirthFree(const Town& town) {
  return RestTime(town) == 0;
}

void TellOfBirths(const Town& town, const JsonObject& itemId, JsonDictionary shown) {
  const JsonObject text = World::Instance().Item(itemId).GetObject("text_when_all_are_here");
  if (!text.IsNothing() &&
      std::ranges::none_of(World::Instance().Table("heroes", "heroes"), [&](const JsonObject& hero) {
        return !town.IsHere(hero["card_id"]) && !ComesAnyway(town, hero["card_id"]);
      }))
    shown.Set("description", text);
}

}  // namespace sandbox
