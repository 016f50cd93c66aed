#include "platform/system/clock.h"
#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/stages.h"
#include "sandbox/terms.h"

// The map: which quests there are for this player today.
namespace sandbox {

namespace {

JsonCollection Quests(const Call& call, const char* table) {
  return World::Instance().Table("places", table);
}

// All stages of every chapter that the player has come to.
JsonCollection MainQuests(const Call& call) {
  const auto isReached = [&](const JsonObject& quest) {
    return std::ranges::any_of(Quests(call, "main_quests"), [&](const JsonObject& other) {
      return Is(other, "part_id", quest["part_id"]) && Is(other, "chapter_id", quest["chapter_id"]) &&
             IsOpen(call.town, other.Dictionary());
    });
  };
  return Map(Filter(Quests(call, "main_quests"), isReached),
             [&](const JsonObject& quest) { return StageRecord(call.town, quest.Dictionary()); });
}

// Each place is open on its day and the two after it, and all are on a Sunday.
bool IsOpenOn(int today, int day) {
  return today == 0 || (today - day + 7) % 7 <= 2;
}

JsonCollection DailyQuests(const Call& call) {
  constexpr std::string_view kDays = "日月火水木金土";
  const int today = platform::Clock::Now().Weekday();
  return Map(Quests(call, "daily_quests"), [&](const JsonObject& quest) {
    JsonDictionary stage = StageRecord(call.town, quest.Dictionary());
    const auto day = static_cast<int>(kDays.find(quest["weekday"].ToString()) / 3);
    stage.Set("is_disable", !IsOpenOn(today, day));
    std::string openDays;
    for (int at = 1; at <= 7; ++at) {  // Sunday comes last
      if (IsOpenOn(at % 7, day)) openDays += kDays.substr(at % 7 * 3, 3);
    }
    stage.Set("open_days", openDays);
    return stage;
  });
}

JsonCollection EventQuests(const Call& call) {
  JsonCollection stages = JsonCollection::Of({});
  for (const JsonObject& quest : Quests(call, "event_quests")) {
    const FestivalPart part(call.town, quest["part_id"]);
    if (part.IsThere()) stages.AddObject(Merge(StageRecord(call.town, quest.Dictionary()), part.Times()));
  }
  return stages;
}

// Festivals that collect something hang their own badge on the map's tab; it has a sign for the others.
bool HasUnmarkedFestivals(const Call& call) {
  const JsonCollection stages = EventQuests(call);
  return stages.Count() > 0 && std::ranges::none_of(stages, [&](const JsonObject& stage) {
           const Event event(call.town, "part_id", stage["part_id"]);
           return event.entry.ContainsKey("icon_id") || event.entry.ContainsKey("icon_ids");
         });
}

JsonCollection HeroStories(const Call& call, const JsonObject& cardId) {
  return Map(Filter(Quests(call, "card_quests"),
                    [&](const JsonObject& quest) { return Is(quest, "card_id", cardId); }),
             [&](const JsonObject& quest) { return StageRecord(call.town, quest.Dictionary()); });
}

// The player's heroes who have something to tell, and how far each has told it.
JsonObject StoryTellers(const Call& call) {
  constexpr i64 kNone = 0, kNew = 1, kClear = 2, kBest = 3;
  JsonCollection tellers = JsonCollection::Of({});
  for (const JsonObject& hero : call.town.List("cards")) {
    const JsonCollection stories = HeroStories(call, hero["card_id"]);
    if (stories.Count() == 0) continue;
    bool hasNew = false, isTold = true, isBest = true;
    for (const JsonObject& stage : stories) {
      hasNew = hasNew || (stage["new"].As<bool>() && stage["opened"].As<bool>());
      isTold = isTold && !stage["new"].As<bool>();
      for (const JsonObject& target : stage["target"].Collection())
        isBest = isBest && Is(target, "target_clear", "2");
    }
    JsonDictionary record = call.town.HeroRecord(hero.Dictionary());
    record.Set("quest_badge", hasNew ? kNew : !isTold ? kNone : isBest ? kBest : kClear);
    tellers.AddObject(record);
  }
  const i64 all = std::ranges::count_if(
      World::Instance().Table("heroes", "heroes"),
      [&](const JsonObject& hero) { return HeroStories(call, hero["card_id"]).Count() > 0; });
  return JsonDictionary::Of({{"cards", tellers}, {"total_card_count", all}});
}

const Commands quests = {
    {"Quest.get_card_quest_need_cards_all", [](Call& call) { return StoryTellers(call); }},
    {"Quest.card_quests", [](Call& call) -> JsonObject { return HeroStories(call, call.Arg(0)); }},
    {"Quest.all_quests",
     [](Call& call) -> JsonObject {
       return JsonDictionary::Of(
           {{"main_quests", MainQuests(call)},
            {"daily_quests", DailyQuests(call)},
            {"event_quests", EventQuests(call)},
            {"quest_badge",
             JsonDictionary::Of(
                 {{"quest_type", i64{HasUnmarkedFestivals(call) ? kFestivalQuest : kMainQuest}}})}});
     }},
    {"Quest.main_quests", [](Call& call) -> JsonObject { return MainQuests(call); }},
    {"Quest.daily_quests", [](Call& call) -> JsonObject { return DailyQuests(call); }},
    {"Quest.event_quests", [](Call& call) -> JsonObject { return EventQuests(call); }},
    {"Quest.open_quest",
     [](Call& call) -> JsonObject {
       FestivalPart part(call.town, call.Arg(1));
       // The answer to an earlier call may have been lost, and the event may have ended meanwhile.
       if (part.CanBeOpened()) part.Open();
       return part.Times();
     }},
};

}  // namespace

}  // namespace sandbox
