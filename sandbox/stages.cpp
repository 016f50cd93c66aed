#include "sandbox/stages.h"

#include "sandbox/calendar.h"

namespace sandbox {

namespace {

constexpr const char* kTables[] = {"main_quests", "daily_quests", "card_quests", "event_quests"};

const JsonCollection& Road(const JsonDictionary& quest) {
  return World::Instance().Table("places", kTables[Number(quest, "quest_type")]);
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

// Main stages open one after the other, and so do those of one hero; all others with their part. One that is
// a festival's prize opens with it, and stays open for who has won it.
bool IsOpen(const Town& town, const JsonDictionary& quest) {
  if (const i64 need = Number(quest, "need_event_points");
      need > 0 &&
      !town.state.GetObject("quests").Dictionary().ContainsKey(quest.GetObject("quest_id").ToString())) {
    const Event event(town, "part_id", quest.GetObject("part_id"));
    return Number(FindIn(town.Status().GetObject("event_points").Collection(), "event_id",
                         event.entry.GetObject("event_id")),
                  "quantity") >= need;
  }
  constexpr i64 kHeroStory = 2;
  if (Number(quest, "quest_type") == kHeroStory && Number(quest, "stage_id") > 1) {
    const i64 before = Number(quest, "quest_id") - 1;
    return !town.state.GetObject("quests")[std::to_string(before)].IsNothing();
  }
  return Number(quest, "quest_type") != 0 || Number(quest, "quest_id") <= Number(town.state, "next_quest");
}

JsonDictionary NextStage(const JsonDictionary& quest) {
  bool isNext = false;
  for (const JsonObject& stage : Road(quest)) {
    if (isNext) {
      const bool goesOn =
          Number(quest, "quest_type") == 0 || Is(stage, "part_id", quest.GetObject("part_id"));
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

JsonDictionary Grow(Town& town, JsonDictionary hero, i64 exp) {
  const JsonDictionary before = Copy(hero);
  town.GainExp(hero, exp);
  town.GainTrust(hero, 10);
  JsonDictionary diff = JsonDictionary::Of({{"exp", exp}});
  for (const char* key : {"level", "max_hp", "str", "inte", "vit", "agi", "pie", "luk"}) {
    diff.Set(key, Number(hero, key) - Number(before, key));
  }
  return JsonDictionary::Of({{"card", town.HeroRecord(hero)},
                             {"diff", diff},
                             {"before_start_exp", before.GetObject("start_exp")},
                             {"before_exp", before.GetObject("exp")},
                             {"before_next_exp", before.GetObject("next_exp")}});
}

i64 SkipPrice(i64 rest) {
  constexpr i64 kSecondsForOne = 360;
  return (std::max<i64>(rest, 0) + kSecondsForOne - 1) / kSecondsForOne;
}

// What the player lacks can be had for beads.
i64 PriceOfLacking(const Town& town, const JsonDictionary& needed) {
  constexpr i64 kForOne = 20;
  i64 lacking = 0;
  for (const auto& [key, amount] : needed) {
    if (key.starts_with("resource_"))
      lacking += std::max<i64>(0, amount.As<i64>() - Number(town.Resources(), key));
  }
  return (lacking + kForOne - 1) / kForOne;
}

void PayWithMagic(Town& town, const JsonDictionary& needed) {
  JsonDictionary price = JsonDictionary::Of({{"magic", PriceOfLacking(town, needed)}});
  for (const auto& [key, amount] : needed) {
    price.Set(key, key.starts_with("resource_") ? std::min(amount.As<i64>(), Number(town.Resources(), key))
                                                : amount.As<i64>());
  }
  town.Pay(price);
}

i64 PurchasePrice(i64 purchase) {
  constexpr i64 kPrices[] = {0, 100, 100, 100, 150, 300};
  return purchase > 0 && purchase < std::ssize(kPrices) ? kPrices[purchase] : 0;
}

// How two heroes stand to each other; nothing for those who are no pair.
JsonDictionary Pair(const JsonObject& one, const JsonObject& other) {
  for (const JsonObject& pair : World::Instance().Table("heroes", "pairs")) {
    if ((Is(pair, "card_id", one) && Is(pair, "coupling_card_id", other)) ||
        (Is(pair, "card_id", other) && Is(pair, "coupling_card_id", one)))
      return pair.Dictionary();
  }
  return {};
}

JsonDictionary Love(const Town& town, const JsonDictionary& pair) {
  for (const JsonObject& love : town.List("love")) {
    if (Is(love, "card_id", pair.GetObject("card_id")) &&
        Is(love, "coupling_card_id", pair.GetObject("coupling_card_id")))
      return love.Dictionary();
  }
  const JsonDictionary love = Pick(pair, {"card_id", "coupling_card_id"});
  town.List("love").AddObject(love);
  return love;
}

JsonDictionary GrowFonder(Town& town, const JsonObject& one, const JsonObject& other, i64 more,
                          const std::string& together) {
  constexpr i64 kMostLove = 100;
  const JsonDictionary first = town.Hero(one), second = town.Hero(other);
  const JsonDictionary pair = Pair(first.GetObject("card_id"), second.GetObject("card_id"));
  if (pair.IsNothing()) return JsonDictionary::Of({});
  JsonDictionary love = Love(town, pair);
  const i64 before = Number(love, "card_love"), now = std::min(kMostLove, before + more);
  if (now == before) return JsonDictionary::Of({});
  love.Set("card_love", now);
  const bool isInOrder = Is(pair, "card_id", first.GetObject("card_id"));
  JsonDictionary told =
      Merge(Copy(Pick(pair, {"message_1", "message_2"})),
            JsonDictionary::Of({{"card_1", town.HeroRecord(isInOrder ? first : second)},
                                {"card_2", town.HeroRecord(isInOrder ? second : first)},
                                {together == "rest" ? "pavilion_get_love" : "guard_get_love", now - before},
                                {"add_value", now - before},
                                {"card_love", now}}));
  const auto stories = pair.GetObject("quests").Collection();
  const i64 opened = std::ranges::count_if(stories, [&](const JsonObject& story) {
    return before < story["need_love"].As<i64>() && story["need_love"].As<i64>() <= now;
  });
  if (opened > 0) {
    constexpr i64 kLight = 50010005;
    town.GainItem(kLight, 1);
    const JsonDictionary gift =
        Pick(World::Instance().Item(kLight), {"item_id", "icon_id", "item_name", "description"});
    Merge(told,
          JsonDictionary::Of({{"quest_opened", opened},
                              {"love_bonus_flag", true},
                              {"love_bonus", Merge(gift, JsonDictionary::Of({{"item_quantity", 1}}))}}));
  }
  return JsonDictionary::Of({{"love_raise", 1}, {"love", told}});
}

bool IsRested(const JsonDictionary& room) {
  return Town::Rest(room) == 0 && (Number(room, "bed_1_status") > 0 || Number(room, "bed_2_status") > 0);
}

}  // namespace sandbox
