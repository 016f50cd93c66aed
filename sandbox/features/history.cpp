#include "sandbox/history.h"

#include <set>

#include "platform/system/clock.h"
#include "sandbox/feature.h"
#include "sandbox/pairs.h"
#include "sandbox/stages.h"

namespace sandbox {

namespace {

// The hero with the most of these, unless the record names somebody with more.
void TellBest(JsonDictionary history, const char* record, std::string_view deed) {
  if (!history.ContainsKey(record)) history.Set(record, JsonDictionary::Of({{"card_name", "--"}}));
  i64 most = Number(history.GetObject(record).Dictionary(), "quest_count");
  for (const auto& [cardId, deeds] : history.GetObject("deeds").Dictionary()) {
    if (Number(deeds.Dictionary(), deed) <= most) continue;
    most = Number(deeds.Dictionary(), deed);
    history.Set(
        record,
        JsonDictionary::Of({{"card_id", std::string(cardId)},
                            {"card_name", World::Instance().Hero(std::string(cardId)).GetObject("card_name")},
                            {"quest_count", most}}));
  }
}

// How often each rank was reached, and how far the main stages are won.
void TellStages(const Town& town, JsonDictionary history) {
  const JsonDictionary won = town.state.GetObject("quests").Dictionary();
  JsonDictionary ranks = JsonDictionary::Of({{"rank_1_count", 0}, {"rank_2_count", 0}, {"rank_3_count", 0}});
  for (const auto& [id, targets] : won) {
    const auto reached = std::ranges::count_if(targets.Collection(),
                                               [](const JsonObject& target) { return target.As<i64>() > 0; });
    for (const JsonObject& prize :
         World::Instance().Quest(std::string(id)).GetObject("rank_prize").Collection())
      if (prize["point"].As<i64>() <= reached)
        Add(ranks, "rank_" + prize["rank_id"].ToString() + "_count", 1);
  }
  history.Set("quest_target_count", ranks);
  for (const JsonObject& quest : World::Instance().Table("places", "main_quests")) {
    if (won.ContainsKey(quest["quest_id"].ToString()))
      history.Set("quest_progress", Pick(quest.Dictionary(), {"part_id", "chapter_id", "stage_id"}));
  }
}

void TellHeroes(const Town& town, JsonDictionary history) {
  JsonDictionary counts = JsonDictionary::Of({});
  for (const JsonObject& hero : World::Instance().Table("heroes", "heroes")) {
    for (const std::string& family : {hero["job_id"].ToString(), std::string("total")}) {
      JsonDictionary count = Member(counts, family);
      Add(count, "total_count", 1);
      Add(count, "collect_count", town.HasMet(hero["card_id"]));
    }
  }
  history.Set("collect_card_counts", counts);

  i64 told = 0, pairs = 0;
  for (const JsonObject& quest : World::Instance().Table("places", "card_quests")) {
    told += town.Status().GetObject("is_card_quest_opened").As<bool>() && town.HasMet(quest["card_id"]) &&
            IsOpen(town, quest.Dictionary());
  }
  for (const JsonObject& love : town.List("love")) {
    for (const JsonObject& quest :
         Pair(love["card_id"], love["coupling_card_id"]).GetObject("quests").Collection())
      pairs += quest["need_love"].As<i64>() <= love["card_love"].As<i64>();
  }
  history.Set("card_quest_opened_count", told);
  history.Set("coupling_quest_opened_count", pairs);
}

JsonObject History(Call& call) {
  constexpr i64 kDay = 86400;
  const Town& town = call.town;
  JsonDictionary history = Copy(town.state.GetObject("history").Dictionary());
  history.Set("level", town.Status().GetObject("level"));
  if (const auto first = platform::DateTime::Read(history.GetObject("create_at").ToString()))
    history.Set("date_diff", std::max<i64>(0, platform::Clock::Now() - *first) / kDay + 1);
  for (const JsonObject& hero : town.List("cards")) {
    if (hero["main_card"].As<bool>())
      history.Set("main_card_name", World::Instance().Hero(hero["card_id"]).GetObject("card_name"));
  }
  TellStages(town, history);
  TellHeroes(town, history);
  TellBest(history, "card_quest_count", "quests");
  TellBest(history, "card_leader_quest_count", "led");
  TellBest(history, "card_monster_kill_count", "felled");
  std::set<std::string> pieces;
  for (const JsonObject& piece : town.List("equipments")) pieces.insert(piece["equipment_id"].ToString());
  for (const auto& [id, sold] : town.state.GetObject("sold_pieces").Dictionary()) pieces.emplace(id);
  history.Set("recipe_count", std::max(Number(history, "recipe_count"), static_cast<i64>(pieces.size())));
  const JsonDictionary tower = town.state.GetObject("tower").Dictionary();
  history.Set("battle_tower_high_number",
              std::max(Number(history, "battle_tower_high_number"), Number(tower, "tower_number_record")));
  history.Set("deeds", nullptr);
  return history;
}

const Commands history = {
    {"History.get_all", History},
};

}  // namespace

void Remember(Town& town, std::string_view deed, i64 times) {
  Add(Member(town.state, "history"), deed, times);
}

void RememberOf(Town& town, const JsonObject& cardId, std::string_view deed) {
  Add(Member(Member(Member(town.state, "history"), "deeds"), cardId.ToString()), deed, 1);
}

}  // namespace sandbox
