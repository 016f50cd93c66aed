#include "sandbox/spoils.h"

#include <algorithm>

#include "sandbox/calendar.h"
#include "sandbox/events.h"
#include "sandbox/history.h"
#include "sandbox/stages.h"
#include "sandbox/targets.h"
#include "sandbox/terms.h"

namespace sandbox {

namespace {

constexpr i64 kSoulOfABattle = 2;
constexpr i64 kSameChapter = 1, kBeadsOfAChapter = 50;  // the window that thanks for it names the beads

// Nothing for an enemy, and for who has left the town since.
JsonDictionary HeroBehind(const Town& town, const JsonObject& unit) {
  if (!Is(unit, "side", "right")) return {};
  return FindIn(town.List("cards"), "card_seq_id", unit["card_seq_id"]);
}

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
constexpr i64 kMoreCoins = 1, kMoreExp = 2, kMoreMoney = 3, kMoreTrust = 4, kMorePoints[] = {5, 6, 7};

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

// What festivals collect, by its icon.
const char* NameOfPoints(const JsonObject& icon) {
  constexpr std::pair<i64, const char*> kNames[] = {
      {11050001, "雨粒"}, {11050002, "灰魂"}, {11050003, "米"},       {11050004, "野菜"},
      {11050005, "肉"},   {11050006, "魚"},   {15070001, "鯉のぼり"}, {11050008, "蛍火"}};
  for (const auto& [id, name] : kNames) {
    if (icon.As<i64>() == id) return name;
  }
  return "催し物で集めるもの";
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
    // A stake raises whatever is found; what a place asks of everybody, only things.
    const i64 asked = Number(drop, "item_id") > 0 ? Number(sortie, "daily_event_quest_bet_count") : 0;
    drop.Set("quantity", 1 + Number(sortie, "box_quest_bet_count") + asked + CalledByFlute(town, drop));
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
                                        {"tool_tip", NameOfPoints(icon)}}));
  }
  return drops;
}

JsonCollection GainExperience(Town& town, const JsonDictionary& sortie, const JsonDictionary& quest,
                              i64 exp) {
  const i64 trust = Raised(sortie, quest, kMoreTrust, kTrustOfATrip);
  JsonCollection grown = JsonCollection::Of({});
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    const JsonDictionary hero = HeroBehind(town, unit);
    if (hero.IsNothing()) continue;
    const JsonDictionary growth = Grow(town, hero, exp, trust);
    JsonDictionary card = growth.GetObject("card").Dictionary();
    card.Set("slot", unit["slot"]);
    card.Set("leader", unit["leader"]);
    card.Set("soul", std::max<i64>(0, unit["now_soul"].As<i64>() - kSoulOfABattle));
    grown.AddObject(growth);
  }
  if (!sortie.GetObject("units").IsNothing() || Number(quest, "quest_type") != kHeroQuest) return grown;
  // Nobody fought, but they were there. What they know brings nobody closer.
  for (const JsonObject& id : town.Deck(sortie.GetObject("deck_index")).GetObject("cards").Collection())
    grown.AddObject(Grow(town, town.Hero(id), exp, exp > 0 ? trust : 0));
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
  constexpr i64 kLessForALevel = 5, kLeast = 25;
  i64 levels = 0, heroes = 0;
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    if (!Is(unit, "side", "right")) continue;
    levels += unit["level"].As<i64>();
    ++heroes;
  }
  const i64 target = Number(quest, "target_lv");
  if (heroes == 0 || target == 0 || Number(quest, "quest_type") == kHeroQuest) return 100;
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
  return std::ranges::any_of(kResources, [&](const std::string resource) {
    return Number(own, resource) >= Number(own, "max_" + resource);
  });
}

// In percent, what is at work in the town adds to "exp" or "money".
i64 MoreByThem(const Town& town, const std::string& what) {
  constexpr i64 kMore = 50;
  return town.AtWork("sub_category", what == "exp" ? kSchoolBell : kLedger).IsNothing() ? 0 : kMore;
}

// Why experience and money are more than usual, or less.
void TellRaises(const Town& town, const JsonDictionary& sortie, i64 share, JsonDictionary result) {
  for (const std::string what : {"exp", "money"}) {
    const i64 jewels = Number(sortie, what + "_quest_bet_count");
    const std::string key = what == "exp" ? "card_exp" : what;
    result.Set(key + "_color_code", jewels > 0 ? "yellow" : "white");
    std::string why;
    if (jewels > 0) why = "紫玉の力で" + std::to_string(50 * jewels) + "%増えています";
    if (MoreByThem(town, what) > 0)
      why += (why.empty() ? "" : "\n") + std::string(what == "exp" ? "学び舎の鈴" : "商いの大福帳") +
             "の力で" + std::to_string(MoreByThem(town, what)) + "%増えています";
    if (share < 100)
      why += (why.empty() ? "" : "\n") + ("部隊Lvが高く、" + std::to_string(100 - share)) + "%減っています";
    if (!why.empty()) result.Set(key + "_tool_tip", why);
  }
}

// What a first victory opens, and who joins for it.
void WinFirst(Town& town, const JsonDictionary& quest, JsonDictionary result) {
  const JsonDictionary next = NextStage(quest);
  if (Is(town.state, "next_quest", quest.GetObject("quest_id")) && !next.IsNothing()) {
    town.state.Set("next_quest", next.GetObject("quest_id"));
  }
  if (!next.IsNothing()) result.Set("next_quest", StageRecord(town, next));
  OpenPlaces(town, quest);
  const bool isMain = Number(quest, "quest_type") == kMainQuest;
  if (const JsonObject cardId = WhoComes(town, quest.GetObject("newcomer")); !cardId.IsNothing())
    result.Set(isMain ? "drop_card" : "event_get_card",
               Newcomer(town, cardId, Number(quest, "target_lv"), !isMain));
  if (isMain) {
    const i64 way = WayOn(quest, next);
    result.Set("popup_type", way);
    if (way != kSameChapter) town.Gain(JsonDictionary::Of({{"magic", kBeadsOfAChapter}}));
  }
}

}  // namespace

bool IsToldAgain(const Town& town, const JsonDictionary& quest) {
  return Is(quest, "scenario_flg", 1) &&
         town.state.GetObject("quests").Dictionary().ContainsKey(quest.GetObject("quest_id").ToString());
}

JsonDictionary BringHome(Town& town, const JsonDictionary& sortie) {
  JsonDictionary quest = World::Instance().Quest(sortie.GetObject("quest_id"));
  const bool isToldAgain = IsToldAgain(town, quest);
  if (isToldAgain)
    quest = Merge(Copy(quest), JsonDictionary::Of({{"prize", nullptr}, {"card_exp", 0}, {"user_exp", 0}}));
  const i64 levelBefore = Number(town.Status(), "level");
  const bool isFirst =
      !town.state.GetObject("quests").Dictionary().ContainsKey(quest.GetObject("quest_id").ToString());
  const i64 share = Share(sortie, quest);
  const auto staked = [&](const std::string& what) {
    return (100 + 50 * Number(sortie, what + "_quest_bet_count") + MoreByThem(town, what)) * share / 100;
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
  result.Set("growth_cards", GainExperience(town, sortie, quest, exp));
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
  TellRaises(town, sortie, share, result);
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
  if (isFirst) WinFirst(town, quest, result);
  if (isToldAgain) return result;
  Record(town, sortie);
  BringFollower(town, quest);
  return result;
}

void ComeHome(Town& town, const JsonDictionary& sortie) {
  for (const JsonObject& unit : sortie.GetObject("units").Collection()) {
    JsonDictionary hero = HeroBehind(town, unit);
    if (hero.IsNothing()) continue;
    hero.Set("soul", std::max<i64>(0, unit["now_soul"].As<i64>() - kSoulOfABattle));
  }
  town.state.Set("sortie", nullptr);
}

}  // namespace sandbox
