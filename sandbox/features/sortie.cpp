#include <cmath>

#include "sandbox/battle.h"
#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/missions.h"
#include "sandbox/reports.h"
#include "sandbox/stages.h"
#include "sandbox/strategy.h"
#include "sandbox/targets.h"

// A sortie, from the deck that leaves to what it brings home. Until then all of it stands in the town's
// "sortie", so that it goes on after a restart.
namespace sandbox {

namespace {

constexpr i64 kPriceToGoOn = 200, kFullPower = 100, kLastRound = 40;
constexpr i64 kJewels = 8, kJewelSeconds = 1800;
constexpr i64 kSoulOfABattle = 2;
constexpr i64 kSameChapter = 1, kBeadsOfAChapter = 50;  // the window that thanks for it names the beads

JsonDictionary Sortie(const Call& call) {
  const JsonDictionary sortie = call.town.state.GetObject("sortie").Dictionary();
  if (sortie.IsNothing()) throw Refused("no deck is out");
  return sortie;
}

JsonDictionary QuestOf(const JsonDictionary& sortie) {
  return World::Instance().Quest(sortie.GetObject("quest_id"));
}

// --- Jewels: one grows again every half an hour.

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

void TakeJewels(Town& town, i64 count) {
  if (count > Jewels(town)) throw Refused("too few jewels");
  Add(town.state.GetObject("jewels").Dictionary(), "held", -count);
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

// --- Who fights.

// The last battle of a stage has all its enemies; the ones before it lack the leader.
JsonCollection Enemies(const JsonDictionary& sortie) {
  const JsonDictionary quest = QuestOf(sortie);
  const bool isLast = Number(sortie, "battle") >= Number(sortie, "battles");
  JsonCollection enemies = JsonCollection::Of({});
  i64 boxes = 0;
  for (const JsonObject& placed : quest.GetObject("enemies").Collection()) {
    if (!isLast && placed["leader"].As<bool>()) continue;
    JsonDictionary enemy = Round::Enemy(placed.Dictionary());
    const bool isLeader = placed["leader"].As<bool>();
    if (isLeader || boxes++ % 2 == 0)
      enemy.Set("box", isLeader ? std::min<i64>(4, Number(quest, "difficulty") + 1) : 1);
    enemies.AddObject(enemy);
  }
  if (enemies.Count() > 0 && !isLast) enemies.At(0).Dictionary().Set("leader", true);
  return enemies;
}

// Whoever still stands goes on with what is left, rested a little.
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
      units.AddObject(Round::Own(hero.Dictionary(), hero["slot"].As<i64>(), leads));
    }
    FightBy(deck.GetObject("strategy_id"), units);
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
  const auto line = [](const char* id, const char* command, std::vector<JsonObject> args,
                       const JsonObject& text) {
    JsonDictionary entry =
        JsonDictionary::Of({{"id", id}, {"command", command}, {"args", JsonCollection::Of(std::move(args))}});
    if (!text.IsNothing()) entry.AddObject("text", text);
    return entry;
  };
  return JsonCollection::Of({line("1", "show_background", {Background(quest), "fade", "", "", 600}, {}),
                             line("2", "text", {"narration"}, quest.GetObject("description")),
                             line("3", "battle", {"", World::Field(Background(quest)), Music(quest)}, {}),
                             line("4", "end", {}, {})});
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
  const JsonCollection story =
      Copy(JsonDictionary::Of({{"all", Story(quest)}})).GetObject("all").Collection();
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

JsonObject Finish(Call& call);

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
    constexpr i64 kResting = 6;
    const JsonDictionary hero = call.town.Hero(id);
    if (Number(hero, "soul") <= 0 || Number(hero, "location") == kResting) return false;
  }
  for (const JsonObject& out : call.town.List("expeditions")) {
    if (Is(out, "deck_index", deckIndex)) return false;
  }
  TakeJewels(call.town, bets.Sum() + (battleSkip ? Number(quest, "need_battle_skip_bet", 1) : 0));
  // They take along what there is.
  JsonDictionary provisions = JsonDictionary::Of({});
  for (const auto& [key, amount] : quest.GetObject("need_resource").Dictionary())
    provisions.Set(key, std::min(amount.As<i64>(), Number(call.town.Resources(), key)));
  call.town.Pay(provisions);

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

// Nothing for an enemy, and for who has left the town since.
JsonDictionary HeroBehind(const Town& town, const JsonObject& unit) {
  if (!Is(unit, "side", "right")) return {};
  return FindIn(town.List("cards"), "card_seq_id", unit["card_seq_id"]);
}

// Heroes come home tired.
void ComeHome(const Call& call, const JsonDictionary& sortie) {
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    JsonDictionary hero = HeroBehind(call.town, unit);
    if (hero.IsNothing()) continue;
    hero.Set("soul", std::max<i64>(0, unit["now_soul"].As<i64>() - kSoulOfABattle));
  }
  call.town.state.Set("sortie", nullptr);
}

JsonObject GiveUp(Call& call) {
  ComeHome(call, Sortie(call));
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

// --- What it brings.

// All that the stage lists comes by turns.
JsonDictionary NextDrop(Town& town, const JsonDictionary& quest) {
  const JsonCollection listed = quest.GetObject("rare_drops").Collection();
  const std::string id = quest.GetObject("quest_id").ToString();
  JsonDictionary opened = Member(town.state, "opened_chests");
  Add(opened, id, 1);
  return Copy(listed.At((Number(opened, id) - 1) % listed.Count()).Dictionary());
}

// Seeds that come along because of it.
i64 CalledByFlute(const Town& town, const JsonDictionary& drop) {
  constexpr i64 kSeeds = 1801, kFlute = 3410;
  const JsonDictionary item = World::Instance().Item(drop.GetObject("item_id"));
  return Number(item, "sub_category") == kSeeds && !town.AtWork("sub_category", kFlute).IsNothing();
}

// Every recipe is known in this town, so the piece itself comes with it.
void GainDrop(Town& town, const JsonDictionary& drop) {
  i64 quantity = Number(drop, "quantity");
  if (Number(drop, "item_id") > 0) return town.GainItem(drop.GetObject("item_id"), quantity);
  for (; quantity > 0; --quantity) town.GainEquipment(drop.GetObject("recipe_id"));
}

// What the stage's special effects do: each belongs to a hero, and works when that one has come along.
// Three festivals have a kind of their own for what is collected there.
constexpr i64 kMoreCoins = 1, kMoreExp = 2, kMoreMoney = 3, kMorePoints[] = {5, 6, 7};

i64 Raised(const JsonDictionary& sortie, const JsonDictionary& quest, i64 kind, i64 amount) {
  constexpr i64 kNoChange = 1000;  // a rate is told in thousandths
  i64 rate = kNoChange, more = 0;
  for (const JsonObject& effect : quest.GetObject("special_effects").Collection()) {
    if (effect["effect_type"].As<i64>() != kind) continue;
    const bool isThere =
        std::ranges::any_of(sortie.GetObject("units").Collection(), [&](const JsonObject& unit) {
          return Is(unit, "side", "right") && Is(unit, "card_id", effect["card_id"]);
        });
    if (!isThere) continue;
    const i64 value = effect["effect_value"].As<i64>();
    more += value;
    if (value == 0) rate += effect["effect_rate"].As<i64>() - kNoChange;
  }
  return amount * rate / kNoChange + more;
}

// A festival's own charm, worn by somebody of the deck, finds more.
i64 EventPoints(const Town& town, const JsonDictionary& sortie, const JsonDictionary& quest) {
  i64 points = Number(quest, "event_point");
  if (points == 0) return 0;
  for (const i64 kind : kMorePoints) points = Raised(sortie, quest, kind, points);
  const JsonDictionary deck = town.DeckRecord(town.Deck(sortie.GetObject("deck_index")));
  const JsonObject event = Event(town, "part_id", quest.GetObject("part_id")).entry.GetObject("event_id");
  const bool isHelped =
      !FindIn(deck.GetObject("event_equipment_activate_ids").Collection(), "event_id", event).IsNothing();
  return isHelped ? points * 12 / 10 : points;
}

JsonCollection GainDrops(Town& town, const JsonDictionary& sortie, const JsonDictionary& quest) {
  JsonCollection drops = JsonCollection::Of({});
  i64 at = 0;
  for (const JsonObject& box : sortie.GetObject("boxes").Collection()) {
    JsonDictionary drop = NextDrop(town, quest);
    drop.Set("display_index", ++at);
    drop.Set("rarity", box);
    drop.Set("quantity", 1 + Number(sortie, "box_quest_bet_count") + CalledByFlute(town, drop));
    drop.Set("tool_tip", drop.GetObject(Number(drop, "item_id") > 0 ? "item_name" : "recipe_name"));
    GainDrop(town, drop);
    drops.AddObject(drop);
  }
  if (const i64 points = EventPoints(town, sortie, quest); points > 0) {
    const JsonObject icon = SoughtAt(town, quest);
    drops.AddObject(JsonDictionary::Of({{"display_index", at + 1},
                                        {"rarity", 1},
                                        {"item_id", icon},
                                        {"item_icon_id", icon},
                                        {"quantity", points},
                                        {"tool_tip", "催し物で集めるもの"}}));
  }
  return drops;
}

JsonCollection GainExperience(Town& town, const JsonDictionary& sortie, i64 exp) {
  JsonCollection grown = JsonCollection::Of({});
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    const JsonDictionary hero = HeroBehind(town, unit);
    if (hero.IsNothing()) continue;
    const JsonDictionary growth = Grow(town, hero, exp);
    JsonDictionary card = growth.GetObject("card").Dictionary();
    card.Set("slot", unit["slot"]);
    card.Set("leader", unit["leader"]);
    card.Set("soul", std::max<i64>(0, unit["now_soul"].As<i64>() - kSoulOfABattle));
    grown.AddObject(growth);
  }
  if (!sortie.GetObject("units").IsNothing() || exp == 0) return grown;
  // Nobody fought, but they were there.
  for (const JsonObject& id : town.Deck(sortie.GetObject("deck_index")).GetObject("cards").Collection())
    grown.AddObject(Grow(town, town.Hero(id), exp));
  return grown;
}

JsonDictionary PrizeOf(const JsonDictionary& prize) {
  constexpr i64 kItem = 3, kEquipment = 4, kHero = 5, kRecipe = 6;
  switch (Number(prize, "prize_type")) {
    case kItem:
      return Pick(prize, {"item_id", "quantity"});
    case kEquipment:
      return JsonDictionary::Of({{"equipment_id", prize.GetObject("item_id")}});
    case kHero:
      return Pick(prize, {"card_id"});
    case kRecipe:  // with the piece itself, as in a box
      return JsonDictionary::Of({{"equipment_id", prize.GetObject("recipe_id")}});
    default:
      return Pick(prize, {"money", "battle_coin", "magic"});
  }
}

// In percent, of experience and money. Who is stronger than the stage was made for has less from it, but
// never less than a quarter.
i64 Share(const JsonDictionary& sortie, const JsonDictionary& quest) {
  constexpr i64 kLessForALevel = 5, kLeast = 25, kHeroStory = 2;
  i64 levels = 0, heroes = 0;
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    if (!Is(unit, "side", "right")) continue;
    levels += unit["level"].As<i64>();
    ++heroes;
  }
  const i64 target = Number(quest, "target_lv");
  if (heroes == 0 || target == 0 || Number(quest, "quest_type") == kHeroStory) return 100;
  return std::clamp<i64>(100 - kLessForALevel * (levels / heroes - target), kLeast, 100);
}

// Marks what was reached now (1) and before (2), and gives the prizes that were reached for the first time.
JsonCollection ReachTargets(Town& town, const JsonDictionary& sortie, const JsonDictionary& quest) {
  const std::string id = quest.GetObject("quest_id").ToString();
  JsonCollection targets = JsonCollection::Of({}), kept = JsonCollection::Of({});
  const JsonCollection earlier = town.state.GetObject("quests")[id].Collection();
  i64 before = 0, now = 0, at = 0;
  for (const JsonObject& target : quest.GetObject("target").Collection()) {
    const bool wasReached = at < static_cast<i64>(earlier.Count()) && earlier.At(at).As<i64>() > 0;
    const bool isReached = IsReached(sortie, target["target_description"].ToString());
    JsonDictionary shown = Copy(target.Dictionary());
    shown.Set("target_clear", wasReached ? 2 : isReached ? 1 : 0);
    shown.Set("tooltip", FindIn(World::Instance().Table("places", "targets"), "target_description",
                                target["target_description"])
                             .GetObject("tooltip"));
    targets.AddObject(shown);
    kept.AddObject(wasReached || isReached ? 1 : 0);
    before += wasReached;
    now += wasReached || isReached;
    ++at;
  }
  for (const JsonObject& prize : quest.GetObject("rank_prize").Collection()) {
    const i64 point = prize["point"].As<i64>();
    if (before < point && point <= now) town.Gain(PrizeOf(prize.Dictionary()));
  }
  town.state.GetObject("quests").Dictionary().Set(id, kept);
  return targets;
}

// Whoever is here already, as the first-born may be, sends somebody whom no stage brings, of the same craft
// if there is one.
JsonObject WhoComes(const Town& town, const JsonObject& cardId) {
  constexpr i64 kFounders = 1;
  const World& world = World::Instance();
  const auto isHere = [&](const JsonObject& id) {
    return !FindIn(town.List("cards"), "card_id", id).IsNothing();
  };
  if (!isHere(cardId)) return cardId;
  JsonObject other;
  for (const JsonObject& hero : world.Table("heroes", "heroes")) {
    const JsonObject id = hero["card_id"];
    if (isHere(id) || Is(hero, "generation", kFounders) ||
        !FindIn(world.Table("places", "main_quests"), "newcomer", id).IsNothing())
      continue;
    if (Is(hero, "job_id", world.Hero(cardId).GetObject("job_id"))) return id;
    if (other.IsNothing()) other = id;
  }
  return other.IsNothing() ? cardId : other;
}

// Now and then some small spirit follows the heroes home, the stronger the harder the stage was, and waits
// among the presents for somebody whom it may teach.
void BringFollower(Town& town, const JsonDictionary& quest) {
  constexpr i64 kVictories = 3;
  if (Number(Member(town.state, "history"), "quest_count") % kVictories != 0) return;
  const JsonObject spirit =
      World::Instance().Table("spirits", "kept").At(std::clamp<i64>(Number(quest, "difficulty"), 1, 4));
  town.SendHero(spirit["card_id"], spirit["card_name"].ToString() + "が、ついてきました",
                "「" + quest.GetObject("quest_name").ToString() +
                    "」からの帰り道のことです。\n輪廻の「烏」で選ぶと、英傑に経験を分けてくれます。");
}

void Record(Town& town, const JsonDictionary& sortie) {
  Remember(town, "quest_count");
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    if (!Is(unit, "side", "right")) continue;
    RememberOf(town, unit["card_id"], "quests");
    if (unit["leader"].As<bool>()) RememberOf(town, unit["card_id"], "led");
  }
}

// What this stage leads to, and the lessons that belong to it.
void OpenPlaces(Town& town, const JsonDictionary& quest) {
  const JsonDictionary opening =
      FindIn(World::Instance().Table("places", "openings"), "quest_id", quest.GetObject("quest_id"));
  const JsonDictionary opens = opening.GetObject("opens").Dictionary();
  for (const auto& [place, isOpen] : opens) {  // as in a town from before this stage was added
    if (town.Status().GetObject(place).As<bool>()) return;
  }
  Merge(town.Status(), opens);
  JsonCollection lessons = town.Status().GetObject("tutorial_ids").Collection();
  for (const JsonObject& id : opening.GetObject("lessons").Collection()) {
    if (!lessons.IsNothing() && World::Instance().HasStory("tutorial-" + id.ToString()))
      lessons.AddObject(JsonDictionary::Of({{"tutorial_id", id}, {"tutorial_stage", 1}}));
  }
}

// Somebody who only just stands.
JsonObject HalfAlive(const JsonDictionary& sortie) {
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    const i64 life = unit["now_life"].As<i64>();
    if (Is(unit, "side", "right") && life > 0 && life * 2 <= unit["max_life"].As<i64>())
      return unit["card_id"];
  }
  return 0;
}

// Some stages lead on to one that is there for a while.
JsonObject FoundQuest(const Town& town, const JsonDictionary& quest) {
  const JsonObject partId = quest.GetObject("leads_to");
  FestivalPart part(town, partId);
  if (!part.CanBeOpened()) return 0;
  part.Open();
  return FindIn(World::Instance().Table("places", "event_quests"), "part_id", partId).GetObject("quest_id");
}

// What the player reads after a first victory: whether it goes on in the chapter, with a new one, or a new
// part.
i64 WayOn(const JsonDictionary& quest, const JsonDictionary& next) {
  if (next.IsNothing()) return 6;
  if (!Is(quest, "part_id", next.GetObject("part_id"))) return 3;
  return Is(quest, "chapter_id", next.GetObject("chapter_id")) ? kSameChapter : 2;
}

bool IsAnyResourceFull(const Town& town) {
  const JsonDictionary own = town.Resources();
  return std::ranges::any_of(
      std::array{"resource_1", "resource_2", "resource_3", "resource_4"},
      [&](const std::string resource) { return Number(own, resource) >= Number(own, "max_" + resource); });
}

JsonObject Finish(Call& call) {
  const JsonDictionary sortie = Sortie(call), quest = QuestOf(sortie);
  if (!sortie.GetObject("won").As<bool>() && quest.GetObject("enemies").Collection().Count() > 0) {
    throw Refused("nothing is won yet");
  }
  Town& town = call.town;
  const i64 levelBefore = Number(town.Status(), "level");
  const bool isFirst =
      !town.state.GetObject("quests").Dictionary().ContainsKey(quest.GetObject("quest_id").ToString());
  const i64 share = Share(sortie, quest);
  constexpr i64 kSchoolBell = 3402, kLedger = 3403, kMoreByThem = 50;
  const auto more = [&](const std::string& what) -> i64 {
    const i64 kind = what == "exp" ? kSchoolBell : kLedger;
    return town.AtWork("sub_category", kind).IsNothing() ? 0 : kMoreByThem;
  };
  const auto staked = [&](const std::string& what) {
    return (100 + 50 * Number(sortie, what + "_quest_bet_count") + more(what)) * share / 100;
  };
  const JsonDictionary prize = quest.GetObject("prize")["resource"].Dictionary();
  const i64 exp = Raised(sortie, quest, kMoreExp, Number(quest, "card_exp") * staked("exp") / 100),
            money = Raised(sortie, quest, kMoreMoney, Number(prize, "money") * staked("money") / 100),
            coins = Raised(sortie, quest, kMoreCoins, Number(prize, "battle_coin"));

  JsonDictionary result =
      Merge(Pick(StageRecord(town, quest),
                 {"part_id", "chapter_id", "stage_id", "quest_id", "quest_name", "quest_type", "target_lv",
                  "need_battle_skip_bet", "need_deck_lv", "user_exp", "card_id", "special_effects",
                  "challenge_conditions", "battle_flg"}),
            Pick(sortie, {"money_quest_bet_count", "exp_quest_bet_count", "box_quest_bet_count",
                          "daily_event_quest_bet_count", "deck_index"}));
  result.Set("growth_cards", GainExperience(town, sortie, exp));
  result.Set("drop", GainDrops(town, sortie, quest));
  result.Set("target", ReachTargets(town, sortie, quest));
  result.Set("rank_prize", quest.GetObject("rank_prize"));
  const JsonDictionary found = Merge(Pick(quest, {"part_id", "point_icon"}),
                                     JsonDictionary::Of({{"event_point", EventPoints(town, sortie, quest)}}));
  result.Set("event_point_prizes", GainEventPoints(town, found));
  town.Gain(JsonDictionary::Of({{"money", money}, {"battle_coin", coins}}));
  town.GainUserExp(Number(quest, "user_exp"));
  result.Set("card_exp", exp);
  result.Set("money", money);
  result.Set("battle_coin", coins);
  for (const std::string what : {"exp", "money"}) {
    const i64 jewels = Number(sortie, what + "_quest_bet_count");
    const std::string key = what == "exp" ? "card_exp" : what;
    result.Set(key + "_color_code", jewels > 0 ? "yellow" : "white");
    std::string why;
    if (jewels > 0) why = "紫玉の力で" + std::to_string(50 * jewels) + "%増えています";
    if (more(what) > 0)
      why += (why.empty() ? "" : "\n") + std::string(what == "exp" ? "学び舎の鈴" : "商いの大福帳") +
             "の力で" + std::to_string(more(what)) + "%増えています";
    if (share < 100)
      why += (why.empty() ? "" : "\n") + ("部隊Lvが高く、" + std::to_string(100 - share)) + "%減っています";
    if (!why.empty()) result.Set(key + "_tool_tip", why);
  }
  result.Set("battle_coin_tool_tip", "戦貨は商店で品物と換えられます");
  result.Set("half_hp_card_id", HalfAlive(sortie));
  result.Set("dead_card_id", sortie.GetObject("fell").As<i64>());
  result.Set("first_attained", isFirst);
  result.Set("limit_time_quest_id", FoundQuest(town, quest));
  result.Set("battle_skip_flag", true);
  result.Set("is_top", false);  // weekdays, too, can be tried again at once
  result.Set("user_level",
             JsonDictionary::Of({{"diff_user_level", Number(town.Status(), "level") - levelBefore},
                                 {"is_resource_limit", IsAnyResourceFull(town)}}));
  if (const JsonDictionary next = NextStage(quest); isFirst) {
    if (Is(town.state, "next_quest", quest.GetObject("quest_id")) && !next.IsNothing()) {
      town.state.Set("next_quest", next.GetObject("quest_id"));
    }
    if (!next.IsNothing()) result.Set("next_quest", StageRecord(town, next));
    OpenPlaces(town, quest);
    const bool isMain = Number(quest, "quest_type") == 0;
    if (const JsonObject cardId = quest.GetObject("newcomer"); !cardId.IsNothing())
      result.Set(isMain ? "drop_card" : "event_get_card",
                 Newcomer(town, WhoComes(town, cardId), Number(quest, "target_lv"), !isMain));
    if (isMain) {
      const i64 way = WayOn(quest, next);
      result.Set("popup_type", way);
      if (way != kSameChapter) town.Gain(JsonDictionary::Of({{"magic", kBeadsOfAChapter}}));
    }
  }
  Record(town, sortie);
  BringFollower(town, quest);
  ComeHome(call, sortie);
  return result;
}

const Commands sorties = {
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
