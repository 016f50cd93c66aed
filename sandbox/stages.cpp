#include "sandbox/stages.h"

#include "sandbox/calendar.h"
#include "sandbox/decks.h"
#include "sandbox/terms.h"

namespace sandbox {

namespace {

constexpr const char* kTables[] = {"main_quests", "daily_quests", "card_quests", "event_quests"};

const JsonCollection& Road(const JsonDictionary& quest) {
  return World::Instance().Table("places", kTables[Number(quest, "quest_type")]);
}

// Main stages open one after the other, in the order of the table. Whoever has come further keeps what was
// open when stages are added.
bool IsOnTheWay(const Town& town, const JsonDictionary& quest) {
  const JsonDictionary won = town.state.GetObject("quests").Dictionary();
  bool isBefore = true, hasWonLast = true;
  for (const JsonObject& stage : Road(quest)) {
    isBefore = isBefore && !Is(stage, "quest_id", quest.GetObject("quest_id"));
    if (!isBefore && (hasWonLast || Is(stage, "quest_id", town.state.GetObject("next_quest")))) return true;
    hasWonLast = won.ContainsKey(stage["quest_id"].ToString());
  }
  return false;
}

// The first squad has a free place, and the player has not sent anybody elsewhere: whoever was taken out of a
// squad has the number -1, and who never was in one has none.
bool TakesNewcomers(const Town& town) {
  return town.Deck(0).GetObject("cards").Collection().Count() < kMostInSquad &&
         std::ranges::all_of(town.List("cards"), [](const JsonObject& hero) {
           return hero["deck_index"].As<i64>() == 0 && hero["location"].As<i64>() != kOnAVoyage;
         });
}

}  // namespace

JsonDictionary StageRecord(const Town& town, const JsonDictionary& quest) {
  JsonDictionary stage = Copy(quest);
  const JsonObject reached = town.state.GetObject("quests")[quest.GetObject("quest_id").ToString()];
  std::size_t at = 0;
  for (const JsonObject& target : stage.GetObject("target").Collection()) {
    target.Dictionary().Set("target_clear", reached[at++].As<i64>() > 0 ? "2" : "0");
  }
  // Every recipe is known in this town.
  for (const JsonObject& drop : stage.GetObject("rare_drops").Collection()) {
    if (!drop["recipe_id"].IsNothing()) drop.Dictionary().Set("acquired", 1);
  }
  stage.Set("new", reached.IsNothing());
  stage.Set("opened", IsOpen(town, quest));
  stage.Set("battle_skip_flag", true);
  stage.Set("battle_flg", World::Instance().HasStory(StoryName(quest)) ? 0 : 1);
  return stage;
}

// The stages of one hero and of one weekday open one after the other, too; a festival's with their part. One
// that is its prize opens with it. What was won stays open.
bool IsOpen(const Town& town, const JsonDictionary& quest) {
  if (const i64 need = Number(quest, "need_event_points");
      need > 0 &&
      !town.state.GetObject("quests").Dictionary().ContainsKey(quest.GetObject("quest_id").ToString())) {
    const Event event(town, "part_id", quest.GetObject("part_id"));
    const JsonDictionary points = FindIn(town.Status().GetObject("event_points").Collection(), "event_id",
                                         event.entry.GetObject("event_id"));
    return Number(points, "round") == event.round && Number(points, "quantity") >= need;
  }
  const i64 kind = Number(quest, "quest_type");
  if (kind == kMainQuest) return IsOnTheWay(town, quest);
  if (kind == kFestivalQuest || Number(quest, "stage_id") == 1) return true;
  const JsonDictionary won = town.state.GetObject("quests").Dictionary();
  const i64 id = Number(quest, "quest_id");
  return won.ContainsKey(std::to_string(id)) || won.ContainsKey(std::to_string(id - 1));
}

JsonDictionary NextStage(const JsonDictionary& quest) {
  bool isNext = false;
  for (const JsonObject& stage : Road(quest)) {
    if (isNext) {
      const bool goesOn =
          Number(quest, "quest_type") == kMainQuest || Is(stage, "part_id", quest.GetObject("part_id"));
      return goesOn ? stage.Dictionary() : JsonDictionary();
    }
    isNext = Is(stage, "quest_id", quest.GetObject("quest_id"));
  }
  return nullptr;
}

std::string StoryName(const JsonDictionary& quest) {
  if (const JsonObject story = quest.GetObject("story"); !story.IsNothing()) return story.ToString();
  constexpr const char* kRoads[] = {"main", "daily", "hero", "festival"};
  std::string name = kRoads[Number(quest, "quest_type")];
  for (const char* key : {"part_id", "chapter_id", "stage_id"}) name += "-" + quest.GetObject(key).ToString();
  return name;
}

JsonDictionary Line(i64 id, const char* command, std::vector<JsonObject> args, const JsonObject& text) {
  JsonDictionary line = JsonDictionary::Of(
      {{"id", std::to_string(id)}, {"command", command}, {"args", JsonCollection::Of(std::move(args))}});
  if (!text.IsNothing()) line.Set("text", text);
  return line;
}

JsonDictionary Grow(Town& town, JsonDictionary hero, i64 exp, i64 trust) {
  const JsonDictionary before = Copy(hero);
  town.GainExp(hero, exp);
  town.GainTrust(hero, trust);
  JsonDictionary diff =
      JsonDictionary::Of({{"exp", exp}, {"level", Number(hero, "level") - Number(before, "level")}});
  for (const char* key : {"max_hp", "str", "inte", "vit", "agi", "pie", "luk"})
    diff.Set(key, hero.GetObject("base")[key].As<i64>() - before.GetObject("base")[key].As<i64>());
  return JsonDictionary::Of({{"card", town.HeroRecord(hero)},
                             {"diff", diff},
                             {"before_start_exp", before.GetObject("start_exp")},
                             {"before_exp", before.GetObject("exp")},
                             {"before_next_exp", before.GetObject("next_exp")}});
}

JsonObject WhoComes(const Town& town, const JsonObject& cardId) {
  constexpr i64 kFounders = 1;
  const World& world = World::Instance();
  if (cardId.IsNothing() || !town.IsHere(cardId)) return cardId;
  JsonObject best;
  i64 most = 0;
  for (const JsonObject& hero : world.Table("heroes", "heroes")) {
    const JsonObject id = hero["card_id"];
    const i64 fit = 1 + (Is(hero, "generation", kFounders) ? 0 : 2) +
                    Is(hero, "job_id", world.Hero(cardId).GetObject("job_id"));
    if (fit <= most || town.IsHere(id) ||
        !FindIn(world.Table("places", "main_quests"), "newcomer", id).IsNothing())
      continue;
    most = fit;
    best = id;
  }
  return best;
}

JsonDictionary Newcomer(Town& town, const JsonObject& cardId, i64 level, bool isGuest) {
  JsonDictionary hero = town.GainHero(cardId);
  town.SetLevel(hero, std::clamp<i64>(level, 1, Number(hero, "max_level")));
  if (isGuest) hero.Set("provisional", true);
  if (TakesNewcomers(town)) JoinFirstSquad(town, hero);
  const JsonObject lines = World::Instance().Hero(cardId).GetObject("lines"), found = lines["found"];
  return Merge(town.HeroRecord(hero),
               JsonDictionary::Of({{"drop_message", found.IsNothing() ? lines["born"] : found}}));
}

}  // namespace sandbox
