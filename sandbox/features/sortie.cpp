#include "sandbox/battle.h"
#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/fighters.h"
#include "sandbox/history.h"
#include "sandbox/jewels.h"
#include "sandbox/missions.h"
#include "sandbox/spoils.h"
#include "sandbox/stages.h"
#include "sandbox/strategy.h"
#include "sandbox/terms.h"

// A sortie, from the deck that leaves to what it brings home. Until then all of it stands in the town's
// "sortie", so that it goes on after a restart.
namespace sandbox {

namespace {

constexpr i64 kPriceToGoOn = 200, kFullPower = 100, kLastRound = 40;

JsonDictionary Sortie(const Call& call) {
  const JsonDictionary sortie = call.town.state.GetObject("sortie").Dictionary();
  if (sortie.IsNothing()) throw Refused("no deck is out");
  return sortie;
}

JsonDictionary QuestOf(const JsonDictionary& sortie) {
  return World::Instance().Quest(sortie.GetObject("quest_id"));
}

// --- Who fights.

// The last battle of a stage has all its enemies; the ones before it lack the leader.
JsonCollection Enemies(const JsonDictionary& sortie) {
  const JsonDictionary quest = QuestOf(sortie);
  const bool isLast = Number(sortie, "battle") >= Number(sortie, "battles");
  JsonCollection enemies = JsonCollection::Of({});
  i64 boxes = 0;
  for (const JsonObject& placed : quest.GetObject("enemies").Collection()) {
    if (!isLast && placed["leader"].As<bool>()) continue;
    JsonDictionary enemy = EnemyFighter(placed.Dictionary());
    const bool isLeader = placed["leader"].As<bool>();
    if (isLeader || boxes++ % 2 == 0)
      enemy.Set("box", isLeader ? std::min<i64>(4, Number(quest, "difficulty") + 1) : 1);
    enemies.AddObject(enemy);
  }
  if (enemies.Count() > 0 && !isLast) enemies.At(0).Dictionary().Set("leader", true);
  return enemies;
}

// Some special effects work on the field: for who has them, or for all.
void Inspire(const JsonDictionary& quest, const JsonCollection& heroes) {
  constexpr i64 kHeals = 8, kNoChange = 1000;
  for (const JsonObject& effect : quest.GetObject("special_effects").Collection()) {
    if (effect["effect_type"].As<i64>() < kHeals) continue;
    const char* by = effect["effect_type"].As<i64>() == kHeals ? "heals_by" : "harms_by";
    if (FindIn(heroes, "card_id", effect["card_id"]).IsNothing()) continue;
    for (const JsonObject& hero : heroes) {
      JsonDictionary unit = hero.Dictionary();
      if (effect["effect_area"].As<i64>() == 0 && !Is(unit, "card_id", effect["card_id"])) continue;
      unit.Set(by, Number(unit, by, kNoChange) + effect["effect_rate"].As<i64>() - kNoChange);
    }
  }
}

// Puts the heroes and the next enemies on the field. Heroes who have fought before go on as that has left
// them.
void MeetEnemies(const Call& call, JsonDictionary sortie) {
  JsonCollection units = JsonCollection::Of({});
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    if (Is(unit, "side", "right")) units.AddObject(unit);
  }
  const JsonDictionary deck = call.town.DeckRecord(call.town.Deck(sortie.GetObject("deck_index")));
  if (units.Count() == 0) {
    const JsonCollection heroes = deck.GetObject("cards").Collection();
    const JsonObject chosen = FindIn(heroes, "leader", true).GetObject("card_seq_id");
    for (const JsonObject& hero : heroes) {
      const bool leads = chosen.IsNothing() ? units.Count() == 0 : Is(hero, "card_seq_id", chosen);
      units.AddObject(OwnFighter(hero.Dictionary(), hero["slot"].As<i64>(), leads));
    }
    FightBy(deck.GetObject("strategy_id"), units);
    Inspire(QuestOf(sortie), units);
  }
  const JsonCollection enemies = Enemies(sortie);
  FightBy(deck.GetObject("strategy_id"), enemies);
  for (const JsonObject& enemy : enemies) {
    units.AddObject(enemy);
    if (enemy["box"].As<i64>() > 0) Add(sortie, "carried_boxes", 1);
  }
  sortie.Set("units", units);
  sortie.Set("round", 1);
  sortie.Set("specials", JsonCollection::Of({}));
}

// --- Rounds.

Round RoundOf(const JsonDictionary& sortie) {
  std::vector<SpecialUse> specials;
  for (const JsonObject& use : sortie.GetObject("specials").Collection()) {
    specials.push_back({use["turn"].As<i64>(), use["slot"].As<i64>()});
  }
  const i64 number = Number(sortie, "quest_id") * 1000 + Number(sortie, "battle") * 100 +
                     Number(sortie, "round") + Number(sortie, "retries") * 37 + Number(sortie, "luck") * 7919;
  return Round(sortie.GetObject("units").Collection(), number, std::move(specials));
}

i64 PowerGained(const JsonDictionary& round, i64 beforeTurn) {
  i64 power = 0;
  for (const JsonObject& turn : round.GetObject("turns")["children"].Collection()) {
    if (turn["index"].As<i64>() < beforeTurn) power += turn["add_vitality"].As<i64>();
  }
  return power;
}

// "vitality" is what the round began with, so that its turns can be counted again at its end. It has to make
// up for what was spent or bought on the way, and for what a full gauge did not take.
i64 PowerAt(const JsonDictionary& sortie, i64 turn) {
  return std::min(kFullPower, Number(sortie, "vitality") + PowerGained(RoundOf(sortie).Play(0), turn));
}

void SetPowerAt(JsonDictionary sortie, i64 turn, i64 power) {
  sortie.Set("vitality", power - PowerGained(RoundOf(sortie).Play(0), turn));
}

JsonDictionary SpecialSkills(const JsonDictionary& sortie) {
  JsonDictionary skills = JsonDictionary::Of({});
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    if (!Is(unit, "side", "right")) continue;
    const std::string slot = unit["slot"].ToString();
    skills.Set(slot, FindIn(sortie.GetObject("used").Collection(), "slot", slot).IsNothing() ? 1 : 0);
  }
  return skills;
}

JsonDictionary Shown(const JsonDictionary& sortie, JsonDictionary round) {
  round.Set("special_skills", SpecialSkills(sortie));
  round.Set("before_vitality", sortie.GetObject("vitality"));
  round.Set("round", sortie.GetObject("round"));
  return round;
}

JsonObject StartRound(Call& call) {
  const JsonDictionary sortie = Sortie(call);
  if (sortie.GetObject("lost").As<bool>()) throw Refused("the battle is lost");
  return Shown(sortie, RoundOf(sortie).Play(0));
}

JsonObject EndRound(Call& call) {
  JsonDictionary sortie = Sortie(call);
  Round round = RoundOf(sortie);
  const JsonDictionary played = round.Play(0);
  const i64 power = Number(sortie, "vitality") + PowerGained(played, kFullPower);
  sortie.Set("vitality", std::clamp<i64>(power, 0, kFullPower));
  for (const JsonObject& unit : round.Units()) {
    Round::Fade(unit.Dictionary());
    if (!Is(unit, "side", "right") && Number(unit.Dictionary(), "now_life") == 0 &&
        !unit["counted"].As<bool>()) {
      unit.Dictionary().Set("counted", true);
      Remember(call.town, "monster_all_kill_count");
      RememberOf(call.town, unit["felled_by"], "felled");
      if (const i64 box = unit["box"].As<i64>(); box > 0)
        sortie.GetObject("boxes").Collection().AddObject(box);
      if (unit["felled_by_special"].As<bool>())
        sortie.GetObject("felled_by_special").Collection().AddObject(unit["card_id"]);
    }
    if (unit["has_fallen"].As<bool>()) sortie.Set("fell", unit["card_id"]);
  }
  sortie.Set("units", round.Units());
  sortie.Set("specials", JsonCollection::Of({}));
  Add(sortie, "round", 1);
  Add(sortie, "rounds", 1);
  if (round.IsWon()) {
    const bool hasNext = Number(sortie, "battle") < Number(sortie, "battles");
    sortie.Set("is_battle", false);
    sortie.Set("won", true);
    return JsonDictionary::Of({{"win", true}, {"has_next", hasNext}});
  }
  if (!round.IsLost() && Number(sortie, "round") <= kLastRound) return JsonDictionary::Of({{"result", true}});
  sortie.Set("lost", true);
  return JsonDictionary::Of({{"win", false}, {"has_next", false}});
}

JsonObject PlayerSkill(Call& call) {
  JsonDictionary sortie = Sortie(call);
  const i64 slot = call.Int(0), turn = call.Int(1);
  if (sortie.GetObject("specials").Collection().Count() > 0) throw Refused("one special skill a round");
  if (!FindIn(sortie.GetObject("used").Collection(), "slot", slot).IsNothing())
    throw Refused("it was used before");
  JsonDictionary user;
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    if (Is(unit, "side", "right") && Is(unit, "slot", slot)) user = unit.Dictionary();
  }
  const i64 price =
      Number(World::Instance().SpecialSkill(user.GetObject("special_skill_id")), "special_skill_point");
  const i64 power = PowerAt(sortie, turn);
  if (user.IsNothing() || power < price) throw Refused("too little power");

  SetPowerAt(sortie, turn, power - price);  // first, for the skill may bring some back
  sortie.GetObject("specials").Collection().AddObject(JsonDictionary::Of({{"turn", turn}, {"slot", slot}}));
  sortie.GetObject("used").Collection().AddObject(JsonDictionary::Of({{"slot", slot}}));
  Add(sortie, "special_count", 1);
  JsonDictionary round = Shown(sortie, RoundOf(sortie).Play(turn));
  round.Set("before_vitality", power - price);
  return round;
}

// --- The way of a sortie.

std::string Background(const JsonDictionary& quest) {
  const std::string map = quest.GetObject("map_image").ToString();
  return map == "bg_japan" ? "bg_hill" : map;
}

const char* Music(const JsonDictionary& quest) {
  const std::string story = StoryName(quest);
  if (story.starts_with("hero")) return "bgm_005";
  if (story.starts_with("festival")) return "bgm_016";
  return Number(quest, "difficulty") >= 3 ? "bgm_004" : "bgm_003";
}

// Stages without a story of their own are told in one line.
JsonCollection Story(const JsonDictionary& quest) {
  if (const JsonCollection told = World::Instance().Story(StoryName(quest)).Collection(); !told.IsNothing()) {
    return told;
  }
  return JsonCollection::Of({Line(1, "show_background", {Background(quest), "fade", "", "", 600}),
                             Line(2, "text", {"narration"}, quest.GetObject("description")),
                             Line(3, "battle", {"", World::Field(Background(quest)), Music(quest)}),
                             Line(4, "end", {})});
}

JsonCollection BehindBattle(const JsonCollection& story) {
  JsonCollection rest = JsonCollection::Of({});
  bool isBehind = false;
  for (const JsonObject& line : story) {
    if (isBehind) rest.AddObject(line);
    isBehind = isBehind || Is(line, "command", "battle");
  }
  return rest;
}

// What story and battle need to know of the quest.
JsonDictionary Base(const Call& call, const JsonDictionary& sortie) {
  const JsonDictionary quest = QuestOf(sortie);
  JsonDictionary base =
      Pick(quest, {"quest_id", "quest_name", "quest_type", "part_id", "chapter_id", "stage_id"});
  const JsonCollection story = Story(quest);
  base.Set("commands", sortie.GetObject("resumed").As<bool>() ? BehindBattle(story) : story);
  base.Set("target", StageRecord(call.town, quest).GetObject("target"));
  base.Set("rank_prize", quest.GetObject("rank_prize"));
  base.Set("skip", sortie.GetObject("skip"));
  base.Set("units", sortie.GetObject("units"));
  base.Set("battle_skip", false);
  return base;
}

JsonDictionary BattleScenario(const JsonDictionary& quest) {
  return FindIn(Story(quest), "command", "battle");
}

// Nobody has to fight for it, however many battles there are.
void Win(const Call& call, JsonDictionary sortie) {
  for (;;) {
    for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
      if (!Is(unit, "side", "right")) Remember(call.town, "monster_all_kill_count");
      if (unit["box"].As<i64>() > 0) sortie.GetObject("boxes").Collection().AddObject(unit["box"]);
    }
    if (Number(sortie, "battle") >= Number(sortie, "battles")) break;
    Add(sortie, "battle", 1);
    MeetEnemies(call, sortie);
  }
  sortie.Set("won", true);
}

JsonObject Finish(Call& call) {
  const JsonDictionary sortie = Sortie(call);
  if (!sortie.GetObject("won").As<bool>() && QuestOf(sortie).GetObject("enemies").Collection().Count() > 0) {
    throw Refused("nothing is won yet");
  }
  call.isDeed = !IsToldAgain(call.town, QuestOf(sortie));
  const JsonDictionary result = BringHome(call.town, sortie);
  ComeHome(call.town, sortie);
  return result;
}

struct Bets {
  i64 money = 0, exp = 0, box = 0;
  i64 entry = 0;  // what weekdays and festivals ask for
  i64 Sum() const { return money + exp + box + entry; }
};

JsonObject Leave(Call& call, const JsonDictionary& quest, const JsonObject& deckIndex, bool skip, Bets bets,
                 bool battleSkip) {
  const JsonObject questId = quest.GetObject("quest_id");
  if (Is(quest, "scenario_flg", 1)) {  // nobody has to go anywhere
    const JsonDictionary sortie =
        JsonDictionary::Of({{"quest_id", questId}, {"deck_index", deckIndex}, {"skip", skip}});
    call.town.state.Set("sortie", sortie);
    return Base(call, sortie);
  }
  if (std::min({bets.money, bets.exp, bets.box, bets.entry}) < 0) throw Refused("that is no stake");
  const JsonDictionary deck = call.town.Deck(deckIndex);
  if (deck.GetObject("cards").Collection().Count() == 0) return false;
  for (const JsonObject& id : deck.GetObject("cards").Collection()) {
    const JsonDictionary hero = call.town.Hero(id);
    if (Number(hero, "soul") <= 0 || Number(hero, "location") == kInThePavilion) return false;
  }
  for (const JsonObject& out : call.town.List("expeditions")) {
    if (Is(out, "deck_index", deckIndex)) return false;
  }
  TakeJewels(call.town, bets.Sum() + (battleSkip ? Number(quest, "need_battle_skip_bet", 1) : 0));
  const i64 battles =
      Number(quest, "stage_id") >= 3 && quest.GetObject("enemies").Collection().Count() > 1 ? 2 : 1;
  const JsonDictionary sortie = JsonDictionary::Of({{"quest_id", questId},
                                                    {"deck_index", deckIndex},
                                                    {"skip", skip},
                                                    {"money_quest_bet_count", bets.money},
                                                    {"exp_quest_bet_count", bets.exp},
                                                    {"box_quest_bet_count", bets.box},
                                                    {"daily_event_quest_bet_count", bets.entry},
                                                    {"battle_skip", battleSkip},
                                                    {"luck", call.town.state.GetObject("sorties")},
                                                    {"battle", 1},
                                                    {"battles", battles},
                                                    {"rounds", 0},
                                                    {"vitality", 30},
                                                    {"boxes", JsonCollection::Of({})},
                                                    {"felled_by_special", JsonCollection::Of({})},
                                                    {"used", JsonCollection::Of({})}});
  call.town.state.Set("sortie", sortie);
  Add(call.town.state, "sorties", 1);
  MeetEnemies(call, sortie);
  if (!battleSkip) return Base(call, sortie);
  Win(call, sortie);
  JsonDictionary result = Finish(call).Dictionary();
  CountForMissions(call.town, "Quest.finish");
  result.Set("battle_skip", true);
  return result;
}

JsonObject Enter(Call& call, const JsonObject& questId, const JsonObject& deckIndex, bool skip, Bets bets,
                 bool battleSkip) {
  const JsonDictionary quest = World::Instance().Quest(questId);
  if (quest.IsNothing() || !IsOpen(call.town, quest)) throw Refused("that stage is closed");
  if (bets.entry != Number(quest, "need_quest_bet")) throw Refused("that stage asks for other jewels");
  return Leave(call, quest, deckIndex, skip, bets, battleSkip);
}

JsonObject Next(Call& call) {
  JsonDictionary sortie = Sortie(call);
  const bool isLast = Number(sortie, "battle") >= Number(sortie, "battles");
  if (sortie.GetObject("won").As<bool>() && !isLast) {
    sortie.Set("won", false);
    Add(sortie, "battle", 1);
    MeetEnemies(call, sortie);
  }
  return Base(call, sortie);
}

JsonObject GiveUp(Call& call) {
  ComeHome(call.town, Sortie(call));
  return JsonDictionary::Of({{"result", true}});
}

JsonObject Retry(Call& call) {
  JsonDictionary sortie = Sortie(call);
  call.town.Pay(JsonDictionary::Of({{"magic", kPriceToGoOn}}));
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    if (Is(unit, "side", "right")) unit.Dictionary().Set("now_life", unit["max_life"]);
  }
  sortie.Set("lost", false);
  sortie.Set("round", 1);
  Add(sortie, "retries", 1);
  return JsonDictionary::Of({{"result", true}});
}

JsonObject Restore(Call& call) {
  JsonDictionary sortie = Sortie(call);
  const bool isOver = sortie.GetObject("won").As<bool>();
  const bool hasNext = isOver && Number(sortie, "battle") < Number(sortie, "battles");
  // The player's program no longer knows how far the story was told.
  if (isOver || sortie.GetObject("is_battle").As<bool>()) sortie.Set("resumed", true);
  return JsonDictionary::Of({{"base", Base(call, sortie)},
                             {"is_battle", sortie.GetObject("is_battle").As<bool>()},
                             {"lose", sortie.GetObject("lost").As<bool>()},
                             {"battle_count", sortie.GetObject("battle")},
                             {"boxes", sortie.GetObject("boxes")},
                             {"has_next", hasNext},
                             {"battle_scenario", BattleScenario(QuestOf(sortie))}});
}

const Commands sorties = {
    {"Quest.main_enter",
     [](Call& call) {
       return Enter(call, call.Arg(0), call.Arg(1), call.Arg(2).As<bool>(),
                    {call.Int(3), call.Int(4), call.Int(5)}, call.Arg(6).As<bool>());
     }},
    {"Quest.daily_enter",
     [](Call& call) {
       return Enter(call, call.Arg(0), call.Arg(1), call.Arg(2).As<bool>(), {.entry = call.Int(3)},
                    call.Arg(4).As<bool>());
     }},
    {"Quest.card_enter",
     [](Call& call) { return Enter(call, call.Arg(0), call.Arg(1), call.Arg(2).As<bool>(), {}, false); }},
    {"Quest.event_enter",
     [](Call& call) -> JsonObject {
       const JsonDictionary quest = World::Instance().Quest(call.Arg(0));
       if (FestivalPart(call.town, quest.GetObject("part_id")).Rest() == 0) return false;
       return Enter(call, call.Arg(0), call.Arg(1), call.Arg(2).As<bool>(), {.entry = call.Int(3)},
                    call.Arg(4).As<bool>());
     }},
    {"Quest.has_quest",
     [](Call& call) -> JsonObject { return !call.town.state.GetObject("sortie").IsNothing(); }},
    {"Quest.debug_enter",
     [](Call& call) -> JsonObject {
       const JsonDictionary quest = World::Instance().Quest(call.Arg(0));
       if (quest.IsNothing()) throw Refused("there is no such quest");
       return Leave(call, quest, call.Arg(1), false, {}, false);
     }},
    {"Quest.battle",
     [](Call& call) -> JsonObject {
       JsonDictionary sortie = Sortie(call);
       sortie.Set("is_battle", true);
       return JsonDictionary::Of({{"battle_count", sortie.GetObject("battle")}});
     }},
    {"Quest.start_round", StartRound},
    {"Quest.end_round", EndRound},
    {"Quest.player_skill", PlayerSkill},
    {"Quest.recover_vitality",
     [](Call& call) -> JsonObject {
       JsonDictionary sortie = Sortie(call);
       call.town.Pay(JsonDictionary::Of({{"magic", kPriceToGoOn}}));
       SetPowerAt(sortie, call.Int(0), kFullPower);
       sortie.Set("used", JsonCollection::Of({}));
       return SpecialSkills(sortie);
     }},
    {"Quest.next", Next},
    {"Quest.next_scenario",
     [](Call& call) -> JsonObject {
       const JsonDictionary quest = QuestOf(Sortie(call));
       CountForMissions(call.town, "Answered/" + quest.GetObject("quest_id").ToString());
       const std::string road = StoryName(quest) + "-route-" + call.Text(0);
       return JsonDictionary::Of({{"commands", World::Instance().Story(road)}});
     }},
    {"Quest.retry", Retry},
    {"Quest.give_up", GiveUp},
    {"Quest.restore", Restore},
    {"Quest.finish", Finish},
    {"Quest.tutorial_finish",
     [](Call& call) {
       Win(call, Sortie(call));  // that battle always is
       const JsonObject result = Finish(call);
       CountForMissions(call.town, "Quest.finish");
       return result;
     }},
};

}  // namespace

}  // namespace sandbox
