#include "sandbox/tower.h"

#include "platform/system/clock.h"
#include "sandbox/battle.h"
#include "sandbox/castle_floors.h"
#include "sandbox/fighters.h"
#include "sandbox/history.h"
#include "sandbox/stages.h"
#include "sandbox/strategy.h"
#include "sandbox/tutorials.h"

// The castle of a hundred floors. A crew is lent to it for a week; its life comes back once a day. A fight
// that is under way stands in the tower's "fight".
namespace sandbox {

namespace {

constexpr i64 kMostInCrew = 20, kMostInDeck = 5, kLastRound = 40;
constexpr i64 kDay = 86'400, kWeek = 7 * kDay;
constexpr i64 kMonday = 4 * kDay + 14 * 3600;  // the first one, at 14 o'clock

// Since that Monday, by the player's clock.
i64 SinceMonday() {
  return platform::Clock::ToLocal(Town::Now()) - platform::DateTime(1970, 1, 1) - kMonday;
}

// --- The week.

void Begin(JsonDictionary tower) {
  tower.Set("crew", JsonCollection::Of({}));
  tower.Set("deck", JsonCollection::Of({}));
  tower.Set("confirmed", 0);
  tower.Set("rounds", 0);
  tower.Set("fight", nullptr);
}

void Heal(Town& town, const JsonDictionary& tower) {
  for (const JsonObject& member : tower.GetObject("crew").Collection()) {
    member.Dictionary().Set("hp", town.HeroRecord(member["card_seq_id"].As<i64>()).GetObject("max_hp"));
  }
}

void AddToCrew(Town& town, const JsonDictionary& tower, const JsonObject& id) {
  tower.GetObject("crew").Collection().AddObject(
      JsonDictionary::Of({{"card_seq_id", id}, {"hp", town.HeroRecord(id.As<i64>()).GetObject("max_hp")}}));
}

void ChooseLeader(const JsonDictionary& tower) {
  const JsonCollection deck = tower.GetObject("deck").Collection();
  const bool isLed =
      std::ranges::any_of(deck, [](const JsonObject& placed) { return placed["leader"].As<bool>(); });
  if (!isLed && deck.Count() > 0) deck.At(0).Dictionary().Set("leader", true);
}

// A fight that has begun is fought to its end before the week or the day turns.
void Turn(const Call& call, JsonDictionary tower) {
  const i64 week = SinceMonday() / kWeek, day = SinceMonday() / kDay;
  if (!tower.GetObject("fight").IsNothing()) return;
  const i64 setBack = Number(tower, "day") - day;
  if (setBack > 0 && setBack <= 14) return;  // by more: it was wrong before
  if (!tower.ContainsKey("week")) {
    const JsonCollection before = tower.GetObject("crew").Collection();
    const i64 rounds = Number(tower, "rounds");
    Begin(tower);
    tower.Set("rounds", rounds);
    for (const JsonObject& id : before) AddToCrew(call.town, tower, id);
  } else if (Number(tower, "week") != week) {
    const JsonObject own = TowerRanking(call).GetObject("my_rank");
    tower.Set("last_result",
              JsonDictionary::Of({{"rank", own["rank"].As<i64>()},
                                  {"nickname", call.account.GetObject("nickname")},
                                  {"complete_tower_number", Number(tower, "tower_number") - 1}}));
    tower.Set("tower_number", 1);
    tower.Set("weekly_reset", 1);
    Begin(tower);
  } else if (Number(tower, "day") != day) {
    tower.Set("daily_reset", 1);
    Heal(call.town, tower);
  }
  tower.Set("week", week);
  tower.Set("day", day);
}

}  // namespace

bool AreRanksCounted() {
  return SinceMonday() % kWeek >= 3600;
}

// A hero who has left the town leaves the castle's crew before a new day heals it.
JsonDictionary Tower(const Call& call) {
  const Town& town = call.town;
  JsonDictionary tower = town.state.GetObject("tower").Dictionary();
  const auto isHere = [&](const JsonObject& member) {
    // A town begins with mere numbers.
    const JsonObject id = member.IsDictionary() ? member["card_seq_id"] : member;
    return !FindIn(town.List("cards"), "card_seq_id", id).IsNothing();
  };
  for (const char* list : {"crew", "deck"}) {
    tower.Set(list, Filter(tower.GetObject(list).Collection(), isHere));
  }
  if (tower.GetObject("crew").Collection().Count() == 0) tower.Set("confirmed", 0);  // others may go
  ChooseLeader(tower);
  Turn(call, tower);
  return tower;
}

namespace {

// --- Floors.

void Gain(Town& town, JsonDictionary tower, const JsonCollection& prizes) {
  for (const JsonObject& prize : prizes) {
    const i64 item = prize["item_id"].As<i64>(), quantity = prize["quantity"].As<i64>();
    if (item == kAmulet) {
      Add(tower, "amulets_count", quantity);
    } else if (item == kMoney || item == kMagic) {
      town.Gain(JsonDictionary::Of({{item == kMoney ? "money" : "magic", quantity}}));
    } else {
      town.GainItem(item, quantity);
    }
  }
}

JsonObject Information(Call& call) {
  JsonDictionary tower = Tower(call);
  const i64 now = Number(tower, "tower_number");
  const bool isNewWeek = Number(tower, "weekly_reset") == 1;
  JsonCollection floors = JsonCollection::Of({});
  for (i64 floor = 1; floor <= kFloors; ++floor) floors.AddObject(Floor(tower, floor));
  JsonDictionary answer = JsonDictionary::Of(
      {{"amulets_count", tower.GetObject("amulets_count")},
       {"reset_rest_time", kWeek - SinceMonday() % kWeek},
       {"reset_at", Town::TimeText(Town::Now() - SinceMonday() % (isNewWeek ? kWeek : kDay))},
       {"towers", floors},
       {"crew_confirmed", tower.GetObject("confirmed")},
       {"tower_number_record", tower.GetObject("tower_number_record")},
       {"weekly_reset_flag", Number(tower, "weekly_reset")},
       {"daily_reset_flag", Number(tower, "daily_reset")},
       {"initial_access", Number(tower, "seen") ? 0 : 1}});
  if (tower.ContainsKey("last_result")) answer.Set("last_result", tower.GetObject("last_result"));
  if (now <= kFloors) answer.Set("monster", Team(now));
  tower.Set("left_gate", false);
  tower.Set("weekly_reset", 0);
  tower.Set("daily_reset", 0);
  // The lesson's guide stands before the opening, which waits for the next visit.
  const bool isGuided = call.town.state.GetObject("lesson").As<i64>() == kCastleLesson;
  tower.Set(isGuided && !Number(tower, "guided") ? "guided" : "seen", 1);
  return answer;
}

// --- Crew and deck.

JsonObject Crew(const JsonDictionary& tower) {
  return Map(tower.GetObject("crew").Collection(), [&](const JsonObject& member) {
    return Merge(Copy(member.Dictionary()),
                 JsonDictionary::Of({{"duration_id", tower.GetObject("week")},
                                     {"confirmed", tower.GetObject("confirmed")}}));
  });
}

JsonDictionary InCrew(const JsonDictionary& tower, const JsonObject& id) {
  const JsonDictionary member = FindIn(tower.GetObject("crew").Collection(), "card_seq_id", id);
  if (member.IsNothing()) throw Refused("that hero is not in the crew");
  return member;
}

// A hero as the tower sees him: with what life he has left here, and his place in its deck.
JsonDictionary HeroIn(const Town& town, const JsonDictionary& tower, const JsonObject& id) {
  JsonDictionary hero = town.HeroRecord(town.Hero(id));
  // What was worn when the crew was chosen may have been taken off.
  hero.Set("hp", std::min(Number(InCrew(tower, id), "hp"), Number(hero, "max_hp")));
  const JsonDictionary placed = FindIn(tower.GetObject("deck").Collection(), "card_seq_id", id);
  hero.Set("slot", placed.IsNothing() ? JsonObject(-1) : placed.GetObject("slot"));
  hero.Set("leader", !placed.IsNothing() && placed.GetObject("leader").As<bool>());
  return hero;
}

// How high its heroes have been before, and are strong enough to go without a fight.
i64 SkipTo(const Town& town, const JsonDictionary& tower) {
  i64 levels = 0;
  const JsonCollection deck = tower.GetObject("deck").Collection();
  for (const JsonObject& placed : deck) levels += Number(town.Hero(placed["card_seq_id"]), "level");
  const i64 average = deck.Count() ? levels / static_cast<i64>(deck.Count()) : 0;
  return std::min(Number(tower, "tower_number_record"), average);
}

JsonObject StrategyOf(const JsonDictionary& tower) {
  return tower.ContainsKey("strategy_id") ? tower.GetObject("strategy_id") : JsonObject("101");
}

JsonObject DeckOf(const Town& town, const JsonDictionary& tower) {
  const JsonObject strategy = StrategyOf(tower);
  const i64 to = SkipTo(town, tower);
  return JsonDictionary::Of(
      {{"deck_index", 0},
       {"strategy_id", strategy},
       {"strategy_name", World::Instance().Strategy(strategy).GetObject("strategy_name")},
       {"skip_flag", to >= Number(tower, "tower_number")},
       {"skip_tower_number", to},
       {"cards", Map(tower.GetObject("deck").Collection(),
                     [&](const JsonObject& placed) { return HeroIn(town, tower, placed["card_seq_id"]); })}});
}

JsonObject SetCrew(Call& call) {
  Town& town = call.town;
  JsonDictionary tower = Tower(call);
  const std::vector<i64> ids = call.Ints(0);
  if (Number(tower, "confirmed")) throw Refused("this week's crew has been chosen");
  if (ids.empty() || std::ssize(ids) > kMostInCrew) throw Refused("a crew has one to twenty heroes");
  tower.Set("crew", JsonCollection::Of({}));
  for (const i64 id : ids) {
    if (!FindIn(tower.GetObject("crew").Collection(), "card_seq_id", id).IsNothing())
      throw Refused("chosen twice");
    AddToCrew(town, tower, id);
  }
  tower.Set("confirmed", 1);
  return Crew(tower);
}

JsonObject SetSlot(Call& call) {
  JsonDictionary tower = Tower(call);
  const i64 slot = call.Int(0);
  if (slot < 0 || slot >= kPlaces) throw Refused("there is no such place");
  const JsonDictionary member = FindIn(tower.GetObject("crew").Collection(), "card_seq_id", call.Arg(1));
  if (member.IsNothing()) return false;  // a new week has begun meanwhile
  const bool canFight = Number(member, "hp") > 0;
  JsonCollection deck = tower.GetObject("deck").Collection();
  JsonDictionary own = FindIn(deck, "card_seq_id", call.Arg(1)), other = FindIn(deck, "slot", slot);
  const bool isFull = static_cast<i64>(deck.Count()) >= kMostInDeck && other.IsNothing();
  if (own.IsNothing() && (isFull || !canFight)) return false;  // no reason to end the game
  if (!own.IsNothing()) {
    if (!other.IsNothing()) other.Set("slot", own.GetObject("slot"));
    own.Set("slot", slot);
  } else if (!other.IsNothing()) {
    other.Set("card_seq_id", call.Arg(1));
  } else {
    deck.AddObject(JsonDictionary::Of({{"card_seq_id", call.Arg(1)}, {"slot", slot}, {"leader", false}}));
  }
  ChooseLeader(tower);
  return DeckOf(call.town, tower);
}

JsonObject UnsetSlot(Call& call) {
  JsonDictionary tower = Tower(call);
  tower.Set("deck", Filter(tower.GetObject("deck").Collection(),
                           [&](const JsonObject& placed) { return !Is(placed, "slot", call.Arg(0)); }));
  ChooseLeader(tower);
  return DeckOf(call.town, tower);
}

JsonObject SetLeader(Call& call) {
  const JsonDictionary tower = Tower(call);
  const JsonCollection deck = tower.GetObject("deck").Collection();
  if (FindIn(deck, "slot", call.Arg(0)).IsNothing()) return false;
  for (const JsonObject& placed : deck) placed.Dictionary().Set("leader", Is(placed, "slot", call.Arg(0)));
  return DeckOf(call.town, tower);
}

JsonObject SetStrategy(Call& call) {
  JsonDictionary tower = Tower(call);
  const JsonCollection known = call.town.List("strategies");
  if (std::ranges::none_of(known, [&](const JsonObject& id) { return id.ToString() == call.Text(0); }))
    throw Refused("that strategy is not known here");
  tower.Set("strategy_id", call.Text(0));
  return DeckOf(call.town, tower);
}

// The strongest who are there.
JsonObject Recommended(Call& call) {
  std::vector<JsonDictionary> heroes;
  for (const JsonObject& hero : call.town.List("cards")) heroes.push_back(hero.Dictionary());
  std::ranges::stable_sort(heroes, std::greater(),
                           [](const JsonDictionary& hero) { return Number(hero, "level"); });
  JsonCollection best = JsonCollection::Of({});
  for (const JsonDictionary& hero : heroes) {
    if (static_cast<i64>(best.Count()) < kMostInCrew) {
      best.AddObject(JsonDictionary::Of({{"card_seq_id", hero.GetObject("card_seq_id")},
                                         {"hp", call.town.HeroRecord(hero).GetObject("max_hp")}}));
    }
  }
  return best;
}

// --- A floor's fight.

JsonDictionary Fight(const JsonDictionary& tower) {
  const JsonDictionary fight = tower.GetObject("fight").Dictionary();
  if (fight.IsNothing()) throw Refused("nobody fights in the tower");
  return fight;
}

const char* Background(i64 floor) {
  constexpr const char* kHalls[] = {"bg_castle", "bg_dojo", "bg_vault"};
  return kHalls[(floor - 1) / 5 % std::size(kHalls)];
}

JsonDictionary BattleLine(i64 floor) {
  return Line(3, "battle",
              {"", World::Field(Background(floor)), floor % kMasters == 0 ? "bgm_004" : "bgm_003"});
}

JsonDictionary Base(const JsonDictionary& tower) {
  const i64 floor = Number(tower, "tower_number");
  const JsonDictionary fight = Fight(tower);
  JsonCollection story = JsonCollection::Of({});
  // A player who comes back to a fight has heard what stands before it.
  if (!fight.GetObject("won").As<bool>() && !fight.GetObject("is_battle").As<bool>()) {
    story.AddObject(Line(1, "show_background", {Background(floor), "fade", "", "", 400}));
    const bool isMaster = floor % kMasters == 0;
    if (!fight.GetObject("goes_on").As<bool>()) {  // who climbs on is not kept waiting
      story.AddObject(Line(2, "text", {"narration"},
                           "久遠城 " + std::to_string(floor) + "階。" +
                               (isMaster ? "この階の主が" : "番をする者たちが") + "立ちふさがった。"));
    }
    story.AddObject(BattleLine(floor));
  }
  story.AddObject(Line(4, "end", {}));
  return JsonDictionary::Of({{"commands", story},
                             {"battle_tower_id", kFirstFloorId + floor},
                             {"tower_number", floor},
                             {"special_effect_description", EffectOf(floor).words},
                             {"units", fight.GetObject("units")}});
}

// Answers false when the week in which that floor was to be entered is over.
JsonObject Enter(Call& call) {
  Town& town = call.town;
  JsonDictionary tower = Tower(call);
  const i64 floor = Number(tower, "tower_number");
  if (call.Int(0) != kFirstFloorId + floor || floor > kFloors || !Number(tower, "confirmed")) return false;
  const JsonCollection deck = tower.GetObject("deck").Collection();
  if (deck.Count() == 0) throw Refused("nobody is in the deck");
  JsonCollection units = JsonCollection::Of({});
  for (const JsonObject& placed : deck) {
    const JsonDictionary hero = HeroIn(town, tower, placed["card_seq_id"]);
    if (Number(hero, "hp") <= 0) throw Refused("somebody in the deck cannot fight");
    JsonDictionary unit = OwnFighter(hero, placed["slot"].As<i64>(), placed["leader"].As<bool>());
    for (const char* soul : {"now_soul", "max_soul"}) unit.Set(soul, 0);  // here only life counts
    unit.Set("now_life", hero.GetObject("hp"));
    const char* favoured = EffectOf(floor).element;
    for (const char* strength : {"attack", "mattack"}) {
      if (favoured && Is(unit, "attack_attribute_key", favoured))
        unit.Set(strength, Number(unit, strength) * 12 / 10);
    }
    units.AddObject(unit);
  }
  for (const JsonObject& placed : Enemies(floor)) units.AddObject(EnemyFighter(placed.Dictionary()));
  FightBy(StrategyOf(tower), units);
  tower.Set("fight",
            JsonDictionary::Of({{"units", units}, {"round", 1}, {"goes_on", tower.GetObject("left_gate")}}));
  tower.Set("left_gate", true);
  return Base(tower);
}

Round RoundOf(const JsonDictionary& tower) {
  const JsonDictionary fight = Fight(tower);
  const i64 number = Number(tower, "tower_number") * 100 + Number(tower, "week") * 7 + Number(fight, "round");
  return Round(fight.GetObject("units").Collection(), number, {});
}

JsonObject StartRound(Call& call) {
  const JsonDictionary tower = Tower(call), fight = Fight(tower);
  if (fight.ContainsKey("won")) throw Refused("that fight is over");
  JsonDictionary round = RoundOf(tower).Play(0);
  round.Set("special_skills", JsonDictionary::Of({}));
  round.Set("before_vitality", 0);
  round.Set("round", fight.GetObject("round"));
  return round;
}

// What life they keep, they keep until tomorrow.
JsonObject EndRound(Call& call) {
  JsonDictionary tower = Tower(call), fight = Fight(tower);
  if (fight.ContainsKey("won")) throw Refused("that fight is over");
  Round round = RoundOf(tower);
  round.Play(0);
  for (const JsonObject& unit : round.Units()) {
    Round::Fade(unit.Dictionary());
    if (!Is(unit, "side", "right")) continue;
    // Who has left the town meanwhile still fights to the end.
    JsonDictionary member = FindIn(tower.GetObject("crew").Collection(), "card_seq_id", unit["card_seq_id"]);
    if (!member.IsNothing()) member.Set("hp", unit["now_life"]);
  }
  fight.Set("units", round.Units());
  Add(fight, "round", 1);
  Add(tower, "rounds", 1);
  const bool isOver = round.IsWon() || round.IsLost() || Number(fight, "round") > kLastRound;
  if (!isOver) return JsonDictionary::Of({{"result", true}});
  fight.Set("won", round.IsWon());
  if (round.IsWon()) fight.Set("is_battle", false);
  return JsonDictionary::Of({{"win", round.IsWon()}, {"has_next", false}});
}

JsonDictionary Result(const Town& town, const JsonDictionary& tower, i64 floor, bool isSkipped = false) {
  const JsonCollection cards = DeckOf(town, tower)["cards"].Collection();
  const bool isSomebodyDown =
      std::ranges::any_of(cards, [](const JsonObject& hero) { return hero["hp"].As<i64>() <= 0; });
  return JsonDictionary::Of({{"battle_tower_id", kFirstFloorId + floor},
                             {"tower_number", floor},
                             {"deck_background_id", 1 + (floor - 1) / 25},
                             {"prizes", PrizesOf(tower, floor, isSkipped)},
                             {"special_effect_description", EffectOf(floor).words},
                             {"is_dead_card", isSomebodyDown ? 1 : 0},
                             {"next_battle_tower_id", floor < kFloors ? kFirstFloorId + floor + 1 : 0},
                             {"cards", cards},
                             {"is_next", floor < kFloors && !isSomebodyDown ? 1 : 0},
                             {"max_tower_number", kFloors},
                             {"tower_number_record", tower.GetObject("tower_number_record")},
                             {"total_round_count", tower.GetObject("rounds")},
                             {"prize_campaign_flg", IsGenerous(tower) ? 1 : 0}});
}

void Climb(Town& town, JsonDictionary tower, bool isSkipped = false) {
  const i64 floor = Number(tower, "tower_number");
  Gain(town, tower, PrizesOf(tower, floor, isSkipped));
  tower.Set("tower_number", floor + 1);
  tower.Set("tower_number_record", std::max(Number(tower, "tower_number_record"), floor));
  Remember(town, "battle_tower_total_number");
  for (const JsonObject& waiting : World::Instance().Table("palaces", "waiting")) {
    const JsonObject id = waiting["card_id"];
    // Whose letter has ended unopened writes again.
    if (waiting["floor"].As<i64>() > Number(tower, "tower_number_record") || town.IsHere(id) ||
        town.HasMet(id))
      continue;
    town.SendHero(id, waiting["subject"].ToString(), waiting["text"].ToString(), waiting["floor"].As<i64>());
  }
}

JsonObject Finish(Call& call) {
  JsonDictionary tower = Tower(call);
  if (!Fight(tower).GetObject("won").As<bool>()) throw Refused("nothing is won yet");
  const i64 floor = Number(tower, "tower_number");
  tower.Set("fight", nullptr);
  Climb(call.town, tower);
  return Result(call.town, tower, floor);
}

JsonObject Skip(Call& call) {
  JsonDictionary tower = Tower(call);
  const i64 to = SkipTo(call.town, tower);
  if (Number(tower, "tower_number") > to) return false;
  JsonCollection skipped = JsonCollection::Of({});
  while (Number(tower, "tower_number") <= to) {
    if (const i64 floor = Number(tower, "tower_number"); floor < to) {
      for (const JsonObject& prize : PrizesOf(tower, floor, true)) {
        JsonDictionary known = FindIn(skipped, "item_id", prize["item_id"]);
        if (known.IsNothing()) {
          skipped.AddObject(prize);
        } else {
          Add(known, "quantity", prize["quantity"].As<i64>());
        }
      }
    }
    Climb(call.town, tower, true);
  }
  JsonDictionary result = Result(call.town, tower, to, true);
  result.Set("skip_prizes", skipped);
  return result;
}

JsonObject GiveUp(Call& call) {
  JsonDictionary tower = Tower(call);
  Fight(tower);
  tower.Set("fight", nullptr);
  const JsonCollection crew = tower.GetObject("crew").Collection();
  const bool isDead =
      std::ranges::none_of(crew, [](const JsonObject& member) { return member["hp"].As<i64>() > 0; });
  return JsonDictionary::Of({{"is_crew_dead", isDead}});
}

const Commands towers = {
    {"BattleTower.get_information", Information},
    {"BattleTower.get_crew", [](Call& call) { return Crew(Tower(call)); }},
    {"BattleTower.get_crews_all",
     [](Call& call) -> JsonObject {
       const JsonDictionary tower = Tower(call);
       return Map(tower.GetObject("crew").Collection(),
                  [&](const JsonObject& member) { return HeroIn(call.town, tower, member["card_seq_id"]); });
     }},
    {"BattleTower.set_crew", SetCrew},
    {"BattleTower.get_recommended", Recommended},
    {"BattleTower.get_deck", [](Call& call) { return DeckOf(call.town, Tower(call)); }},
    {"BattleTower.set_strategy", SetStrategy},
    {"BattleTower.set_leader", SetLeader},
    {"BattleTower.set_slot", SetSlot},
    {"BattleTower.unset_slot", UnsetSlot},
    {"BattleTower.unset_all",
     [](Call& call) {
       JsonDictionary tower = Tower(call);
       tower.Set("deck", JsonCollection::Of({}));
       return DeckOf(call.town, tower);
     }},
    {"BattleTower.enter", Enter},
    {"BattleTower.skip", Skip},
    {"BattleTower.battle",
     [](Call& call) -> JsonObject {
       Fight(Tower(call)).Set("is_battle", true);
       return JsonDictionary::Of({{"battle_count", 1}});
     }},
    {"BattleTower.start_round", StartRound},
    {"BattleTower.end_round", EndRound},
    {"BattleTower.finish", Finish},
    {"BattleTower.give_up", GiveUp},
    {"BattleTower.has_quest",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of({{"has_quest", !Tower(call).GetObject("fight").IsNothing()}});
     }},
    {"BattleTower.restore",
     [](Call& call) -> JsonObject {
       const JsonDictionary tower = Tower(call), fight = Fight(tower);
       const i64 floor = Number(tower, "tower_number");
       const bool isWon = fight.GetObject("won").As<bool>();
       return JsonDictionary::Of({{"base", Base(tower)},
                                  {"is_battle", fight.GetObject("is_battle").As<bool>() && !isWon},
                                  {"lose", fight.ContainsKey("won") && !isWon},
                                  {"battle_count", 1},
                                  {"battle_scenario", BattleLine(floor)}});
     }},
};

}  // namespace

}  // namespace sandbox
